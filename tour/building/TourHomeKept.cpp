// The tour through all tools of a home, one after another: what one has made looks the same once it was saved, to its
// owner and to visitors, and nothing of an area that isn't bought can be kept.
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "config/account/MainAccountData.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/textureitem.h"
#include "engine/controls/ListView.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "home/guide/SceneHomeGuideForm.h"
#include "home/guide/scenehomeguideobjlistview.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/views/ScenePreForm.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeLooks.h"
#include "tour/building/HomeVisit.h"

#include <algorithm>
#include <cmath>

using engine::Touch;

// -- Things --------------------------------------------------------------------------------------------------------------

static Ref<BuildObject> Chosen() { return BuildingManager::Current()->buildmanager->getcurbuild(); }

// Holds for the camera as it is now; after a drag, a change of view or of floor it has to be
// worked out again.
static Vector2 Seen(Vector3 place) { return Vector2(engine::Camera::Main()->WorldToScreen(place)); }

// Down and up come at the same pixel without a frame between them, so it is a tap and not a drag.
// The place has to be in view.
static void TapAt(Tour& tour, Vector3 place) {
    Touch::Down(Seen(place));
    Touch::Up();
    tour.Wait(0.6);
}

// A tap on the middle of the chosen thing lets go of it. With nothing chosen there is no tap, and
// the check passes.
static void LetGo(Tour& tour) {
    if (Chosen())
        TapAt(tour, Chosen()->GetCenterBound().Centre());
    tour.Expect(!Chosen(), "it is still chosen");
}

// While one looks down on the floor.
static Ref<BuildObject> Place(Tour& tour, int row, float floor) {
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    // The row can be missing, so it is tested before it is tapped.
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(row);
    tour.Expect(offer && Touch::Tap(&offer->ThisNode()), "nothing can be placed");
    tour.Wait(1);
    auto thing = Chosen();
    tour.Expect(bool(thing), "nothing was placed");
    tour.Picture(floor > 0 ? "placed-upstairs" : "placed");
    // How far the thing is from the middle of the screen, in pixels. A third of the height is
    // allowed: 300 on a screen 900 high.
    Vector2 way = Seen(thing->ThisNode().Position()) - engine::Device::ScreenSize() / 2;
    // The height may be off by 0.3, so upstairs, with a floor of 6, anything from 5.7 to 6.3 will
    // do.
    if (!thing->ThisNode().IsActive() || std::abs(thing->ThisNode().Position().y - floor) > 0.3f ||
        way.Length() > engine::Device::ScreenSize().y / 3)
        tour.Miss("it isn't where one looks, but at " + ToText(thing->ThisNode().Position()));
    return thing;
}

// Taps the first T from index `from` on that takes a tap, and passes over those that can't be hit.
// With five of them and from = 2 it tries 2, 3 and 4; if none takes it, `from` ends at 5, the
// size, and the check fails.
template <class T>
static void TapOne(Tour& tour, const std::string& below, std::size_t from) {
    auto all = HomePage().Find(below)->GetAllBelow<T>();
    // The bound is tested first, so nothing past the end is read, even if `from` starts beyond it.
    while (from < all.size() && !Touch::Tap(&all[from]->ThisNode()))
        ++from;
    tour.Expect(from < all.size(), "nothing in " + below + " can be tapped");
    tour.Wait(1.5);
}

// Works on what is chosen at the moment, so it has to follow Place directly, before LetGo.
static void UseTools(Tour& tour) {
    const std::string tools = "UGUI/UGUIRoot/SceneHomeView/SceneHomeView/Tools/";
    tour.Drag(tools + "Room/baritemprfab/point", {160, 30});
    // The first pair is written out because a bare braced list gives the loop no type to deduce;
    // the second is converted to it. The tool is switched on before its handle is held.
    for (auto [tool, button] : {std::pair("Turn", "Room/barrotitemprfab/Axes/y"),
                                {"Size", "Room/barscaleitemprfab/Sizes/up"}}) {
        TapInHome(tour, std::string("Tools/barswitch/") + tool);
        tour.Hold(tools + button);
        tour.Wait(0.3);
        tour.Release();
    }
    TapInHome(tour, "Tools/barswitch/Copy");
    TapInHome(tour, "Tools/barswitch/Paint");
    tour.Wait(1);
    TapOne<textureitem>(tour, "Tools/textureview0", 2);
    TapInHome(tour, "Tools/textureview0/Top/Close");
    tour.Picture("with-all-tools");
}

// -- Walls ---------------------------------------------------------------------------------------------------------------

static void CoverWall(Tour& tour) {
    Ref<BuildObject> wall;
    // The tap stands last in the condition: signs without a build, or on something that isn't a
    // wall, aren't touched, and once a wall is found no other sign is tapped. The sign that took
    // the tap tells which wall is being covered.
    for (const auto& sign : Node::FindBehaviours<BuildTextureBar>())
        if (!wall && sign->m_mbuild && sign->m_mbuild->mbuildata->elementData->iswall() &&
            Touch::Tap(&sign->ThisNode()))
            wall = sign->m_mbuild;
    tour.Expect(bool(wall), "no wall can be covered");
    tour.Wait(1.5);
    // Looks for the part afresh at each call and doesn't mind a tap that misses; the comparisons
    // of the wall's look further down decide.
    auto choose = [&](const char* part) {
        (void)Touch::Tap(HomePage().Find("Tools/scenetextureview")->FindDeep(part));
        tour.Wait(0.5);
    };
    choose("Colours");
    choose("Saturation");
    tour.Picture("coloured");
    choose("Surfaces");
    TapOne<textureitem>(tour, "Tools/scenetextureview", 2);
    tour.Picture("papered");
    TapInHome(tour, "Tools/scenetextureview/Top/Close");
    // Taken between papering and undoing, as both checks below measure against it.
    const auto papered = wall->GetLook();
    TapInHome(tour, "topmenu/leftunblebtn");
    tour.Picture("paper-undone");
    // One step back has to take the paper and leave the colour: the colour is still that of
    // `papered`, but the look as a whole differs.
    tour.Expect(wall->GetLook().colour == papered.colour && wall->GetLook() != papered,
                "the paper can't be undone");
    TapInHome(tour, "topmenu/rightunblebtn");
    tour.Expect(wall->GetLook() == papered, "nor be done again");
}

