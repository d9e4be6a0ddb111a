// What the app keeps must still be there, whatever happens to the files it lies in.
#include "common/Utilities.h"
#include "storage/DataStoreManager.h"
#include "storage/KVStore.h"
#include "tests/support/package.h"

#include <fcntl.h>
#include <sys/resource.h>
#include <csignal>
#include <fstream>
#include <thread>

using namespace WhApp;
namespace fs = std::filesystem;

namespace {

// Stores values, damages or blocks the files under them, restarts the app's storage and checks
// what is read back. A document lies twice on the disk, as an entry of the database behind KVStore
// and as a .json copy beside it, and the tests set these two against each other. `restart` is the
// step that makes a value come from the files again; without it a test would see what is still in
// memory. Several tests join values into one text, so "32" means stars 3 and level 2.
struct Stores : PackageTest {
    static DataStore* user() { return DataStoreManager::getInstance()->getUser(); }
    static DataStore* cache() { return DataStoreManager::getInstance()->getCache(); }
    static DataStore* fileCache() { return DataStoreManager::getInstance()->getFileCache(); }
    static constexpr auto UserKey = "DataStoreType_UserSettings_UserSettings_v1";

    // As a full disk leaves it: the database has taken a change that the copy beside it hasn't.
    static void storeInTheDatabaseAlone(std::string_view key, std::string_view value) {
        // The older text has to be read before setKey, which brings the copy up to date; writing
        // it back afterwards leaves the database one change ahead.
        const std::string copy = files().writable() + UserKey + ".json", older = files().text(copy);
        user()->setKey(key, value);
        files().write(copy, older);
        KVStore::getInstance()->release();
    }
};

// Until it ends, these files are there but can't be read.
class Unreadable {
public:
    Unreadable(bool isDatabase, bool isCopy) : isDatabase_(isDatabase), isCopy_(isCopy) {
        KVStore::getInstance()->release();
        if (isDatabase) {
            // A folder under the database's name can't be opened as a file, while the real one
            // waits beside it as ".away".
            fs::rename(database_, database_ + ".away");
            fs::create_directory(database_);
        }
        if (isCopy) {
            fs::rename(copy_, disk_ + ".away");
            // An earlier use in the same test leaves a plain file of this name, and create_symlink
            // throws if the name is taken.
            fs::remove(disk_);
            // This file can be opened, but a read from its beginning fails, since nothing is
            // mapped at address 0. So the copy is found and yet gives an error instead of a text.
            fs::create_symlink("/proc/self/mem", disk_);
            fs::create_symlink(disk_, copy_);  // wherever the app puts it
        }
    }
    ~Unreadable() {
        KVStore::getInstance()->release();
        if (isDatabase_) {
            fs::remove(database_);
            fs::rename(database_ + ".away", database_);
        }
        // The rename replaces the link by the real file. A link to this path can then be read
        // again, even if the app has moved it to another name.
        if (isCopy_) fs::rename(disk_ + ".away", disk_);
    }

private:
    // The paths are fixed when the object is made, so the destructor puts back the same files.
    std::string database_ = files().writable() + "whtallycove.sqlite", disk_ = files().writable() + "disk";
    std::string copy_ = files().writable() + Stores::UserKey + ".json";
    bool isDatabase_, isCopy_;
};

// Lowers the limit for the size of a file to 0, so that writing to regular files fails as long as
// the object lives. The signal must be ignored first, or the first such write would end the
// process instead of returning an error. The hard limit stays as it was, which lets the destructor
// raise the soft one again without privileges.
struct FullDisk {
    FullDisk() {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit none{0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before;
};

}  // namespace

TEST_F(Stores, ProgressIsThereAfterARestart) {
    // Quotes and a line break have to be escaped in the JSON document and come back unchanged.
    EXPECT_TRUE(user()->setKey("stars", "3 \"gold\"\n"));
    restart();
    EXPECT_EQ(user()->getKey("stars"), "3 \"gold\"\n");
    EXPECT_EQ(DataStoreManager::getInstance()->getCloud()->getKey("stars"), "") << "another store";
}

TEST_F(Stores, DocumentKeepsItsForm) {
    user()->setKey("music_enabled", "true");
    // The whole text is compared, so order and indentation count too. One setKey has made
    // `changes` 1, and the entry's key is the store's key, an underscore and the name.
    EXPECT_EQ(KVStore::getInstance()->get(UserKey), R"({
    "packetName": "DataStoreType_UserSettings_UserSettings_v1",
    "version": "v1",
    "changes": 1,
    "dataMap": [
        {
            "key": "DataStoreType_UserSettings_UserSettings_v1_music_enabled",
            "value": "true"
        }
    ],
    "metaMap": []
})");
}

TEST_F(Stores, ADamagedDocumentIsPutAsideAndItsGoodCopyUsed) {
    user()->setKey("stars", "3");
    // In the form shown above, 80 characters end right after "version": and leave the JSON without
    // a value or closing bracket.
    const std::string damaged = KVStore::getInstance()->get(UserKey).substr(0, 80);
    KVStore::getInstance()->add(UserKey, damaged);
    restart();
    EXPECT_EQ(user()->getKey("stars"), "3");
    EXPECT_EQ(files().text(files().writable() + UserKey + ".json.damaged"), damaged);
    user()->setKey("level", "2");
    restart();
    EXPECT_EQ(user()->getKey("stars") + user()->getKey("level"), "32");
}

TEST_F(Stores, NoSingleDamagedFileTakesAnythingWithIt) {
    // These 50,000 characters keep the stores from being so small that half a file hardly matters.
    for (int i = 0; i < 100; ++i) cache()->setKey("answer" + std::to_string(i), std::string(500, 'x'));
    user()->setKey("stars", "2");
    restart();
    user()->setKey("stars", "3");  // only in the database's log when the process is killed now
    const std::string data = files().writable(), killed = folder() + "/killed", damaged = folder() + "/damaged/";
    // Copied while the stores are still in use, without a release, because a killed process
    // couldn't tidy up either.
    fs::copy(data, killed, fs::copy_options::recursive);

    const std::pair<const char*, void (*)(const fs::path&)> damages[] = {
        {"lost", [](const fs::path& file) { fs::remove(file); }},
        {"empty", [](const fs::path& file) { fs::resize_file(file, 0); }},
        {"cut off", [](const fs::path& file) { fs::resize_file(file, fs::file_size(file) / 2); }},
        {"overwritten", [](const fs::path& file) {
             // Opening for both reading and writing doesn't truncate, so the first half is
             // overwritten and the length stays.
             std::fstream(file, std::ios::in | std::ios::out) << std::string(fs::file_size(file) / 2, '#');
         }}};
    int files = 0;
    for (const auto& file : fs::directory_iterator(killed)) {
        if (!file.is_regular_file()) continue;
        ++files;
        for (const auto& [name, damage] : damages) {
            SCOPED_TRACE(file.path().filename().string() + " is " + name);
            // A fresh copy for each damage, so that one file at a time is broken and the others
            // are whole.
            fs::remove_all(damaged);
            fs::copy(killed, damaged, fs::copy_options::recursive);
            damage(damaged / file.path().filename());
            engine::files().setWritable(damaged);
            restart();
            EXPECT_EQ(user()->getKey("stars"), "3");
            // Reading the old value isn't enough: the store must also take a new one and still
            // have both after another start.
            user()->setKey("level", "2");
            restart();
            EXPECT_EQ(user()->getKey("stars") + user()->getKey("level"), "32");
        }
    }
    // Without this count the loop would also pass if it had found no files.
    EXPECT_GE(files, 3) << "the database, its log and the copy";
    engine::files().setWritable(data);
}

TEST_F(Stores, AFullDiskCostsOnlyWhatWasNotStored) {
    user()->setKey("stars", "3");
    {
        const FullDisk disk;
        EXPECT_FALSE(user()->setKey("stars", "4"));
        // The failed store returns false, but the value still counts in memory until the restart,
        // which goes back to 3.
        EXPECT_EQ(user()->getKey("stars"), "4");
        restart();
        EXPECT_EQ(user()->getKey("stars"), "3");
        EXPECT_FALSE(user()->setKey("stars", "5"));
    }
    // This stores the whole document, so the 5 that failed before gets to the disk along with the
    // level: "52".
    EXPECT_TRUE(user()->setKey("level", "2"));
    restart();
    EXPECT_EQ(user()->getKey("stars") + user()->getKey("level"), "52");
}

TEST_F(Stores, AStartOnAFullDiskFindsAllProgress) {
    user()->setKey("stars", "3");
    storeInTheDatabaseAlone("stars", "4");
    std::error_code isThere;
    // With an error_code a log that already stands there is no exception; the name is taken either
    // way.
    fs::create_directory(files().writable() + "whtallycove.sqlite-wal", isThere);  // no new file can be made
    const FullDisk disk;
    restart();
    EXPECT_EQ(user()->getKey("stars"), "4");
}

TEST_F(Stores, AStartThatCannotReadEverythingTakesNothingAway) {
    // The last two texts are what `kept` gives during the blocked run and after it. Without the
    // database the owl is missing, as the copy never got it: "3on". Later the run's "off" joins
    // the owl: "3offowl". A run that could read neither file doesn't override the known "on", yet
    // its own new key is kept.
    const std::tuple<const char*, bool, bool, const char*, const char*> cases[] = {
        {"no database", true, false, "3on", "3offowl"},
        {"no copy", false, true, "3onowl", "3offowl"},
        {"neither", true, true, "", "3onowl"},
    };
    const auto kept = [] { return user()->getKey("stars") + user()->getKey("music") + user()->getKey("sticker"); };
    for (const auto& [name, isDatabaseUnreadable, isCopyUnreadable, meanwhile, afterwards] : cases) {
        SCOPED_TRACE(name);
        // The stores go on from case to case, so music, left "off" by the first, has to be set
        // again.
        user()->setKey("stars", "3");
        user()->setKey("music", "on");
        storeInTheDatabaseAlone("sticker", "owl");
        {
            const Unreadable files(isDatabaseUnreadable, isCopyUnreadable);
            restart();
            EXPECT_EQ(kept(), meanwhile);
            for (int change = 0; change < 50; ++change) EXPECT_TRUE(user()->setKey("music", "off"));
            EXPECT_TRUE(user()->setKey(name, "played"));
        }
        // The second start shows that what the first one put together also lasts.
        for (int start = 0; start < 2; ++start) {
            restart();
            EXPECT_EQ(kept(), afterwards);
            EXPECT_EQ(user()->getKey(name), "played") << "what only that start has stored";
        }
    }
}

TEST_F(Stores, OfTwoRunsThatCouldNotReadEachOtherTheOneWithMorePlayCounts) {
    user()->setKey("stars", "6");
    {
        const Unreadable files(true, false);
        restart();
        // From 7 to 18 these are twelve changes. They can't reach the database, so the next run
        // still finds 6 there and makes a single change; twelve against one lets 18 win over 7.
        for (int stars = 7; stars <= 18; ++stars) user()->setKey("stars", std::to_string(stars));
    }
    {
        const Unreadable files(false, true);
        restart();
        EXPECT_EQ(user()->getKey("stars"), "6");
        user()->setKey("stars", "7");
    }
    restart();
    EXPECT_EQ(user()->getKey("stars"), "18");
}

TEST_F(Stores, AnOldCopyThatWasOnceUnreadNeverTakesThePlaceOfLaterProgress) {
    user()->setKey("stars", "3");
    const std::string copy = files().writable() + UserKey + ".json";
    // Leaves a document with 3 stars under the ".unread" name, older than the 12 that follow.
    files().write(copy + ".unread", files().text(copy));
    restart();
    user()->setKey("stars", "12");
    {
        const Unreadable files(true, true);
        restart();
        for (int change = 0; change < 50; ++change) user()->setKey("music", "off");
    }
    restart();
    EXPECT_EQ(user()->getKey("stars"), "12");
}

TEST_F(Stores, NothingIsLostWhenTheProcessIsKilled) {
    // The process to be killed runs this test from its beginning, with a folder of its own at first.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // The false keeps a value that is already set: the process to be killed inherits its parent's
    // folder here and doesn't replace it by its own.
    setenv("STORES_OF_THE_KILLED", files().writable().c_str(), false);
    for (int milliseconds : {1, 3, 9, 81}) {
        const auto playUntilKilled = [&] {
            // SIGKILL runs no destructors, so the folders of this process have to go before it
            // turns to its parent's.
            removeAllFolders();
            files().setWritable(getenv("STORES_OF_THE_KILLED"));
            restart();
            // Takes the last round for which setKey returned true. The kill may fall between
            // storing and this note, so the stored round can be ahead of it but must not be
            // behind.
            const int told = open((files().writable() + "told").c_str(), O_CREAT | O_WRONLY, 0600);
            int round = user()->getIntKey("round");
            std::thread([=] {
                std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
                kill(getpid(), SIGKILL);
            }).detach();
            while (user()->setKey("round", std::to_string(++round))) pwrite(told, &round, sizeof round, 0);
        };
        KVStore::getInstance()->release();
        EXPECT_EXIT(playUntilKilled(), testing::KilledBySignal(SIGKILL), "");
        restart();
        int told = 0;
        std::ifstream(files().writable() + "told").read(reinterpret_cast<char*>(&told), sizeof told);
        EXPECT_GE(user()->getIntKey("round"), told);
    }
    // If nothing had been stored, the comparisons above would pass with 0 against 0.
    EXPECT_GT(user()->getIntKey("round"), 0);
    unsetenv("STORES_OF_THE_KILLED");
}

TEST_F(Stores, NumbersAndSwitches) {
    // The number is asked for with 7 as default: "12abc" gives its leading 12, "abc" gives 0, and
    // the empty text gives 7. For switches just the exact "true" and "false" decide; "True" gives
    // the default.
    const std::tuple<const char*, int, bool, bool> cases[] = {{"12abc", 12, false, true}, {"abc", 0, false, true},
                                                              {"true", 0, true, true},    {"false", 0, false, false},
                                                              {"True", 0, false, true},   {"", 7, false, true}};
    for (const auto& [text, number, offAtFirst, onAtFirst] : cases) {
        user()->setKey("key", text);
        EXPECT_EQ(user()->getIntKey("key", 7), number) << text;
        EXPECT_EQ(user()->getBoolKey("key", false), offAtFirst) << text;
        EXPECT_EQ(user()->getBoolKey("key", true), onAtFirst) << text;
    }
}

TEST_F(Stores, EntriesExpireByTheMinutesOfTheClock) {
    // Ages count from the start of the minute, as the clock is cut to minutes: 60000 ms are still
    // within a validity of 1 and 60001 are not. A validity of -1 doesn't run out, and a time one
    // hour ahead counts as expired.
    const auto minute = wallMilliseconds() / 60000 * 60000;
    const std::tuple<std::int64_t, int, bool> cases[] = {
        {0, 1, false},      {60000, 1, false},      {60001, 1, true},    {600000, 10, false},
        {600001, 10, true}, {999999999, -1, false}, {-3600000, 10, true}};
    for (const auto& [age, validity, expired] : cases)
        EXPECT_EQ(DataStore::isEntryExpired({minute - age, validity}), expired) << age << " ms, " << validity;

    user()->setKey("offer", "a", 10);
    user()->setKey("offer", "b");  // keeps the validity
    restart();
    // Starts as true, so that getKey has to write the false.
    bool isExpired = true;
    EXPECT_EQ(user()->getKey("offer", &isExpired), "b");
    EXPECT_FALSE(isExpired);
}

TEST_F(Stores, CachesAreEmptiedByAnUpdateOfTheAppAndProgressIsNot) {
    const std::string url = "https://content.example/json/a.json";
    user()->setKey("stars", "3");
    cache()->setKey("answer", "cached");
    fileCache()->setKey(url, "downloaded");
    restart();
    EXPECT_EQ(cache()->getKey("answer"), "cached");
    EXPECT_EQ(fileCache()->getKey(url), "downloaded");

    // No entry belongs to this file, so emptying the cache must clear the folder and not just the
    // known downloads.
    files().write(files().writable() + "cached_files/half_written.tmp", "{");
    settings.version = "1.1";
    restart();
    EXPECT_EQ(cache()->getKey("answer"), "");
    EXPECT_EQ(fileCache()->getKey(url), "");
    EXPECT_TRUE(std::filesystem::is_empty(files().writable() + "cached_files"));
    EXPECT_EQ(user()->getKey("stars"), "3");
}

TEST_F(Stores, APurgeLeavesNothingBehind) {
    const auto ofAnotherVersion = [] {
        const std::string key(DataStoreManager::MetaInfoKey);
        KVStore::getInstance()->add(key, Utilities::strReplace(KVStore::getInstance()->get(key), "v1", "v0"));
    };
    // Either the settings ask for the purge, or the stored meta information names another version.
    const std::function<void()> reasons[] = {[this] { settings.purges = true; }, ofAnotherVersion};
    for (const auto& reason : reasons) {
        user()->setKey("stars", "3");
        reason();
        restart();
        EXPECT_EQ(user()->getKey("stars"), "");
        // With the wish gone, the second restart shows that the value has left the files too.
        settings.purges = false;
        restart();
        EXPECT_EQ(user()->getKey("stars"), "");
    }
}

TEST_F(Stores, ObjectsAreKeptByTheirType) {
    struct Stickers {
        int count;
    };
    const auto read = [](const std::string& text) {
        return text == "bad" ? nullptr : std::make_shared<Stickers>(std::stoi(text));
    };
    EXPECT_EQ(user()->getObject<Stickers>("stickers"), nullptr);
    user()->setKey("stickers", "5");
    auto stickers = user()->getObject<Stickers>("stickers", read);
    ASSERT_TRUE(stickers);
    EXPECT_EQ(stickers->count, 5);
    // No reader is passed here, so the object made by the call before has to be returned.
    EXPECT_EQ(user()->getObject<Stickers>("stickers"), stickers) << "the same one for all";
    EXPECT_EQ(user()->getObject<std::string>("stickers"), nullptr) << "never taken for something else";

    user()->setKey("other", "bad");
    EXPECT_EQ(user()->getObject<Stickers>("other", read), nullptr);
    EXPECT_EQ(user()->getKey("other"), "") << "what can't be read is cleared";
    user()->setObject<Stickers>("other", stickers, [](const Stickers& s) { return std::to_string(s.count); });
    restart();
    EXPECT_EQ(user()->getKey("other"), "5");
}
