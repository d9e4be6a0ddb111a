// What needs no network: the stored session, values, JSON and the data file.
#include "fixture.h"
#include "social/JsonUtils.h"

namespace {

using namespace std::string_literals;

TEST_F(SocialTest, AStoredSessionNeedsATokenThatHasTimeLeft) {
    // Builds a stored session that runs out the given milliseconds from now. What is passed as
    // more stands between two members, so it has to end with a comma.
    const auto document = [](std::int64_t left, const std::string& more = "") {
        return R"({"permissions":"a,,b",)" + more + R"("expiryAt":")" + std::to_string(wallMilliseconds() + left) +
               "\"}";
    };
    // An expected token of "" also means that the keyring is emptied: the last two cases start
    // with "kept" in it and have to lose it.
    const struct {
        std::string stored, inKeyring;
        State state;
        std::string token;
    } cases[] = {
        {"", "", State::CREATED, ""},
        {document(Hour), "kept", State::OPENED_TOKEN_UPDATED, "kept"},
        {document(Hour, R"("accessToken":"clear",)"), "", State::OPENED_TOKEN_UPDATED, "clear"},
        {document(Hour), "", State::CLOSED, ""},
        {document(0), "kept", State::CLOSED, ""},
        {"{broken", "kept", State::CLOSED, ""},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.stored);
        AppManager::userSettings()->setKey("userSessionState", expected.stored);
        secrets().set("facebookAccessToken", expected.inKeyring);
        Session::start();
        EXPECT_EQ(session().getState(), expected.state);
        EXPECT_EQ(session().getAppId(), "77");
        EXPECT_EQ(session().getAccessToken(), expected.token);
        EXPECT_EQ(secrets().get("facebookAccessToken").value_or(""), expected.token);
        // A session that isn't opened leaves no stored text behind.
        EXPECT_EQ(storedSession().empty(), !session().isOpened());
        // In the third case the token stood in the stored text. It has to move to the keyring and
        // not be written back.
        EXPECT_THAT(storedSession(), Not(HasSubstr("accessToken")));
        // "a,,b" gives two permissions, as the empty one is dropped. They are read even when the
        // session ends up closed, but not from "{broken", which doesn't start with a brace and a
        // quote.
        EXPECT_EQ(session().getPermissions() == (Texts{"a", "b"}), expected.stored.starts_with("{\""));
    }
}

TEST_F(SocialTest, ASessionThatRanOutForgetsThePeopleButNotTheScore) {
    launch();
    store.saveUserDetail(GraphObject::of<GraphUser>(ValueMap{{"id", "4"}}));
    // The time lies in the past, yet the session counts as logged in until the next launch reads
    // it again. The 999 milliseconds are cut off in the date, not rounded up.
    manager.updateSessionState(State::OPENED, {"email"}, nullptr, "token", 1'700'000'000'999);
    EXPECT_EQ(session().getExpiryDate(), "2023-11-14T22:13:20.000Z");
    EXPECT_TRUE(session().hasPermission("email"));
    EXPECT_FALSE(session().hasPermission("EMAIL"));
    EXPECT_TRUE(manager.isLoggedIn());
    store.postScore(250);  // which can't be posted
    stage().step();

    launch();
    EXPECT_FALSE(store.getFriend("4"));
    EXPECT_EQ(store.getDirtyScore(), 250);
}

TEST_F(SocialTest, TheManagerRemovesOnlyItsOwnListeners) {
    ship("fb-default.png", Image::create(3, 3));
    launch();
    // Has to come after launch, which would put an empty session in its place.
    Session::initActiveSession(State::OPENED, "", {}, "token", 0);
    int heard = 0;
    stage().scene()->on(PhotoLoaderLoadedNotification, [&](void*) { ++heard; });
    events().send(PhotoLoaderLoadedNotification);
    // The Ref keeps the sprite alive, so no new one can get its address and pass the comparison at
    // the end.
    const Ref<Sprite> picture = manager.getProfilePicture();
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->texture()->pixelWidth(), 3);  // nobody is stored yet

    manager.unregisterEvents();
    events().send(PhotoLoaderLoadedNotification);
    // The test's own listener sits on the same scene and hears both notifications, the second one
    // after the manager has removed its own.
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(manager.getProfilePicture(), picture.get());
}

