// One call of the social network's graph service. Once executed, it lives until its callback has run, which it
// does once and never before the next step.
#pragma once

#include "social/GraphObject.h"
#include "social/Outcome.h"

namespace WhApp::Social {

class RequestPlatform;

class Request : public Object {
public:
    enum class Method { GET, POST, DELETE };
    // After a failure the answer holds the service's error document, or null.
    using Callback = std::function<void(int outcome, GraphObject* answer)>;
    using UserCallback = std::function<void(int outcome, GraphUser* user)>;
    using SuccessCallback = std::function<void(int outcome, bool succeeded)>;
    template <class T>
    using ListCallback = std::function<void(int outcome, const GraphList<T>& list)>;

    explicit Request(std::string graphPath = {}, ValueMap params = {}, Method method = Method::GET,
                     Callback callback = {});
    ~Request() override;
    static Request* create(std::string graphPath, ValueMap params = {}, Method method = Method::GET,
                           Callback callback = {});

    // Ready to be executed. After a failure the callback gets null, an empty list or false.
    static Request* requestForMe(UserCallback callback);
    static Request* requestForFriends(ListCallback<GraphUser> callback);
    static Request* requestForScores(ListCallback<GraphScore> callback);  // of all who play this app
    static Request* requestForMyScore(ListCallback<GraphScore> callback);
    static Request* requestForAppRequests(ListCallback<GraphRequest> callback);
    static Request* requestForPostScore(std::int64_t score, SuccessCallback callback);
    static Request* requestForDelete(std::string graphPath, SuccessCallback callback);

    const std::string& getGraphPath() const { return graphPath_; }
    const ValueMap& getParams() const { return params_; }
    Method getMethod() const { return method_; }
    const Callback& getCallback() const { return callback_; }
    void setGraphPath(std::string graphPath) { graphPath_ = std::move(graphPath); }
    void setParams(ValueMap params) { params_ = std::move(params); }
    void setMethod(Method method) { method_ = method; }
    void setCallback(Callback callback) { callback_ = std::move(callback); }

    void execute();
    void complete(int outcome, const Value& answer);  // by the backend

private:
    std::string graphPath_;  // "me/friends"
    ValueMap params_;
    Method method_;
    Callback callback_;
    std::unique_ptr<RequestPlatform> backend_;
};

}  // namespace WhApp::Social
