// The whole way: through a real Java VM to a server and back.
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "controls/dialogs/ParentalFlyout.h"
#include "fixture.h"
#include "social/Dialog.h"
#include "social/WebDialog.h"
#include "social/platform/Helper.h"
#include "social/platform/RequestPlatform.h"
#include "social/platform/WebDialogPlatform.h"
#include "startup/AppLifecycle.h"
#include "tests/support/nodes.h"

// Drives sign-in, sharing, scores, pictures and dialogs through the manager, store and session to
// an HTTP server whose answers the tests set themselves. A test sets one answer per path, starts a
// call, waits until a callback or a state shows that it has ended, and then compares what the
// server was asked. The parameterised tests repeat this with five kinds of bad answer, and two
// others take away Java or the host. This native function is declared here so that tests can call
// it directly, in place of Java, with a session state of their choice.
extern "C" void Java_com_wrenhollow_facebook_Session_nativeInit(JNIEnv*, jclass, jint state, jstring appId,
                                                                jobjectArray permissions, jstring token, jlong expiry);

namespace {

using Manner = HttpServer::Manner;

TEST_F(NetworkTest, AParentSignsInSharesComesBackAndSignsOut) {
    // The token has two spellings: EscapedToken is what a request carries in its query, Token what
    // the session and the secret store hold.
    const std::string withToken = std::string("?access_token=") + EscapedToken;
    EXPECT_EQ(signIn(), Access::LoginSuccess);
    EXPECT_FALSE(promise->isPending());
    // One number is added for each finished attempt: 0 for a success here, -1 for a failure in the
    // tests below.
    EXPECT_THAT(logins, ElementsAre(0));
    EXPECT_EQ(manager.getUserId(), ann);
    EXPECT_EQ(manager.getUserName(), "Ann");
    // Each() also holds for an empty list, so the emptiness has to be ruled out separately. How
    // often the user is asked for is left open.
    EXPECT_THAT(asked("/me"), AllOf(Not(IsEmpty()), Each("GET /me" + withToken)));

    server.answer("/" + ann + "/picture", {.body = picture(64)});
    photos.download(ann, 100);
    downloadPhoto(ann);  // which is under way already
    // A single entry, with the size that the first call asked for, proves that the second call for
    // the same id sent nothing of its own.
    EXPECT_THAT(asked("/" + ann + "/picture"), ElementsAre(EndsWith("/picture?width=100&height=100")));
    ASSERT_TRUE(manager.getProfilePicture());
    EXPECT_EQ(manager.getProfilePicture()->texture()->pixelWidth(), 64);
    // The shown width is content width times scale. It must be 128 whatever the picture measures:
    // a content width of 64, for example, needs a scale of 2.
    EXPECT_FLOAT_EQ(manager.getProfilePicture()->contentSize().width * manager.getProfilePicture()->scale(), 128);

    // The server knows 249, so 250 is an improvement and gets posted. The dirty score is 250 right
    // after the call and returns to 0, which means nothing is left to post, once the server has
    // accepted it.
    server.answer("/me/score", {.body = R"({"data": [{"score": 249}]})"});
    server.answer("/me/scores", {.body = "true"});
    store.postScore(250);
    EXPECT_EQ(store.getDirtyScore(), 250);
    EXPECT_TRUE(waitFor([&] { return store.getDirtyScore() == 0; }));
    EXPECT_THAT(asked("/me/scores"), ElementsAre("POST /me/scores" + withToken + "&score=250"));

    server.answer("/dialog/share", {.body = "post_id=5"});
    EXPECT_EQ(share(), true);
    EXPECT_THAT(shares, ElementsAre(0));
    // The ? and & of the shared link arrive as %3F and %26, so they cannot be taken for the start
    // of further parameters.
    EXPECT_THAT(asked("/dialog/share"), ElementsAre(EndsWith(" link=https%3A%2F%2Fa.example%2F%3Fx%26y")));

    EXPECT_EQ(secrets().get("facebookAccessToken"), Token);
    // The token may lie in the secret store but in no file, so the whole writable folder is
    // searched for a piece of it.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(files().writable()))
        EXPECT_THAT(files().text(entry.path().string()), Not(HasSubstr("s3cret"))) << entry;

    launch();
    EXPECT_EQ(manager.getUserName(), "Ann");
    EXPECT_EQ(session().getAccessToken(), Token);
    EXPECT_THAT(session().getPermissions(), ElementsAre("email", "user_friends"));
    EXPECT_EQ(signIn(), Access::LoginSuccess);
    // Still the one dialog of the first sign-in: after the launch the session came back from what
    // was kept, and signing in again succeeded without another dialog.
    EXPECT_THAT(asked("/dialog/login"), SizeIs(1));

    manager.logout();
    // Signing out ends later than the call to logout(), so the secret store is looked at only once
    // the session is closed.
    EXPECT_TRUE(waitFor([&] { return session().isClosed(); }));
    EXPECT_EQ(secrets().get("facebookAccessToken"), std::nullopt);
    launch();
    // With no token kept, the launch ends in a session that is merely CREATED, and the user is
    // forgotten too.
    EXPECT_EQ(session().getState(), State::CREATED);
    EXPECT_FALSE(store.getUser());
}

// --- each step, against each way of going wrong

struct Mishap {
    // Becomes part of the test's name, so it must be unique and hold only letters, digits and
    // underscores.
    const char* name;
    HttpServer::Answer answer;
};
// GoogleTest finds this function through the type of its argument, and PrintToStringParamName()
// builds the test names from what it prints. Without it the names would come from a dump of the
// struct's bytes.
void PrintTo(const Mishap& mishap, std::ostream* out) {
    *out << mishap.name;
}

// Each test picks the paths to spoil, and the parameter decides how they go wrong, so every TEST_P
// of this class runs once per mishap.
class GoingWrong : public NetworkTest, public testing::WithParamInterface<Mishap> {
protected:
    // Replaces the answer of this one path and leaves the others as they were. For the slow answer
    // the patience is cut to 1 so that the time-out comes soon; it stays at 1 until somebody sets
    // it again.
    void spoil(const std::string& path) {
        server.answer(path, GetParam().answer);
        if (GetParam().answer.manner == Manner::Slow) setPatience(1);
    }
};
INSTANTIATE_TEST_SUITE_P(Network, GoingWrong,
                         testing::Values(Mishap{"Refused", {.status = 403, .body = R"({"error": {"code": 190}})"}},
                                         Mishap{"Cancelled", {.status = 204}},
                                         Mishap{"TimedOut", {.manner = Manner::Slow}},
                                         Mishap{"HungUp", {.manner = Manner::None}},
                                         Mishap{"BrokenBody", {.body = "<html>Welcome to the hotel</html>"}}),
                         testing::PrintToStringParamName());

TEST_P(GoingWrong, SigningInFailsAndCanBeTriedAgain) {
    // The first round breaks the dialog. The second lets the dialog succeed and breaks the request
    // for the user, because a token without a user must not count as being signed in.
    for (const char* path : {"/dialog/login", "/me"}) {
        SCOPED_TRACE(path);
        spoil(path);
        EXPECT_EQ(signIn(), Access::LoginFailed);
        EXPECT_FALSE(promise->isPending());
        EXPECT_FALSE(manager.isLoggedIn());
        EXPECT_FALSE(store.getUser());
        // Mends the path again, so that the next round gets past the dialog and the attempt after
        // the loop can succeed.
        letAnnSignIn();
        setPatience(20);
    }
    EXPECT_EQ(signIn(), Access::LoginSuccess);
    EXPECT_THAT(logins, ElementsAre(-1, -1, 0));
}

TEST_P(GoingWrong, NothingIsShared) {
    // The path depends on whether the network's own app is there: the share dialog with it, the
    // feed dialog without it. Both must fail alike.
    for (const bool hasOwnApp : {true, false}) {
        const std::string dialog = hasOwnApp ? "/dialog/share" : "/dialog/feed";
        setHasOwnApp(hasOwnApp);
        spoil(dialog);
        EXPECT_EQ(share(), false) << dialog;
        EXPECT_FALSE(promise->isPending());
        EXPECT_THAT(asked(dialog), Not(IsEmpty()));
    }
    // Status 204 is the one mishap that counts as a cancel by the user. The false from share()
    // does not tell the two apart; the reported outcome does.
    const int outcome = GetParam().answer.status == 204 ? Outcome::Cancelled : Outcome::Failed;
    EXPECT_THAT(shares, ElementsAre(outcome, outcome));
}

TEST_P(GoingWrong, WhatIsKeptStays) {
    ASSERT_EQ(signIn(), Access::LoginSuccess);
    // The good picture is 8 pixels wide, which is how it is recognised after the second download
    // has failed.
    server.answer("/4/picture", {.body = picture(8)});
    downloadPhoto("4");
    for (const char* path : {"/4/picture", "/me/friends", "/me/scores", "/me/permissions"}) spoil(path);

    // Empties the events and the log, so that what is found in them below comes from the spoiled
    // calls and not from signing in.
    events().takeHistory();
    takeLog();
    store.setDirtyScore(250);
    store.doPostScore(250);
    photos.download("4", 100);
    EXPECT_EQ(answerTo<Access>([&](auto heard) { manager.fetchFriends(heard); }), Access::RequestFailed);
    std::string logged;
    // The log is handed out in pieces, which have to be joined before they are searched. The
    // failed post and the failed download may end in either order, so both are awaited together.
    EXPECT_TRUE(
        waitFor([&] { return (logged += takeLog()).find("me/scores") != logged.npos && !photos.isDownloading("4"); }));
    EXPECT_THAT(logged, Not(HasSubstr("s3cret")));
    // Only the friends request announces its end by an event, even when it failed; the score and
    // the picture fail without one.
    EXPECT_THAT(events().takeHistory(), ElementsAre(FacebookFriendsDidFetchNotification));
    EXPECT_EQ(store.getDirtyScore(), 250);
    EXPECT_EQ(photos.loadTexture("4")->pixelWidth(), 8);

    manager.deauthorize();  // signs out all the same
    EXPECT_TRUE(waitFor([&] { return session().isClosed(); }));
    EXPECT_THAT(asked("/me/permissions"), ElementsAre(StartsWith("DELETE ")));
}

// Every call ends, and none reaches a server.
void expectNoNetwork(FacebookManager& manager) {
    // The session is opened by hand, so that the calls below fail for want of a network and not
    // for want of a session.
    Session::initActiveSession(State::OPENED, "", {}, "token", 0);
    std::vector<Access> heard;
    manager.fetchUserDetail([&](Access access, GraphUser*) { heard.push_back(access); });
    manager.fetchFriends([&](Access access, const auto&) { heard.push_back(access); });
    PhotoLoader::getInstance()->download("4", 100);
    EXPECT_FALSE(PhotoLoader::getInstance()->isDownloading("4"));
    // One step of the stage must be enough for both callbacks: a call that cannot be sent fails
    // without waiting for a time-out.
    stage().step();
    EXPECT_THAT(heard, ElementsAre(Access::RequestFailed, Access::RequestFailed));
    manager.logout();
    EXPECT_TRUE(waitFor([] { return Session::getActiveSession()->isClosed(); }));
}

// Built on SocialTest and not on NetworkTest. Each call must still report its failure, or the
// promise of the page would stay pending.
TEST_F(SocialTest, WithoutJavaEveryCallFails) {
    launch();
    EXPECT_EQ(signIn(), Access::LoginFailed);
    EXPECT_FALSE(promise->isPending());
    EXPECT_EQ(share(), false);
    EXPECT_FALSE(promise->isPending());
    // Only the arrival of the callback is checked here, not the object it brings.
    EXPECT_EQ(
        answerTo<GraphObject*>([](auto heard) { Dialog::presentShareLink("", "", "", "", "", heard); }).has_value(),
        true);
    expectNoNetwork(manager);
}

TEST_F(NetworkTest, WithoutAHostEveryCallFails) {
    // The host is removed in two places, the configuration and the Java class, so that neither
    // side can still reach the server.
    configuration.keys.erase("facebookGraphServer");
    java::callStatic(JavaNetwork, "setServer", "", 1000);
    EXPECT_EQ(signIn(), Access::LoginFailed);
    EXPECT_EQ(share(), false);
    expectNoNetwork(manager);
    EXPECT_THAT(server.requests(), IsEmpty());
}

// --- signing in

TEST_F(NetworkTest, AnAttemptOutlastsItsPageAndAdmitsNoSecondOne) {
    int answers = 0;
    // cancel() silences the callback but does not stop the attempt. That is why the next sign-in
    // is refused as already pending, and why the attempt still ends with a 0 in logins while
    // answers stays 0.
    manager.loginAsync([&](Access) { ++answers; })->cancel();
    EXPECT_EQ(signIn(), Access::LoginRequestAlreadyPending);
    EXPECT_FALSE(promise);
    Scene* next = Scene::create();
    stage().replaceScene(next);
    manager.registerEvents(next);
    EXPECT_TRUE(waitFor([&] { return !logins.empty(); }));
    EXPECT_THAT(logins, ElementsAre(0));
    EXPECT_EQ(answers, 0);
}

TEST_F(NetworkTest, WhatJavaThreadsReportIsHeardOnTheMainThread) {
    std::vector<std::thread::id> threads;
    // Takes any arguments, so that the same recorder serves the event and the callbacks of both
    // kinds of dialog.
    const auto note = [&](const auto&...) { threads.push_back(std::this_thread::get_id()); };
    stage().scene()->on(FacebookLoginStatusChangedNotification, note);
    manager.login();  // opening, then open
    Dialog::present(ShareDialogParams::create(), note);
    WebDialog::create("feed", {}, note)->show();
    // Four calls are expected: two changes of the login status, and one answer from each dialog.
    EXPECT_TRUE(waitFor([&] { return threads.size() == 4 && manager.isLoggedIn(); }));
    EXPECT_THAT(threads, Each(std::this_thread::get_id()));
}

TEST_F(NetworkTest, ATokenThatJavaHasLoadedIsOpenedWithoutAsking) {
    const java::LocalFrame env;
    Java_com_wrenhollow_facebook_Session_nativeInit(env.get(), nullptr, int(State::CREATED_TOKEN_LOADED),
                                                    java::fromString(env.get(), "88"), nullptr, nullptr, 0);
    EXPECT_TRUE(waitFor([&] { return manager.isLoggedIn(); }));  // so the store hears the new session too
    EXPECT_EQ(session().getAppId(), "88");
    // Opening a loaded token still goes through the login path, but marked as not asking the user.
    EXPECT_THAT(asked("/dialog/login"), ElementsAre(HasSubstr("asks=false")));
}

TEST_F(NetworkTest, AJavaSideThatHasNoSessionOpenSignsNobodyOut) {
    Session::initActiveSession(State::OPENED, "", {}, "token", 0);
    const java::LocalFrame env;
    // Three states short of open. A report of any of them must not replace the session that is
    // open already; the step gives a report that was put off the chance to arrive.
    for (const State state : {State::CREATED, State::CREATED_TOKEN_LOADED, State::OPENING}) {
        Java_com_wrenhollow_facebook_Session_nativeInit(env.get(), nullptr, int(state), nullptr, nullptr, nullptr, 0);
        stage().step();
        EXPECT_EQ(session().getState(), State::OPENED) << int(state);
    }
}

TEST_F(NetworkTest, AUserWithoutAPlainIdIsNobody) {
    // No id, an id that would lead elsewhere when put into a path, and an answer that is no object
    // at all.
    for (const char* user : {R"({"name": "Ann"})", R"({"id": "../4"})", "[]"}) {
        server.answer("/me", {.body = user});
        EXPECT_EQ(signIn(), Access::LoginFailed) << user;
    }
}

TEST_F(NetworkTest, AnAnswerAfterSigningOutBringsNobodyBack) {
    Session::initActiveSession(State::OPENED, "", {}, "token", 0);
    std::vector<int> outcomes;
    store.fetchUserDetails([&](int outcome, GraphUser*) { outcomes.push_back(outcome); });
    // Closing the session fails the waiting callback at once, without waiting for the server.
    manager.updateSessionState(State::CLOSED, {}, nullptr);
    EXPECT_THAT(outcomes, ElementsAre(Outcome::Failed));
    // That an answer is ignored cannot be waited for. So the test makes sure the first request was
    // sent, sends a later one and awaits that; the late user must then have been dropped, and the
    // first callback not called again.
    ASSERT_TRUE(waitFor([&] { return !asked("/me").empty(); }));
    EXPECT_EQ(answerTo<int>([](auto heard) { Request::requestForMe(heard)->execute(); }),
              Outcome::Done);  // a later one
    EXPECT_FALSE(store.getUser());
    EXPECT_THAT(outcomes, SizeIs(1));
}

// --- requests

TEST_F(NetworkTest, NothingInARequestChangesItsUrl) {
    server.answer("/a%3Fb/c", {.status = 400, .body = R"({"error": {"code": 190}})"});
    std::optional<int> code;
    // Path, key and value hold characters with a meaning in URLs. They arrive as a%3Fb, k%26 and
    // v%3D%23, while the slash still divides the path. The token is empty because nobody has
    // signed in.
    Request::create("a?b/c", {{"k&", "v=#"}, {"n", -5}}, Request::Method::GET, [&](int outcome, GraphObject* answer) {
        EXPECT_EQ(outcome, Outcome::Failed);
        // An error status fails the request, yet its body is still parsed and handed over, so the
        // caller can read the code.
        code = answer->getInt("error/code");
    })->execute();
    EXPECT_TRUE(waitFor([&] { return code.has_value(); }));
    EXPECT_EQ(code, 190);
    EXPECT_THAT(asked("/a%3Fb/c"), ElementsAre("GET /a%3Fb/c?access_token=&k%26=v%3D%23&n=-5"));
    EXPECT_THAT(server.requests().back().headers, HasSubstr("Accept: application/json"));
}

TEST_F(NetworkTest, FriendsAndScoresAreMergedAndKept) {
    ASSERT_EQ(signIn(), Access::LoginSuccess);
    // One entry has no user and is passed over. The score 5000000000 does not fit into 32 bits,
    // and the last id is 2^53 + 1, which a double cannot hold exactly. That id is the signed-in
    // user's, as the 7 read at the end shows.
    server.answer("/77/scores",
                  {.body = R"({"data": [{"score": 1}, {"user": {"id": "2", "name": "Bo"}, "score": 5000000000},
        {"user": {"id": "9007199254740993", "name": "A."}, "score": 7}]})"});
    // Friend 2 is known from the scores: the name becomes Bob and the score stays. Friend 3 has
    // neither name nor score, and the id with a slash is left out.
    server.answer("/me/friends", {.body = R"({"data": [{"id": "2", "name": "Bob"}, {"id": "3"}, {"id": "2/score"}]})"});
    EXPECT_EQ(answerTo<int>([&](auto heard) { store.fetchScores(heard); }), Outcome::Done);
    // Nothing in the answer says so: whoever has a score is taken to have the app.
    EXPECT_TRUE(store.getFriend("2")->getBool("installed"));

