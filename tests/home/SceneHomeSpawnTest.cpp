// The home of a new user, as the local server has it: living room, kitchen, garden and a bedroom upstairs.
#include "home/manager/SceneHomeSpawn.h"
#include "assets/cache/ResourceManager.h"
#include "building/BuildObject.h"
#include "building/BuildObjectType.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "home/record/SceneHomeExtendItemData.h"
#include "net/http/PROTOCOLS.h"
#include "proto/records/ItemData.h"
#include "proto/records/savescenedata.h"
#include "proto/records/texturedata.h"
#include "scene/document/ElementManager.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"

namespace {

using namespace Mox_SceneHome;

// Runs the home against a local server with a guest of its own. Know fetches the scene and inits a
// spawn without building areas, Open goes on to build them, and Save sends the state back. To
// learn what was really kept, tests save, destroy the spawn's node and open the home again.
class SceneHomeSpawnTest : public UiRoots {
protected:
    SceneHomeSpawnTest() {
        // A fresh object replaces whatever an earlier test left in the singleton. The server and
        // the guest are members, so they exist before this body asks them for the address and
        // token.
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        MainAccountData::Instance()->token = ann->token;
        *PROTOCOLS::URL = server.Api();
        Create<Node>("Camera")->Add<engine::Camera>();
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    }

    Ref<SceneHomeSpawn> Know() {
        auto room = engine::FromJson<CustomScenesData>(
            ann->Ask("scene/sceneMineData", {{"scene_id", home}})["scene"]);
        auto spawn = Create<Node>("scenenode")->Add<SceneHomeSpawn>();
        // The callback writes to this local, and Await keeps the function from returning before
        // that. Only a true answer ends the wait.
        bool isKnown = false;
        spawn->Init(room, {[&](bool known) { isKnown = known; }});
        Await([&] { return isKnown; });
        return spawn;
    }
    // Without the avatar, who isn't made in this test.
    Ref<SceneHomeSpawn> Open() {
        auto spawn = Know();
        spawn->CreateCombinFamilyArea({}, {});
        // Areas are built over several frames, so this waits until there are as many built as the
        // family scene lists.
        Await(
            [&] { return spawn->areabuilddic().size() == spawn->mfamilyscene->area_scene.size(); });
        Run(0.1);
        return spawn;
    }
    bool Save(const Ref<SceneHomeSpawn>& spawn) const {
        savescenedata about;
        about.scene_id = home;
        about.scene_name = "Ann's home";
        about.family_guide = scene_data::GuideTasks;
        // An empty optional means no answer yet, which keeps a refused save (false) apart from one
        // still under way.
        std::optional<bool> saved;
        spawn->SaveScene(about, true, {[&](bool isSaved) { saved = isSaved; }});
        Await([&] { return saved.has_value(); });
        return *saved;
    }
    static bool Stands(const SceneHomeSpawn& spawn, int area, const std::string& part) {
        // Only the first build of the part is looked at, and a part without builds counts as not
        // standing. The area and the part must exist.
        const auto& builds = spawn.areabuilddic().Get(area)->parts.Get(part)->builds;
        return !builds.empty() && !builds[0]->hide();
    }
    static Ref<BuildObject> Add(SceneHomeSpawn& spawn, const std::string& id, Vector3 place) {
        auto entry = ElementManager::Instance()->GetElement(id);
        auto node = ElementManager::MakeModel(*entry, &spawn.ThisNode());
        // The place is set before AddFloorBuild, which sorts the thing into an area. Only
        // elementData is given here; the record with the guid that tests read is there once the
        // thing has been added.
        node->SetPosition(place);
        auto item = Create<ItemData>();
        item->elementData = entry;
        auto build = node->Add<BuildObject>();
        spawn.AddFloorBuild(node, item);
        return build;
    }
    Shared<scene_infor_data> Scene(const std::string& id) {
        return engine::FromJson<scene_infor_data>(
            ann->Ask("family/familySceneInfo", {{"scene_id", id}})["family_scene_data"]);
    }

    // The order of these three matters, as members are made from top to bottom: the guest needs
    // the server's address, and the scene's name needs the guest's id.
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    const std::string home = "homescene-" + ann->id; // its scene
};

} // namespace

