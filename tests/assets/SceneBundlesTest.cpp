// Things that the client lacks come from a content server.
#include "assets/cache/LoadTextureMain.h"
#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/LoadWatcher.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Volume.h"
#include "engine/files/Files.h"
#include "engine/image/Image.h"
#include "scene/LoadController.h"
#include "scene/light/SceneVolume.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"

#include <sanitizer/allocator_interface.h>

using engine::Files;

namespace {

// Fills a content folder with small models, a material and a scene, and has a local server offer
// it as the client's content address. The tests load from there through the client's own loaders.
class SceneBundlesTest : protected OwnData, public World {
protected:
    SceneBundlesTest() {
        auto write = [&](const std::string& name, const std::string& bytes) {
            EXPECT_TRUE(Files::Write(content / name, bytes));
        };
        // The bus needs two models from different folders, so a load that forgets one of them
        // shows up as a node without children.
        write("models/cars/Bus.yaml", "/Body: {PlacedModel.model: models/cars/body}\n"
                                      "/Wheel: {PlacedModel.model: models/parts/wheel}\n");
        write("models/cars/body.glb", GltfText().Binary());
        write("models/parts/wheel.glb", GltfText().Binary());
        write("materials/sky/dusk.yaml", "shader: surface\n");
        write("scenes/Yard.yaml", "/Bus: {PlacedModel.model: models/cars/body}\n");
        server.emplace(std::vector<std::string>{"--content", content.Path()});
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server->Web() + "/content";
    }
    // Files may still be written after a test's last check, and the data folder goes away with the
    // base class.
    ~SceneBundlesTest() override { AwaitWrites(); }

    static Ref<ResourceManager> Cache() { return ResourceManager::GetInstance(); }
    // Returns once the loader has reported the end of the task, so callers can use the cache right
    // away.
    static void Load(const std::vector<std::string>& names) {
        bool isDone = false;
        ABLoaderManager::GetInstance()->AddABLoadTask("yard", names, [&] { isDone = true; });
        Await([&] { return isDone; });
    }
    static bool LoadYard() {
        // An empty value means that no answer has come yet, which is different from an answer of
        // false.
        std::optional<bool> isThere;
        ABLoaderManager::GetInstance()->LoadRemoteResource("1", "Yard", "Yard", true,
                                                           [&](bool ok) { isThere = ok; });
        Await([&] { return isThere.has_value(); });
        return *isThere;
    }

    // Declared before the server so that the server stops before the folder it reads from is
    // deleted.
    TemporaryFolder content;
    std::optional<LocalServer> server;
};

} // namespace

TEST_F(SceneBundlesTest, TheServerPacksWhatAThingNeeds) {
    Load({"bus"});
    auto bus = Cache()->LoadPrefabByBundle("bus");
    ASSERT_TRUE(bus);
    EXPECT_FALSE(bus->Find("Body")->Children().empty());
    EXPECT_FALSE(bus->Find("Wheel")->Children().empty()) << "a bundle of its own";
    // Files are written apart from loading, so the check on disk has to wait for them.
    AwaitWrites();
    EXPECT_TRUE(Files::IsFile(GameDefine::SetDataPath() + "abload/prefab/wheel"));

    // One answer for the yard is damaged. The client must report it, ask again and still end up
    // with the scene.
    server->Make("content/baking/android/Yard", "damage=1&times=1");
    ExpectError("baking/android/Yard__200");
    EXPECT_TRUE(LoadYard());
    auto yard = Cache()->LoadPrefabByBundle("Yard");
    ASSERT_TRUE(yard);
    EXPECT_FALSE(yard->Find("Bus")->Children().empty());
}