    bool toldTheFirst = false;
    // The second fetch starts while this one is under way. One request serves both, and both
    // callbacks are called.
    store.fetchFriends([&](int, const auto&) { toldTheFirst = true; });
    EXPECT_EQ(answerTo<Access>([&](auto heard) { manager.fetchFriends(heard); }), Access::FriendsFetched);
    EXPECT_TRUE(toldTheFirst);
    EXPECT_THAT(asked("/me/friends"), ElementsAre(EndsWith("&fields=id%2Cname%2Cinstalled%2Cfirst_name%2Clast_name")));
    EXPECT_EQ(answerTo<int>([&](auto heard) { store.fetchUserDetails(heard); }), Outcome::Done);

    launch();
    Texts friends;
    for (const auto& user : manager.getFriends())
        friends.push_back(user->getString("name") + ":" + user->getString("score"));
    EXPECT_THAT(friends, UnorderedElementsAre("Bob:5000000000", ":0"));
    EXPECT_EQ(manager.getUserName(), "Ann");
    EXPECT_EQ(store.getUser()->getLong("score"), 7);
}

TEST_F(NetworkTest, OnlyABetterScoreIsPosted) {
    server.answer("/me/scores", {.body = R"({"success": true})"});
    // A known score of 250 is not beaten by 250, so nothing is posted; with no known score one
    // post follows. The dirty score returns to 0 either way, which is why it can end the waiting
    // in both cases.
    const std::pair<const char*, std::size_t> cases[] = {{R"([{"score": 250}])", 0}, {"[]", 1}};
    for (const auto& [known, posts] : cases) {
        server.answer("/me/score", {.body = std::string(R"({"data": )") + known + "}"});
        store.postScore(250);
        EXPECT_TRUE(waitFor([&] { return store.getDirtyScore() == 0; }));
        EXPECT_THAT(asked("/me/scores"), SizeIs(posts)) << known;
    }
}

