/*
 * Builds requests to the graph service and brings their answers to typed callbacks. The factory
 * methods choose path, parameters and method, and wrap the caller's callback in one that takes the
 * raw answer apart. Nothing is sent until execute hands the request to the platform's backend;
 * complete then wraps the answer in a GraphObject and calls the callback.
 */
#include "social/Request.h"

#include "common/AppManager.h"
#include "platform/PlatformInteropBase.h"
#include "social/Session.h"
#include "social/platform/RequestPlatform.h"

namespace WhApp::Social {

namespace {

template <class T>
Request* requestForList(std::string graphPath, ValueMap params, Request::ListCallback<T> callback) {
    const auto answered = [callback](int outcome, GraphObject* answer) {
        if (!callback) return;
        // The answer is read only after success. On failure the caller gets the outcome with an
        // empty list.
        callback(outcome, outcome == Outcome::Done ? answer->getPropertyAsList<T>("data") : GraphList<T>());
    };
    return Request::create(std::move(graphPath), std::move(params), Request::Method::GET, answered);
}

Request::Callback tellingSuccess(Request::SuccessCallback callback) {
    // The flag merely repeats the outcome: 0 arrives as (0, true), 1 as (1, false).
    return [callback](int outcome, GraphObject*) {
        if (callback) callback(outcome, outcome == Outcome::Done);
    };
}

}  // namespace

Request::Request(std::string graphPath, ValueMap params, Method method, Callback callback)
    : graphPath_(std::move(graphPath)),
      params_(std::move(params)),
      method_(method),
      callback_(std::move(callback)),
      backend_(AppManager::get()->getPlatformInterop()->createFacebookRequestObject()) {}

Request::~Request() = default;

Request* Request::create(std::string graphPath, ValueMap params, Method method, Callback callback) {
    auto* request = new Request(std::move(graphPath), std::move(params), method, std::move(callback));
    // Lives to the end of the step unless somebody holds it, so a caller that wants to keep it
    // needs a Ref.
    request->autorelease();
    return request;
}

Request* Request::requestForMe(UserCallback callback) {
    return create("me", {}, Method::GET, [callback](int outcome, GraphObject* answer) {
        if (!callback) return;
        // An answer without a plain id counts as failed, since the id later becomes part of file
        // names and paths. Other error codes are folded into Failed here, so the callback sees
        // just two outcomes, and a user only with Done.
        if (outcome == Outcome::Done && GraphUser::isPlainId(answer->getString(GraphUser::ID)))
            callback(Outcome::Done, GraphObject::of<GraphUser>(answer->getValue()));
        else
            callback(Outcome::Failed, nullptr);
    });
}

Request* Request::requestForFriends(ListCallback<GraphUser> callback) {
    return requestForList("me/friends", {{"fields", "id,name,installed,first_name,last_name"}}, std::move(callback));
}

Request* Request::requestForScores(ListCallback<GraphScore> callback) {
    // The path starts with the app's id, which is taken from the active session whether or not
    // that is open.
    const Session* session = Session::getActiveSession();
    return requestForList((session ? session->getAppId() : "") + "/scores", {}, std::move(callback));
}

Request* Request::requestForMyScore(ListCallback<GraphScore> callback) {
    return requestForList("me/score", {}, std::move(callback));
}

Request* Request::requestForAppRequests(ListCallback<GraphRequest> callback) {
    const char* fields = "action_type,application,from,to,message,data,object.id,object.title,object.type";
    return requestForList("me/apprequests", {{"fields", fields}}, std::move(callback));
}

Request* Request::requestForPostScore(std::int64_t score, SuccessCallback callback) {
    return create("me/scores", {{"score", StringUtils::toString(score)}}, Method::POST,
                  tellingSuccess(std::move(callback)));
}

Request* Request::requestForDelete(std::string graphPath, SuccessCallback callback) {
    return create(std::move(graphPath), {}, Method::DELETE, tellingSuccess(std::move(callback)));
}

void Request::execute() {
    logDetail("Request::execute [start]");
    // The backend may be missing or may refuse the request; both count as failure.
    if (!backend_ || !backend_->execute(this)) {
        log("There is no social network to ask for " + graphPath_);
        // Posted, so that the callback doesn't run inside execute, before the caller has finished
        // its own step. The reference keeps the request alive until then.
        stage().post([request = Ref<Request>(this)] { request->complete(Outcome::Failed, {}); });
    }
    logDetail("Request::execute [end]");
}

void Request::complete(int outcome, const Value& answer) {
    logDetail("Request::execute callback [start]");
    // Works on a copy of the callback, which stays intact even if the call leads to the request
    // being released. The object passed on is made from the answer whatever the outcome, so
    // wrappers must check the outcome and not the pointer.
    if (const Callback heard = callback_) heard(outcome, GraphObject::of(answer));
    logDetail("Request::execute callback [end]");
}

}  // namespace WhApp::Social
