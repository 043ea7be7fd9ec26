/*
 * Runs the stored preferences, the encrypted secrets and the log files against a real folder on
 * disk. The tests mostly write through one object, let its scope end and read through a second one
 * on the same path, so that what they compare has come from the disk and not from memory. One test
 * forks writer processes and kills them, to see that a reader still finds whole texts afterwards.
 */
#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tessel/storage/files.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"

using namespace tessel;
namespace fs = std::filesystem;

// Each test has an empty folder of its own.
class Storage : public testing::Test {
protected:
    Storage() {
        // mkdtemp writes the final name over the six X in place, so it needs this writable string
        // and not a constant.
        std::string name = (fs::temp_directory_path() / "storage-XXXXXX").native();
        folder = mkdtemp(name.data());
    }
    ~Storage() { fs::remove_all(folder); }

    fs::path folder;
};

TEST_F(Storage, remembersTextsUnderAnyKey) {
    const std::string longKey = std::string(5000, 'k');
    const std::string zero(1, '\0');
    // Used as file names just as they are, these keys would fail, leave the folder or meet each
    // other: "A" and "a" are one name where case is ignored, and the two long ones differ only in
    // their last character. Each text contains its key, so two keys sharing one place would show.
    const std::vector<std::string> keys = {"",  ".",     "..", "../outside", "a/b",   "a b",        "A",
                                           "a", "a.txt", zero, "ключ\n",     longKey, longKey + "2"};
    {
        Preferences preferences(folder / "made" / "on the way");
        for (const std::string& key : keys)
            preferences.set(key, "text of " + key);
        EXPECT_TRUE(preferences.save());
        // Set after the save, so the second object below must still read "text of a": neither set
        // nor the end of the scope may write.
        preferences.set("a", "never saved");
        EXPECT_EQ(preferences.get("a"), "never saved");
    }
    Preferences preferences(folder / "made" / "on the way");
    for (const std::string& key : keys)
        EXPECT_EQ(preferences.get(key), "text of " + key);

    preferences.remove("a");
    EXPECT_FALSE(preferences.get("a"));
    EXPECT_TRUE(preferences.save());
    EXPECT_FALSE(preferences.get("a"));
    EXPECT_TRUE(preferences.get("A"));
}

TEST_F(Storage, keepsWhatCannotBeWrittenForNextTime) {
    // The unnamed stream closes at the end of this statement. A file at this path keeps the folder
    // from being created, so the save fails.
    std::ofstream(folder / "taken") << "a file where the folder should be";
    Preferences preferences(folder / "taken");
    preferences.set("key", "text");
    EXPECT_FALSE(preferences.save());
    EXPECT_EQ(preferences.get("key"), "text");
    fs::remove(folder / "taken");
    // Nothing is set again in between, so the failed save must have kept the text as still to be
    // written.
    EXPECT_TRUE(preferences.save());
    EXPECT_EQ(readFile(folder / "taken" / "key.txt"), "text");
}

// Two processes write ever new texts until they are killed, in the middle of whatever they do. Each text is
// one letter repeated, so that a mixture or a part of one shows.
TEST_F(Storage, survivesBeingKilled) {
    constexpr size_t length = 300'000;
    {
        Preferences preferences(folder);
        for (const char* key : {"one", "two"})
            preferences.set(key, std::string(length, '0'));
        ASSERT_TRUE(preferences.save());
    }
    // The parent gets the process id back. The child never leaves its loop, so it can't return
    // into the test and run the rest of it a second time.
    auto startWriter = [&] {
        pid_t process = fork();
        if (process != 0) return process;
        Preferences preferences(folder);
        for (char letter = 'a';; letter = letter == 'z' ? 'a' : letter + 1) {
            for (const char* key : {"one", "two"})
                preferences.set(key, std::string(length, letter));
            preferences.save();
        }
    };
    bool changed = false;
    for (int round = 0; round < 60 || (!changed && round < 300); ++round) {  // a busy machine takes longer
        pid_t writers[] = {startWriter(), startWriter()};
        // The wait grows from 1 ms in round 0 to 24.6 ms in round 59, so the kills fall at
        // different moments of the writing.
        usleep(1000 + round * 400);
        for (pid_t writer : writers)
            kill(writer, SIGKILL);
        // Both writers must be gone before the folder is read, and waiting also clears away the
        // ended processes.
        for (pid_t writer : writers)
            waitpid(writer, nullptr, 0);

        Preferences preferences(folder);
        for (const char* key : {"one", "two"}) {
            std::string text = preferences.get(key).value_or("");
            ASSERT_EQ(text.size(), length);
            ASSERT_EQ(text.find_first_not_of(text[0]), text.npos);
            // Only the first texts consist of '0', so another character proves that a writer got
            // at least one save through.
            changed |= text[0] != '0';
        }
    }
    EXPECT_TRUE(changed);
}

TEST_F(Storage, keepsSecrets) {
    fs::path keyFile = folder / "key";
    std::string encrypted;
    {
        Secrets secrets(keyFile);
        encrypted = secrets.encrypt("the login é");
        EXPECT_NE(encrypted, secrets.encrypt("the login é"));
        EXPECT_EQ(secrets.decrypt(secrets.encrypt("")), "");
    }
    EXPECT_EQ(fs::status(keyFile).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    {
        Secrets secrets(keyFile);
        EXPECT_EQ(secrets.decrypt(encrypted), "the login é");
        std::string changed = encrypted;
        // Picks a letter that surely differs from the one that is there.
        changed[20] = changed[20] == 'A' ? 'B' : 'A';
        for (const std::string& text :
             {changed, encrypted.substr(0, 24), std::string("{\"a\":1}"), std::string()})
            EXPECT_FALSE(secrets.decrypt(text)) << text;
    }
    {
        Secrets elsewhere(folder / "other key");
        EXPECT_FALSE(elsewhere.decrypt(encrypted));
    }
    // A damaged key file is moved aside as "key.damaged" and replaced by a new valid key, as the
    // lines below check.
    writeFile(keyFile, "half a key");
    EXPECT_FALSE(Secrets::isKey(keyFile));
    Secrets secrets(keyFile);
    EXPECT_TRUE(Secrets::isKey(keyFile));
    EXPECT_EQ(readFile(folder / "key.damaged"), "half a key");
}

TEST_F(Storage, writesLogFilesInsideTheirFolder) {
    // The longer text goes first, so that any rest of it would show behind "new".
    writeLogFile(folder, "../../report.txt", "an old and longer text");
    auto path = writeLogFile(folder, "../../report.txt", "new");
    EXPECT_EQ(path, folder / "logs" / "report.txt");
    EXPECT_EQ(readFile(*path), "new");
}
