// The page registry: which function makes the page, layer or view block of a name.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

#include <functional>

namespace WhApp::Common {

class BigFactory : public Singleton<BigFactory> {
public:
    using PageFactory = std::function<Node*(const std::string& id, const std::string& uri)>;
    using CustomFunction = std::function<void*(void*)>;

    // Registering a name again replaces its function.
    void registerwithFactory(std::string_view name, PageFactory factory);
    void registerWithCustomFactory(std::string_view name, CustomFunction function);

    // All answer null for a name that nobody registered, or whose page can't be made.
    Scene* createScene(const std::string& name, const std::string& uri);
    Node* createNode(const std::string& name, const std::string& uri);
    Node* createLayer(const std::string& uri);  // by the URI's "id"
    void* createCustomFn(std::string_view name, void* argument);
    // Makes the page only for what that loads. False for a name that nobody registered.
    bool loadNode(const std::string& name, const std::string& uri);

private:
    std::map<std::string, PageFactory, std::less<>> pages_;
    std::map<std::string, CustomFunction, std::less<>> functions_;
};

}  // namespace WhApp::Common