TEST_F(SceneHomeSpawnTest, NeighboursHaveNoWallsBetweenThem) {
    auto home = Open();
    EXPECT_FALSE(Stands(*home, 1, "wall_front")) << "the kitchen is there";
    EXPECT_FALSE(Stands(*home, 2, "wall_behind"));
    EXPECT_FALSE(Stands(*home, 1, "wall_left")) << "the garden";
    EXPECT_TRUE(Stands(*home, 1, "wall_behind"));
    EXPECT_TRUE(Stands(*home, 1, "floor"));
    EXPECT_TRUE(Stands(*home, 6, "wall_front")) << "nobody lives beside the bedroom";
    EXPECT_TRUE(home->canShowFloorSwitch());
    home->ChangeSceneFloor(2);
    EXPECT_FALSE(home->GetBuild(1, "honey_floor")->ThisNode().IsActive());
    EXPECT_TRUE(home->areabuilddic().Get(6)->node->IsActive());
}

TEST_F(SceneHomeSpawnTest, ANewAreaHidesWallsOnlyWhileItStandsThere) {
    auto home = Open();
    using Places = std::vector<Vector3>;
    // Comparing vectors compares their order too, so {9, 0, 9} has to come first. Places lie 9
    // apart on a floor, and the second floor is at height 6.
    EXPECT_EQ(home->GetUnlockArea(1), (Places{{9, 0, 9}, {9, 0, -9}}));
    EXPECT_EQ(home->GetUnlockArea(2), (Places{{9, 6, 0}}));
    bool stands = false;
    home->CreateSceneByInfor(Scene("studio"), {9, 0, 9}, {[&] { stands = true; }});
    Await([&] { return stands; });
    home->AreaWallCombin();
    EXPECT_FALSE(Stands(*home, 2, "wall_right"));
    EXPECT_FALSE(Stands(*home, 5, "wall_left"));
    home->ClearEditorCombin(false);
    // Turned by a quarter, the studio has its front wall towards the kitchen instead of its left
    // one. The angle is slightly under 90, so the match has to allow for rounding.
    home->EditedNode()->SetAngles({0, 89.99f, 0});
    home->AreaWallCombin();
    EXPECT_TRUE(Stands(*home, 5, "wall_left"));
    EXPECT_FALSE(Stands(*home, 5, "wall_front")) << "it was turned";

    home->ClearEditorCombin(true);
    EXPECT_EQ(home->GetUnlockArea(1).size(), 2u) << "it can go back to its place";
    // From {9, 0, 9} the studio goes to the other side of the kitchen at {9, 0, -9}. The kitchen's
    // right wall comes back and its left one gives way.
    home->AreaSet(home->mareaconfig->FindAt({9, 0, -9}));
    EXPECT_TRUE(Stands(*home, 2, "wall_right"));
    EXPECT_FALSE(Stands(*home, 2, "wall_left"));
    // Saved while the studio still stands there as an edit. The reopened home must have its four
    // areas again, without the studio.
    ASSERT_TRUE(Save(home));
    home->ClearEditorBuild();
    EXPECT_TRUE(Stands(*home, 2, "wall_left"));
    EXPECT_EQ(home->areabuilddic().size(), 4u);
    DestroyNow(&home->ThisNode());
    home = Open();
    EXPECT_TRUE(Stands(*home, 2, "wall_left")) << "it wasn't bought";
    EXPECT_EQ(home->areabuilddic().size(), 4u);
}

TEST_F(SceneHomeSpawnTest, WhatBelongsToAWallGoesWithItUntilItIsCarriedAway) {
    auto home = Open();
    const auto& inside = home->areabuilddic().Get(2)->parts.Get("wall_indoor")->builds;
    auto table = *std::ranges::find_if(inside, [](const Ref<BuildObject>& build) {
        return build->mbuildata->elementData->element_id == "dining_table";
    });
    // Ties the table to the kitchen's right wall by that wall's key. The studio at {9, 0, 9} makes
    // this wall give way, and the table at z = 3.5 is hidden along with it.
    table->mbuildata->elementbuilddata->w =
        home->mfamilyscene->Find(2)->wall_belong_key("wall_right");
    table->ThisNode().SetPosition({9, 0, 3.5f});
    bool stands = false;
    home->CreateSceneByInfor(Scene("studio"), {9, 0, 9}, {[&] { stands = true; }});
    Await([&] { return stands; });
    home->AreaWallCombin();
    EXPECT_TRUE(table->hide());
    home->ClearEditorCombin(false);
    // The studio stays where it is, so the wall gives way again at the next AreaWallCombin. Only
    // the table's move makes the difference.
    table->SetMove({0, 0, -4});
    home->AreaWallCombin();
    EXPECT_FALSE(table->hide());
}

