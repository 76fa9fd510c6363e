/*
 * Follows bundles through GameResourceMgr and the classes around it: how they are opened, what is
 * taken out of them, who keeps them open and when they close. The tests pack small bundles into a
 * data folder of their own, start the manager and then read the outcome from callbacks and from
 * the list of open bundles. Bundles, and the list of what they need, are written before Start,
 * apart from one that is mended later on purpose. Answers to asynchronous loads need frames to
 * pass, so Run comes before the checks.
 */
#include "assets/bundles/GameResourceMgr.h"

#include "assets/bundles/AssetLoader.h"
#include "assets/bundles/GAssetBundle.h"
#include "assets/bundles/ResourcesMgr.h"
#include "assets/filesystem/FileUtils.h"
#include "assets/pool/MySpriteAtlasLoader.h"
#include "assets/pool/ObjectPoolManager.h"
#include "core/util/Utils.h"
#include "engine/files/BundleWriter.h"
#include "engine/image/Image.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "tests/OwnData.h"
#include "tests/World.h"

using brask::assetmanager::AssetLoader;
using brask::assetmanager::GameResourceMgr;
using brask::objectpool::ObjectPoolManager;
using engine::Sprite;
using Inst = GameResourceMgr::Inst;

namespace {

// OwnData comes first among the bases, so the folder exists when the constructor makes it a search
// path and outlasts World.
class GameResourceMgrTest : protected OwnData, public World {
protected:
    GameResourceMgrTest() {
        brask::filesystem::FileUtils::Instance()->setSearchPaths({data.Path()});
    }

    // With a template or pictures of these names; the first is the main one.
    void Pack(const std::string& bundle, const std::vector<std::string>& files) {
        // The first file becomes the main one, which an empty asset name asks for later, so files
        // must not be empty.
        engine::BundleWriter writer({.main = files[0]});
        // Anything but a .png becomes a template with one child, Body, by which a test can tell
        // that a copy is complete.
        for (const std::string& file : files)
            writer.Add(file, file.ends_with(".png") ? *engine::Image(2, 2).ToPng() : "/Body: {}\n");
        ASSERT_TRUE(engine::Files::Write(data / bundle, *writer.Finish()));
    }
    // Takes lines such as "a.ab: [b.ab]", meaning that a.ab needs b.ab.
    void PackNeeds(const std::string& needs) {
        engine::BundleWriter writer;
        writer.Add("bundles/AssetBundleManifest.yaml", needs);
        ASSERT_TRUE(engine::Files::Write(data / "Android", *writer.Finish()));
    }
    void Start() {
        auto node = Create<Node>("GameWorld");
        node->Persist();
        // The pool is added before the manager, and the node persists so that both outlive a
        // change of scene.
        node->Add<ObjectPoolManager>();
        bundles = node->Add<GameResourceMgr>();
    }

    // Gives a letter for each open bundle and a dash for each closed one: "a-c" means that b.ab is
    // closed.
    std::string Open() {
        std::string open;
        for (const char* name : {"a.ab", "b.ab", "c.ab"})
            open += bundles->IsAssetbundleLoaded(name) ? name[0] : '-';
        return open;
    }
    // Works only because Inst::Now calls back before the load returns; if nothing could be made,
    // the result is null.
    Ref<Node> Copy(const std::string& bundle) {
        Ref<Node> copy;
        bundles->LoadResourceSyncMode(
            bundle, "", "pool", nullptr,
            [&](const Any& made, const Any&) { copy = made.As<Ref<Node>>(); }, Inst::Now);
        return copy;
    }

    // Null until Start has run.
    Ref<GameResourceMgr> bundles;
};

} // namespace