// -- From above ------------------------------------------------------------------------------------------------------------

static void TryArea(Tour& tour, const Ref<BuildObject>& sofa) {
    TapInHome(tour, "Views/Above");
    tour.Wait(1);
    // The sofa stands there for certain, as the caller has just placed it, so a tap that chooses
    // nothing says something about the view and not about an empty spot.
    TapAt(tour, sofa->GetCenterBound().Centre());
    tour.Expect(!Chosen(), "what stands there can be changed from above");
    TapInHome(tour, "clearbtn");
    TapInHome(tour, "savescene/Box/Buttons/No");
    tour.Expect(!ScenePreForm::Instance()->Visible(), "the way into the room lies over the view");
    const Ref<SceneHomeSpawn> home = SceneHomeManager::Instance()->sceneHomeSpawn;
    // A tap on a place that is still free brings up the scenes on offer for it.
    TapAt(tour, {9, 0, 9});
    tour.Arrive("areaunlockview");
    tour.Wait(1);
    auto scenes = HomePage().Find("areaunlockview/Scenes")->Get<engine::ListView>();
    tour.Tap(&scenes->Row(2)->ThisNode());
    tour.Arrive("unlockpan");
    tour.Wait(1);
    // Taps every indoor wall of this area at its middle; none of them may become chosen while the
    // area is on trial.
    for (const auto& thing : home->areabuilddic().Get(5)->parts.Get("wall_indoor")->builds) {
        TapAt(tour, thing->GetCenterBound().Centre());
        if (Chosen())
            tour.Miss("what isn't bought can be chosen");
    }
    tour.Picture("on-trial");
    // Gives the trial up, so that AddArea starts from the home as it was.
    TapInHome(tour, "unlockpan/Cancel");
}

// On the page with all scenes, which saves it with the home.
static void AddArea(Tour& tour) {
    // These paths lie under the guide form and not under the home's page, so TapInHome can't be
    // used for them. The form has to be open.
    auto tap = [&](const char* path) {
        tour.Tap(SceneHomeGuideForm::Instance()->ThisNode().Find(path));
        tour.Wait(1);
    };
    TapInHome(tour, "roomsbtn");
    tour.Wait(1);
    tap("roomlistview/buildbtn");
    // The second cell is the one tapped, hence the test for more than one before it.
    auto cells = SceneHomeGuideForm::Instance()->ThisNode().GetAllBelow<SceneHomeCombinItem>();
    tour.Expect(cells.size() > 1 && Touch::Tap(&cells[1]->ThisNode()), "no scene to build");
    tour.Wait(2);
    tap("objlistview/releasebtn");
    // Both questions come up under the same path, one after the other, so each round waits for the
    // billboard, takes its picture and agrees.
    for (const char* picture : {"price", "costs"}) { // of the area, and of what was placed
        tour.Arrive("UGUI/UILayerPop/hintbillboard");
        tour.Picture(picture);
        tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    }
    // Saving goes on after the last Sure; the page is left only when the manager says it is done,
    // or the comparisons later would look at a home without the changes.
    tour.Until([] { return SceneHomeManager::Instance()->IsSaved(); }, "it isn't saved");
    tour.Wait(1);
    tap("topmenu/Back");
    TapInHome(tour, "backbtn");
}

// Everything is made in one visit and saved once, at the end of AddArea. The looks noted then are
// the measure for two later visits, by the owner and by somebody else. CoverWall comes first,
// while the view is as the home opens.
void TourHomeKept(Tour& tour) {
    SignInAs(tour, "Nora");
    OpenHome(tour);
    CoverWall(tour);
    TapInHome(tour, "Views/Around");
    tour.Wait(1);
    // Place expects to look down on the floor; four drags of 260 make 1040 in all.
    for (int i = 0; i < 4; ++i)
        tour.Drag("ViewControl", {0, -260}); // up over it
    auto sofa = Place(tour, 1, 0);
    UseTools(tour);
    LetGo(tour);
    TapInHome(tour, "floorswitch/rightswitchbtn");
    tour.Wait(0.5);
    Place(tour, 2, 6);
    LetGo(tour);
    // Back to the ground floor, since TryArea taps the sofa and a place at height 0.
    TapInHome(tour, "floorswitch/leftswitchbtn");
    TryArea(tour, sofa);
    AddArea(tour);
    tour.Picture("saved");
    // Noted while the home is still open and already saved; LeaveHome takes away what it is read
    // from.
    const auto saved = HomeLooks();
    LeaveHome(tour);
    OpenHome(tour);
    tour.Picture("later");
    CompareHome(tour, saved, "the owner");
    LeaveHome(tour);
    // Has to be read before the next sign-in: after it, OwnId would name Milo and lead to the
    // wrong home.
    const std::string home = "home-" + OwnId();
    SignInAs(tour, "Milo");
    EnterRoom(tour, home);
    tour.Wait(2);
    tour.Picture("for-visitors");
    CompareHome(tour, saved, "a visitor");
    LeaveRoom(tour);
}
