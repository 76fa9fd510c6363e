/*
 * Checks how a file's ending is mapped to a kind of asset and how a list of versions is read from
 * a packed bundle's bytes.
 */
#include "assets/bundles/PackedAssets.h"

#include "engine/files/BundleWriter.h"
#include "tests/World.h"

using namespace brask;

TEST_F(World, EndingsTellWhatKindOfThingAFileIs) {
    EXPECT_EQ(BundleTypeHelper::GetBundleType(".PNG"), BundleType::Texture);
    EXPECT_EQ(BundleTypeHelper::GetBundleType(".prefab"), BundleType::Prefab);
    // An unknown ending is reported as it was written and gives UNKNOW.
    ExpectError("[Warnning]: invalidate extension:.Doc");
    EXPECT_EQ(BundleTypeHelper::GetBundleType(".Doc"), BundleType::UNKNOW);
}

TEST_F(World, ListsOfVersionsComeInBundles) {
    engine::BundleWriter writer({.main = "versions/all.yaml"});
    writer.Add("versions/all.yaml", "- {name: a, crc: 7, hash: x}\n- {name: b}\n");
    auto list = ADataCreator::SerializeADataFromMemory(*writer.Finish());
    ASSERT_TRUE(list);
    // Fields that a row lacks are printed as empty.
    EXPECT_EQ(list->ToString(), "[name=a, crc=7, hash=x][name=b, crc=, hash=]");
    EXPECT_FALSE(ADataCreator::SerializeADataFromMemory(""));
}
