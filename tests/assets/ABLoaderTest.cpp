/*
 * Runs the bundle loaders against a small HTTP server inside the test process and checks what they
 * hand over, what they ask the server for and what they leave in memory and on the device. A test
 * puts whole answers into a map, starts loads and waits with Await until the callbacks have come.
 * The server answers from threads of its own, so the map and the record of requests share a mutex,
 * while flags and counters are atomic. By closing and opening the server a test holds requests on
 * their way, and so sees how many go out at once and what becomes of those that are given up.
 */
#include "assets/scenebundle/ABLoader.h"

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABDownloadManager.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "assets/scenebundle/ABManifestManager.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "core/events/LoadWatcher.h"
#include "engine/data/Checksum.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Content.h"
#include "scene/LoadController.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"
#include "tests/web/TestServer.h"

using engine::Files;

namespace {

// A whole answer as it goes over the wire. The length of 0 tells the client that no body follows.
const std::string missing = "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n";

class ABLoaderTest : protected OwnData, public World {
protected:
    // The server is a member and runs before this body begins, so its address is known here. A
    // load started before cdn_url is set would not reach it.
    ABLoaderTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Address("");
    }
    // Waits here because the members and base classes are still alive at this point, and a write
    // that ends later could meet them half destroyed.
    ~ABLoaderTest() override { AwaitWrites(); }

    static Ref<ResourceManager> Cache() { return ResourceManager::GetInstance(); }

    // A template that shows the model of each bundle that it needs, and one of its own.
    static std::string Bundle(const std::string& name, const std::vector<std::string>& needs = {},
                              const std::string& more = "") {
        // Bundle("bus", {"wheel"}) gives the nodes "/own" with models/bus and "/wheel" with
        // models/wheel, but packs only models/bus.glb. The node "wheel" can thus show something
        // only if the other bundle is loaded too.
        std::string text = Format("/own: {PlacedModel.model: models/{0}}\n", name) + more;
        for (const std::string& needed : needs)
            text += Format("/{0}: {PlacedModel.model: models/{0}}\n", needed);
        engine::BundleWriter writer({.main = "templates/" + name + ".yaml"});
        writer.Add("templates/" + name + ".yaml", text);
        writer.Add("models/" + name + ".glb", GltfText().Binary());
        return *writer.Finish();
    }
    // Publishes a bundle along with its manifest. The list of needs goes into the manifest only
    // and is independent of what the template names, so a test can declare more than the template
    // uses. Serving other bytes under the same name changes the CRC, which is how a test brings
    // out a newer version.
    void Serve(const std::string& name, const std::string& bytes,
               const std::vector<std::string>& needs = {}) {
        std::string manifest =
            Format("ManifestFileVersion: 0\nCRC: {0}\nDependencies:", engine::Checksum(bytes));
        for (const std::string& needed : needs)
            manifest += "\n- /build/and/prefab/" + needed;
        Set("prefab/" + name, TestServer::Ok(bytes));
        Set("prefab/" + name + ".manifest", TestServer::Ok(manifest + "\n"));
    }
    // Replaces an earlier answer for the same path. The path is relative to /prefab/android/, and
    // the server may be reading the map at this moment, hence the lock.
    void Set(const std::string& path, const std::string& answer) {
        std::scoped_lock lock(mutex);
        files["/prefab/android/" + path] = answer;
    }
    // What the server was asked for since the last call, by the names of the files.
    std::string Asked() {
        // Takes the record away while it holds the lock, so no request is lost or told twice. The
        // multiset sorts the names and keeps repeats: two requests for a bus would read "bus bus
        // ", whatever the order in which they came.
        std::scoped_lock lock(mutex);
        std::string all;
        for (const std::string& name : std::exchange(asked, {}))
            all += name + " ";
        return all;
    }
    // Returns the bundle, or null after a failure. Because a failure also brings a null bundle,
    // isDone and not the bundle tells that the answer has come. The callback writes to locals, so
    // the method mustn't return before it was called.
    static Ref<AssetBundle> Load(const std::string& name) {
        bool isDone = false;
        Ref<AssetBundle> loaded;
        Create<ABLoader>(name, true, [&](const std::string&, const Ref<AssetBundle>& bundle) {
            isDone = true;
            loaded = bundle;
        })->StartCheckManifest();
        Await([&] { return isDone; });
        return loaded;
    }
    // Imitates a new run of the client: memory is emptied, while the files on the device stay.
    // Writes have to end first, or the next load could meet a copy that is still unfinished.
    static void StartAnew() {
        AwaitWrites();
        Cache()->ClearResource();
        ABManifestManager::Instance()->Destory();
        Run(0.04);
    }