TEST_F(SceneHomeSpawnTest, AnAreaThatIsGivenUpWhileItLoadsNeverComes) {
    auto home = Open();
    // A count instead of a flag, so that a late studio calling back after the terrace would show
    // up as 2.
    int stands = 0;
    home->CreateSceneByInfor(Scene("studio"), {9, 0, 9}, {[&] { ++stands; }});
    home->ClearEditorBuild();
    home->CreateSceneByInfor(Scene("terrace"), {9, 0, -9}, {[&] { ++stands; }});
    Await([&] { return stands > 0; });
    // Gives the abandoned studio time to turn up before the checks; area 5 is the studio and 4 the
    // terrace.
    Run(0.5);
    EXPECT_EQ(stands, 1);
    EXPECT_FALSE(home->areabuilddic().contains(5));
    EXPECT_TRUE(home->areabuilddic().contains(4));
}

TEST_F(SceneHomeSpawnTest, TheGuideGoesOnInTheRoomAsItWasLeft) {
    auto home = Open();
    const std::size_t upstairs =
        home->areabuilddic().Get(6)->parts.Get("wall_indoor")->builds.size();
    Add(*home, "corner_sofa", {1, 6, 2});
    Add(*home, "bunny_lamp", {1, 0, 2});
    ASSERT_TRUE(Save(home));
    // Only area 1 is loaded in each round, yet the save must keep the sofa upstairs in area 6. The
    // second round starts from what a guide save wrote, so a loss that shows only after saving
    // twice is caught as well.
    for (int i = 0; i < 2; ++i) {
        DestroyNow(&home->ThisNode());
        home = Know();
        bool stands = false;
        home->LoadGuideArea(1, {[&] { stands = true; }});
        Await([&] { return stands; });
        EXPECT_TRUE(home->GetBuild(1, "bunny_lamp"));
        EXPECT_EQ(home->areabuilddic().size(), 1u);
        ASSERT_TRUE(Save(home));
    }
    DestroyNow(&home->ThisNode());
    home = Open();
    EXPECT_EQ(home->areabuilddic().Get(6)->parts.Get("wall_indoor")->builds.size(), upstairs + 1)
        << "what the guide doesn't show is lost";
}

TEST_F(SceneHomeSpawnTest, WhatWasSavedComesBackAndVisitorsSeeIt) {
    auto home = Open();
    home->ChangeSceneFloor(2);
    std::string guid = Add(*home, "corner_sofa", {1, 6, 2})->mbuildata->elementbuilddata->guid;
    auto rug = home->GetBuild(1, "rug");
    // Kept before the rug is removed, to look for it later in the reopened home and in what
    // visitors get.
    std::string gone = rug->mbuildata->elementbuilddata->guid;
    home->RemoveFloorBuild(rug);
    // The model of this wall can't be had this time.
    auto& records =
        const_cast<SceneHomeSpawn::Part&>(*home->areabuilddic().Get(2)->parts.Get("wall_indoor"))
            .saved;
    // A record in saved without a build beside it must get through the save, the reopening and the
    // second save. Its place is relative to the kitchen, which stands at x = 9, so visitors get 1
    // + 9 = 10.
    auto lost = Create<BuildsData>();
    lost->id = "of_a_later_catalogue";
    lost->guid = "lost";
    lost->pos = "1,0,2";
    lost->name = "Grandmother's vase";
    records.push_back(lost);
    ASSERT_TRUE(Save(home));
    DestroyNow(&home->ThisNode());
    Run(0.1);

    home = Open();
    ASSERT_TRUE(SceneElement::Find(guid));
    EXPECT_EQ(SceneElement::Find(guid)->ThisNode().Position(), Vector3(1, 6, 2));
    EXPECT_FALSE(SceneElement::Find(gone));
    ASSERT_TRUE(Save(home));
    Json things = ann->Ask("room/roomScene",
                           {{"room_id", "home-" + ann->id}})["scene"]["scene_data"]["mbuilds"][0];
    int seen = 0;
    for (const Json& thing : things.Items()) {
        std::string id = thing["guid"].AsText();
        // The whole condition adds 0 or 1. The sofa and the vase make 2, so one lost or sent twice
        // fails the check below.
        seen += id == guid || id == "lost";
        if (id == "lost") {
            EXPECT_EQ(thing["pos"].AsText(), "10,0,2") << "in the world";
            EXPECT_EQ(thing["name"].AsText(), "Grandmother's vase");
        }
        EXPECT_NE(id, gone);
    }
    EXPECT_EQ(seen, 2);
}

