// Where content comes from: the package, the memory, the last download, the server.
#include "common/Promise.h"
#include "engine/http.h"
#include "services/DataController.h"
#include "tests/support/http_server.h"
#include "tests/support/package.h"

#include <tinyxml2.h>

using namespace WhApp;
using testing::ElementsAre;

namespace {

struct Page {
    std::string title;
};
// Returns null when there is no title, which is how a parser of this kind rejects a file that is
// valid JSON but not a page.
std::unique_ptr<Page> parsePage(const JsonDictionary& json) {
    return json.hasMember("title") ? std::make_unique<Page>(Page{json.getItemStringValue("title")}) : nullptr;
}
// Returns a plain value and so has no way to reject a file. Queries that use it on downloads name
// a required member instead.
Page readPage(const JsonDictionary& json) {
    return {json.getItemStringValue("title")};
}
std::string page(const std::string& title) {
    return R"({"title": ")" + title + "\"}";
}

struct Content : PackageTest {
    DataController content;
};

// Adds a server and a callback that records in answered how each download ended.
struct Remote : Content {
    HttpServer server;
    // What the server's answer brought; "none" until it has come.
    std::string answered = "none";

    // The timeouts and the clock outlast a test, so they are put back here for the tests that
    // follow.
    ~Remote() override {
        http().setTimeouts(30, 60);
        setClockAhead(0);
    }
    // A copy stays fresh for 10 minutes. The member named here must be in an answer for it to be
    // accepted, so an error message in JSON doesn't pass for a page.
    Query query() {
        return {
            .localPath = "json/page.json", .serverPath = server.url("/page.json"), .validity = 10, .member = "title"};
    }
    // Returns what is at hand now and reports the server's answer later. A null response means
    // failure; otherwise the title is followed by "new" or "same". The caller must hold on to the
    // returned response, because its promise keeps the callback alive.
    ResponseSchema<Page> ask(DataController& content) {
        return content.RequestV2(query(), readPage, [this](const ResponseSchema<Page>* response) {
            answered = !response ? "failed" : response->data->title + (response->isModified ? " new" : " same");
        });
    }
};

}  // namespace

TEST_F(Content, FilesAreParsedOnceAndSharedUntilTheNextStart) {
    ship("json/page.json", page("first"));
    const Query query{.localPath = "json/page.json"};
    const auto first = content.RequestV2(query, parsePage);
    ASSERT_TRUE(first.data);
    EXPECT_EQ(first.data->title, "first");
    EXPECT_EQ(first.text, page("first"));
    ship("json/page.json", page("edited"));
    // Compares addresses: the edited file isn't read, and the same record is shared. A query with
    // noCache reads the file afresh but leaves the shared record as it was, which the request
    // after it shows.
    EXPECT_EQ(content.Request(query, parsePage), first.data);
    EXPECT_EQ(content.Request({.localPath = "json/page.json", .noCache = true}, parsePage)->title, "edited");
    EXPECT_EQ(content.Request(query, parsePage), first.data);
    restart();
    EXPECT_EQ(DataController().Request(query, parsePage)->title, "edited") << "an edited file is seen";
}

// Two parsers with different results read one path. Were records remembered by path alone, the
// second request would get a Page where it expects a number; the third shows that the first record
// survived.
TEST_F(Content, TwoKindsOfRecordOfOneFileAreNeverMixedUp) {
    ship("json/page.json", page("both"));
    const Query query{.localPath = "json/page.json"};
    const auto length = [](const std::string& text) { return text.size(); };
    EXPECT_EQ(content.Request(query, parsePage)->title, "both");
    EXPECT_EQ(*content.Request(query, length), page("both").size());
    EXPECT_EQ(content.Request(query, parsePage)->title, "both");
}

