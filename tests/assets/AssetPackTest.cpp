/*
 * Checks bundles that come in asset packs, with a pretended store in place of the real one. The
 * fixture writes a pack "party" with two bundles into the test's own folder. Tests then set the
 * Wi-Fi, the duration and the errors of the store, start downloads and let time pass with Run. The
 * callbacks write into one string, so its text shows who was answered, in which order and with
 * what result.
 */
#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "engine/base/MainThread.h"
#include "engine/device/AssetPacks.h"
#include "engine/files/BundleWriter.h"
#include "engine/templates/Template.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"
#include "ui/stack/UILoading.h"

using engine::AssetPackError;
using engine::AssetPacks;

namespace {

class AssetPackTest : protected OwnData, public World {
protected:
    AssetPackTest() {
        // The store takes its packs from here: the folder party holds the bundles "stage" and
        // "lamp", and nothing called "gone".
        store.folder = data.Path();
        for (const char* name : {"stage", "lamp"}) {
            engine::BundleWriter writer({.main = Format("models/{0}.glb", name)});
            writer.Add(Format("models/{0}.glb", name), GltfText().Binary());
            EXPECT_TRUE(engine::Files::Write(data.Path() + "/party/" + name, *writer.Finish()));
        }
    }
    AssetPacks::Pretended& store = AssetPacks::Pretend();
    Ref<ABLoaderManager> packs = ABLoaderManager::GetInstance();
    std::string heard;
    // Keeps the bare pointer, so it has to be given a literal or another text that outlives the
    // download.
    Callback<bool> Hear(const char* who) {
        return [this, who](bool ok) { heard += std::string(who) + (ok ? " " : " failed "); };
    }
};

} // namespace

TEST_F(AssetPackTest, ComesOnceForAllAndWaitsForTheUser) {
    store.hasWifi = false;
    store.seconds = 1;
    packs->LoadAssetBundleFromPack("party", "stage", Hear("stage"));
    packs->LoadAssetBundleFromPack("party", "lamp", Hear("lamp"));
    // The pack itself arrives, but it holds no such bundle, so only this caller hears of a
    // failure.
    packs->LoadAssetBundleFromPack("party", "gone", Hear("gone"));
    store.errors = {AssetPackError::Unavailable}; // the error of a second fetch, if there were one
    // The pack takes 1 second: nothing may be heard after 0.5, and the three answers are there
    // after 1.5.
    Run(0.5);
    EXPECT_EQ(heard, "");
    Run(1);
    EXPECT_EQ(heard, "stage lamp gone failed ");
    // Three requests for one pack ask the user a single question.
    EXPECT_EQ(store.confirmations, 1);
    EXPECT_TRUE(ResourceManager::GetInstance()->LoadPrefabByBundle("stage"));

    ExpectError("Please Download Pack");
    EXPECT_EQ(packs->GetLocalPath("other", "stage"), "");
    // The file exists, but a name that climbs out of the pack is refused even if it leads back in.
    EXPECT_EQ(packs->GetLocalPath("party", "../party/stage"), "");
    Ref<AssetBundle> loaded;
    Create<ABLoader>(
        "lamp", false, [&](const std::string&, const Ref<AssetBundle>& bundle) { loaded = bundle; },
        ABLoader::Checked(), AssetSourceFrom::GooglePack, "party")
        ->StartCheckManifest();
    // Checked at once: a bundle of a pack that is on the device comes before StartCheckManifest
    // returns.
    EXPECT_TRUE(loaded);
}

// The client also asks when the user only reads a room's page.
TEST_F(AssetPackTest, WhoSaidNotNowIsAskedAgainWhenTheyWantTheRoom) {
    store.hasWifi = false;
    packs->DownLoadPack("party", Hear("page"));
    engine::MainThread::Post([&] { store.hasWifi = false; }); // the answer was no
    Run(1);
    EXPECT_EQ(store.confirmations, 1);
    packs->DownLoadPack("party", Hear("room"));
    Run(1);
    // The second request leads to a second question instead of waiting for the first download,
    // which the user had put off.
    EXPECT_EQ(store.confirmations, 2);
    // The refusal didn't make the first request fail. Both callers hear of a success in the end.
    EXPECT_EQ(heard, "page room ");
}

// The phone has left the Wi-Fi in the middle of a download.
TEST_F(AssetPackTest, WhatWasPutOffShowsOnNoOtherSign) {
    auto sign = engine::BuildTemplate("UI/Common/UILoading")->Get<UILoading>();
    store.hasWifi = false;
    store.seconds = 2;
    packs->DownLoadPack("party", Hear("page"));
    Run(1);
    // Half of the 2 seconds are over, so this meets the download on its way.
    store.hasWifi = false;
    Run(0.02);
    engine::MainThread::Post([&] { store.hasWifi = false; }); // the answer was no
    Run(1);
    sign->Show();
    Run(0.1);
    // The sign itself is open, but the progress of the waiting pack must not appear on it.
    EXPECT_TRUE(Node::FindInWorld("UILoading/ColliderMask"));
    EXPECT_FALSE(Node::FindInWorld("UILoading/loadingProgress"));
}

// Nobody waits for ever, and the next one gets a new chance.
TEST_F(AssetPackTest, FailuresAreToldToAll) {
    // The errors are used up one after the other. The first is not expected in the log, so only
    // the second may be reported.
    store.errors = {AssetPackError::NetworkError, AssetPackError::Unavailable};
    ExpectError("Couldn't load asset pack: Unavailable");
    packs->LoadAssetBundleFromPack("party", "stage", Hear("stage"));
    packs->DownLoadPack("party", Hear("party"));
    Run(2);
    EXPECT_EQ(heard, "stage failed party failed ");
    heard.clear();
    // No errors are left, and the failure above must not stick to the pack.
    packs->LoadAssetBundleFromPack("party", "stage", Hear("stage"));
    Run(0.1);
    EXPECT_EQ(heard, "stage ");
}
