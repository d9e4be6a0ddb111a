/*
 * Pins down how Url splits a URI into protocol, hostname and parameters, and how it rewrites them.
 * A table covers whole, partial and empty URIs; further tests cover very long input and adding,
 * updating and removing parameters. Changes are checked through the complete text of getUri, so
 * the order of the parameters counts as well as their values.
 */
#include "common/Url.h"

using namespace WhApp;

namespace {

// params holds just the parameters to check, not all that the URI has: the potsprite case leaves
// out w.
struct Parsed {
    std::string uri, protocol, hostname;
    std::map<std::string, std::string> params;
};

TEST(Url, Parses) {
    const Parsed cases[] = {
        {"appprotocol://scene/?id=splashscreen", "appprotocol", "scene", {{"id", "splashscreen"}}},
        {"appprotocol://page?id=ActivityPage&name=ZebraActivityLayer",
         "appprotocol",
         "page",
         {{"id", "ActivityPage"}, {"name", "ZebraActivityLayer"}}},
        {"appprotocol://page?id=A&params={instrumentType=piano,navSrc=home}",
         "appprotocol",
         "page",
         {{"params", "{instrumentType=piano,navSrc=home}"},
          {"params_instrumentType", "piano"},
          {"params_navSrc", "home"}}},
        {"potsprite://rectangle?h=10&w=20&color=FF0000", "potsprite", "rectangle", {{"h", "10"}, {"color", "FF0000"}}},
        {"appprotocol://scene:5/a/b?x=1", "appprotocol", "scene", {{"x", "1"}}},
        {"appprotocol://page?img=a/b.png", "appprotocol", "page", {{"img", "a/b.png"}}},
        {"?id=a&id=b", "", "", {{"id", "b"}}},
        {"?a=&b=1", "", "", {{"a", ""}, {"b", "1"}}},
        {"?a&b=1", "", "", {{"a&b", "1"}, {"b", "1"}}},
        {"?flag", "", "", {{"flag", "?flag"}}},
        {"common/balloon.png", "", "common", {}},
        {"abc://", "", "abc", {}},
        {"", "", "", {{"id", ""}}},
    };
    for (const Parsed& expected : cases) {
        SCOPED_TRACE(expected.uri);
        const Url url(expected.uri);
        EXPECT_EQ(url.getUri(), expected.uri);
        EXPECT_EQ(url.getProtocol(), expected.protocol);
        EXPECT_EQ(url.getHostname(), expected.hostname);
        for (const auto& [name, value] : expected.params) EXPECT_EQ(url.getParam(name), value) << name;
    }
}

// No clock is read. Work that grew with the square of the 300,000 separators would show as a test
// that hardly ends.
TEST(Url, ALinkFromOutsideTakesNoTime) {
    for (const char part : {'&', '='})
        EXPECT_EQ(Url("appprotocol://page?" + std::string(300'000, part)).getParam("id"), "");
}

TEST(Url, ChangesAndAppendsParameters) {
    Url url("appprotocol://home");
    url.addParam("a", "1");
    url.addParam("b", 2);
    url.addParam("c", 0.5f);
    EXPECT_EQ(url.getUri(), "appprotocol://home?a=1&b=2&c=0.5");
    // An empty value keeps the name in the URI, and an update keeps the parameter's place.
    url.addParam("b", "");
    url.addParam("a", "55");
    EXPECT_EQ(url.getUri(), "appprotocol://home?a=55&b=&c=0.5");
    EXPECT_EQ(url.getParam("a"), "55");
    // A name that only ends like it is another one.
    EXPECT_EQ(Url::updateParam("appprotocol://page?storyid=5", "id", "7"), "appprotocol://page?storyid=5&id=7");
}

}  // namespace

TEST(Url, RemovesOnlyTheWholeItem) {
    WhApp::Url url("appprotocol://page?id=1&xid=1&b=2");
    // Name and value must both match, so b=2 stays. Removing id=1 must not cut the end off xid=1.
    url.removeParam(url.getUri(), "b", "3");
    url.removeParam(url.getUri(), "id", "1");
    EXPECT_EQ(url.getUri(), "appprotocol://page?xid=1&b=2");
    EXPECT_EQ(url.getParam("id"), "");
}