TEST_F(Content, WhatDoesNotFitIsNothing) {
    ship("json/broken.json", "{\"title\"");
    ship("json/other.json", "{}");
    ship("a.xml", "<a><b>  x &amp; y </b></a>");
    // In turn: no such file, JSON that breaks off, JSON that the parser rejects, and no path at
    // all.
    for (const char* path : {"json/missing.json", "json/broken.json", "json/other.json", ""})
        EXPECT_FALSE(content.Request({.localPath = path}, parsePage)) << path;
    const auto readB = [](const tinyxml2::XMLDocument& document) {
        return std::string(document.FirstChildElement("a")->FirstChildElement("b")->GetText());
    };
    // Entities are decoded, and the spaces around the text are kept.
    EXPECT_EQ(*content.Request({.localPath = "a.xml"}, readB), "  x & y ");
    // Reaches past the end of a list that isn't there. The failure inside the parser must end as
    // an empty result and not leave Request.
    const auto stumble = [](const JsonDictionary& json) { return json.getItems("none").at(3).getItemStringValue("x"); };
    EXPECT_FALSE(content.Request({.localPath = "json/other.json"}, stumble));
}

TEST_F(Content, LinesOfASong) {
    // Two of the five lines have a valid stamp. 00:12.50 is 12 * 1000 + 500 = 12500 ms, and
    // 01:02.03 is 60000 + 2000 + 30 = 62030 ms; the latter counts although no words follow it.
    ship("song.lrc", "[ti:Song]\n[00:12.50]Hello\n[01:02.03]\nshort\n[00:99]not a stamp");
    const auto lines = content.Request({.localPath = "song.lrc"}, DataController::deserializeLrc);
    ASSERT_EQ(lines->size(), 2u);
    EXPECT_EQ(lines->at(0).timeMs, 12500);
    EXPECT_EQ(lines->at(0).text, "Hello");
    EXPECT_EQ(lines->at(1).timeMs, 62030);
}

TEST_F(Remote, ANewerCopyArrivesLaterAndIsThereAtTheNextStart) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("newer")});
    const auto first = ask(content);
    EXPECT_EQ(first.data->title, "shipped");
    ASSERT_TRUE(waitFor([&] { return answered != "none"; }));
    EXPECT_EQ(answered, "newer new");
    // The newer copy also replaces the remembered one, so this run sees it without a restart.
    EXPECT_EQ(content.Request(query(), parsePage)->title, "newer");

    restart();
    DataController next;
    answered = "none";
    const auto second = ask(next);
    EXPECT_EQ(second.data->title, "newer");
    EXPECT_FALSE(second.promise) << "still fresh: nothing to ask for";
    EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(Remote, ANewerCopyIsFetchedAlsoWhenNobodyWaitsForIt) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("newer")});
    EXPECT_EQ(content.Request(query(), parsePage)->title, "shipped");
    EXPECT_TRUE(waitFor([&] { return content.Request(query(), parsePage)->title == "newer"; }));
}

TEST_F(Remote, AFileComesOnceForAllWhoReadIt) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("newer one")});
    const auto length = [](const std::string& text) { return text.size(); };
    // Because of the && the length is asked for only once the title is newer. That second kind of
    // record must then come from the copy already downloaded, without a request of its own.
    const auto isNewer = [&] {
        return content.Request(query(), parsePage)->title == "newer one" &&
               *content.Request(query(), length) == page("newer one").size();
    };
    // Asks twice before the answer can be in, and the second call must join the request under way;
    // the count at the end shows a single one.
    EXPECT_FALSE(isNewer() || isNewer());
    EXPECT_TRUE(waitFor(isNewer));
    EXPECT_EQ(server.requests().size(), 1u);
}

// An answer with the same text still reaches the callback, but with isModified false.
TEST_F(Remote, TheSameCopyIsToldAsSuch) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("shipped")});
    const auto first = ask(content);
    ASSERT_TRUE(waitFor([&] { return answered != "none"; }));
    EXPECT_EQ(answered, "shipped same");
}

