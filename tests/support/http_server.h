// A small web server on the loopback address, for tests of what the app fetches and posts.
//
//     HttpServer server;
//     server.answer("/texts.xlf", {.body = "<xliff/>"});
//     http().send({.url = server.url("/texts.xlf")}, ...);
//     ASSERT_TRUE(waitFor([&] { return answered; }));
#pragma once

#include "engine/stage.h"

#include <chrono>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

// Steps the stage until something is so; false after half a minute.
template <class Condition>
bool waitFor(Condition condition) {
    // Measured in real time, not in frames. The condition is looked at before the clock, so one
    // that already holds costs no step, and one that comes true in the last step still counts.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::stage().step();
    }
    return true;
}

// One thread accepts, reads and answers one connection after another. The test's thread shares
// answers_ and requests_ with it, so both are touched only under mutex_.
class HttpServer {
public:
    enum class Manner {
        Whole,
        CutOff,  // ends in the middle of the body
        Slow,    // takes the request and says nothing
        None     // hangs up without an answer
    };
    struct Answer {
        int status = 200;
        std::string body;
        Manner manner = Manner::Whole;
        std::string headers;  // further lines, each with "\r\n"
    };
    struct Request {
        std::string method, target, headers, body;
    };

    HttpServer() {
        sockaddr_in address = loopback();
        socklen_t length = sizeof address;
        // The address has port 0, for which the system picks a free one; getsockname() then tells
        // which. The thread starts last, when the port is known and the socket listens.
        bind(listener_, reinterpret_cast<sockaddr*>(&address), length);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &length);
        port_ = ntohs(address.sin_port);
        listen(listener_, 16);
        thread_ = std::thread([this] { serve(); });
    }
    ~HttpServer() {
        shutdown(listener_, SHUT_RDWR);  // wakes the thread
        // Joined before anything is closed, as the thread uses the listener and adds to silent_
        // until it ends.
        thread_.join();
        close(listener_);
        for (int connection : silent_) close(connection);
    }
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    std::string host() const { return "127.0.0.1:" + std::to_string(port_); }
    std::string url(const std::string& path) const { return "http://" + host() + path; }

    // What is answered to a path (without "?..."); others get the status 404.
    void answer(const std::string& path, Answer answer) {
        std::lock_guard lock(mutex_);
        answers_[path] = std::move(answer);
    }
    std::vector<Request> requests() const {
        std::lock_guard lock(mutex_);
        // A copy, which the caller can go through without the lock while the thread adds more.
        return requests_;
    }

private:
    static sockaddr_in loopback() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return address;
    }

    void serve() {
        while (true) {
            const int connection = accept(listener_, nullptr, nullptr);
            if (connection < 0) return;
            const Request request = receive(connection);
            Answer answer{.status = 404};
            {
                std::lock_guard lock(mutex_);
                // Noted before the answer goes out, so a test that has its answer finds the
                // request here.
                requests_.push_back(request);
                // "/a?b=1" looks up "/a"; without a "?" the find gives npos, and the target stays
                // whole. The answer is copied, so sending needs no lock.
                const auto found = answers_.find(request.target.substr(0, request.target.find('?')));
                if (found != answers_.end()) answer = found->second;
            }
            if (answer.manner == Manner::Slow) {
                // Stays open until the destructor, so the client sees neither bytes nor an end,
                // while the loop serves others.
                silent_.push_back(connection);
                continue;
            }
            if (answer.manner != Manner::None) {
                std::string text = "HTTP/1.1 " + std::to_string(answer.status) + " Answer\r\nConnection: close\r\n" +
                                   answer.headers + "Content-Length: " + std::to_string(answer.body.size()) +
                                   "\r\n\r\n" + answer.body;
                // Content-Length still promises the whole body: of 10 bytes, 5 are sent before the
                // connection closes.
                if (answer.manner == Manner::CutOff) text.erase(text.size() - answer.body.size() / 2);
                ::send(connection, text.data(), text.size(), MSG_NOSIGNAL);
            }
            close(connection);
        }
    }

    static Request receive(int connection) {
        std::string text;
        std::size_t end = std::string::npos, length = 0;
        char part[4096];
        // Reads on until the head is complete and the body is as long as promised; the 4 is the
        // blank line's "\r\n\r\n". With the head ending at 100 and a length of 20, that is 124
        // bytes.
        while (end == std::string::npos || text.size() < end + 4 + length) {
            const ssize_t count = recv(connection, part, sizeof part, 0);
            if (count <= 0) break;
            text.append(part, std::size_t(count));
            end = text.find("\r\n\r\n");
            // Once the head is complete, the comparison keeps the same words in a body from
            // counting.
            if (const auto at = text.find("Content-Length: "); at < end) length = std::stoul(text.substr(at + 16));
        }
        if (end == std::string::npos) return {};
        const std::size_t method = text.find(' '), target = text.find(' ', method + 1), line = text.find("\r\n");
        // In "POST /a HTTP/1.1" the spaces are at 4 and 7, so the target is the 2 characters from
        // 5. The headers keep the last line's "\r\n".
        return {text.substr(0, method), text.substr(method + 1, target - method - 1), text.substr(line + 2, end - line),
                text.substr(end + 4)};
    }

    int listener_ = socket(AF_INET, SOCK_STREAM, 0);
    int port_ = 0;
    std::thread thread_;
    mutable std::mutex mutex_;
    std::map<std::string, Answer> answers_;
    std::vector<Request> requests_;
    std::vector<int> silent_;  // of the thread alone
};
