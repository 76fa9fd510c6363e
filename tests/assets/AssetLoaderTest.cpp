/*
 * Checks the older interfaces through which the client asks for its installed assets: AssetLoader,
 * ResourcesMgr, ExtensionsResources and AssetMgr. Some of them answer before the call returns and
 * others some frames later, and the tests pin down which does what by looking at the result right
 * after the call. They also fix how paths and suffixes are turned into full names, and what a
 * missing asset gives.
 */
#include "assets/bundles/AssetLoader.h"
#include "assets/ExtensionsResources.h"
#include "assets/bundles/ResourcesMgr.h"
#include "assets/update/AssetMgr.h"
#include "core/world/CommonCoroutine.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Sprite.h"
#include "tests/World.h"

using brask::assetmanager::AssetLoader;
using brask::assetmanager::ResourcesMgr;
using engine::Sprite;

namespace {

class AssetLoaderTest : public World {};

} // namespace

// There is no Run between the calls and the checks, so the answers must come before Load returns.
// A missing asset is answered as well, with an empty node, and so got has three entries.
TEST_F(AssetLoaderTest, GivesANewCopyOrNothingBeforeItReturns) {
    std::vector<Ref<Node>> got;
    auto load = [&](const std::string& path) {
        AssetLoader::Inst()->Load(path, "", nullptr, [&](const Any& copy, const Any&) {
            got.push_back(copy.As<Ref<Node>>());
        });
    };
    load("Common/Spinner");
    load("Common/Spinner");
    ExpectError("资源加载 错误:UI/Common/None");
    load("Common/None");
    ASSERT_EQ(got.size(), 3u);
    // Two loads of one path give two separate nodes, so a caller can change its own copy.
    EXPECT_TRUE(got[0] && got[1] && got[0] != got[1]);
    EXPECT_FALSE(got[2]);
}

TEST_F(AssetLoaderTest, PrioritiesGoByTheNameOfTheBundle) {
    auto loader = AssetLoader::Inst();
    // Set as "UI/Top" but asked as "ui/top.ab", so both forms have to lead to the same entry.
    auto state = [&] {
        return std::string(loader->IsInHightLoad("ui/top.ab") ? "high " : "") +
               (loader->IsSyncLoadMode("ui/top.ab") ? "sync" : "");
    };
    struct {
        bool high, sync;
        const char* then;
    } cases[] = {{true, false, "high "},
                 {true, true, "high sync"},
                 {false, true, "sync"},
                 {true, false, "high sync"},
                 {false, false, ""}};
    // The cases build on each other, as the loader keeps its state. High follows each call, but
    // sync, once set, survives {true, false}: the fourth case gives "high sync" where the first
    // gave "high ". Only {false, false} clears both.
    for (const auto& c : cases) {
        loader->SetLoadPrority("UI/Top", {c.high, c.sync});
        EXPECT_EQ(state(), c.then);
    }
    // The path is put into small letters and under scenes/, and the ending that it already has
    // isn't added twice.
    EXPECT_EQ(AssetLoader::TranslateAssetBundlePathName("Main/Top.ab", true), "scenes/main/top.ab");
}

TEST_F(AssetLoaderTest, RequestsForObjectsAreAnsweredWhenThereIsOne) {
    std::string answers;
    auto note = [&](const Any& object, const Any&) { answers += object ? "object " : "none "; };
    EXPECT_EQ(ResourcesMgr::CreateObjectAsync("Common/Spinner", note), 1);
    // The request is over by the time its number is returned, so there is nothing left to cancel.
    EXPECT_TRUE(ResourcesMgr::IsCreateReqCancel(1)) << "it is done";
    ExpectError("资源加载 错误");
    ResourcesMgr::CreateObjectAsync("Common/None", note);
    ExpectError("资源加载 错误");
    ResourcesMgr::CreateResObjectAsync("Common/None", nullptr, note);
    // Three requests but two answers: one of the two for the missing object is not answered at
    // all.
    EXPECT_EQ(answers, "object none ");
}

