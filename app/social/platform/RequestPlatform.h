// Sends graph requests over HTTP, to the host in the setting "facebookGraphServer".
#pragma once

#include "common/WhApp.h"
#include "engine/http.h"

namespace WhApp::Social {

class Request;

class RequestPlatform {
public:
    bool execute(Request* request);  // false, and nothing is sent, without a host

    // Ends in "/"; empty when the setting names no host.
    static std::string baseUri(std::string_view setting = "facebookGraphServer");
    static std::string getAccessToken();

private:
    static void onHttpRequestCompleted(const HttpResponse& response, Request* request);
};

}  // namespace WhApp::Social
