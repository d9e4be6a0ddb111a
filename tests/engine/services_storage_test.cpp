/*
 * Writes texts to an SQLite file and reads them back after closing, damage and a killed process,
 * then does a short round with secrets. The tests share the one storage(), so the fixture closes
 * it before it removes the folder, and each test opens it anew. A closed storage refuses to set
 * and has nothing to get.
 */
#include "engine/files.h"
#include "engine/secrets.h"
#include "engine/storage.h"

#include <sys/wait.h>
#include <unistd.h>
#include <csignal>

using namespace engine;

namespace {

class StorageTest : public ::testing::Test {
protected:
    StorageTest() { files().makeFolder(folder_); }
    ~StorageTest() override {
        storage().close();
        files().remove(folder_);
    }
    // Declared before file_, which is built from it; members are initialised in this order, before
    // the constructor's body makes the folder.
    const std::string folder_ = files().writable() + "storage_test/";
    const std::string file_ = folder_ + "data.sqlite";
};

TEST_F(StorageTest, keepsTextsUnderKeys) {
    EXPECT_FALSE(storage().set("early", "lost"));
    ASSERT_TRUE(storage().open(file_));
    // The apostrophe would end a text literal if the key were pasted into the SQL.
    EXPECT_TRUE(storage().set("it's", "one"));
    EXPECT_TRUE(storage().set("it's", "two"));
    EXPECT_TRUE(storage().set("empty", ""));
    EXPECT_TRUE(storage().set("gone", "x"));
    EXPECT_TRUE(storage().remove("gone"));
    storage().close();
    EXPECT_EQ(storage().get("it's"), std::nullopt);
    ASSERT_TRUE(storage().open(file_));
    EXPECT_EQ(storage().get("it's"), "two");
    EXPECT_EQ(storage().get("empty"), "");
    EXPECT_EQ(storage().get("gone"), std::nullopt);
}

TEST_F(StorageTest, putsADamagedFileAsideAndBeginsAnew) {
    ASSERT_TRUE(storage().open(file_));
    for (int i = 0; i < 200; ++i) storage().set("key" + std::to_string(i), std::string(500, 'x'));
    storage().close();
    std::string content = files().text(file_);
    // Both damaged stretches, bytes 0 to 7999 and 8192 to 16191, must lie inside the file.
    ASSERT_GT(content.size(), 20000u);

    for (const std::size_t from : {std::size_t(0), std::size_t(8192)}) {  // the head; the pages behind it
        SCOPED_TRACE(from);
        std::string damaged = content;
        std::fill(damaged.begin() + long(from), damaged.begin() + long(from) + 8000, '#');
        files().write(file_, damaged);
        files().remove(file_ + "-wal");  // which has it all
        ASSERT_TRUE(storage().open(file_));
        EXPECT_EQ(storage().get("key1"), std::nullopt);
        EXPECT_TRUE(storage().set("key1", "new"));
        storage().close();
        // The second round has to replace the file that the first one put aside.
        EXPECT_EQ(files().text(file_ + ".damaged"), damaged);
    }
}

TEST_F(StorageTest, refusesAFileThatCantBeMade) {
    EXPECT_FALSE(storage().open(folder_ + "missing/data.sqlite"));
    EXPECT_FALSE(storage().isOpen());
}

TEST_F(StorageTest, losesNothingWhenTheProcessIsKilled) {
    int told[2];
    ASSERT_EQ(pipe(told), 0);
    // Forked while storage is closed, as an SQLite connection must not be carried into a child
    // process.
    const pid_t child = fork();
    if (child == 0) {
        storage().open(file_);
        for (int i = 1;; ++i) {
            storage().set("count", std::to_string(i));
            // A number is told only after its set has returned, so whatever the parent reads must
            // already be stored.
            if (write(told[1], &i, sizeof i) != sizeof i) _exit(1);
        }
    }
    // With this end open here, the reading below would never see the end of the pipe and would
    // wait forever.
    close(told[1]);
    int last = 0;
    while (last < 500 && read(told[0], &last, sizeof last) == sizeof last) {
    }
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Numbers told before the kill are still in the pipe; the last of them is the strictest one to
    // check.
    while (read(told[0], &last, sizeof last) == sizeof last) {
    }
    close(told[0]);
    ASSERT_TRUE(storage().open(file_));
    // More than last is possible, since the child may die between storing a number and telling it.
    EXPECT_GE(std::stoi(storage().get("count").value_or("0")), last);
    EXPECT_GE(last, 500);
}

TEST(SecretsTest, keepAndForget) {
    secrets().set("services_test", "token");
    EXPECT_EQ(secrets().get("services_test"), "token");
    secrets().clear("services_test");
    EXPECT_EQ(secrets().get("services_test"), std::nullopt);
}

}  // namespace
