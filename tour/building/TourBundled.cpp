// The tour through editing scenes that come as bundles, with light of their own: another sky, a sofa, and a bed of plants
// that grow as they did before it was moved. All of it is there again, in the editor and for those who come to the room.
#include "building/BuildObject.h"
#include "components/framework/SceneElement.h"
#include "components/motion/TweenBinderSaveData.h"
#include "core/module/MoxEventType.h"
#include "editor/DecorationManager.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Environment.h"
#include "engine/gfx/Material.h"
#include "engine/input/Touch.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "social/centre/sections/OwnScenes.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/hub/BuyScene.h"

// The whole path from the root, for FindInWorld and Drag. TapInEditor is given paths that begin at
// viewpan instead.
static const std::string Page = "UGUI/UGUIRoot/DecorationView/DecorationView/viewpan/";

// The name is what gets compared, because a scene that is loaded again may hold its sky as another
// object.
static std::string Sky() {
    auto sky = engine::Environment::Now().sky;
    return sky ? sky->Name() : "";
}

// A snapshot of the things with this element id. It doesn't follow what is placed or removed
// later, so it is asked for anew before each comparison.
static List<Ref<BuildObject>> Things(const char* id) {
    auto things = Node::FindBehaviours<BuildObject>();
    std::erase_if(things, [id](const auto& build) {
        return build->mbuildata->elementData->element_id != id;
    });
    return {things.begin(), things.end()};
}

// Hands the name straight to the search field's handler instead of typing it. The wait matters, as
// row 0 would otherwise still belong to the list from before the search.
static void TakeFromCatalogue(Tour& tour, const char* name) {
    auto goods = Node::FindInWorld(Page + "Goods");
    goods->FindDeep("Search")->Get<engine::InputField>()->submitted(name);
    tour.Wait(1.5);
    auto row = goods->GetBelow<engine::ListView>()->Row(0);
    tour.Tap(&row->ThisNode());
    tour.Wait(1);
}

static void ChangeLight(Tour& tour) {
    TapInEditor(tour, "viewpan/topmenu/Lights");
    // Own comes last, so that the scene is saved with its own light and not with the one for the
    // night.
    for (const char* light : {"Night", "Own"}) {
        TapInEditor(tour, std::string("viewpan/topmenu/Lights/Choices/") + light);
        tour.Picture(light);
    }
}

// Searches the thing's records for its movement; records of another type give null and are passed
// over. The first tween's position is the answer, and a thing without such a record ends the walk
// with an error.
static Vector3 EndOfWay(const Ref<BuildObject>& thing) {
    for (const auto& record : thing->Get<SceneElement>()->ComDataTotal)
        if (auto way = record.As<ObjComponentConfig::TweenBinderSaveData>())
            return way->tweenSets.at(0)->Position;
    throw Error("it has no way");
}

// The end of the movement is stored apart from the bed's own position, so both have to shift by
// the same way. If the bed goes from (2, 0, 1) to (3, 0, 1), an end at (2, 1, 1) must become (3,
// 1, 1).
static void MoveABed(Tour& tour) {
    auto bed = Things("tomatoes").at(0);
    Vector3 from = bed->modelpos(), end = EndOfWay(bed);
    // Reports the press on the bed itself instead of tapping the screen, so it doesn't matter what
    // lies in front of it.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(bed));
    tour.Wait(0.5);
    tour.Drag(Page + "Tools/Room/baritemprfab/point", {-220, -40});
    tour.Picture("moved");
    Vector3 way = bed->modelpos() - from;
    tour.Expect(way.Length() > 0.5f, "it can't be moved");
    // The tolerance of 0.01 allows for rounding in the sums; a bed that left its end behind would
    // be more than 0.5 off.
    tour.Expect((EndOfWay(bed) - end - way).Length() < 0.01f, "its way stays behind");
}

static void Save(Tour& tour) {
    // Must be set before the saving starts. The delay keeps the save pane up long enough for its
    // picture, and times=1 leaves the next request alone.
    MakeTrouble("scene/sceneMineSave", "delay=2&times=1");
    StartSaving(tour);
    tour.Picture("saving");
    tour.Vanish("savepan", 40);
}

static void Leave(Tour& tour) {
    TapInEditor(tour, "viewpan/topmenu/Back");
    tour.Arrive("UgcCreateView", 30);
    tour.Wait(1);
}

void TourBundled(Tour& tour) {
    SignInAsJuno(tour);
    for (const std::string scene : {"pit-stop", "greenhouse"}) {
        BuyScene(tour, scene.c_str());
        auto bought = Create<SceneListData>();
        // The id is read while the editor still has the bought scene open. After that it leads
        // back into the editor, and then into the room.
        bought->scene_id = DecorationManager::Instance()->sceneid;
        tour.Picture(scene);
        TakeFromCatalogue(tour, "sofa");
        TakeFromCatalogue(tour, "sunset");
        ChangeLight(tour);
        if (scene == "greenhouse")
            MoveABed(tour);
        // Sky and sofas are noted after the last change and before saving, so they tell what the
        // reopened scene has to show.
        const std::string sky = Sky();
        const auto sofas = Things("sofa").size();
        Save(tour);
        Leave(tour);
        OwnScenes::Edit(bought, OwnScenes::From::CreateHub);
        tour.Arrive("DecorationView", 30);
        tour.Vanish("LoadView");
        tour.Picture("again");
        tour.Expect(Sky() == sky && Things("sofa").size() == sofas, "something was lost");
        Leave(tour);
        EnterRoom(tour, bought->scene_id);
        tour.Wait(2);
        tour.Picture("as-a-room");
        tour.Expect(Sky() == sky, "the room has another sky");
        LeaveRoom(tour);
    }
}