TEST_F(SceneBundlesTest, TheLoadingViewHearsHowMuchHasCome) {
    // A slow answer makes the progress arrive in many pieces, enough for the count below.
    server->Make("content/baking/android/Yard", "rate=4000&times=1");
    std::vector<int> sizes;
    bool isWhole = false;
    Callback<std::string, int, bool, bool> hear = [&](const std::string& name, int bytes, bool,
                                                      bool isOk) {
        EXPECT_EQ(name, "Yard");
        sizes.push_back(bytes);
        // The last report decides, so this ends as true only if the final one says so.
        isWhole = isOk;
    };
    LoadWatcher::On(LoadWatcher::LoadSizeEvent, hear);
    EXPECT_TRUE(LoadYard());
    EXPECT_TRUE(isWhole);
    EXPECT_GT(sizes.size(), 3u);
    // The numbers are totals so far and not the sizes of pieces, so they never fall, and the last
    // equals the size of the saved file.
    EXPECT_TRUE(std::ranges::is_sorted(sizes));
    AwaitWrites();
    EXPECT_EQ(sizes.back(), Files::Size(GameDefine::SetDataPath() + "abs/Yard"));
}

TEST_F(SceneBundlesTest, MaterialsAreKept) {
    auto loader = Create<Node>("loader")->Add<LoadTextureMain>();
    std::string copy = data.Path() + "/system/Dusk";
    auto load = [&] {
        std::optional<bool> isThere;
        loader->StartWebLoadMaterialOnce("Dusk", [&](bool ok) { isThere = ok; });
        Await([&] { return isThere.has_value(); });
        return *isThere;
    };
    EXPECT_TRUE(load());
    EXPECT_TRUE(Cache()->materialdic()["Dusk"]);
    std::string good = Files::Read(copy).value_or("");
    // Half a file stands for a write that was cut off. Loading must notice that, fetch the
    // material again and put the whole copy back.
    ASSERT_TRUE(Files::Write(copy, good.substr(0, good.size() / 2)));
    EXPECT_TRUE(load());
    EXPECT_EQ(Files::Read(copy), good);
    // With the server gone, only the copy on the device can answer.
    server.reset();
    EXPECT_TRUE(load()) << "it is on the device";
}

// Also when the scene was saved with another fog than the row of the table has.
TEST_F(SceneBundlesTest, TheLightOfAPlaceBringsItsPictures) {
    for (const char* file : {"materials/reflections/lamps.png", "materials/lut/warm.png"})
        ASSERT_TRUE(Files::Write(content / file, engine::Image(16, 4).ToPng().value()));
    // The row's key "1" is the number given to CreateVolume below.
    auto row = CfgManager::Instance().dicLightSetting["1"] = Create<CFG_Vantor_Lighting_Setting>();
    row->reflections_source_type = "2";
    row->cubemap_ab = "lamps";
    row->color_lookup_use = row->lookup_texture_use = "1";
    row->lookup_texture_name = "warm";
    SceneVolume::GetInstance()->CreateVolume(1, R"({"envirDataSave": {"FogToggle": true}})");
    const auto& effects = Node::FindInWorld("SceneVolume")->GetBelow<engine::Volume>()->effects;
    // The pictures arrive some time after the volume was made, so the test waits until both the
    // reflection and the colour table are in place.
    Await([&] {
        return engine::Environment::Now().reflectedPicture && effects.colourLookup->picture.value;
    });
}

TEST_F(SceneBundlesTest, LeavingAPlaceLeavesNothingBehind) {
    std::vector<int> objects;
    std::vector<std::size_t> memory;
    for (int visit = 0; visit < 20; ++visit) {
        ASSERT_TRUE(LoadYard());
        Load({"bus"});
        auto yard = Cache()->LoadPrefabByBundle("Yard");
        auto bus = Cache()->LoadPrefabByBundle("bus", yard);
        // Gives the yard and the bus time to fill with their models before they are checked and
        // destroyed.
        Run(0.1);
        EXPECT_FALSE(bus->Find("Wheel")->Children().empty());
        Destroy(yard);
        Cache()->ClearResource();
        Run(0.1);
        // Writes under way hold memory of their own and would blur the numbers taken next.
        AwaitWrites();
        objects.push_back(engine::Object::Count());
        memory.push_back(::__sanitizer_get_current_allocated_bytes());
    }
    // The third visit is the measure, as the first ones also create things that are made once and
    // kept.
    EXPECT_EQ(objects.back(), objects[2]);
    // The slack of 50,000 bytes is spread over 17 further visits, so a loss of 3,000 bytes on each
    // would already fail.
    EXPECT_LT(memory.back(), memory[2] + 50'000);
}