// --- pictures

TEST_F(NetworkTest, PicturesComeOverHttpsAndOnlyForPlainIds) {
    ship("fb-default.png", Image::create(3, 3));
    // The folder has to exist, or ../outside would lead nowhere and the check would prove nothing.
    // The file beside it is 8 pixels wide and the default picture 3, so the width tells which one
    // was loaded.
    files().makeFolder(files().writable() + "facebook-images");
    files().write(files().writable() + "outside.png", picture(8));
    for (const char* id : {"../outside", "", "4?x", "a b"}) {
        photos.download(id, 100);
        EXPECT_FALSE(photos.isDownloading(id) || photos.isPhotoExist(id)) << id;
        EXPECT_EQ(photos.loadTexture(id)->pixelWidth(), 3) << id;
    }

    // The server has the picture, but speaks no TLS.
    server.answer("/4/picture", {.body = picture(8)});
    configuration.keys["facebookPictureServer"] = server.host();
    EXPECT_EQ(RequestPlatform::baseUri("facebookPictureServer"), "https://" + server.host() + "/");
    setPatience(1);
    downloadPhoto("4");
    EXPECT_FALSE(photos.isPhotoExist("4"));
}

// --- dialogs

TEST_F(NetworkTest, WithoutTheNetworksAppTheLinkGoesToTheUsersFeed) {
    setHasOwnApp(false);
    server.answer("/dialog/feed", {.body = R"({"post_id": "5"})"});
    bool heard = false;
    // The cancelled call goes on and keeps the place taken, so the next share is refused without a
    // promise. The one request at the end carries the link of this first call.
    manager.shareAsync("77", "link", [&](bool) { heard = true; })->cancel();
    EXPECT_EQ(share(), false);  // one at a time
    EXPECT_FALSE(promise);
    EXPECT_TRUE(waitFor([&] { return !shares.empty(); }));
    EXPECT_THAT(shares, ElementsAre(0));
    EXPECT_FALSE(heard);
    EXPECT_THAT(asked("/dialog/feed"), ElementsAre("POST /dialog/feed link=link"));
}