    // Guards files and asked. It and the fields below are declared before the server because its
    // threads use them: members are built in this order and destroyed in the reverse one.
    std::mutex mutex;
    std::map<std::string, std::string> files; // whole answers by their paths
    std::multiset<std::string> asked;
    // While isOpen is false, requests for bundles hang in the server, and while hasManifests is
    // false, those for manifests do.
    std::atomic<bool> isOpen = true, hasManifests = true;
    // arrived also counts requests that still hang. lost is the number of coming requests that get
    // a 502 instead of their answer.
    std::atomic<int> arrived = 0, lost = 0;
    TestServer server{[this](const TestServer::Question& question) -> std::string {
        // Counts before the wait, so that a test can see a request that is being held.
        ++arrived;
        std::string path = question.path.substr(0, question.path.find('?'));
        while (!(path.ends_with(".manifest") ? hasManifests : isOpen))
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Locked only after the wait. A held request that kept the mutex would block Set, Asked
        // and the other requests.
        std::scoped_lock lock(mutex);
        // Goes on below zero with later requests, which does no harm as only values above zero
        // count. Requests that end here don't appear in Asked.
        if (lost-- > 0)
            return "HTTP/1.1 502 Bad Gateway\r\ncontent-length: 0\r\n\r\n";
        // "/prefab/android/prefab/bus.manifest" is noted as "bus.manifest", so the folder in which
        // a file was sought doesn't show.
        asked.insert(path.substr(path.rfind('/') + 1));
        auto found = files.find(path);
        return found == files.end() ? missing : found->second;
    }};
};

} // namespace

TEST_F(ABLoaderTest, BringsEachOnceWithAllItNeeds) {
    // The template of the bus shows only the wheel, but its manifest names the horn as well.
    Serve("bus", Bundle("bus", {"wheel"}), {"wheel", "horn"});
    Serve("wheel", Bundle("wheel"), {"horn"});
    Serve("horn", Bundle("horn"), {"bus"}); // each needs the next one, in a circle
    std::string heard;
    auto hear = [&](const std::string& name, const Ref<AssetBundle>& bundle) {
        heard += name + (bundle ? " " : " failed ");
    };
    ABLoader::Start("bus", hear);
    ABLoader::Start("bus", hear);
    // The disposed load must stay silent, which is why two answers are expected from three starts.
    ABLoader::Start("bus", hear)->Dispose();
    Await([&] { return heard == "bus bus "; });
    // Six files, each asked for once, although there were three starts and two bundles name the
    // horn.
    EXPECT_EQ(Asked(), "bus bus.manifest horn horn.manifest wheel wheel.manifest ");
    auto bus = Cache()->LoadPrefabByBundle("bus");
    ASSERT_TRUE(bus);
    EXPECT_FALSE(bus->Find("own")->Children().empty());
    EXPECT_FALSE(bus->Find("wheel")->Children().empty()) << "it is in the other bundle";
    ABLoader::Start("bus", hear);
    // Checked without waiting: for a loaded bundle the callback comes before Start returns.
    EXPECT_EQ(heard, "bus bus bus ") << "it is in memory";
}

// What a later run does with what an earlier one left behind.
TEST_F(ABLoaderTest, UsesTheGoodCopiesOfTheDevice) {
    // The door is in the second version only, so looking for it later tells which of the two was
    // loaded.
    std::string first = Bundle("bus"), second = Bundle("bus", {}, "/door:\n");
    std::string copy = GameDefine::SetDataPath() + "abload/prefab/bus";
    auto warnings = [&] {
        return std::ranges::count_if(log, [](auto& line) { return line.contains("replaced"); });
    };
    Serve("bus", first);
    ASSERT_TRUE(Load("bus"));
    // Throws away the requests of the first load, so that the next check sees only its own.
    Asked();

    StartAnew();
    EXPECT_TRUE(Load("bus"));
    // The manifest is fetched again in a new run, but the bundle itself comes from the copy.
    EXPECT_EQ(Asked(), "bus.manifest ");

    StartAnew();
    // Half a file stands for a write that was broken off. It has to be noticed, reported once,
    // fetched anew and put right on the device.
    ASSERT_TRUE(Files::Write(copy, first.substr(0, first.size() / 2)));
    EXPECT_TRUE(Load("bus"));
    EXPECT_EQ(Asked(), "bus bus.manifest ");
    EXPECT_EQ(warnings(), 1);
    AwaitWrites();
    EXPECT_EQ(Files::Read(copy), first);

    StartAnew();
    // Other bytes mean another CRC in the manifest, so the copy of the first version no longer
    // serves.
    Serve("bus", second);
    EXPECT_TRUE(Load("bus"));
    EXPECT_EQ(Asked(), "bus bus.manifest ");
    EXPECT_TRUE(Cache()->LoadPrefabByBundle("bus")->Find("door"));

    StartAnew(); // the server is gone
    // From here on the server answers 404 to whatever is asked, the manifest included, and the
    // copy has to do.
    files.clear();
    EXPECT_TRUE(Load("bus"));

    StartAnew(); // a newer bundle breaks off on its way
    Serve("bus", first);
    // Replaces the bundle only. The manifest already speaks of the first version, while the body
    // ends long before the 99999 bytes that it promises.
    Set("prefab/bus", "HTTP/1.1 200 OK\r\ncontent-length: 99999\r\n\r\n" + first);
    for (int i = 0; i < 6; ++i)
        ExpectError("prefab/bus__");
    EXPECT_TRUE(Load("bus")) << "an older one is better than none";
    StartAnew();
    Serve("bus", first);
    EXPECT_TRUE(Load("bus"));
    // The door is gone, so the older copy that helped out before did not stay once the newer
    // bundle could be had.
    EXPECT_FALSE(Cache()->LoadPrefabByBundle("bus")->Find("door"));
}

