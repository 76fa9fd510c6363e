// Scenes as rooms get them: from the server's document, thing by thing.
#include "scene/RefreshSceneSpawn.h"
#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "building/BuildObject.h"
#include "building/EditorBuildManager.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/DecorationManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/files/BundleWriter.h"
#include "engine/gfx/TextureImage.h"
#include "engine/physics/Physics.h"
#include "engine/templates/Template.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "scene/MoxSceneConfig.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/ElementManager.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"
#include "tour/Guest.h"

namespace {

// Build() hands a scene to a new RefreshSceneSpawn and returns while it still loads; `isLoaded`
// tells when it has called back. Most tests make their documents with Scene(), from entries that
// say which model an element has and things that say where one stands. The account's address and
// token lead to the local server.
class RefreshSceneSpawnTest : public World {
protected:
    RefreshSceneSpawnTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web();
        MainAccountData::Instance()->token = ann->token;
        *PROTOCOLS::URL = server.Api();
    }

    // Uses one text for id and guid, so a scene with several things of a kind has to give them
    // guids of their own. The position is a text such as "1,0,2".
    static Shared<BuildsData> Thing(const std::string& id, const std::string& at) {
        auto thing = Create<BuildsData>();
        thing->id = thing->guid = id;
        thing->pos = at;
        return thing;
    }
    // An entry of level "1" is there when the scene reports that it is loaded. One of level "2"
    // may come later.
    static Shared<ElementData> Entry(const std::string& id, const std::string& level) {
        auto entry = Create<ElementData>();
        entry->element_id = entry->model_prefab = id;
        entry->load_level = level;
        return entry;
    }
    // Makes a scene with one floor. Its height of 3 is where a second floor would begin.
    static Shared<CustomScenesData> Scene(const List<Shared<ElementData>>& entries,
                                          const List<Shared<BuildsData>>& things) {
        auto scene = Create<CustomScenesData>();
        scene->scene_id = "garden";
        scene->element_data = entries;
        scene->scene_data = Create<SceneData>();
        scene->scene_data->mbuilds = {things};
        scene->scene_data->mfloorhights = {3};
        return scene;
    }
    Ref<RefreshSceneSpawn> Build(const Shared<CustomScenesData>& scene) {
        auto spawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
        // Takes a callback instead of a result, as loading goes on over many frames.
        spawn->Inti(scene, {[this] { isLoaded = true; }}, {.priority = true});
        return spawn;
    }

    // Declared before the guest, who needs its address to be created.
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    // Build() doesn't reset it. A test that builds more than one scene has to do so itself, or its
    // wait ends at once.
    bool isLoaded = false;
};

} // namespace

TEST_F(RefreshSceneSpawnTest, BuildsARoomOfTheServer) {
    // The row has to be in the table before the scene is built, as the scene's light takes its
    // angles from it.
    auto noon = CfgManager::Instance().dicLightSetting["1"] = Create<CFG_Vantor_Lighting_Setting>();
    noon->light_use = "1";
    noon->light_rotation = "42,125,0";
    Shared<CustomScenesData> scene;
    RefreshSceneProxy::GetRoomSceneData(
        "70004", Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(
                     [&](const auto& document, const auto&) { scene = document; }));
    Await([&] { return bool(scene); });
    auto spawn = Build(scene);
    Await([&] { return isLoaded; });
    EXPECT_EQ(Node::FindInWorld("SceneVolume/sceneLight")->Angles(), Vector3(42, 125, 0));
    ASSERT_TRUE(spawn->GetBornPos());
    EXPECT_EQ(spawn->GetBornPos()->Position(), Vector3(0.3f, 0, 0.3f));
    // Comes while people walk there already.
    std::string last = scene->scene_data->mbuilds[0].back()->guid;
    // Loaded doesn't mean complete: the last thing of the document may still be missing when the
    // callback comes.
    Await([&] { return bool(SceneElement::Find(last)); });
    Run(0.1);
    // Looks down from a height of 1 to find something solid to stand on.
    EXPECT_TRUE(engine::Physics::CastRay({0.6f, 1, 2.4f}, Vector3::Down, 5)) << "there is a floor";

    spawn->DesBuild();
    Run(0.1);
    EXPECT_FALSE(SceneElement::Find(last));
}

