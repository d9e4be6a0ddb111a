/*
 * Keeps named values on nodes and finds nodes by them. The values sit in a `DomElement`, which
 * becomes the node's record on the first write; selector and attributes share one
 * `DomElementDataType` under a key of their own in the same map. The queries wrap their condition
 * in a small predicate and hand it to `findFirst` or `findAll`, which look below the root and do
 * not test the root itself.
 */
#include "controls/ui/DomUtils.h"

#include "controls/dialogs/WhLabel.h"

namespace WhApp::Common {

// --- data

void DomElement::setData(std::string_view key, std::shared_ptr<void> value) {
    if (value)
        data_.try_emplace(std::string(key), std::move(value));
    else if (auto found = data_.find(key); found != data_.end())
        data_.erase(found);
}

void* DomElement::getData(std::string_view key) const {
    auto found = data_.find(key);
    return found == data_.end() ? nullptr : found->second.get();
}

void DomUtils::setData(Node* node, std::string_view key, std::shared_ptr<void> value) {
    if (!node) return;
    // On a node without a record, null has nothing to erase, so no empty record is made for it.
    if (!node->record()) {
        if (!value) return;
        node->setRecord(Ref<DomElement>::adopt(new DomElement));
    }
    // The cast is unchecked: the record of a node must be a `DomElement` and nothing else.
    static_cast<DomElement*>(node->record())->setData(key, std::move(value));
}

void DomUtils::setData(Node* node, std::string_view key, void* value) {
    // This shared pointer has an address but no owner, so it deletes nothing. The caller must keep
    // the object alive for as long as the key can be read.
    setData(node, key, std::shared_ptr<void>(std::shared_ptr<void>(), value));
}

// The map forgets the type of a value, so `getData<T>` must name the type that was stored under
// the key.
void* DomUtils::findData(const Node* node, std::string_view key) {
    return node && node->record() ? static_cast<DomElement*>(node->record())->getData(key) : nullptr;
}

// --- selector and attributes

namespace {

constexpr std::string_view dataTypeKey = "DomElementDataType";

const DomElementDataType* markOf(const Node* node) {
    return DomUtils::getData<DomElementDataType>(node, dataTypeKey);
}

DomElementDataType& makeMark(Node* node) {
    // The mark is stored once and then changed in place. That is why a selector or attribute can
    // be overwritten although `setData` keeps the first value.
    if (!markOf(node)) DomUtils::setData(node, dataTypeKey, std::make_shared<DomElementDataType>());
    return *DomUtils::getData<DomElementDataType>(node, dataTypeKey);
}

}  // namespace

void DomUtils::setSelector(Node* node, std::string_view name) {
    if (node) makeMark(node).selector = name;
}

std::string DomUtils::getSelector(const Node* node) {
    auto* mark = markOf(node);
    return mark ? mark->selector : "";
}

void DomUtils::setAttribute(Node* node, std::string_view name, std::string_view value) {
    if (node) makeMark(node).attributes.insert_or_assign(std::string(name), value);
}

std::string DomUtils::getAttribute(const Node* node, std::string_view name) {
    auto* mark = markOf(node);
    if (!mark) return "";
    auto found = mark->attributes.find(name);
    return found == mark->attributes.end() ? "" : found->second;
}

// --- lookups

namespace {

// Tests all direct children, then searches one child's whole subtree before the next. With
// children A and B, a matching grandchild of A therefore wins over a matching child of B.
template <class Match>
Node* findFirst(const Node* root, const Match& match) {
    if (!root) return nullptr;
    auto children = root->children();
    for (auto& child : children)
        if (match(child.get())) return child;
    for (auto& child : children)
        if (Node* found = findFirst(child.get(), match)) return found;
    return nullptr;
}

template <class Match>
void collect(const Node* root, const Match& match, std::vector<Node*>& found) {
    if (!root) return;
    for (auto& child : root->children()) {
        // A match does not end the descent, so matches nested in one another are all listed.
        if (match(child.get())) found.push_back(child);
        collect(child.get(), match, found);
    }
}

template <class Match>
std::vector<Node*> findAll(const Node* root, const Match& match) {
    std::vector<Node*> found;
    collect(root, match, found);
    return found;
}

// The predicates hold views of the caller's text, not copies, so they must not outlive the query
// that builds them.
auto hasSelector(std::string_view name) {
    return [name](const Node* node) {
        auto* mark = markOf(node);
        return mark && mark->selector == name;
    };
}

auto hasSelectorWith(std::string_view text) {
    return [text](const Node* node) {
        auto* mark = markOf(node);
        return mark && mark->selector.find(text) != std::string::npos;
    };
}

auto hasAttribute(std::string_view name, std::string_view value) {
    return [=](const Node* node) {
        auto* mark = markOf(node);
        if (!mark) return false;
        auto found = mark->attributes.find(name);
        return found != mark->attributes.end() && found->second == value;
    };
}

}  // namespace

Node* DomUtils::querySelector(const Node* root, std::string_view name) {
    return findFirst(root, hasSelector(name));
}
std::vector<Node*> DomUtils::querySelectorAll(const Node* root, std::string_view name) {
    return findAll(root, hasSelector(name));
}
Node* DomUtils::querySelectorLike(const Node* root, std::string_view text) {
    return findFirst(root, hasSelectorWith(text));
}
std::vector<Node*> DomUtils::querySelectorAllLike(const Node* root, std::string_view text) {
    return findAll(root, hasSelectorWith(text));
}
Node* DomUtils::queryAttribute(const Node* root, std::string_view name, std::string_view value) {
    return findFirst(root, hasAttribute(name, value));
}
std::vector<Node*> DomUtils::queryAttributeAll(const Node* root, std::string_view name, std::string_view value) {
    return findAll(root, hasAttribute(name, value));
}

Node* DomUtils::getChildByTag(const Node* node, int tag) {
    return findFirst(node, [tag](const Node* child) { return child->tag() == tag; });
}

std::vector<Node*> DomUtils::getChildrenByTagRecursive(const Node* node, int tag) {
    std::vector<Node*> found;
    if (!node) return found;
    if (Node* child = node->child(tag)) found.push_back(child);
    // A second sibling with the tag is not listed itself, but its subtree is still searched.
    for (auto& child : node->children()) {
        auto below = getChildrenByTagRecursive(child, tag);
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

// --- subtrees

std::vector<Ref<Node>> DomUtils::getChildenRecursive(const Node* node) {
    if (!node) return {};
    auto all = node->children();
    // Loops over the node's children and not over `all`, which grows meanwhile and would
    // invalidate the iterators. If A and B are the children and C is below A, the result is A, B,
    // C.
    for (auto& child : node->children()) {
        auto below = getChildenRecursive(child);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

void DomUtils::removeChildenRecursive(Node* node) {
    if (!node) return;
    for (auto& child : node->children()) {
        // A node with this selector is not taken apart first; it leaves with its children still in
        // it. The starting node itself stays where it is.
        if (getSelector(child) != WhLabel::SystemFontSelector) removeChildenRecursive(child);
        if (child->parent()) child->remove();
    }
}

void DomUtils::removeChildrenRecursive(Node* node, std::string_view name) {
    std::vector<Ref<Node>> found;
    // References are taken before the first removal, because removing an outer match could free a
    // nested one that is still waiting in the list.
    for (Node* match : querySelectorAll(node, name)) found.emplace_back(match);
    for (auto& match : found) match->remove();
}

}  // namespace WhApp::Common