TEST_F(ABLoaderTest, OlderBundlesHaveNoManifest) {
    // Lies directly in /prefab/android/, not in the folder prefab/ that Serve uses, and has no
    // manifest beside it.
    Set("bus", TestServer::Ok(Bundle("bus")));
    EXPECT_TRUE(Load("bus"));
    ExpectError("404");
    EXPECT_FALSE(Load("gone"));
    ExpectError("leads out of its folder");
    ExpectError("leads out of its folder");
    EXPECT_FALSE(Load("../../x"));
    // The load that failed above must not be remembered as final.
    Set("gone", TestServer::Ok(Bundle("gone")));
    EXPECT_TRUE(Load("gone")) << "it has come since";
}

TEST_F(ABLoaderTest, AServerThatIsAwayForSecondsCostsNoChair) {
    // The chair shows a leg whose model lies in the other bundle, so a missing leg can be seen in
    // the node.
    Serve("oddchair", Bundle("oddchair", {"leg"}), {"leg"});
    Serve("leg", Bundle("leg"));
    lost = 6; // the server can't say what the chair needs
    // lost still is 6 here, as nothing has been asked for yet. One error is expected for each 502.
    for (int i = 0; i < lost; ++i)
        ExpectError("502");
    EXPECT_TRUE(Load("oddchair"));
    // Being in memory isn't enough after the manifest failed: this load has to find out about the
    // leg and bring it.
    EXPECT_TRUE(Load("oddchair")); // it is in memory, but may lack something
    EXPECT_FALSE(Cache()->LoadPrefabByBundle("oddchair")->Find("leg")->Children().empty());
}

TEST_F(ABLoaderTest, WhatStandsInTheWorldIsAskedForAgain) {
    AllowErrors("404");
    bool isThere = false;
    // Registered before the bundle exists. The failed load below must not end the waiting, and the
    // callback comes once a later try succeeds.
    ABLoader::WhenThere("pumpkin", [&] { isThere = true; });
    EXPECT_FALSE(Load("pumpkin"));
    Serve("pumpkin", Bundle("pumpkin"));
    // The waiting between two tries is run through at fifty times the speed.
    Await([&] { return isThere; }, 50);
}

TEST_F(ABLoaderTest, TeamsShowTheirProgress) {
    for (const char* name : {"oak", "pew", "torch"})
        Serve(name, Bundle(name),
              name == std::string("torch") ? std::vector<std::string>{"oak"}
                                           : std::vector<std::string>());
    auto bundles = ABLoaderManager::GetInstance();
    std::string heard;
    std::vector<float> progress;
    Callback<float> onProgress = [&](float part) { progress.push_back(part); };
    LoadWatcher::On(LoadWatcher::LoadProgressValue, onProgress);
    auto one = [&](const std::string& name) { heard += name + " "; };
    auto all = [&] { heard += "all "; };
    // A team without bundles is finished before the call returns.
    bundles->AddABLoadTask("garden", {}, all);
    EXPECT_EQ(heard, "all ");
    heard.clear();

    ExpectError("404");
    // Holds a name twice and one that the server lacks. Each distinct name is reported once, the
    // missing one too, and then the team ends.
    bundles->AddABLoadTask("garden", {"oak", "gone", "torch", "oak"}, all, one);
    Await([&] { return heard.ends_with("all "); });
    // Compares lengths because the order of arrival isn't fixed: 4 + 5 + 6 + 4 = 19 letters.
    // Reporting the second "oak" would make it 23.
    EXPECT_EQ(heard.size(), std::string("oak gone torch all ").size());
    // The bar may stand still but not go back. This team moves it from 0.3 to 0.9.
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    ASSERT_FALSE(progress.empty());
    EXPECT_FLOAT_EQ(progress.front(), 0.3f);
    EXPECT_FLOAT_EQ(progress.back(), 0.9f);

    heard.clear();
    isOpen = false;
    bundles->AddABLoadTask("garden", {"pew"}, all, one);
    // Given up while the server holds back its bundle. The same name is then added anew and has to
    // be answered as if for the first time.
    bundles->ClearAllLoadTask();
    isOpen = true;
    Run(0.1);
    bundles->AddABLoadTask("garden", {"pew"}, all, one);
    Await([&] { return heard == "pew all "; });
}

