// What is exchanged with the social network: one nested value, under a class that tells what it stands for.
#pragma once

#include "social/ValuePaths.h"

namespace WhApp::Social {

template <class T>
using GraphList = std::vector<Ref<T>>;

class GraphObject : public Object, public ValueTree {
public:
    // A new object of that class, which lives to the end of the step unless it is held.
    template <class T = GraphObject>
    static T* of(const Value& value = ValueMap()) {
        return makeWith(new T, [&value](T& object) { return object.init(value); });
    }
    static GraphObject* createForPost();  // the network makes it along with the action that names it
    bool init(const Value& value);

    // Empty when there is no list at the path.
    template <class T>
    GraphList<T> getPropertyAsList(std::string_view path) const {
        GraphList<T> list;
        for (const Value& element : get(path).asList()) list.push_back(of<T>(element));
        return list;
    }
};

class GraphUser : public GraphObject {
public:
    static constexpr std::string_view ID = "id";
    static constexpr std::string_view NAME = "name";
    static constexpr std::string_view FIRST_NAME = "first_name";
    static constexpr std::string_view LAST_NAME = "last_name";
    static constexpr std::string_view SCORE = "score";
    static constexpr std::string_view INSTALLED = "installed";

    // Ids come from outside and become file names and keys in paths: letters, digits, "_" and "-" only.
    static bool isPlainId(std::string_view id);
};

class GraphScore : public GraphObject {};    // "user" and "score"
class GraphRequest : public GraphObject {};  // what another player sent the user through the app

class ShareDialogParams : public GraphObject {
public:
    static ShareDialogParams* create() { return of<ShareDialogParams>(); }
};

class OpenGraphAction : public GraphObject {
public:
    static OpenGraphAction* create() { return of<OpenGraphAction>(); }
};

class OpenGraphActionShareDialogParams : public GraphObject {
public:
    static OpenGraphActionShareDialogParams* create() { return of<OpenGraphActionShareDialogParams>(); }
    void setAction(const OpenGraphAction* action);  // takes a copy; null removes it
};

}  // namespace WhApp::Social