TEST_F(RefreshSceneSpawnTest, WhatCannotBeHadStopsNothing) {
    ExpectError("no_such_model"); // told once, not for each thing
    // One thing has an entry whose model doesn't exist, another has no entry at all. The stool
    // stands last, so it comes only if neither stops the rest.
    Build(Scene(
        {Entry("stool", "1"), Entry("no_such_model", "1")},
        {Thing("no_such_model", "0,0,0"), Thing("unknown", "0,0,0"), Thing("stool", "1,0,2")}));
    Await([&] { return isLoaded; });
    EXPECT_EQ(SceneElement::Find("stool")->ThisNode().Position(), Vector3(1, 0, 2));
}

TEST_F(RefreshSceneSpawnTest, WhatAnOutageKeptAwayComesAfterIt) {
    // Both lamps have entries but no models yet. The scene still reports that it is loaded,
    // without them.
    auto spawn = Build(Scene({Entry("late_lamp", "1"), Entry("later_lamp", "1")},
                             {Thing("late_lamp", "1,0,2"), Thing("later_lamp", "2,0,2")}));
    auto comes = [](const std::string& lamp) {
        // Makes sure the lamp is really missing before its model appears, or the wait afterwards
        // would prove nothing.
        EXPECT_FALSE(SceneElement::Find(lamp));
        engine::BundleWriter writer({.main = "models/" + lamp + ".glb"});
        writer.Add("models/" + lamp + ".glb", GltfText().Binary());
        ResourceManager::GetInstance()->AddSceneBundle(lamp, AssetBundle::Open(*writer.Finish()));
    };
    ExpectError("late_lamp");
    AllowErrors("later_lamp"); // once for each try
    Await([&] { return isLoaded; });
    comes("late_lamp");
    spawn->AskAgain(); // the link is back
    Await([] { return bool(SceneElement::Find("late_lamp")); });
    // Nobody calls AskAgain() this time. The scene has to try again by itself, which may take a
    // while, hence the longer wait.
    comes("later_lamp");
    Await([] { return bool(SceneElement::Find("later_lamp")); }, 50);
}

TEST_F(RefreshSceneSpawnTest, AFullRoomKeepsNobodyWaitingWithoutNeed) {
    List<Shared<BuildsData>> things;
    for (int i = 0; i < 300; ++i) {
        // Rows of 20: number 45 stands at "5,0,2".
        things.push_back(Thing("stool", Format("{0},0,{1}", i % 20, i / 20)));
        // All have the id "stool", so each gets its number as guid.
        things.back()->guid = ToText(i);
    }
    // The first child of the spawn is the floor below which the things are put.
    auto floor = Build(Scene({Entry("stool", "1")}, things))->ThisNode().Child(0);
    int idle = 0; // frames that were over early, though things were left to be made
    Await([&] {
        using Time = std::chrono::steady_clock;
        const int before = floor->ChildCount();
        const auto start = Time::now();
        engine::RunFrame(0.02);
        // Adds one for a frame that made something, left things over and still ended within 10 ms.
        // Frames that made nothing don't count, as they may have been waiting for the model.
        idle += floor->ChildCount() > before && !isLoaded &&
                Time::now() - start < std::chrono::milliseconds(10);
        return isLoaded;
    });
    // Sharing the work out over frames must not lose or double a thing.
    EXPECT_EQ(floor->ChildCount(), 300);
    EXPECT_EQ(idle, 0);
}

TEST_F(RefreshSceneSpawnTest, AnEmptySceneIsLoadedToo) {
    Build(Scene({}, {}));
    Await([&] { return isLoaded; });
}

TEST_F(RefreshSceneSpawnTest, TheFloorIsThereBeforePeople) {
    auto floor = Entry("stage", "2");
    // Both entries have level "2". The category alone makes the scene wait for the stage, though
    // the lamp stands before it in the list.
    floor->element_category = "2";
    Build(Scene({floor, Entry("lamp", "2")}, {Thing("lamp", "0,0,0"), Thing("stage", "0,0,0")}));
    Await([&] { return isLoaded; });
    EXPECT_TRUE(SceneElement::Find("stage"));
    EXPECT_FALSE(SceneElement::Find("lamp"));
}

TEST_F(RefreshSceneSpawnTest, WhoLeavesAtTheLastMomentIsNotBroughtIn) {
    // Taken down before a single frame has run. An empty scene has nothing to wait for, so its
    // callback is the one most likely to slip through.
    Build(Scene({}, {}))->DesBuild();
    Run(0.1);
    EXPECT_FALSE(isLoaded);
}