TEST_F(SceneHomeSpawnTest, WhatIsSavedWithANewAreaComesBack) {
    auto home = Open();
    std::string guid = Add(*home, "corner_sofa", {1, 0, 2})->mbuildata->elementbuilddata->guid;
    // Takes home by reference, so after openAnew it builds in the new spawn and not in the
    // destroyed one.
    auto build = [&](const char* scene, Vector3 place) {
        bool stands = false;
        home->CreateSceneByInfor(Scene(scene), place, {[&] { stands = true; }});
        Await([&] { return stands; });
    };
    auto save = [&](const char* area) {
        std::optional<bool> saved;
        home->SendCombinAddSave(area, scene_data::GuideTasks,
                                {[&](bool isSaved) { saved = isSaved; }});
        Await([&] { return saved.has_value(); });
        return *saved;
    };
    auto openAnew = [&] {
        DestroyNow(&home->ThisNode());
        Run(0.1);
        home = Open();
    };
    // Saving with a new area takes two requests when other things have changed: first those
    // things, then the area. Refusing the second keeps the sofa but not the terrace.
    constexpr const char* secondIsRefused = "refuse=7&every=2&times=1";
    AllowErrors("code:7");
    build("terrace", {9, 0, -9});
    server.Make("scene/sceneMineSave", secondIsRefused);
    EXPECT_FALSE(save("4#terrace#0"));
    openAnew();
    EXPECT_TRUE(SceneElement::Find(guid));
    EXPECT_FALSE(home->areabuilddic().contains(4)) << "it isn't paid for";
    build("terrace", {9, 0, -9});
    server.Make("scene/sceneMineSave", secondIsRefused);
    // The sofa was stored by the first attempt, so the area's request is now the first one and the
    // refusal set for a second doesn't meet it.
    EXPECT_TRUE(save("4#terrace#0")) << "all else is kept already";
    openAnew();
    EXPECT_TRUE(SceneElement::Find(guid));
    EXPECT_TRUE(home->areabuilddic().contains(4));
}

TEST_F(SceneHomeSpawnTest, WhatIsChosenBeforeSavedMaterialsCameStays) {
    auto home = Open();
    auto resources = ResourceManager::GetInstance();
    const std::string late = "cloud_paper";
    // The test means something only if the bundle still has to be loaded; were it there already,
    // the saved material could be applied before the choice is made.
    ASSERT_FALSE(resources->ContainsBundle(late));
    auto entry = ElementManager::Instance()->GetElement("tall_window");
    auto make = [&](const char* guid) {
        auto element =
            ElementManager::MakeModel(*entry, &home->ThisNode())->GetOrAdd<SceneElement>();
        auto record = Create<BuildsData>();
        record->id = "tall_window";
        record->guid = guid;
        const auto count = element->ThisNode().GetAllBelow<engine::Renderer>().size();
        // One name for each renderer, separated by commas, with only the first filled in: three
        // renderers give "cloud_paper,,". The model needs at least one renderer, as count - 1 is
        // unsigned.
        record->material = late + std::string(count - 1, ',');
        element->SetInfo(record, entry, true, false);
        return BuildObjectType::MakeBuild(element, "home");
    };
    auto changed = make("changed"), left = make("left");
    // Registered under its name beforehand, so that SaveMaterial has the chosen material at hand
    // while the bundle is still loading.
    auto stripes = resources->materialdic()["stripes"] = Create<engine::Material>();
    texturedata choice;
    choice.mapping_url = "stripes";
    changed->SaveMaterial(0, choice);
    Await([&] { return resources->ContainsBundle(late); });
    // Leaves time for the loaded material to be put on. It must reach the window left alone but
    // not replace the stripes on the other.
    Run(0.1);
    EXPECT_EQ(changed->Surfaces()[0]->Materials()[0], stripes);
    EXPECT_EQ(left->Surfaces()[0]->Materials()[0], resources->LoadMaterialByBundle(late));
}

