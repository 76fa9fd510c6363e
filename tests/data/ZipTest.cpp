/*
 * Packs archives with ZipWriter and opens them with ZipReader, both as they are and after damage,
 * and does the same for Gzip. Pack writes to a file in a temporary folder and returns its bytes,
 * so a test can alter them and hand them to the reader without touching the disk again.
 */
#include "engine/data/Zip.h"
#include "engine/data/Gzip.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cstring>

using namespace engine;

namespace {

class ZipTest : public ::testing::Test {
protected:
    // The bytes of an archive with these entries.
    std::string Pack(std::initializer_list<std::pair<const char*, std::string>> entries,
                     const char* password = "") {
        ZipWriter writer(folder / "packed.zip", password);
        for (const auto& [name, bytes] : entries)
            if (std::string_view(name).ends_with('/'))
                writer.AddFolder(name);
            else
                writer.AddFile(name, bytes);
        // The archive has to be complete after Finish, because it is read back while the writer
        // still exists.
        auto finished = writer.Finish();
        EXPECT_TRUE(finished) << finished.error();
        return Files::Read(folder / "packed.zip").value();
    }

    // Changes a field of the first entry in the archive's directory.
    static std::string Patched(std::string zip, std::size_t offset, std::uint32_t value) {
        // These four bytes begin an entry of the central directory. The value is copied in the
        // machine's byte order, which fits because both ZIP and the machine are little-endian.
        auto header = zip.find("PK\1\2");
        std::memcpy(zip.data() + header + offset, &value, sizeof value);
        return zip;
    }

    TemporaryFolder folder;
};

// Offsets from the start of a directory entry, each leading to a field of four bytes.
constexpr std::size_t unpackedSize = 24, attributes = 38;

} // namespace

TEST_F(ZipTest, UnpacksWhatWasPacked) {
    // pkg/sub has no entry of its own, so unpacking has to make that folder for b.bin.
    std::string zip = Pack({{"pkg/", ""}, {"pkg/a.txt", "\u4f60\u597d"}, {"pkg/sub/b.bin", ""}});
    auto reader = ZipReader::Open(zip);
    ASSERT_TRUE(reader) << reader.error();
    EXPECT_TRUE(reader->Entries()[0].IsFolder());
    EXPECT_EQ(reader->Entries()[1].size, 6);
    ASSERT_TRUE(reader->ExtractTo(folder / "out"));
    EXPECT_EQ(Files::Walk(folder / "out"),
              (std::vector<std::string>{"pkg/a.txt", "pkg/sub/b.bin"}));
    EXPECT_EQ(Files::Read(folder / "out/pkg/a.txt"), "\u4f60\u597d");
}

TEST_F(ZipTest, OpensOnlyWithThePassword) {
    std::string zip = Pack({{"a.txt", "secret"}}, "1234");
    EXPECT_EQ(ZipReader::Open(zip, "1234")->Read(0), "secret");
    // Opening works without the right password, since the list of entries isn't encrypted; only
    // reading fails.
    EXPECT_FALSE(ZipReader::Open(zip)->Read(0));
    EXPECT_FALSE(ZipReader::Open(zip, "4321")->Read(0));
}

TEST_F(ZipTest, LetsNoEntryLeaveTheFolder) {
    // The upper 16 bits hold the Unix mode, and 0120777 is a symbolic link. The entry's bytes,
    // "/etc", are then its target.
    std::string link = Patched(Pack({{"link", "/etc"}}), attributes, 0120777u << 16);
    for (const std::string& zip : {Pack({{"ok", "1"}, {"../out.txt", "2"}}),
                                   Pack({{"ok", "1"}, {"a\\..\\..\\out.txt", "2"}}),
                                   Pack({{"ok", "1"}, {"/tmp/out.txt", "2"}}), link}) {
        auto reader = ZipReader::Open(zip);
        ASSERT_TRUE(reader) << reader.error();
        EXPECT_FALSE(reader->ExtractTo(folder / "in/side"));
        // The entry "ok" comes first and is harmless, but it must not be written either: the names
        // are checked before anything is unpacked. "../out.txt" would have landed in this folder.
        EXPECT_FALSE(Files::IsFolder(folder / "in"));
    }
}

TEST_F(ZipTest, RefusesDamagedOnes) {
    std::string zip = Pack({{"a", std::string(100'000, 'a')}, {"b", std::string(100'000, 'b')}});
    EXPECT_TRUE(ZipReader::Open(zip));
    // The entry really has 100,000 bytes, so one claim is too small and the other too large.
    for (std::uint32_t said : {1000u, 1u << 30})
        EXPECT_FALSE(ZipReader::Open(Patched(zip, unpackedSize, said))->Read(0)) << said;
    EXPECT_FALSE(ZipReader::Open("no zip at all"));
    // The directory stands at the end of an archive, so the first half has lost it.
    EXPECT_FALSE(ZipReader::Open(zip.substr(0, zip.size() / 2)));
}

TEST(GzipTest, UnpacksWhatWasPackedAndNoMore) {
    std::string bytes;
    // Unsigned, because i * i passes 32 bits from 65,536 on and may wrap only in an unsigned type.
    for (unsigned i = 0; i < 100'000; ++i)
        bytes += char(i * i >> 4);
    std::string packed = Gzip(bytes);
    EXPECT_EQ(packed.substr(0, 3), "\x1f\x8b\x08");
    EXPECT_EQ(Gunzip(packed), bytes);
    // Gzip members standing one after another unpack as one text.
    EXPECT_EQ(Gunzip(Gzip("one ") + Gzip("two")), "one two");
    EXPECT_EQ(Gunzip(Gzip("")), "");

    EXPECT_FALSE(Gunzip(packed, bytes.size() - 1));
    // The checksum and length at the end take 8 bytes, so cutting off 9 also takes the last byte
    // of the data.
    EXPECT_FALSE(Gunzip(packed.substr(0, packed.size() - 9)));
    packed[packed.size() / 2] ^= 1;
    EXPECT_FALSE(Gunzip(packed));
    EXPECT_FALSE(Gunzip("plain text"));
    EXPECT_FALSE(Gunzip(""));
}