TEST_F(AssetLoaderTest, ARoutineWaitsForWhatTheClientBringsAlong) {
    std::string answers;
    auto note = [&](const Ref<Node>& node) { answers += node ? "node " : "none "; };
    // The routine reads its captures through this lambda, so the lambda needs a name and has to
    // live until the routine ends. Called as a temporary, it would leave the routine with dangling
    // references.
    auto both = [&]() -> Routine {
        co_await ExtensionsResources::LoadResourcesAsync<Node>("UI/Common/Spinner", note);
        // By the time the routine goes on, the callback has already been called.
        EXPECT_EQ(answers, "node ");
        co_await ExtensionsResources::LoadResourcesAsync<Node>("UI/Common/None", note);
    };
    Create<Node>("page")->Add<Behaviour>()->StartRoutine(both());
    // Starting the routine answers nothing yet, even though the asset is installed. That takes
    // until the frames below.
    EXPECT_EQ(answers, "");
    Run(0.1);
    EXPECT_EQ(answers, "node none ");
}

TEST(AssetPaths, LeadIntoThePackages) {
    using enum LoadAssetPath;
    using enum LoadAssetSuffix;
    struct {
        const char* path;
        LoadAssetPath load;
        LoadAssetSuffix suffix;
        // Whether an ending in the path gives way to the suffix. With it "SDF.asset" keeps a
        // single ending; without it "a/b.txt" becomes "a/b.txt.txt".
        bool strip;
        const char* full;
    } cases[] = {
        {"Other/Gotham-Book SDF.asset", Main, asset, true, "Other/Gotham-Book SDF.asset"},
        {"Assets/HotUpdateResources/a/b", Main, png, false, "a/b.png"},
        {"a/b.txt", Main, txt, false, "a/b.txt.txt"},
        {"a\\b", ruv_ud_idoda, prefab, true, "AddOns/ruv_ud_idoda/a/b.prefab"},
    };
    // The cases also show that the root folder isn't put in front twice, that backslashes turn
    // into slashes, and that a package other than Main lies under AddOns/ with its name.
    for (const auto& c : cases)
        EXPECT_EQ(AssetMgr::FullPath(c.path, c.load, c.suffix, c.strip),
                  std::string("Assets/HotUpdateResources/") + c.full);
}

TEST_F(AssetLoaderTest, PackagesLeadToWhatTheClientBringsAlong) {
    auto head = AssetMgr::Load<Sprite>("heads/01", LoadAssetPath::Main, LoadAssetSuffix::png, true);
    EXPECT_TRUE(head);
    // The short path with a suffix and the full one give the very same sprite, not an equal one.
    EXPECT_EQ(AssetMgr::Load<Sprite>("Assets/HotUpdateResources/heads/01.png"), head);
    EXPECT_TRUE(AssetMgr::Load<Node>("Assets/HotUpdateResources/UI/Common/Spinner.prefab"));
    EXPECT_EQ(AssetMgr::LoadText("version.txt"), "1.0.0\n");
    // A path that leads out of the folder gives nothing, even if such a file exists.
    EXPECT_FALSE(AssetMgr::LoadText("../README.md"));
    ExpectError("分包没有初始化");
    EXPECT_FALSE(AssetMgr::Load<Sprite>("heads/01.png", ""));
    EXPECT_FALSE(AssetMgr::Load<Sprite>("heads/none.png"));
    EXPECT_TRUE(log.back().contains("heads/none")) << "nobody would know why it isn't there";
    Ref<Sprite> later;
    AssetMgr::LoadAsync<Sprite>("heads/01.png", {},
                                [&](const Ref<Sprite>& sprite) { later = sprite; });
    // LoadAsync holds back its answer until a later frame, also for a sprite that is in memory
    // already.
    EXPECT_FALSE(later);
    Run(0.02);
    EXPECT_EQ(later, head);
}

TEST_F(AssetLoaderTest, AScenesProgressEndsWithIt) {
    brask::utils::CommonCoroutine::Init();
    // Registers how the scene is built. The file name in the path below, without its folder and
    // ending, has to match "Lake".
    engine::AddScene("Lake", [] { Create<Node>("Water"); });
    std::string story;
    AssetMgr::LoadSceneAsync(
        "Assets/HotUpdateResources/Scene/Lake.scene", true, {},
        [&](float progress) { story += ToText(progress) + " "; },
        [&](const Shared<engine::SceneLoad>& load) {
            EXPECT_TRUE(load->IsDone() && Node::FindInWorld("Water"));
            story += "there";
        });
    // The first progress is told before the call returns, the rest while frames run.
    EXPECT_EQ(story, "0 ");
    Run(0.2, 0.01);
    // The 1 has to come before the last callback, so that a bar is full when the scene is there.
    EXPECT_TRUE(story.ends_with("0 1 there")) << story;
}