// Somebody leaves a garden while a pet, which others stand in that garden too, is on its way.
TEST_F(ABLoaderTest, WhatATeamGivesUpOthersGetAllTheSame) {
    for (const char* name : {"lynx", "pew"})
        Serve(name, Bundle(name));
    bool isTeamDone = false, hasLynx = false;
    isOpen = false;
    ABLoaderManager::GetInstance()->AddABLoadTask("garden", {"lynx", "pew"},
                                                  [&] { isTeamDone = true; });
    ABLoader::Start(
        "lynx", [&](const std::string&, const Ref<AssetBundle>& lynx) { hasLynx = bool(lynx); });
    // Two manifests, which are answered, and two bundles, which hang. The lynx is wanted by the
    // team and by the single load, yet fetched once.
    Await([&] { return arrived == 4; }); // with their manifests
    ABLoaderManager::GetInstance()->ClearAllLoadTask();
    isOpen = true;
    Await([&] { return hasLynx; });
    Run(0.1);
    EXPECT_FALSE(isTeamDone);
    // Nobody but the team wanted the pew, so it must not end up in memory.
    EXPECT_FALSE(Cache()->ContainsBundle("pew"));
}

// Somebody leaves a room that doesn't come, for another one.
TEST_F(ABLoaderTest, WhatATeamGivesUpKeepsNobodyWaiting) {
    std::vector<std::string> names;
    for (int i = 0; i < 25; ++i)
        names.push_back("oak" + ToText(i));
    // Holding the manifests fills the places for requests: 20 of the 25 go out and five stay in
    // the queue.
    hasManifests = false;
    ABLoaderManager::GetInstance()->AddABLoadTask("garden", names, {});
    Await([&] { return arrived == 20; });
    ABLoaderManager::GetInstance()->ClearAllLoadTask();
    Serve("lynx", Bundle("lynx"));
    bool hasLynx = false;
    ABLoader::Start(
        "lynx", [&](const std::string&, const Ref<AssetBundle>& lynx) { hasLynx = bool(lynx); });
    // The twenty old requests still hang in the server, so the 21st can arrive only because giving
    // up the team freed places.
    Await([&] { return arrived == 21; });
    hasManifests = true;
    Await([&] { return hasLynx; });
    EXPECT_FALSE(Asked().contains("oak24")) << "nobody wants the last ones any more";
}

// A gun, for instance, comes for its button and for the hand.
TEST_F(ABLoaderTest, WhatCameInTwoWaysAtOnceIsClosedWithTheRoom) {
    // Lies where bundles without a manifest are found, so the loader and the download controller
    // can both fetch it.
    Set("gun", TestServer::Ok(Bundle("gun")));
    int came = 0;
    isOpen = false;
    ABLoader::Start("gun", [&](const std::string&, const Ref<AssetBundle>&) { ++came; });
    DownLoadController::GetInstance()->Download(
        "gun", [&](bool) { ++came; }, DownType::SceneDef, true);
    Await([&] { return arrived == 3; }); // with its manifest
    isOpen = true;
    Await([&] { return came == 2; });
    // The model can be found as long as an open bundle holds it. If one of the two ways left its
    // bundle open, the last check would still find it.
    EXPECT_TRUE(engine::Content::Has("models/gun.glb"));
    Cache()->ClearResource();
    Run(0.02);
    EXPECT_FALSE(engine::Content::Has("models/gun.glb"));
}

TEST_F(ABLoaderTest, TwentyAtOnce) {
    isOpen = false;
    int there = 0;
    for (int i = 0; i < 25; ++i) {
        std::string name = "oak" + ToText(i);
        Set(name, TestServer::Ok(Bundle(name)));
        // The answer adds only successes, so 25 at the end means that the five that had to wait
        // came as well.
        ABDownloadManager::GetInstance()->StartDownload(name, {}, true,
                                                        [&](bool ok) { there += ok; });
    }
    Await([&] { return arrived == 20; });
    // Gives a request beyond the twenty real time to arrive before the count is checked again.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(arrived, 20);
    isOpen = true;
    Await([&] { return there == 25; });
}
