/*
 * Exercises the pools that hand out copies of a template node or records of a type and take them
 * back. Most tests follow the same path: a copy is taken under a pool's name, released under that
 * name, and then counted or taken again. Other tests cover the queue of requests with callbacks,
 * the shrinking and dropping of idle pools, and settings read from bundles. The fixture shares one
 * manager and one template among the steps of a test, so what an earlier step took or gave back
 * decides what a later one gets.
 */
#include "assets/pool/ObjectPoolManager.h"

#include "assets/bundles/GameResourceMgr.h"
#include "assets/filesystem/FileUtils.h"
#include "engine/files/BundleWriter.h"
#include "engine/scene/Scene.h"
#include "tests/OwnData.h"
#include "tests/World.h"

using brask::objectpool::ObjectPoolManager;

namespace {

class ObjectPoolManagerTest : protected OwnData, public World {
protected:
    ObjectPoolManagerTest() {
        auto node = Create<Node>("GameWorld");
        // The first test loads another scene and goes on using the pools, so their node has to
        // outlive it; the template is its child and stays with it.
        node->Persist();
        pools = node->Add<ObjectPoolManager>();
        spark = Create<Node>("spark template", node);
    }
    Ref<Node> Take() { return pools->GetInst("fx/spark", spark); }

    Ref<ObjectPoolManager> pools;
    Ref<Node> spark;
};

} // namespace

TEST_F(ObjectPoolManagerTest, CopiesAreUsedAgainUnlessTheyAreGone) {
    pools->CreatePool("fx/spark", 2, spark);
    EXPECT_FALSE(Node::FindInWorld("spark")) << "those that wait don't show";
    auto first = Take(), second = Take(), third = Take();
    first->SetLocalPosition({1, 2, 3});
    // Two copies were made ahead and the third on demand. The second release of the same node must
    // not add an entry, so three wait and not four.
    for (const auto& node : {first, second, second, third}) // one of them is given back twice
        pools->Release("fx/spark", node);
    EXPECT_EQ(pools->GetMemberCountInPool("fx/spark"), 3);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(first->Name(), "spark");
    // Two waiting copies are destroyed without the pool being told. Taking must pass over them:
    // the first take finds the one survivor, the second has to make a new node.
    DestroyNow(third);
    DestroyNow(second);

    auto again = Take(), other = Take();
    EXPECT_EQ(again, first);
    EXPECT_TRUE(again->IsActive());
    EXPECT_EQ(again->Position(), Vector3(1, 2, 3)) << "it stands where a new one would";
    EXPECT_TRUE(other && other != again);
    EXPECT_EQ(pools->GetAllCreatedInstHasNotBeenRecycled("fx/spark"), 2);
    // Nobody releases the two copies that are out; leaving the scene alone must bring their count
    // to 0.
    engine::AddScene("Lake", [] {});
    engine::LoadScene("Lake");
    Run(0.1);
    EXPECT_EQ(pools->GetAllCreatedInstHasNotBeenRecycled("fx/spark"), 0);

    DestroyNow(spark);
    // Without its template the pool can make nothing more, so asking for it logs an error and
    // gives null.
    ExpectError("Error: origin lost>>fx/spark");
    EXPECT_FALSE(pools->Get("fx/spark"));
}

TEST_F(ObjectPoolManagerTest, OneQueuedCopyIsMadeAFrame) {
    std::string story;
    for (int i = 0; i < 3; ++i)
        pools->GetInstByCb(
            "fx/spark", spark,
            [&](const Any& copy, const Any& number) {
                story += copy ? ToText(number.As<int>()) : "none";
            },
            i);
    for (const char* then : {"0", "01"}) {
        Run(0.02, 0.02);
        EXPECT_EQ(story, then);
    }
    // The third request is still queued here. Cleaning up drops it without a call, since even a
    // call with an empty copy would add "none" to the story.
    pools->Cleanup(true);
    Run(0.1);
    EXPECT_EQ(story, "01");
}

TEST_F(ObjectPoolManagerTest, PoolsGetSmallerWhenNobodyTakesFromThem) {
    pools->SetGamePoolCacheParams("fx/spark", 1, 2, 4, 1, 1, true);
    std::vector<Ref<Node>> out;
    for (int i = 0; i < 6; ++i)
        out.push_back(Take());
    // Six copies come back but only four stay. Half a second later there are still four, and after
    // ten more idle seconds the pool has shrunk to two.
    for (const auto& node : out)
        pools->Release("fx/spark", node);
    EXPECT_EQ(pools->GetMemberCountInPool("fx/spark"), 4) << "no more are kept";
    Run(0.5);
    EXPECT_EQ(pools->GetMemberCountInPool("fx/spark"), 4);
    Run(10);
    EXPECT_EQ(pools->GetMemberCountInPool("fx/spark"), 2);
}