TEST_F(Remote, WhateverGoesWrongTheLastGoodCopyStays) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("good")});
    auto response = ask(content);
    ASSERT_TRUE(waitFor([&] { return answered != "none"; }));

    // The first two have a perfectly good page as their body, so the status alone must rule them
    // out. The next two arrive with a good status but aren't a page: one isn't JSON, the other
    // lacks the title. The last three break off, don't answer, or take too long.
    const HttpServer::Answer faults[] = {{.status = 404, .body = page("not found")},
                                         {.status = 500, .body = page("broken")},
                                         {.body = "<html>Please log in</html>"},
                                         {.body = R"({"error": "try later"})"},
                                         {.body = page("half"), .manner = HttpServer::Manner::CutOff},
                                         {.manner = HttpServer::Manner::None},
                                         {.manner = HttpServer::Manner::Slow}};
    // Kept short so that the silent and the slow answer fail soon.
    http().setTimeouts(1, 1);
    std::int64_t minutes = 0;
    for (const auto& fault : faults) {
        SCOPED_TRACE(std::to_string(fault.status) + fault.body);
        server.answer("/page.json", fault);
        answered = "none";
        // The clock is set as a total and not moved on, so the minutes add up: 11, 22, 33. Each
        // step is longer than the validity of 10.
        setClockAhead((minutes += 11) * 60000);  // what was read or downloaded is too old now
        response = ask(content);
        // The last good download is expected, not the older file in the package.
        EXPECT_EQ(response.data->title, "good");
        ASSERT_TRUE(waitFor([&] { return answered != "none"; }));
        EXPECT_EQ(answered, "failed");
        EXPECT_EQ(content.Request(query(), parsePage)->title, "good");
    }
}

TEST_F(Remote, WithoutANetworkTheShippedFileServes) {
    ship("json/page.json", page("shipped"));
    bool hasFailed = false;
    const Query nowhere{.localPath = "json/page.json", .serverPath = "http://127.0.0.1:1/page.json", .validity = 10};
    // The response is kept in a variable until the end, as the callback would not be called once
    // its promise is gone.
    const auto response = content.RequestV2(nowhere, parsePage, [&](const auto* r) { hasFailed = !r; });
    EXPECT_EQ(response.data->title, "shipped");
    EXPECT_TRUE(waitFor([&] { return hasFailed; }));
}

TEST_F(Remote, ALateAnswerReachesNobodyWhoHasGone) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("newer")});
    ask(content);  // and let go of the promise
    ASSERT_TRUE(waitFor([&] { return content.Request(query(), parsePage)->title == "newer"; })) << "kept all the same";
    // Looked at only after the newer copy has arrived, when the callback would have had its
    // chance.
    EXPECT_EQ(answered, "none");
}

// Goes further than letting go of the promise: a cancelled download isn't kept either, so the
// shipped page remains.
TEST_F(Remote, ACancelledAnswerChangesNothing) {
    ship("json/page.json", page("shipped"));
    server.answer("/page.json", {.body = page("newer")});
    const auto response = ask(content);
    response.promise->cancel();
    bool isLaterOneDone = false;
    // Nothing reports the end of a cancelled request, so a later one serves as a mark. When it is
    // done and the server has seen both, two more steps give a stray answer time to show.
    http().send({.url = server.url("/other")}, [&](const HttpResponse&) { isLaterOneDone = true; });
    ASSERT_TRUE(waitFor([&] { return isLaterOneDone && server.requests().size() == 2; }));
    stage().step(2);
    EXPECT_EQ(answered, "none");
    EXPECT_EQ(content.Request(query(), parsePage)->title, "shipped");
}

// A missing promise is the sign that no request was made. A validity of -1 turns asking off, and a
// server path that is no full address has the same effect.
TEST_F(Remote, OnlyQueriesWithAValidityAskTheServer) {
    ship("json/page.json", page("shipped"));
    Query still = query();
    still.validity = -1;
    EXPECT_FALSE(content.RequestV2(still, parsePage, [](const auto*) {}).promise);
    Query bare = query();
    bare.serverPath = "json/page.json";  // what a path becomes without a server
    EXPECT_FALSE(content.RequestV2(bare, parsePage, [](const auto*) {}).promise);
}
