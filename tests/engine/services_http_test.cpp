/*
 * Sends requests to a small server inside the test and checks what comes back: success, status,
 * body, error, tag and order. Most tests go through ask(), which sends one request and waits for
 * its answer. Timeouts and pending requests belong to the shared http(), so the fixture resets
 * them after each test.
 */
#include "engine/http.h"
#include "tests/support/http_server.h"

using namespace engine;

namespace {

class HttpTest : public ::testing::Test {
protected:
    // Members go after this body, so the requests are cancelled while the server is still there.
    ~HttpTest() override {
        http().setTimeouts(30, 60);
        http().cancelAll();
        stage().reset();
    }
    HttpResponse ask(HttpRequest request) {
        std::optional<HttpResponse> answer;
        // The callback has to come on the thread that sent the request, so it runs while waitFor()
        // is waiting and needs no lock for answer.
        const std::thread::id here = std::this_thread::get_id();
        http().send(std::move(request), [&](const HttpResponse& response) {
            EXPECT_EQ(std::this_thread::get_id(), here);
            answer = response;
        });
        EXPECT_TRUE(waitFor([&] { return answer.has_value(); }));
        return answer.value_or(HttpResponse());
    }
    HttpServer server_;
};

TEST_F(HttpTest, tellsSuccessFromFailure) {
    server_.answer("/fresh", {.body = std::string(300000, 'x')});
    server_.answer("/error", {.status = 500, .body = "sorry"});
    server_.answer("/cut", {.body = "half of this", .manner = HttpServer::Manner::CutOff});
    server_.answer("/none", {.manner = HttpServer::Manner::None});
    server_.answer("/moved", {.status = 302, .headers = "Location: /fresh\r\n"});
    server_.answer("/trap", {.status = 302, .headers = "Location: file:///etc/hostname\r\n"});
    // 5 << 20 is 5242880 bytes, more than an answer may have, while the 300000 of "/fresh" are
    // accepted.
    server_.answer("/endless", {.body = std::string(5 << 20, 'x')});
    EXPECT_FALSE(ask({.url = server_.url("/endless")}).succeeded);
    std::string refused;
    {
        // The server closes at the end of this block, which leaves an address where nobody
        // listens.
        const HttpServer gone;
        refused = gone.url("/");
    }
    struct Row {
        std::string url;
        bool succeeded;
        int status;
        std::size_t length;
    };
    // The status stays 0 unless a whole answer came: "/cut" delivers 6 of its 12 bytes and still
    // has none. With 500 the body is handed over though the request failed. A redirect may lead to
    // another page, but not to a local file.
    const Row rows[] = {
        {server_.url("/fresh"), true, 200, 300000}, {server_.url("/moved"), true, 200, 300000},
        {server_.url("/error"), false, 500, 5},     {server_.url("/missing"), false, 404, 0},
        {server_.url("/cut"), false, 0, 6},         {server_.url("/none"), false, 0, 0},
        {server_.url("/trap"), false, 0, 0},        {refused, false, 0, 0},
        {"file:///etc/hostname", false, 0, 0},      {"", false, 0, 0},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.url);
        const HttpResponse answer = ask({.url = row.url, .tag = "mine"});
        EXPECT_EQ(answer.succeeded, row.succeeded);
        EXPECT_EQ(answer.status, row.status);
        EXPECT_EQ(answer.body.size(), row.length);
        EXPECT_EQ(answer.error.empty(), row.succeeded);
        EXPECT_EQ(answer.tag, "mine");
    }
}

TEST_F(HttpTest, sendsMethodHeadersAndBody) {
    server_.answer("/post", {});
    // The zero is the seventh of 8 bytes; without the length the text would end before it.
    const std::string body("{\"a\": \0}", 8);
    EXPECT_TRUE(ask({.method = HttpRequest::Method::Post,
                     .url = server_.url("/post?x=1"),
                     .headers = {"X-Key: 7"},
                     .body = body})
                    .succeeded);
    EXPECT_TRUE(ask({.method = HttpRequest::Method::Delete, .url = server_.url("/post")}).succeeded);
    const auto requests = server_.requests();
    // The lines below index both requests, so the test must stop here if one is missing.
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].method, "POST");
    EXPECT_EQ(requests[0].target, "/post?x=1");
    EXPECT_THAT(requests[0].headers, ::testing::HasSubstr("X-Key: 7\r\n"));
    EXPECT_EQ(requests[0].body, body);
    EXPECT_EQ(requests[1].method, "DELETE");
}

TEST_F(HttpTest, givesUpOnASilentServerWhileOthersAnswer) {
    server_.answer("/slow", {.manner = HttpServer::Manner::Slow});
    server_.answer("/quick", {.body = "quick"});
    http().setTimeouts(1, 1);
    std::vector<std::string> order;
    for (const char* path : {"/slow", "/quick"})
        http().send({.url = server_.url(path), .tag = path}, [&](const HttpResponse& response) {
            order.push_back(response.tag + (response.succeeded ? " came" : " failed"));
        });
    ASSERT_TRUE(waitFor([&] { return order.size() == 2; }));
    // The slow one was asked first, so "/quick" can only come first if requests don't wait for
    // each other.
    EXPECT_THAT(order, ::testing::ElementsAre("/quick came", "/slow failed"));
}

TEST_F(HttpTest, cancelledRequestsDontCallBack) {
    server_.answer("/a", {.body = "a"});
    bool called = false;
    http().send({.url = server_.url("/a")}, [&](const HttpResponse&) { called = true; });
    http().cancelAll();
    // A second request to the same address gives the cancelled one time to call back, if it still
    // could, before called is checked.
    EXPECT_EQ(ask({.url = server_.url("/a")}).body, "a");
    EXPECT_FALSE(called);
}

}  // namespace
