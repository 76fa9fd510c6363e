/*
 * Follows preferences from memory to their file and back. The constructor reads the file, changes
 * are made in memory, and they are written by Save, in the next frame or at the latest by the
 * destructor. The tests then disturb this with damaged and unreadable files, too little room and a
 * kill, and look at the file or open it again with a second object to see what has lasted.
 */
#include "engine/files/Preferences.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

class PreferencesTest : public ::testing::Test {
protected:
    TemporaryFolder folder;
    // Made from folder, which must therefore stay declared before it.
    std::string path = folder / "preferences.json";
};

TEST_F(PreferencesTest, OutliveTheRun) {
    {
        // There is no Save in this block: leaving it has to write the changes.
        Preferences preferences(path);
        preferences.SetText("name", "\u5c0f\u6797");
        preferences.SetInt("sound", 0);
        // A third has no exact decimal form, so it comes back equal only if enough digits are
        // written.
        preferences.SetFloat("volume", 1.0f / 3);
        preferences.SetInt("old", 1);
        preferences.Delete("old");
    }
    Preferences preferences(path);
    EXPECT_EQ(preferences.GetText("name"), "\u5c0f\u6797");
    EXPECT_EQ(preferences.GetInt("sound", 1), 0);
    EXPECT_EQ(preferences.GetFloat("volume"), 1.0f / 3);
    EXPECT_FALSE(preferences.Has("old"));
    EXPECT_EQ(preferences.GetInt("old", 7), 7);
    preferences.DeleteAll();
    preferences.Save();
    EXPECT_FALSE(Preferences(path).Has("name"));
}

TEST_F(PreferencesTest, SomeMayStay) {
    Preferences preferences(path);
    for (const char* key : {"volume of music", "cart", "token"})
        preferences.SetInt(key, 1);
    // The entries are beginnings of keys: "volume of " keeps "volume of music".
    preferences.DeleteAllBut({"token", "volume of "});
    EXPECT_FALSE(preferences.Has("cart"));
    EXPECT_TRUE(preferences.Has("token") && preferences.Has("volume of music"));
}

TEST_F(PreferencesTest, AreWrittenInTheNextFrame) {
    Preferences preferences(path);
    preferences.SetInt("a", 1);
    preferences.SetInt("b", 2);
    // Setting a value doesn't touch the file, so several changes in one frame cost a single write.
    EXPECT_FALSE(Files::IsFile(path));
    EXPECT_TRUE(MainThread::DrainUntil([&] { return Files::IsFile(path); }));
    EXPECT_EQ(Files::Read(path), R"({"a":1,"b":2})");
}

TEST_F(PreferencesTest, ADamagedFileIsSetAsideAndReported) {
    // Cut off in the middle, empty, and proper JSON that isn't an object. From the first one not
    // even the "a" that can still be read is taken.
    for (const char* damaged : {"{\"a\":1,\"b\"", "", "[1]"}) {
        ASSERT_TRUE(Files::Write(path, damaged));
        int errors = 0;
        int sink = Log::AddSink(
            [&](Log::Level level, std::string_view) { errors += level == Log::Level::Error; });
        Preferences preferences(path);
        Log::RemoveSink(sink);
        EXPECT_EQ(errors, 1);
        EXPECT_FALSE(preferences.Has("a"));
        EXPECT_EQ(Files::Read(path + ".damaged"), damaged);
    }
}

// A link in a circle can't be opened, whoever asks.
TEST_F(PreferencesTest, AFileThatCantBeReadNowIsNotReplaced) {
    ASSERT_TRUE(Files::Write(folder / "stored", R"({"token":"t","old":1,"sound":1})"));
    // The link points to itself, so opening it fails although something is there. That is
    // different from a missing file, which would just mean that there are no preferences yet.
    ASSERT_EQ(::symlink(path.c_str(), path.c_str()), 0);
    Log::SetQuiet(true);
    Preferences preferences(path);
    Log::SetQuiet(false);
    EXPECT_EQ(preferences.GetText("token", "none"), "none");
    preferences.SetInt("sound", 0);
    preferences.Delete("old");
    EXPECT_FALSE(preferences.Has("old"));
    // What the file holds is unknown, and writing now would lose the token in it. The changes are
    // kept in memory instead.
    EXPECT_FALSE(preferences.Save());

    ASSERT_TRUE(Files::Move(folder / "stored", path));
    // Asking again reads the file, now that it can be read, and puts the waiting changes on top:
    // sound becomes 0, old goes, and the token stays as it was.
    EXPECT_EQ(preferences.GetText("token"), "t");
    EXPECT_TRUE(preferences.Save());
    EXPECT_EQ(Files::Read(path), R"({"token":"t","sound":0})");
}

TEST_F(PreferencesTest, AFullPhoneKeepsWhatFits) {
    // The new file, which stands beside the old one first, can't have so long a name: as if there was no room.
    path = folder / std::string(255, 'p');
    // Written directly, since Files::Write would need the longer name as well.
    std::ofstream(path) << R"({"token":"secret","sound":1})";
    {
        Preferences preferences(path);
        preferences.Delete("token");
        // Without the token the text is shorter than the one in place, so it can be saved even
        // without a second file. The 100,000 letters below can't, and the failed attempt must
        // leave the old text alone.
        EXPECT_TRUE(preferences.Save());
        EXPECT_EQ(Preferences(path).GetInt("sound"), 1);
        EXPECT_FALSE(Preferences(path).Has("token"));
        preferences.SetText("long", std::string(100'000, 'x'));
        EXPECT_FALSE(preferences.Save());
        EXPECT_EQ(Preferences(path).GetInt("sound"), 1) << "what was there is whole";
        // Taken out again so that what the destructor writes fits once more.
        preferences.Delete("long");
    }
    EXPECT_FALSE(Preferences(path).Has("token"));
}

// A process that changes two values together, again and again, is killed at odd moments.
TEST_F(PreferencesTest, SurviveAKillDuringWrites) {
    int last = 0;
    for (int round = 0; round < 10; ++round) {
        pid_t child = ::fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            Preferences preferences(path);
            // Goes on from the last number found, so that the values rise over all rounds and a
            // smaller one would mean that a finished write was lost.
            for (int i = last + 1;; ++i) {
                preferences.SetInt("first", i);
                // Makes the write long and lies between the two numbers, so a file cut off halfway
                // would have the first without the second.
                preferences.SetText("padding", std::string(20'000, char('a' + i % 26)));
                preferences.SetInt("second", i);
                preferences.Save();
            }
        }
        // Waits up to about ten seconds for the first file. In later rounds it is already there,
        // and the pause after it, from 0 to 15.3 milliseconds, moves the kill to another moment
        // each time.
        for (int i = 0; i < 10'000 && !Files::IsFile(path); ++i)
            ::usleep(1'000);
        ::usleep(1'700 * round);
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);

        Preferences preferences(path);
        EXPECT_FALSE(Files::IsFile(path + ".damaged"));
        int now = preferences.GetInt("first");
        EXPECT_EQ(preferences.GetInt("second"), now);
        EXPECT_GE(now, last);
        last = now;
    }
    // With no file at all both numbers would be 0 in every round, and the checks above would pass
    // without having tested anything.
    EXPECT_GT(last, 0) << "nothing was ever written";
}
