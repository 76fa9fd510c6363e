/*
 * Checks how files are found, written, hashed, packed and unpacked, all inside a data folder of
 * the test's own. The recurring rule is that a name may not lead out of the folder it belongs to,
 * be it a search path, the data folder or the target of an archive. Where something is meant to go
 * wrong, the expected error is announced before the call that causes it.
 */
#include "assets/filesystem/FileUtils.h"

#include "assets/filesystem/FileHelper.h"
#include "assets/filesystem/ZipUtility.h"
#include "engine/data/Cipher.h"
#include "tests/OwnData.h"
#include "tests/World.h"

#include <sstream>

using namespace brask::filesystem;
using engine::Files;

namespace {

// OwnData is the first base, so its folder is there before World is set up and goes only after
// World is gone.
class FileUtilsTest : protected OwnData, public World {
protected:
    // A failed ASSERT leaves only this helper; the test that called it goes on.
    void Write(const std::string& name, const std::string& text) {
        ASSERT_TRUE(Files::Write(data / name, text));
    }
    // A file that can't be read gives "none", so no test may write that word as a text of its own.
    std::string Read(const std::string& name) { return Files::Read(data / name).value_or("none"); }
};

} // namespace

TEST_F(FileUtilsTest, TheFirstFolderThatHasAFileGivesIt) {
    Write("new/a.txt", "new");
    Write("old/a.txt", "old");
    Write("old/sub/b.txt", "b");
    Write("secret", "secret");
    auto files = FileUtils::Instance();
    files->setSearchPaths({data / "new", data / "old"});
    EXPECT_EQ(files->getSearchPaths().size(), 3u) << "what the client brings comes last";
    EXPECT_EQ(files->getEncodeStringFromFile("a.txt"), "new");
    EXPECT_EQ(files->getEncodeStringFromFile("sub/b.txt"), "b");
    EXPECT_TRUE(files->isFileExist("version.txt"));
    // The first two names would reach data/secret, which does exist: one climbs from new or old,
    // the other by way of old/sub. They are refused for their path, while "none" is simply
    // nowhere.
    for (const char* name : {"../secret", "sub/../../secret", "none"}) {
        ExpectError("Error!!! FileUtils get file data error: ");
        EXPECT_FALSE(files->getFileData(name) || files->isFileExist(name)) << name;
        EXPECT_EQ(files->fullPathForAssetBundleFilename(name), "");
    }
    EXPECT_EQ(files->fullPathForAssetBundleFilename(data / "secret"), "")
        << "it is no bundle's name";
    // The name was looked up before, so the cache is emptied to have the folders searched again;
    // now old is the first that has it.
    ASSERT_TRUE(Files::RemoveFile(data / "new/a.txt"));
    files->removeFullPathCache();
    EXPECT_EQ(files->getEncodeStringFromFile("a.txt"), "old");
}

TEST_F(FileUtilsTest, HelpersStayInTheDataFolder) {
    FileHelper::WriteFileInPersistent("a/b.txt", "long text");
    // The shorter text must replace the longer one; written over its start it would leave "text
    // text".
    FileHelper::WriteFileInPersistent("a/b.txt", "text");
    EXPECT_EQ(FileHelper::ReadFileInPersistent("a/b.txt"), "text");
    ExpectError("leads out of its folder");
    FileHelper::WriteFileInPersistent("../b.txt", "text");
    EXPECT_EQ(FileHelper::MD5_File(data / "a/b.txt"), "1cb251ec0d568de6a929b520c4aed8d1");
    EXPECT_THROW(FileHelper::MD5_File(data / "none"), Error);
    // The folder still has b.txt in it, so this has to remove what is inside as well.
    FileHelper::DeleteFile(data / "a");
    EXPECT_FALSE(FileHelper::Exists(data / "a"));
}

TEST_F(FileUtilsTest, FoldersComeOutOfAnArchiveAsTheyWentIn) {
    Write("pkg/a.bin", "a");
    Write("pkg/sub/b.bin", "b");
    Write("pkg/sub/c.tmp", "c");
    // One object listens to both ways, so its story shows the order: the first "done" is from
    // packing, then come the unpacked names and the second "done".
    struct : ZipUtility::ZipCallback, ZipUtility::UnzipCallback {
        bool OnPreZip(const engine::ZipEntry& entry) override {
            return !entry.name.ends_with("tmp");
        }
        void OnPostUnzip(const engine::ZipEntry& entry) override { story += entry.name + " "; }
        void OnFinished(bool isDone) override { story += isDone ? "done " : "failed "; }
        std::string story;
    } told;
    EXPECT_TRUE(ZipUtility::Zip({data / "pkg"}, data / "pkg.zip", "secret", &told));
    Write("out/pkg/a.bin", "an older one");
    EXPECT_TRUE(ZipUtility::UnzipFile(data / "pkg.zip", data / "out", "secret", &told));
    EXPECT_EQ(told.story, "done pkg/a.bin pkg/sub/b.bin done ");
    EXPECT_EQ(Read("out/pkg/a.bin") + Read("out/pkg/sub/b.bin"), "ab");
    EXPECT_EQ(Read("out/pkg/sub/c.tmp"), "none");

    told.story = "";
    ExpectError("[ZipUtility.UnzipFile]: ");
    EXPECT_FALSE(ZipUtility::UnzipFile(data / "pkg.zip", data / "other", "wrong", &told));
    ExpectError("[ZipUtility.ZipFile]: ");
    // A source that doesn't exist fails the whole archive, and nothing may be left at its path.
    EXPECT_FALSE(ZipUtility::Zip({data / "none"}, data / "none.zip", "", &told));
    EXPECT_EQ(told.story, "failed failed ");
    EXPECT_FALSE(Files::Exists(data / "none.zip"));

    EXPECT_TRUE(ZipUtility::Zip({}, data / "empty.zip"));
    EXPECT_TRUE(ZipUtility::UnzipFile(data / "empty.zip", data / "empty"));
    EXPECT_TRUE(Files::IsFolder(data / "empty"));
}

TEST_F(FileUtilsTest, FilmsComeOutOfAnArchiveToo) {
    std::string noise = engine::RandomBytes(1 << 20), film;
    for (int i = 0; i < 70; ++i)
        film += noise;
    ASSERT_TRUE(Files::Write(data / "film.mp4", film));
    EXPECT_TRUE(ZipUtility::Zip({data / "film.mp4"}, data / "film.zip"));
    EXPECT_TRUE(ZipUtility::UnzipFile(data / "film.zip", data / "out"));
    // Compared inside EXPECT_TRUE because EXPECT_EQ would print both texts on a failure, 70 times
    // 1,048,576 bytes each.
    EXPECT_TRUE(Files::Read(data / "out/film.mp4") == film);
}

TEST_F(FileUtilsTest, ArchivesWriteNowhereElse) {
    // The archive doesn't bring the folder of the last one.
    for (const char* name : {"../evil", "/evil", "sub/evil"}) {
        engine::ZipWriter writer;
        writer.AddFile("fine", "text");
        // From data/out, "../evil" would land in data/evil, which is what the check below looks
        // for.
        writer.AddFile(name, "text");
        std::istringstream archive(*writer.FinishBytes());
        ExpectError("[ZipUtility.UnzipFile]: ");
        EXPECT_FALSE(ZipUtility::UnzipFile(archive, data / "out")) << name;
        EXPECT_FALSE(Files::Exists(data / "evil"));
        // Entries are written as they come: "fine" stands before the bad one and is already out
        // when unpacking fails.
        EXPECT_EQ(Read("out/fine"), "text");
    }
}