TEST_F(NetworkTest, EachWebDialogGetsItsOwnAnswerOnce) {
    // Recipients are read as numbers or as texts, counting up from 0 until an index is missing.
    // With to[2] absent, to[3] is never reached and the list is 2 and 3.
    server.answer("/dialog/apprequests", {.body = R"({"request": "r", "to[0]": 2, "to[1]": "3", "to[3]": "5"})"});
    server.answer("/dialog/feed", {.body = R"({"post_id": "p"})"});
    Texts heard;
    RequestDialogBuilder builder;
    builder.setTo(Texts{"2", "3"}).setType(5).setData("k", "v");
    builder.setCallback(
        [&](int, const std::string& id, const Texts& to) { heard.push_back(id + StringUtils::join(to, "+")); });
    builder.build()->show();
    FeedDialogBuilder().setCallback([&](int, const std::string& id) { heard.push_back(id); }).build()->show();
    EXPECT_TRUE(waitFor([&] { return heard.size() == 2; }));
    // Answers for the codes 0 to 99 arrive once more, and none may wake a callback that has
    // already had its answer.
    for (int code = 0; code < 100; ++code) WebDialogPlatform::onDialogComplete(code, Outcome::Done, "", "{}");
    EXPECT_THAT(heard, ElementsAre("r2+3", "p"));
    // The type joins the caller's own data in one JSON object, under the key _t, and the
    // recipients travel as one comma-separated value.
    EXPECT_THAT(asked("/dialog/apprequests"),
                ElementsAre(EndsWith(" data=" + Utilities::urlencode(R"({"_t":5,"k":"v"})") + "&to=2%2C3")));
}

