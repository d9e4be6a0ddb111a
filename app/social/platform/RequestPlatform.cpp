/*
 * Turns a graph request into one HTTP call, and the response into the request's completion.
 * `execute` joins the configured origin, the encoded path, the active session's token and the
 * parameters into a URL; the response goes to `onHttpRequestCompleted`, which judges it and calls
 * `complete`. When `execute` answers false, nothing here calls `complete`, so the caller has to
 * deal with that case itself.
 */
#include "social/platform/RequestPlatform.h"

#include "common/AppManager.h"
#include "services/ConfigurationBase.h"
#include "social/JsonUtils.h"
#include "social/Request.h"
#include "social/Session.h"

namespace WhApp::Social {

namespace {

constexpr int StatusOk = 200;

// Holds the token, so it is never logged.
std::string targetOf(const Request& request) {
    // Encoded piece by piece, since encoding the whole path would escape the slashes between its
    // segments too.
    Texts segments = StringUtils::split(request.getGraphPath(), "/");
    for (std::string& segment : segments) segment = Utilities::urlencode(segment);
    std::string target = StringUtils::join(segments, "/");
    target += "?access_token=" + Utilities::urlencode(RequestPlatform::getAccessToken());
    // The parameters travel in the query for POST and DELETE as well, as `execute` gives the
    // request no body.
    for (const auto& [name, value] : request.getParams())
        target += "&" + Utilities::urlencode(name) + "=" + Utilities::urlencode(value.asString());
    return target;
}

HttpRequest::Method methodOf(const Request& request) {
    if (request.getMethod() == Request::Method::POST) return HttpRequest::Method::Post;
    if (request.getMethod() == Request::Method::DELETE) return HttpRequest::Method::Delete;
    return HttpRequest::Method::Get;
}

}  // namespace

std::string RequestPlatform::baseUri(std::string_view setting) {
    const std::string host = config()->getKey(setting);
    return host.empty() ? "" : Utilities::getServerOrigin(host) + (host.ends_with('/') ? "" : "/");
}

std::string RequestPlatform::getAccessToken() {
    const Session* session = Session::getActiveSession();
    return session ? session->getAccessToken() : "";
}

bool RequestPlatform::execute(Request* request) {
    const std::string base = baseUri();
    if (base.empty()) return false;
    // The callback holds a reference of its own, so that the request is still there when the
    // response comes.
    http().send(
        {.method = methodOf(*request), .url = base + targetOf(*request), .headers = {"Accept: application/json"}},
        [held = Ref<Request>(request)](const HttpResponse& response) { onHttpRequestCompleted(response, held); });
    return true;
}

void RequestPlatform::onHttpRequestCompleted(const HttpResponse& response, Request* request) {
    bool isJson = false;
    const Value answer = JsonUtils::parse(response.body, &isJson);
    // Both are needed: a web page sent with status 200 fails, and so does JSON sent with status
    // 400. What was parsed is passed on in either case.
    const bool succeeded = response.status == StatusOk && isJson;
    if (!succeeded)
        log("The social network's answer for " + request->getGraphPath() +
            " is of no use: " + (response.error.empty() ? "it isn't what was asked for" : response.error));
    request->complete(succeeded ? Outcome::Done : Outcome::Failed, answer);
}

}  // namespace WhApp::Social