TEST_F(RefreshSceneSpawnTest, UpperFloorsWaitUntilSomebodyAsks) {
    auto scene = Scene({Entry("stool", "1"), Entry("lamp", "2")}, {Thing("stool", "0,0,0")});
    scene->scene_data->mbuilds.push_back({Thing("lamp", "1,0,0")});
    // The height of the second floor itself. It must not matter for the lamp, which stands at the
    // height of the floor below: y is 3, not 2.5.
    scene->scene_data->mfloorhights.push_back(2.5);
    auto spawn = Build(scene);
    Await([&] { return isLoaded; });
    // Some time after loading, so that a floor which came unasked would be seen.
    Run(0.2);
    EXPECT_FALSE(SceneElement::Find("lamp"));
    for (int floor : {2, 2, 3, -1}) // also twice, and one that doesn't exist
        spawn->CreateFloor(floor, true);
    Await([&] { return bool(SceneElement::Find("lamp")); });
    EXPECT_EQ(SceneElement::Find("lamp")->ThisNode().Position(), Vector3(1, 3, 0));
    // Floor 2 was asked for twice, and there is still one lamp.
    EXPECT_EQ(SceneElement::Find("lamp")->ThisNode().Parent()->ChildCount(), 1);
}

TEST_F(RefreshSceneSpawnTest, ADamagedDocumentOpensAsFarAsItGoes) {
    // The damage goes deeper from one document to the next: whole parts are null, then the entries
    // of a list, then single texts, such as a position of "1,x" or a component that is cut off.
    for (
        const char* document :
        {R"({"scene_id": "a", "element_data": null, "scene_data": null})",
         R"({"scene_id": "b", "element_data": [null, {}], "scene_data": {"mbuilds": [], "mfloorhights": []}})",
         R"({"scene_id": "c", "element_data": [{"element_id": "stool", "model_prefab": "stool", "load_level": "1"}],
              "scene_data": {"lightRenderData": "{", "mbuilds": [[null, {"id": "stool", "guid": "c", "pos": "1,x",
                             "sca": "", "objcomponents": ["{", null], "buildsDatas": [{"id": ""}, null]}], null],
                             "mfloorhights": [3]}})"}) {
        isLoaded = false;
        auto spawn = Build(engine::FromJson<CustomScenesData>(*Json::Parse(document)));
        Await([&] { return isLoaded; });
        // Only the third document has a thing with the guid "c". It has to stand despite its
        // broken position and components.
        EXPECT_EQ(bool(SceneElement::Find("c")), std::string(document).contains("stool"));
        spawn->DesBuild();
    }
}

TEST_F(RefreshSceneSpawnTest, AGameBringsThingsOfItsOwn) {
    auto spawn = Build(Scene({}, {}));
    int calls = 0;
    // Called before the scene has loaded, so the game's callback has to wait for the scene's own.
    spawn->SetCustomData({Entry("stool", "2")}, {[&] { ++calls; }});
    Await([&] { return calls > 0; });
    EXPECT_TRUE(isLoaded) << "the scene comes first";
    // The scene's document has no entry for a stool. It can be made because the game's data
    // brought one.
    EXPECT_TRUE(spawn->CreateElement(Thing("stool", "0,0,0"), 1));
    // A second set after everything is loaded must call back as well, which makes two calls.
    spawn->SetCustomData({Entry("lamp", "2")}, {[&] { ++calls; }}); // later on
    Await([&] { return calls == 2; });
}

