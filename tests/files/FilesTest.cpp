/*
 * Tries the file functions on a real folder that each test makes for itself. They cover names that
 * would lead outside, replacing and removing files, links, what a killed process leaves behind,
 * and work that is put off. Reads and writes that are put off run in the order they were asked
 * for, and their callbacks come when the main thread's queue is drained.
 */
#include "engine/base/MainThread.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

// Dots are judged by whole parts of the name: "..a" is an ordinary name, but ".." is refused even
// in "a/..", which wouldn't leave the folder.
TEST(FilesTest, KeepsNamesInsideTheirFolder) {
    EXPECT_EQ(Files::Below("/data", "a/b.txt"), "/data/a/b.txt");
    EXPECT_EQ(Files::Below("/data", "..a/b..c"), "/data/..a/b..c");
    for (std::string_view name :
         {"", "..", "../a", "a/../../b", "a/..", "/etc/passwd", "\\a", "a\\..\\b"})
        EXPECT_FALSE(Files::Below("/data", name)) << name;
    // The length is given because the text would otherwise end at the zero, as it would for the
    // system, which would then open another file than the one checked.
    EXPECT_FALSE(Files::Below("/data", std::string_view("a\0b", 3)));
}

TEST(FilesTest, ReplacesWholeFiles) {
    TemporaryFolder folder;
    std::string path = folder / "deep/er/file";
    EXPECT_FALSE(Files::Read(path));
    EXPECT_GT(Files::FreeSpace(path), 0) << "its folders are yet to be made";
    ASSERT_TRUE(Files::Write(path, "a longer text"));
    // The shorter text must leave nothing of the longer one behind: 5 bytes, not 13.
    ASSERT_TRUE(Files::Write(path, "short"));
    EXPECT_EQ(Files::Read(path), "short");
    EXPECT_EQ(Files::Size(path), 5);
    EXPECT_FALSE(Files::Write(folder / "deep/er", "a folder is no file"));
    ASSERT_TRUE(Files::Write(folder / "deep/a", ""));
    // List stays in one folder and marks folders with a slash; Walk goes all the way down and
    // names files only.
    EXPECT_EQ(Files::List(folder / "deep"), (std::vector<std::string>{"a", "er/"}));
    EXPECT_EQ(Files::Walk(folder.Path()), (std::vector<std::string>{"deep/a", "deep/er/file"}));

    // Walk neither follows nor names a link to a folder, or it would go through all of /etc.
    // RemoveFile takes the link and leaves its target.
    ASSERT_EQ(::symlink("/etc", (folder / "link").c_str()), 0);
    EXPECT_EQ(Files::Walk(folder.Path()).size(), 2u);
    EXPECT_TRUE(Files::RemoveFile(folder / "link"));
    EXPECT_TRUE(Files::IsFolder("/etc"));
}

TEST(FilesTest, RemovesOnlyWhatItIsAskedFor) {
    TemporaryFolder folder;
    for (const char* name : {"a/1", "a/2", "b/1"})
        ASSERT_TRUE(Files::Write(folder / name, "x"));
    // A link from a to b: removing a must not empty b through it.
    ASSERT_EQ(::symlink((folder / "b").c_str(), (folder / "a/link").c_str()), 0);
    for (const std::string& path : {folder / "a", folder / "a/", std::string()})
        EXPECT_FALSE(Files::RemoveFile(path)) << path;
    // The slash after the link would lead the system on to b itself, so this is refused as well.
    for (const std::string& path : {folder / "a/1", folder / "a/link/", std::string()})
        EXPECT_FALSE(Files::RemoveFolder(path)) << path;
    EXPECT_TRUE(Files::RemoveFile(folder / "a/1"));
    EXPECT_TRUE(Files::RemoveFile(folder / "a/1")) << "it is gone";
    EXPECT_EQ(Files::List(folder / "a"), (std::vector<std::string>{"2", "link/"}));
    EXPECT_TRUE(Files::RemoveFolder(folder / "a/"));
    // Removing what is already gone counts as done, for folders as for files.
    EXPECT_TRUE(Files::RemoveFolder(folder / "a"));
    EXPECT_EQ(Files::Walk(folder.Path()), std::vector<std::string>{"b/1"});
}

TEST(FilesTest, HalfWrittenFilesGoAtTheNextStart) {
    TemporaryFolder folder;
    pid_t child = ::fork();
    if (child == 0) { // the system ends it while it writes more than it may
        // The limit holds for the child alone. Writing past 1000 bytes brings it SIGXFSZ, which
        // ends it before it can tidy up.
        rlimit limit{1000, 1000};
        ::setrlimit(RLIMIT_FSIZE, &limit);
        (void)Files::Write(folder / "deep/photo", std::string(5000, 'x'));
        ::_exit(0);
    }
    ::waitpid(child, nullptr, 0);
    // An ordinary file whose ending looks made up. It has to survive the tidying, even when it is
    // old.
    ASSERT_TRUE(Files::Write(folder / "deep/notes.abcdef", "mine"));
    ASSERT_EQ(Files::Walk(folder.Path()).size(), 2u);
    Files::RemoveHalfWritten(folder.Path());
    EXPECT_EQ(Files::Walk(folder.Path()).size(), 2u) << "another client may be writing it";
    // Age decides whether a half-written file is abandoned, so both files are made an hour old
    // instead of waiting.
    auto past = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
    for (const std::string& name : Files::Walk(folder.Path()))
        std::filesystem::last_write_time(folder / name, past);
    Files::RemoveHalfWritten(folder.Path());
    EXPECT_EQ(Files::Walk(folder.Path()), std::vector<std::string>{"deep/notes.abcdef"});
}

TEST(FilesTest, ReadsLaterWhatWasWrittenBefore) {
    TemporaryFolder folder;
    std::string read;
    bool failed = false;
    Files::WriteLater(folder / "a", "1");
    Files::WriteLater(folder / "a", "2");
    Files::ReadLater(folder / "a", [&](const Result<std::string>& bytes) { read = bytes.value(); });
    Files::ReadLater(folder / "b", [&](const Result<std::string>& bytes) { failed = !bytes; });
    // b is missing, and its read was asked for last, so once it has failed the read of a has been
    // answered too.
    EXPECT_TRUE(MainThread::DrainUntil([&] { return failed; }));
    EXPECT_EQ(read, "2");
}