TEST_F(SocialTest, DataReachesItsFileWhenItIsSaved) {
    const std::string file = files().writable() + "data.plist";
    Data data({{"first", 1}}, file);
    data.set("a/big", std::int64_t(9007199254740993));
    EXPECT_FALSE(Data(file).hasProperty("first"));
    EXPECT_TRUE(data.save());
    const Data again({{"other", 2}}, file);
    // What is in the file replaces the defaults: "other" would make the two differ.
    EXPECT_EQ(again.getValue(), data.getValue());
    EXPECT_EQ(again.getLong("a/big"), 9007199254740993);
    EXPECT_FALSE(Data().save());
}

TEST(ValuePaths, LeadThroughMapsOnly) {
    ValueTree tree;
    const auto json = [&] { return JsonUtils::toJsonString(tree.getValue()); };
    tree.set("a/b/c", 1);
    tree.set("d", 0.25);
    tree.set("f", 1.5f);
    tree.set("t", true);
    // Clearing a path that doesn't exist makes no map "x", and "t" stays true because it isn't a
    // map.
    tree.clear("x/y");
    tree.clear("t/y");
    // set keeps fractions as text, a double with 16 decimals and a float with 7, hence the quotes.
    // The getters turn the text back into numbers, and getLong cuts 1.5 to 1.
    EXPECT_EQ(json(), R"({"a":{"b":{"c":1}},"d":"0.2500000000000000","f":"1.5000000","t":true})");
    EXPECT_EQ(tree.getDouble("d"), 0.25);
    EXPECT_EQ(tree.getLong("f"), 1);
    EXPECT_FALSE(tree.hasProperty("a/b/c/d") || tree.hasProperty("a//b") || tree.hasProperty(""));

    tree.clear("a/b/c");
    // Setting below "t" replaces true with a map. Clearing "a/b/c" before this left "b" as an
    // empty map, and that is what gets copied.
    tree.set("t/u", tree.get("a"));
    tree.set("d", Value(1e15));
    EXPECT_EQ(tree.getLong("d"), 1'000'000'000'000'000);
    tree.clear("d");
    EXPECT_EQ(json(), R"({"a":{"b":{}},"f":"1.5000000","t":{"u":{"b":{}}}})");

    // Four slashes make five parts, and the empty ones are kept.
    EXPECT_THAT(StringUtils::split("/a//b/", "/"), ElementsAre("", "a", "", "b", ""));
    EXPECT_THAT(StringUtils::split("ab", ""), ElementsAre("ab"));
    // The separator goes in front of each part and a change counts for later parts, so "/" stays
    // before "a" and "." comes before "b".
    EXPECT_EQ(PathBuilder("").append("a").setSeprator(".").append("b").build(), "/a.b");
}

TEST(Json, ComesBackAsItWasMeant) {
    // The last of a repeated name wins. 2147483648 is one more than an int holds, so it comes back
    // as text with all its digits, while -2147483648 still fits.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"a": null, "b": 1, "b": {}})", R"({"a":null,"b":{}})"},
        {R"([1, 2.5, "x", true, []])", R"([1,2.5000000000000000,"x",true,[]])"},
        {"[-2147483648, 2147483648, 18446744073709551615]", R"([-2147483648,"2147483648","18446744073709551615"])"},
        {R"({"\"\\": "a\u0000\n"})", R"({"\"\\":"a\u0000\n"})"},
        {"true", "true"},
    };
    for (const auto& [text, back] : cases) EXPECT_EQ(JsonUtils::toJsonString(JsonUtils::parse(text)), back);
    // JSON has no NaN, so it becomes null, and the whole-number keys become text.
    EXPECT_EQ(JsonUtils::toJsonString(IntValueMap{{3, 0.5f}, {4, NAN}}), R"({"3":0.5000000,"4":null})");

    ValueMap map = {{"kept", 1}};
    // The brackets are all closed, so their depth of 200,000 is the one reason to refuse them. No
    // failure may touch the map.
    for (const std::string& broken : {""s, "{"s, "{} x"s, std::string(200'000, '[') + std::string(200'000, ']')})
        EXPECT_FALSE(JsonUtils::parse(broken, map)) << broken.substr(0, 9);
    // An array is valid JSON, so this succeeds, but it has no members to put into the map, which
    // stays as it was.
    EXPECT_TRUE(JsonUtils::parse("[1]", map));
    EXPECT_THAT(map, ElementsAre(testing::Key("kept")));
}

}  // namespace