TEST_F(RefreshSceneSpawnTest, AnEditedSceneLosesNothing) {
    ExpectError("no_such_model");
    // Only the stool can be shown. The other two must outlive the editing all the same, as a save
    // writes the whole list.
    auto scene = Scene(
        {Entry("stool", "1"), Entry("no_such_model", "1")},
        {Thing("stool", "1,0,2"), Thing("no_such_model", "0,0,0"), Thing("unknown", "0,0,0")});
    auto spawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
    // Not by way of Build(), since the scene has to be opened for editing.
    spawn->Inti(scene, {[this] { isLoaded = true; }}, {.iseditor = true});
    Await([&] { return isLoaded; });
    auto editor = DecorationManager::Instance();
    CameraController::GetInstance()->Init();
    auto& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
    // Remembered before the views change, to compare with the place after the last one.
    Vector3 eye = camera.Position();
    editor->GetRoomScene(spawn, {}, "garden", "", true);
    // Does what a tap on the thing does: the editor takes it as the current one. The thing must
    // exist, as the result of Find() isn't checked.
    auto point = [](const char* guid) {
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject,
                          Ref<HGObject>(SceneElement::Find(guid)->Get<HGObject>()));
    };
    AllowErrors("sceneMineSave"); // this test has no server that keeps it
    // SaveForm() writes into the scene's own document, so the ids are read from there. Their order
    // counts in the checks below.
    auto saved = [&] {
        std::string ids;
        (void)spawn->SaveForm(false);
        for (const auto& thing : scene->scene_data->mbuilds[0])
            ids += std::string(thing->id) + " ";
        return ids;
    };
    // Only view 1 looks straight down. The run gives the camera time to get there.
    for (int view : {0, 1, 2}) {
        editor->ChangeNegative(view);
        Run(1.2);
        EXPECT_EQ(camera.Forward().y < -0.99f, view == 1);
    }
    EXPECT_LT((camera.Position() - eye).Length(), 0.1f) << "back behind the avatar";

    point("stool");
    SceneElement::Find("stool")->Get<BuildObject>()->SaveMaterial(Colour{1, 0, 0, 1});
    auto copy = editor->CopyBuild();
    ASSERT_TRUE(copy);
    // The copy takes over what was changed on the original: red with full alpha, written as
    // "1,0,0,1".
    EXPECT_EQ(copy->GetSaveData(false)->maincolor, "1,0,0,1");
    // The id stays the same, but each thing needs a guid of its own.
    EXPECT_NE(copy->Get<SceneElement>()->guid, "stool");
    // The two that can't be shown keep their places, and the copy goes to the end.
    EXPECT_EQ(saved(), "stool no_such_model unknown stool ");

    editor->RecoveryBuild(); // the first one
    EXPECT_FALSE(editor->buildmanager->getcurbuild());
    EXPECT_EQ(saved(), "no_such_model unknown stool ");
    // The removed stool can still be found by its guid, which the copy doesn't share. Undoing the
    // deletion puts it behind the others, not back to its old place.
    SceneElement::Find("stool")->Get<BuildObject>()->Revoke(DecorateStep::StepType::delete_, {});
    EXPECT_EQ(saved(), "no_such_model unknown stool stool ");
}

// A photo is kept for one wall only, not for its copies.
TEST_F(RefreshSceneSpawnTest, ACopiedWallDoesNotShowThePhoto) {
    auto board = Entry("photo_board", "1");
    board->element_category = "122";
    // The bundle holds just the template; the model it names comes from elsewhere.
    engine::BundleWriter writer({.main = "templates/photo_board.yaml"});
    writer.Add("templates/photo_board.yaml", "model: models/props/photo_board_body\n");
    ResourceManager::GetInstance()->AddSceneBundle("photo_board",
                                                   AssetBundle::Open(*writer.Finish()));
    auto spawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
    spawn->Inti(Scene({board}, {Thing("photo_board", "1,0,2")}), {[this] { isLoaded = true; }},
                {.iseditor = true});
    Await([&] { return isLoaded; });
    auto editor = DecorationManager::Instance();
    CameraController::GetInstance()->Init();
    editor->GetRoomScene(spawn, {}, "garden", "", true);
    // Reads what the wall shows from the surface below its node "photo". A wall without that node
    // isn't allowed here.
    auto photo = [](const BuildObject& wall) {
        auto surface = wall.ThisNode().FindDeep("photo")->GetBelow<engine::Renderer>();
        return surface->GetMaterial()->GetTexture("_BaseMap");
    };
    auto beach = engine::MakeTexture(engine::Image(1, 1));
    // Put into the store before the photos are set, so that the picture is at hand and needn't be
    // fetched.
    ResourceManager::GetInstance()->AddTexture("beach.jpg", beach, DownType::Album);
    auto wall = SceneElement::Find("photo_board")->Get<BuildObject>();
    // CopyBuild() copies the current thing, so the wall has to be chosen first.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(wall));
    Mox_HL::MoxSceneConfig::ScenePhotoInit(*Json::Parse(
        R"({"photo_list": [{"zujian_id": "photo_board", "album_url": "beach.jpg"}]})"));
    EXPECT_EQ(photo(*wall), beach);
    // The copy has its own guid but the same id. If photos were given by id, it would show the
    // beach as well.
    EXPECT_NE(photo(*editor->CopyBuild()), beach);
}
