// A device with a real Java side, and a social network on the loopback address where Ann can sign in.
#pragma once

#include "common/GlobalEventHub.h"
#include "desktop/JavaSide.h"
#include "engine/java.h"
#include "engine/secrets.h"
#include "social/Facebook.h"
#include "social/FacebookManager.h"
#include "social/PhotoLoader.h"
#include "storage/DataStore.h"
#include "tests/support/http_server.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing::AllOf, testing::Each, testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::IsEmpty,
    testing::Not, testing::SizeIs, testing::StartsWith, testing::UnorderedElementsAre;
using Access = FacebookAccessStatus;
using State = Session::State;

// Without a Java side.
class SocialTest : public PackageTest {
protected:
    // Lets a test change a key while it runs. A key that isn't in the map reads as empty text,
    // because operator[] adds it.
    struct Keys : Settings {
        std::map<std::string, std::string, std::less<>> keys = {{"facebookAppId", "77"}};
        std::string getKey(std::string_view key) override { return keys[std::string(key)]; }
    };
    static constexpr std::int64_t Hour = 3600'000;

    // The singletons outlast a test, so this clears what an earlier one may have left: the scene,
    // the token in the keyring and the stored people. The log is kept from here on so that a test
    // can search it.
    SocialTest() {
        AppManager::get()->setConfigInstance(&configuration);
        stage().replaceScene(Scene::create());
        stage().step();
        secrets().clear("facebookAccessToken");
        Facebook::getInstance()->reload();
        keepLog(true);
    }
    // The listeners hold references to logins and shares, and the hub outlives this object, so
    // they have to go before the members do.
    ~SocialTest() override {
        AppManager::get()->setFacebookManagerInstance(nullptr);
        keepLog(false);
        takeLog();
        for (const auto handle : handles_) GlobalEventHub::getInstance()->deregisterEvent(handle);
    }

    static Session& session() { return *Session::getActiveSession(); }
    static std::string storedSession() { return AppManager::userSettings()->getKey("userSessionState"); }

    // As after the app was ended and opened again. The keyring stays.
    void launch() {
        restart();
        store.reload();
        // Puts an empty session in place of the one in memory, so that what startSession comes up
        // with is read from storage. The manager's events are registered on the scene that is
        // shown now.
        Session::initActiveSession(State::CREATED, "", {});
        manager.startSession();
        manager.registerEvents(stage().scene());
        stage().step();
    }

    // Starts something and waits for what it tells its callback first; empty when it never does.
    template <class Answer, class Start>
    static std::optional<Answer> answerTo(Start start) {
        // Shared with the callback, which may still be called after the wait has ended and this
        // function has returned.
        const auto answer = std::make_shared<std::optional<Answer>>();
        // The trailing parameters take whatever else a callback is given, so one helper serves
        // login and share alike.
        start([answer](Answer first, const auto&...) {
            EXPECT_FALSE(answer->has_value()) << "answered twice";
            *answer = first;
        });
        waitFor([&] { return answer->has_value(); });
        return *answer;
    }
    std::optional<Access> signIn() {
        return answerTo<Access>([this](auto heard) { promise = manager.loginAsync(heard); });
    }
    std::optional<bool> share() {
        // The link holds a question mark and an ampersand, which would break up a query if they
        // were passed on without escaping.
        return answerTo<bool>(
            [this](auto heard) { promise = manager.shareAsync("77", "https://a.example/?x&y", heard); });
    }

    Keys configuration;
    // These three are fetched before the constructor's body runs, so before the configuration is
    // set.
    FacebookManager& manager = *FacebookManager::getInstance();
    Facebook& store = *Facebook::getInstance();
    PhotoLoader& photos = *PhotoLoader::getInstance();
    Ref<Promise> promise;             // the latest
    std::vector<int> logins, shares;  // what the whole app was told

private:
    static GlobalEventHub::Handle hear(GlobalEvent event, std::vector<int>& values) {
        return GlobalEventHub::getInstance()->registerEventType1(event,
                                                                 [&values](int value) { values.push_back(value); });
    }
    // Declared after logins and shares, so both vectors exist when the listeners that refer to
    // them are added.
    std::vector<GlobalEventHub::Handle> handles_ = {hear(GlobalEvent::FacebookLoginCompleted, logins),
                                                    hear(GlobalEvent::FacebookShareCompleted, shares)};
};

// Runs the C++ and the Java side against one local HTTP server. The Java VM is started once for
// the whole process, while the server and its answers are new for each test.
class NetworkTest : public SocialTest {
protected:
    static constexpr const char* JavaNetwork = "com/wrenhollow/facebook/Network";
    // Holds characters that end or split a query value, so a place that forgets to escape or
    // unescape it gives a different token. The part "s3cret" is what TearDown looks for in the
    // log.
    static constexpr const char* Token = "s3cret&x=1 #";
    static constexpr const char* EscapedToken = "s3cret%26x%3D1%20%23";

    void SetUp() override {
#ifdef __SANITIZE_ADDRESS__
        GTEST_SKIP() << "the VM handles faults that the address checker takes for errors";
#endif
        // A process can't start a second Java VM, so the static keeps the first result for all
        // tests. A failed start stays null and fails each of them.
        static JavaVM* const started = desktop::startJavaSide() ? java::vm() : nullptr;
        ASSERT_TRUE(started) << "no Java VM";
        java::setVm(started);
        // The server is a new one for each test, so its address has to be handed on again, here
        // for C++ and in setPatience for Java. launch comes last, when the server has its answers.
        configuration.keys["facebookGraphServer"] = server.url("");
        setPatience(20);
        setHasOwnApp(true);
        letAnnSignIn();
        launch();
    }
    void TearDown() override {
        // Holds for every test of this class: the token may not show up in the log, whatever the
        // test did.
        EXPECT_THAT(takeLog(), Not(HasSubstr("s3cret")));
        java::setVm(nullptr);
    }

    void setPatience(int seconds) {
        http().setTimeouts(seconds, seconds);
        // The Java side counts in milliseconds and http() in seconds, so 20 is passed on as 20000.
        java::callStatic(JavaNetwork, "setServer", server.url(""), seconds * 1000);
    }
    static void setHasOwnApp(bool has) {
        java::callStatic(JavaNetwork, "setHasOwnApp", has);
    }
    void letAnnSignIn() {
        server.answer("/dialog/login",
                      {.body = std::string("expires_in=3600&granted=email,user_friends&access_token=") + EscapedToken});
        // The id is sent as a number, 2^53 + 1. Read as a double it would become 9007199254740992
        // and no longer match ann.
        server.answer("/me", {.body = R"({"id": 9007199254740993, "name": "Ann"})"});
    }

    // "GET /me?...", and after a blank the body, of what the server was asked for a path.
    Texts asked(const std::string& path) const {
        Texts lines;
        // Without a question mark find gives npos, and substr then takes the whole target.
        for (const auto& request : server.requests())
            if (request.target.substr(0, request.target.find('?')) == path)
                lines.push_back(request.method + " " + request.target + (request.body.empty() ? "" : " ") +
                                request.body);
        return lines;
    }
    void downloadPhoto(const std::string& id) {
        photos.download(id, 100);
        // Tells that the download has ended, not that it brought a picture.
        EXPECT_TRUE(waitFor([&] { return !photos.isDownloading(id); }));
    }
    std::string picture(int width) const {
        Image::create(width, width)->save(folder() + "/picture.png");
        return files().text(folder() + "/picture.png");
    }

    HttpServer server;
    const std::string ann = "9007199254740993";  // more than a double holds
};