TEST_F(ObjectPoolManagerTest, PoolsThatWereUsedLongestAgoGoFirst) {
    std::string gone;
    pools->mOnePoolReleaseEventHandler = [&](const std::string& name) { gone += name + " "; };
    // This pool is the one used longest ago, yet its settings exempt it from every clearing below.
    pools->SetGamePoolCacheExtendParams("kept", false, true);
    for (const char* name : {"kept", "old", "busy", "new"}) {
        auto node = pools->GetInst(name, spark);
        if (name != std::string("busy"))
            pools->Release(name, node);
        // The second between the names gives each pool a different time of last use, so "old" is
        // older than "new".
        Run(1);
    }
    Run(16);
    // One pool may go: "old" does, since "kept" is exempt and the copy of "busy" is still out.
    pools->CheckUnUsedCacheByLRU(1);
    EXPECT_EQ(gone, "old ");
    pools->OnMemoryWarnningClearPoolCache();
    EXPECT_EQ(gone, "old new ");
    // This goes further than the memory warning, as it also removes "busy", whose copy never came
    // back; "kept" survives again.
    pools->Cleanup(false);
    EXPECT_TRUE(pools->HasMemberInPool("kept") && !pools->GetPool("busy"));
}

TEST_F(ObjectPoolManagerTest, HoldersOfSomeKindsShareAPool) {
    // The node is taken under one name, released under a second and taken under a third. It can
    // only be the same node if all three names lead to one pool.
    auto sign = pools->GetDefaultInst("__warnningfxNode__", "sign");
    EXPECT_EQ(sign->Name(), "sign");
    pools->Release("__GameObjectOrigin__", sign);
    // A reused holder gets the parent and position of the new request, not those it had before.
    auto place = pools->GetDefaultInst("__mBulletFxInstance__", spark, {1, 0, 2});
    EXPECT_EQ(place, sign);
    EXPECT_EQ(place->Parent(), spark);
    EXPECT_EQ(place->Position(), Vector3(1, 0, 2));
}

TEST_F(ObjectPoolManagerTest, RecordsWaitUnderTheirKeys) {
    using brask::assetmanager::GPoolAssetCfg;
    engine::RegisterTypes<GPoolAssetCfg>();
    const Type& type = GPoolAssetCfg::StaticType();
    auto record = pools->GetInst(type, "a").AsRecord();
    pools->Release(record, "a");
    // The second release of the same record must not count, or two later callers would both be
    // given it.
    pools->Release(record, "a");
    EXPECT_NE(pools->GetInst(type, "b").AsRecord(), record);
    EXPECT_EQ(pools->GetInst(type, "a").AsRecord(), record);
    EXPECT_NE(pools->GetInst(type, "a").AsRecord(), record) << "nobody else has it";
    // A record released without a key waits under "__default".
    pools->Release(record);
    EXPECT_EQ(pools->GetInst(type, "__default").AsRecord(), record);

    auto pool = pools->GetObjPool(std::string(type.Name()));
    ExpectError("isnot poolType");
    // A node isn't of the type this pool was made for, so it is refused with an error and nothing
    // waits under "a" afterwards.
    pool->ReturnObjectToPool(spark, "a");
    EXPECT_FALSE(pool->NextAvailableObject("a").AsObject());
}

// The scene's own settings replace the common ones; those of a scene that was left come too late.
TEST_F(ObjectPoolManagerTest, BundlesBringTheSettingsOfAScene) {
    // Writes a bundle whose one setting limits the pool "fx/spark" to the given number, so the
    // count kept later tells which bundle was applied.
    auto pack = [&](const std::string& name, const std::string& most) {
        engine::BundleWriter writer;
        writer.Add("pools/" + name + ".yaml",
                   "mListCfg: [{uniqueKey: fx/spark, intMaxPoolSize: " + most + "}]\n");
        ASSERT_TRUE(
            engine::Files::Write(data / ("prefabs/gamecfg/" + name + ".ab"), *writer.Finish()));
    };
    pack("gpoolcfg", "3");
    pack("lake_1", "2");
    pack("hill_2", "1");
    brask::filesystem::FileUtils::Instance()->setSearchPaths({data.Path()});
    auto bundles = Create<Node>("bundles")->Add<brask::assetmanager::GameResourceMgr>();
    int done = 0;
    auto count = [&] { ++done; };
    pools->OnSceneLoadConfigPoolSetting(2, "hill", count);
    // The lake is asked for before the hill's settings have come. Both callbacks run, but the
    // limit must be the lake's 2, not the hill's 1 or the common 3.
    pools->OnSceneLoadConfigPoolSetting(1, "lake", count);
    Run(0.2);
    EXPECT_EQ(done, 2);
    std::vector out = {Take(), Take(), Take()};
    for (const auto& node : out)
        pools->Release("fx/spark", node);
    EXPECT_EQ(pools->GetMemberCountInPool("fx/spark"), 2);
    // Once its settings have been read, the common bundle is not kept loaded.
    EXPECT_FALSE(bundles->IsAssetbundleLoaded("prefabs/gamecfg/gpoolcfg.ab"));

    ExpectError("load scene gpool cfg failed, name=sea_3");
    ExpectError("LoadFromFile Failed: prefabs/gamecfg/sea_3.ab");
    // There is no bundle for this scene. The failure is logged, but the callback still runs, so
    // whoever waits for it can go on.
    pools->OnSceneLoadConfigPoolSetting(3, "sea", count);
    Run(0.2);
    EXPECT_EQ(done, 3);
}
