/*
 * Checks ZipClass by packing and unpacking again: texts in memory, single files, and whole
 * folders. The folder archives are opened with engine::ZipReader, so their content is judged by
 * another class than the one that wrote them. Failing calls must return false and leave no target
 * file behind.
 */
#include "util/ZipClass.h"

#include "engine/data/Encode.h"
#include "engine/data/Zip.h"
#include "engine/files/Files.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

using engine::Files;

namespace {

TEST(ZipClassTest, TextsAndFilesComeBack) {
    TemporaryFolder folder;
    const std::string text = "跳舞 dance", file = folder / "a.txt";
    EXPECT_EQ(ZipClass::UnZipByte(ZipClass::ZipByte(text)).value(), text);
    EXPECT_FALSE(ZipClass::UnZipByte(text));
    // UnZipString expects the packed bytes as Base64, unlike UnZipByte.
    EXPECT_EQ(ZipClass::UnZipString(engine::ToBase64(ZipClass::ZipByte(text))).value(), text);

    ASSERT_TRUE(Files::Write(file, text));
    EXPECT_TRUE(ZipClass::GZipFile(file, file + ".gz"));
    EXPECT_TRUE(ZipClass::UnGzipFile(file + ".gz", file + "2"));
    EXPECT_EQ(Files::Read(file + "2").value(), text);
    EXPECT_FALSE(ZipClass::UnGzipFile(file, file + "3"));
    EXPECT_FALSE(ZipClass::GZipFile(folder / "none", file + "3"));
    EXPECT_FALSE(Files::Exists(file + "3"));
}

TEST(ZipClassTest, AFolderIsArchivedWithAllInIt) {
    TemporaryFolder folder;
    // Each file contains its own name, so that content and entry can be matched below.
    for (const char* name : {"F/G/b.txt", "F/a.txt"})
        ASSERT_TRUE(Files::Write(folder / name, name));
    // Both rounds write to the same path. The second must replace the first archive, or the names
    // would be listed twice.
    for (const char* password : {"", "secret"}) {
        const std::string archive = folder / "all.zip";
        ASSERT_TRUE(ZipClass::ZipFileDictory(folder / "F/", archive, password));
        auto reader = engine::ZipReader::OpenFile(archive, password);
        ASSERT_TRUE(reader) << reader.error();
        std::string names;
        for (const auto& entry : reader->Entries())
            names += entry.name + " ";
        // Folders have entries of their own, before what is in them, and names begin with the
        // archived folder itself. Entry 3 is thus the file in G.
        EXPECT_EQ(names, "F/ F/a.txt F/G/ F/G/b.txt ");
        EXPECT_EQ(reader->Read(3).value(), "F/G/b.txt");
    }
    EXPECT_FALSE(ZipClass::ZipFileDictory(folder / "none", folder / "none.zip"));
    EXPECT_FALSE(Files::Exists(folder / "none.zip"));
}

} // namespace
