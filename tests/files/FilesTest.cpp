#include "engine/base/MainThread.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <unistd.h>

using namespace engine;

TEST(FilesTest, KeepsNamesInsideTheirFolder) {
    EXPECT_EQ(Files::Below("/data", "a/b.txt"), "/data/a/b.txt");
    EXPECT_EQ(Files::Below("/data", "..a/b..c"), "/data/..a/b..c");
    for (std::string_view name :
         {"", "..", "../a", "a/../../b", "a/..", "/etc/passwd", "\\a", "a\\..\\b"})
        EXPECT_FALSE(Files::Below("/data", name)) << name;
    EXPECT_FALSE(Files::Below("/data", std::string_view("a\0b", 3)));
}

TEST(FilesTest, ReplacesWholeFiles) {
    TemporaryFolder folder;
    std::string path = folder / "deep/er/file";
    EXPECT_FALSE(Files::Read(path));
    ASSERT_TRUE(Files::Write(path, "a longer text"));
    ASSERT_TRUE(Files::Write(path, "short"));
    EXPECT_EQ(Files::Read(path), "short");
    EXPECT_EQ(Files::Size(path), 5);
    EXPECT_FALSE(Files::Write(folder / "deep/er", "a folder is no file"));
    ASSERT_TRUE(Files::Write(folder / "deep/a", ""));
    EXPECT_EQ(Files::List(folder / "deep"), (std::vector<std::string>{"a", "er/"}));
    EXPECT_EQ(Files::Walk(folder.Path()), (std::vector<std::string>{"deep/a", "deep/er/file"}));

    ASSERT_EQ(::symlink("/etc", (folder / "link").c_str()), 0);
    EXPECT_EQ(Files::Walk(folder.Path()).size(), 2u);
    EXPECT_TRUE(Files::Remove(folder / "link"));
    EXPECT_TRUE(Files::IsFolder("/etc"));
}

TEST(FilesTest, ReadsLaterWhatWasWrittenBefore) {
    TemporaryFolder folder;
    std::string read;
    bool failed = false;
    Files::WriteLater(folder / "a", "1");
    Files::WriteLater(folder / "a", "2");
    Files::ReadLater(folder / "a", [&](const Result<std::string>& bytes) { read = bytes.value(); });
    Files::ReadLater(folder / "b", [&](const Result<std::string>& bytes) { failed = !bytes; });
    EXPECT_TRUE(MainThread::DrainUntil([&] { return failed; }));
    EXPECT_EQ(read, "2");
}