TEST_F(GameResourceMgrTest, EverybodyGetsWhatHeAskedForOnce) {
    Pack("ui/goods.ab", {"pictures/goods.png", "pictures/hat.png"});
    Start();
    std::vector<Ref<Sprite>> got;
    auto load = [&](const std::string& asset) {
        bundles->LoadResourceAsync(
            "ui/Goods.ab", asset, "", &Sprite::StaticType(),
            [&](const Any& sprite, const Any& argument) {
                EXPECT_EQ(argument.As<int>(), 7);
                got.push_back(sprite.As<Ref<Sprite>>());
            },
            Inst::None, 7);
    };
    for (const char* asset : {"hat", "", "hat", "shoe"})
        load(asset);
    EXPECT_TRUE(got.empty()) << "later";
    ExpectError("LoadAsset Failed: FileName = ui/goods.ab--assetName = shoe");
    Run(0.1);
    ASSERT_EQ(got.size(), 4u);
    // Answers are grouped by asset and don't keep the order of asking: hat, main, hat, shoe come
    // back as hat, hat, main, shoe.
    EXPECT_TRUE(got[0] && got[0] == got[1]) << "both hats";
    EXPECT_TRUE(got[2] && got[2] != got[0] && !got[3]);
    load("hat");
    EXPECT_EQ(got.size(), 5u) << "known things come at once";
}

TEST_F(GameResourceMgrTest, BundlesStayAsLongAsTheyAreNeeded) {
    Pack("a.ab", {"models/cars/a.yaml"});
    Pack("b.ab", {"pictures/b.png"});
    Pack("c.ab", {"pictures/c.png"});
    // If b.ab and c.ab simply held each other open, neither would ever close; they have to go once
    // a.ab is no longer needed.
    PackNeeds("a.ab: [b.ab]\nb.ab: [c.ab]\nc.ab: [b.ab]\n"); // the last two need each other
    Start();
    bundles->SwitchCheckUnLoadBundlesService(true);
    for (int visit = 0; visit < 2; ++visit) {
        auto first = Copy("a.ab"), second = Copy("a.ab");
        ASSERT_TRUE(first && second && first->Find("Body"));
        Run(12, 0.1);
        EXPECT_EQ(Open(), "abc");
        DestroyNow(first);
        // One copy is left, and it alone keeps all three open, even when the scene changes.
        bundles->ClearBundlesMemoryCompleteWhenSwitchScene();
        EXPECT_EQ(Open(), "abc");
        if (visit == 0)
            DestroyNow(second);
        else
            ObjectPoolManager::Instance()->Release("pool", second);
        Run(12, 0.1);
        EXPECT_EQ(Open(), visit == 0 ? "---" : "abc") << "it may be needed again";
    }
    brask::Utils::ClearMemory();
    EXPECT_EQ(Open(), "---");
    Run(0.1);
    EXPECT_EQ(bundles->TemplatesNode()->ChildCount(), 0) << "the originals went too";
}

TEST_F(GameResourceMgrTest, ClosingWhileSomethingLoadsLeavesNobodyWaiting) {
    Pack("a.ab", {"models/cars/a.yaml"});
    Start();
    std::string story;
    auto load = [&](Inst inst) {
        // Takes inst by value because the callback runs after load has returned, when its
        // parameter is gone.
        auto note = [&, inst](const Any& made, const Any&) {
            story += made ? "made " : "none ";
            if (inst == Inst::None)
                bundles->ReleaseBundleAndCacheAssetObject("a", GameResourceMgr::Closes::Always);
        };
        bundles->LoadResourceAsync("a.ab", "", "pool", nullptr, note, inst);
    };
    load(Inst::None); // the first load closes the bundle before the second one gets it
    load(Inst::None);
    Run(0.1);
    EXPECT_EQ(story, "made made ");

    bundles->LoadAssetBundleAsync("a.ab", [&](const Any&, const Any&) { bundles->Restart(); }, {});
    load(Inst::None); // now the bundle is closed before anything is taken out
    Run(0.1);
    // Checks the three words and puts the story back to two in one step, so the next load brings
    // it to three again.
    EXPECT_EQ(std::exchange(story, "made made "), "made made made ");

    load(Inst::Queued);
    // Clears after every frame, so the queued load meets a clearing at each stage it may be in. It
    // must still arrive, once.
    for (int frame = 0; frame < 5; ++frame) {
        Run(0.02, 0.02);
        bundles->ClearBundlesMemoryCompleteWhenSwitchScene();
    }
    EXPECT_EQ(story, "made made made ");
    EXPECT_EQ(Open(), "a--") << "the copy needs it";

    bundles->Restart();
    load(Inst::Now);
    // No frame passes between the load and this restart, so the callback is dropped and the story
    // doesn't grow.
    bundles->Restart();
    Run(0.1);
    EXPECT_EQ(story, "made made made ") << "a restart forgets who waited";
    EXPECT_EQ(Open(), "---");
}

