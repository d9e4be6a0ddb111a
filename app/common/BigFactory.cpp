/*
 * Finds functions by name in two separate maps, one for nodes and one for custom calls, so a name
 * may stand in both. Scenes and layers all go through `createNode`. Registration has to come
 * before the lookup.
 */
#include "common/BigFactory.h"

#include "common/Url.h"

namespace WhApp::Common {

void BigFactory::registerwithFactory(std::string_view name, PageFactory factory) {
    pages_.insert_or_assign(std::string(name), std::move(factory));
}

void BigFactory::registerWithCustomFactory(std::string_view name, CustomFunction function) {
    functions_.insert_or_assign(std::string(name), std::move(function));
}

Scene* BigFactory::createScene(const std::string& name, const std::string& uri) {
    // Null also when the registered function makes a node that isn't a scene.
    return dynamic_cast<Scene*>(createNode(name, uri));
}

Node* BigFactory::createNode(const std::string& name, const std::string& uri) {
    logDetail("id: " + name + ", uri: " + uri);
    const auto found = pages_.find(name);
    return found == pages_.end() ? nullptr : found->second(name, uri);
}

Node* BigFactory::createLayer(const std::string& uri) {
    return createNode(Url::getParam(uri, "id"), uri);
}

bool BigFactory::loadNode(const std::string& name, const std::string& uri) {
    createNode(name, uri);
    // Tells whether the name is registered, not how the page turned out: a function that returned
    // null still gives true.
    return pages_.contains(name);
}

void* BigFactory::createCustomFn(std::string_view name, void* argument) {
    const auto found = functions_.find(name);
    return found == functions_.end() ? nullptr : found->second(argument);
}

}  // namespace WhApp::Common