TEST_F(SceneHomeSpawnTest, ThingsGoToTheFloorThatShows) {
    auto home = Open();
    auto upstairs = [&] {
        return home->areabuilddic().Get(6)->parts.Get("wall_indoor")->builds.size();
    };
    const auto before = upstairs();
    home->ChangeSceneFloor(2);
    Add(*home, "corner_sofa", {9, 5, 9}); // nearer to the kitchen
    EXPECT_EQ(upstairs(), before + 1);
    home->ShowAllBuilds();
    // With both floors showing, the place decides again: height 0 puts this sofa downstairs, and
    // the count upstairs stays at one more than before.
    Add(*home, "corner_sofa", {9, 0, 0});
    EXPECT_EQ(upstairs(), before + 1);
}

TEST_F(SceneHomeSpawnTest, TheGuidePutsOneThingInPlaceOfAnother) {
    auto home = Know();
    auto living = home->mfamilyscene->Find(1);
    bool stands = false;
    home->LoadGuideArea(1, {[&] { stands = true; }});
    Await([&] { return stands; });
    auto inside = [&] {
        return home->areabuilddic().Get(1)->parts.Get("wall_indoor")->builds.size();
    };
    const std::size_t before = inside();

    auto things = living->GetBuilds("wall_indoor");
    // The largest structure below takes three things, up to things[2].
    ASSERT_GE(things.size(), 3u);
    // Packs the first count things of the living room as a JSON array in a string, the form in
    // which LoadExtendBuild gets its preset.
    auto structure = [&](std::size_t count) {
        auto made = Create<SceneHomeExtendItemData>();
        Json rows = Json::Array();
        for (std::size_t i = 0; i < count; ++i)
            rows.Append(engine::ToJson(things[i]));
        made->preset_element = rows.Write();
        made->wall_belong = "W";
        return made;
    };
    int stood = 0;
    auto add = [&](std::size_t count) {
        home->LoadExtendBuild("corner", structure(count), "wall_indoor",
                              Callback<Ref<BuildObject>>([&](const auto&) { ++stood; }));
    };
    add(3);
    // Asked for under the same name while the first three may still be loading. The second call
    // has to replace them, giving before + 2 and not before + 5.
    add(2); // the first floor may not be there yet
    Await([&] { return inside() == before + 2; });
    // The count may pass through before + 2 while things of the first call are still coming or
    // going, so it is checked again after a while.
    Run(0.5);
    EXPECT_EQ(inside(), before + 2);
    // Earlier callbacks have raised the count, so it starts anew to wait for the single thing of
    // the last call.
    stood = 0;
    add(1);
    Await([&] { return stood == 1; });
    EXPECT_EQ(inside(), before + 1);
    // The thing added last is at the back of the list, and its record carries the wall_belong of
    // the structure it came with.
    EXPECT_EQ(home->areabuilddic()
                  .Get(1)
                  ->parts.Get("wall_indoor")
                  ->builds.back()
                  ->mbuildata->elementbuilddata->w,
              "W");
}

TEST_F(SceneHomeSpawnTest, ABareRoomKeepsWhatBelongsIntoIt) {
    auto home = Know();
    bool stands = false;
    home->CreateFirstArea({[&] { stands = true; }});
    Await([&] { return stands; });
    const auto& parts = home->areabuilddic().Get(1)->parts;
    EXPECT_FALSE(parts.Get("floor")->builds.empty());
    EXPECT_TRUE(parts.Get("wall_indoor")->builds.empty());
    // The first area is built bare, with its floor but nothing indoors. The records of what
    // belongs there stay in saved, from which a save can still write them.
    EXPECT_FALSE(parts.Get("wall_indoor")->saved.empty()) << "the next save would lose it";
}