TEST_F(GameResourceMgrTest, WhatCantBeOpenedIsNoneUntilItCan) {
    ASSERT_TRUE(engine::Files::Write(data / "a.ab", "cut short"));
    ASSERT_TRUE(engine::Files::MakeFolder(data / "sub"));
    Pack("b.ab", {"models/b.yaml"});
    PackNeeds("b.ab: [../c.ab, missing.ab]\n");
    Start();
    // Counts the empty answers: even a load that fails has to call back.
    int none = 0;
    auto load = [&](const std::string& bundle) {
        bundles->LoadResourceAsync(bundle, "", "", nullptr,
                                   [&](const Any& asset, const Any&) { none += !asset; });
    };
    // With sub as the first folder, "../a.ab" would lead to a file that exists. The last name
    // below is the full path of b.ab, a good bundle, and is refused as well.
    brask::filesystem::FileUtils::Instance()->setSearchPaths({data / "sub", data.Path()});
    ExpectError(" LoadFromFile Failed: a.ab");
    ExpectError(" LoadFromFile Failed: ../a.ab");
    ExpectError(" LoadFromFile Failed: /");
    for (const std::string& bundle : {std::string("a.ab"), std::string("a.ab"),
                                      std::string("../a.ab"), engine::ToLower(data / "b.ab")})
        load(bundle);
    Run(0.1);
    EXPECT_EQ(none, 4);

    // A failure isn't remembered: once the file is a real bundle, the same name loads.
    Pack("a.ab", {"models/a.yaml"});
    ExpectError("../c.ab");
    ExpectError("missing.ab");
    load("a.ab");
    // Needs that can't be opened are reported, but b.ab itself still opens and gives its asset.
    load("b.ab");
    Run(0.1);
    EXPECT_EQ(none, 4);
    EXPECT_EQ(Open(), "ab-");
}

TEST_F(GameResourceMgrTest, PlainUnloadingAsksNobody) {
    Pack("a.ab", {"models/a.yaml"});
    Pack("b.ab", {"pictures/b.png"});
    PackNeeds("a.ab: [b.ab]\n");
    Start();
    auto loader = AssetLoader::Inst();
    auto copy = Copy("a.ab");
    loader->AddMemRes("B");
    // The answer is false while a copy is in use, so don't read it as "nobody refers to it".
    EXPECT_FALSE(loader->CheckHasReferenceCount("a", true)) << "the copy needs it";
    // This way of closing ignores the copy that CheckHasReferenceCount has just respected.
    loader->UnloadAssetBundle("A.ab", true, false);
    EXPECT_EQ(Open(), "-b-") << "that one was to stay";
    EXPECT_TRUE(copy && Copy("a.ab")) << "what it gave lives on";
    ExpectError("it is a mem res");
    loader->ForceReleaseAssetMemoryImmediate("b", true);
    // a.ab is closed here although another copy was made after it had gone, so that copy didn't
    // keep it open.
    EXPECT_EQ(Open(), "-b-");
}

// Bundles may be closed by force.
TEST_F(GameResourceMgrTest, WhatWasClosedOpensAgainForWhoeverAsks) {
    Pack("a.ab", {"pictures/a.png", "pictures/hat.png", "pictures/shoe.png"});
    Pack("b.ab", {"pictures/b.png"});
    PackNeeds("a.ab: [b.ab]\n");
    Start();
    int got = 0;
    // Only answers that bring a picture count, so three at the end means main, hat and shoe all
    // came.
    auto count = [&](const Any& sprite, const Any&) { got += bool(sprite); };
    const Type* picture = &Sprite::StaticType();
    bundles->LoadResourceSyncMode("a.ab", "", "", picture, count);
    // Closes b.ab behind the back of a.ab, which stays open; the next load from a.ab has to open
    // it again.
    bundles->UnloadAssetBundle("b.ab", false, false);
    bundles->LoadResourceSyncMode("a.ab", "hat", "", picture, count);
    EXPECT_EQ(Open(), "ab-") << "the hat may need it";
    bundles->UnloadAssetBundle("b.ab", false, false);
    bundles->LoadResourceAsync("a.ab", "shoe", "", picture, count);
    // Checked without a frame in between: the asynchronous load opens the missing need within the
    // call.
    EXPECT_EQ(Open(), "ab-");

    // The shoe is still on its way when its bundle is closed.
    bundles->UnloadAssetBundle("a.ab", false, false);
    Run(0.1);
    EXPECT_EQ(got, 3) << "the shoe comes all the same";
}