TEST_F(NetworkTest, AnActionTravelsAsJson) {
    manager.shareOpenGraph();
    share();  // is answered after it
    EXPECT_THAT(asked("/dialog/share_action"),
                ElementsAre(AllOf(HasSubstr(" action=" + Utilities::urlencode(R"({"fish":{"description":")")),
                                  EndsWith("&actionType=screwfb%3Acatch&previewPropertyName=fish"))));
}

TEST_F(NetworkTest, ValuesCrossToJava) {
    const java::LocalFrame env;
    // The fish lies outside the 16-bit range of Unicode: Java holds it as two chars, and JNI's
    // modified UTF-8 spells it differently from ordinary UTF-8. It therefore shows whether texts
    // are converted properly in both directions.
    const ValueMap map = {{"a", "é🐟"}, {"l", ValueList{"p", 2}}, {"m", ValueMap{{"n", 5}}}, {"z", Value()}};
    const jclass arrays = env->FindClass("java/util/Arrays");
    // deepToString() prints nested contents too, so one text shows the whole structure. An empty
    // value crosses as an empty text, hence the bare z= in the result.
    const jmethodID describe =
        env->GetStaticMethodID(arrays, "deepToString", "([Ljava/lang/Object;)Ljava/lang/String;");
    const jobject array = Helper::valueVector2jObjectArray(env.get(), {"x", map, ValueList{1, ValueMap()}});
    EXPECT_EQ(Helper::jString2String(env.get(), jstring(env->CallStaticObjectMethod(arrays, describe, array))),
              "[x, {a=é🐟, l=[p, 2], m={n=5}, z=}, [1, {}]]");
}

// --- the app's part

TEST_F(NetworkTest, ARegisteredManagerStartsWithTheAppAndFollowsItsPages) {
    ASSERT_EQ(signIn(), Access::LoginSuccess);
    Session::initActiveSession(State::CREATED, "", {});
    AppManager::get()->setFacebookManagerInstance(&manager);
    AppLifecycle().didFinishLaunching();
    BigFactory::getInstance()->registerwithFactory("Empty", [](const auto&, const auto&) { return Scene::create(); });
    Navigator::navigateToUri("appprotocol://page?id=Empty");
    stage().step();
    EXPECT_EQ(manager.getUserName(), "Ann");
    EXPECT_EQ(manager.scene(), stage().scene());
}

TEST_F(NetworkTest, TheAppsLinksLeadThereOnlyThroughTheGate) {
    AppManager::get()->setFacebookManagerInstance(&manager);
    configuration.keys["appWebUri"] = "link";
    server.answer("/dialog/share", {.body = "post_id=5"});
    // Opens a link, expects exactly one gate and answers it. Time is then played on so that the
    // gate can go away, or the next call would find two. The ASSERT leaves only this lambda, not
    // the test.
    const auto answerGate = [](std::string_view uri, bool isAdult) {
        ProtocolHandler::getInstance()->execute(std::string(uri));
        const auto gates = testing_support::all<ParentalFlyout>(stage().scene());
        ASSERT_THAT(gates, SizeIs(1));
        isAdult ? gates[0]->onAccept() : gates[0]->onReject();
        stage().play(1);
    };
    // Everything is refused first and accepted afterwards, so the single request on each path
    // shows that a refused gate lets nothing through.
    for (const bool isAdult : {false, true}) {
        answerGate(ProtocolHandler::parentsFacebookConnect, isAdult);
        answerGate(ProtocolHandler::parentsFacebookShare, isAdult);
    }
    EXPECT_TRUE(waitFor([&] { return manager.isLoggedIn() && !shares.empty(); }));
    EXPECT_THAT(asked("/dialog/login"), SizeIs(1));
    EXPECT_THAT(asked("/dialog/share"), ElementsAre("POST /dialog/share link=link"));

    // Signing out passes no gate, so no answer is given here.
    ProtocolHandler::getInstance()->execute(std::string(ProtocolHandler::parentsFacebookDisconnect));
    EXPECT_TRUE(waitFor([&] { return !manager.isLoggedIn(); }));
}

}  // namespace
