// Requests run on a thread of their own; `done` runs on the main thread.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

struct HttpRequest {
    enum class Method { Get, Post, Delete };
    Method method = Method::Get;
    std::string url;                   // http or https
    std::vector<std::string> headers;  // complete lines: "Name: value"
    std::string body;
    std::string tag;
};

struct HttpResponse {
    bool succeeded = false;  // false for an error status too
    int status = 0;          // 0: no answer
    std::string body;
    std::string error;
    std::string tag;
};

class Http {
public:
    // Connecting may take so long, and so long may the other side keep silent.
    void setTimeouts(int connectSeconds, int readSeconds);
    void send(HttpRequest request, std::function<void(const HttpResponse&)> done);
    void cancelAll();  // nothing that is under way calls back any more

private:
    friend Http& http();
    Http();
    ~Http();
    struct State;
    State* state_;
};
Http& http();

}  // namespace engine