TEST_F(GameResourceMgrTest, FoldersOfPicturesGoWithTheirLastUser) {
    // The loader gets from the tag "friend" to this path, and the picture is later known by its
    // bare name, "wave".
    std::string bundle = "prefabs/uispriteatlas/friend.ab";
    Pack(bundle, {"pictures/UISpriteAtlas/friend/wave.png"});
    Start();
    auto atlases = Create<Node>("atlases")->Add<brask::utils::MySpriteAtlasLoader>();
    int got = 0;
    auto count = [&](const Ref<engine::SpriteAtlas>& atlas) { got += atlas != nullptr; };
    atlases->SyncLoadAsset(count, "friend");
    Run(0.1);
    // The second load makes a second user, so two releases are needed before atlas and bundle go.
    // Tags match whatever their case.
    atlases->SyncLoadAsset(count, "friend");
    EXPECT_EQ(got, 2);
    EXPECT_TRUE(atlases->GetSpriteInAtlas("Friend", "wave"));
    atlases->ReleaseAltas("Friend");
    EXPECT_TRUE(atlases->GetSpriteInAtlas("friend", "wave"));
    atlases->ReleaseAltas("Friend");
    EXPECT_FALSE(atlases->HasCacheSpriteAtlas("friend") || bundles->IsAssetbundleLoaded(bundle));

    atlases->SetAtlasByTag("Friend", Create<engine::SpriteAtlas>()); // an atlas that no bundle has
    atlases->SyncLoadAsset(count, "friend");
    EXPECT_EQ(got, 3);
    atlases->OnAtlasRequested("friend", [&](const Ref<engine::SpriteAtlas>& atlas) {
        // The atlas comes by reference and its cache is emptied before it is used, so the loader
        // must hold it in a Ref of its own during the call.
        atlases->ClearCache();
        count(atlas);
    });
    EXPECT_EQ(got, 4);
}

TEST_F(GameResourceMgrTest, PicturesOfTheClientShowAtOnce) {
    Start();
    auto node = Create<Node>("head");
    node->AddRectangle();
    auto head = node->Add<engine::Picture>();
    // Switched off first, so the check below proves that setting a picture switches it on.
    head->SetEnabled(false);
    brask::assetmanager::ResourcesMgr::CreateSpriteInSync("heads/01", head, 1);
    EXPECT_TRUE(head->Sprite() && head->IsEnabled());
    ExpectError("ResourcesLoadAsset asset file is't exists! name:==== heads/none");
    // A missing picture leaves the old one in place and visible.
    brask::assetmanager::ResourcesMgr::CreateSpriteInSync("heads/none", head, 0);
    EXPECT_TRUE(head->Sprite() && head->IsEnabled());
    brask::assetmanager::ResourcesMgr::UnloadAsset(head->Sprite());
    Run(0.1);
    EXPECT_TRUE(head->Sprite()) << "it is still needed";
}

// Needs no World, as ParseAssetName is static. A given asset name wins; with none, "friend.ab"
// stays as it is on its own but loses its ending in the atlas folder.
TEST(BundleNames, LeadToTheirMainAssets) {
    struct {
        const char *bundle, *asset, *name;
    } cases[] = {{"prefabs/uispriteatlas/friend.ab", "", "friend"},
                 {"friend.ab", "", "friend.ab"},
                 {"assetbundle", "", "AssetBundleManifest"},
                 {"a/b.ab", "hat", "hat"}};
    for (const auto& c : cases)
        EXPECT_EQ(GameResourceMgr::ParseAssetName(c.bundle, c.asset), c.name);
}
