/*
 * Checks that a bundle's manifest is turned into the short names of the bundles it needs, and that
 * an asset's version record works out how many bytes are still to be fetched. The first test only
 * parses text. The second puts files of several lengths at the record's save path and compares
 * each with the record's size.
 */
#include "assets/scenebundle/AssetBundleVersionInfo.h"
#include "assets/scenebundle/ManifestFormat.h"
#include "core/util/PlatformDefine.h"
#include "tests/OwnData.h"
#include "tests/World.h"

TEST_F(World, ManifestsNameWhatTheirBundlesNeed) {
    auto manifest = ManifestFormat::Parse(R"(ManifestFileVersion: 0
CRC: 4294967295
Hashes:
  AssetFileHash: {serializedVersion: 2, Hash: ab12}
HashAppended: 0
ClassTypes:
- Class: 1
  Script: {instanceID: 0}
SerializeReferenceClassIdentifiers: []
Assets:
- Assets/bus.prefab
Dependencies:
- /build/and/prefab/Tree_01
- /build/and/shader
- /and/a/b/c
- /and/a/b/c/d
- C:\and\x
)");
    ASSERT_TRUE(manifest) << manifest.error();
    // This is the largest unsigned 32-bit value, so a signed 32-bit field couldn't hold it.
    EXPECT_EQ((*manifest)->CRC, 4294967295);
    EXPECT_EQ(std::string((*manifest)->Hashes->AssetFileHash->Hash), "ab12");
    // Each of these two paths brings an error and is left out of Needs(); the others lose
    // everything up to "/and/" and become lower case.
    ExpectError("/and/a/b/c/d");
    ExpectError("C:\\and\\x");
    EXPECT_EQ((*manifest)->Needs(),
              (std::vector<std::string>{"prefab/tree_01", "shader", "a/b/c"}));
    EXPECT_TRUE((*ManifestFormat::Parse("CRC: 1\nDependencies: []"))->Needs().empty());
    for (const char* bad : {"", "<html>", "CRC: 1\nColour: red", "CRC: [1"})
        EXPECT_FALSE(ManifestFormat::Parse(bad)) << bad;
}

struct VersionInfoTest : OwnData, World {};

TEST_F(VersionInfoTest, TellsWhatIsStillToCome) {
    AssetBundleVersionInfo info;
    info.name = "tree";
    info.packFullName = "scene$01$a";
    info.size = 1000;
    info.path = "trees/oak";
    std::string file = brask::PlatformDefine::downloadSavePath() + info.path;
    EXPECT_EQ(info.GetWillDwonloadSize(), 1000);
    // 400 of 1000 bytes leave 600, but a file that is already as long as the record says, or
    // longer, counts for nothing and all 1000 are due.
    for (auto [there, missing] : {std::pair(400, 600), {1000, 1000}, {1200, 1000}}) {
        ASSERT_TRUE(engine::Files::Write(file, std::string(std::size_t(there), 'x')));
        EXPECT_EQ(info.GetWillDwonloadSize(), missing) << there;
    }
    // The type name is the full name without its last "$" part.
    EXPECT_EQ(info.ConvertData()->packageTypeName, "scene$01");
}
