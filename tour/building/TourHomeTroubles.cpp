// The user's own home in bad luck and in a hurry: two scenes are tapped at once, one finger carries an area while another
// one turns and buys it, answers are lost or late, and the back key is the only way out. A wall gets a colour, which
// visitors see. By name only.
#include "building/BuildObject.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "editor/DecorationManager.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/page/DecorationForm.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Canvas.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/SceneHomeForm.h"
#include "net/http/SharedCall.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/EditSofa.h"
#include "tour/building/HomeVisit.h"
#include "tour/hub/BuyScene.h"

#include <unistd.h>

using engine::Touch;

// Two places on the ground, 18 apart along z. Studio is also compared exactly with where an area
// stands after being carried.
constexpr Vector3 Studio{9, 0, 9}, Terrace{9, 0, -9};

// Belongs to the manager, so it needs an open home and has to be asked for again after each
// opening.
static const Ref<SceneHomeSpawn>& Home() { return SceneHomeManager::Instance()->sceneHomeSpawn; }
static const auto& FreePlaces() { return SceneHomeManager::Instance()->getunlockareaboxs(); }
static int Diamonds() { return MainAccountData::Instance()->userBase->zs; }

// The tour's own time goes faster than a server's.
static void Live(Tour& tour, double seconds) {
    tour.Wait(0);
    // The end is set by the real clock. A round sleeps 10 ms and runs a frame of 15 ms, so one
    // real second makes at most about 100 frames, or 1.5 seconds of the tour's time.
    for (double end = Clock::SinceStart() + seconds; Clock::SinceStart() < end; ::usleep(10000))
        engine::RunFrame(0.015);
}

// Key down and key up are handled apart, with 0.3 seconds after each, so a press takes 0.6 seconds
// of the tour's time.
static void PressBack(Tour& tour) {
    using Kind = engine::InputEvent::Kind;
    for (auto kind : {Kind::KeyDown, Kind::KeyUp}) {
        engine::Pointers::Handle({.kind = kind, .key = engine::Key::Back});
        tour.Wait(0.3);
    }
}

// -- Areas -------------------------------------------------------------------------------------------------------------

static Vector2 Seen(Vector3 place) { return Vector2(engine::Camera::Main()->WorldToScreen(place)); }

// Puts an area on trial at a free place and returns when its panel is there. With several scenes
// the rows are tapped without a frame between them, which is how two are chosen at once.
static void Put(Tour& tour, Vector3 place, const std::vector<int>& scenes) {
    Touch::Down(Seen(place));
    Touch::Up();
    tour.Arrive("areaunlockview");
    tour.Wait(1);
    auto list = HomePage().Find("areaunlockview/Scenes")->Get<engine::ListView>();
    for (int scene : scenes)
        (void)Touch::Tap(&list->Row(scene)->ThisNode());
    tour.Arrive("unlockpan");
    tour.Wait(0.5);
}

// Finger 1 carries the area from Studio while finger 2 taps the button. Once both are lifted, the
// area must still be on trial and stand exactly where it began.
static void TapWhileCarrying(Tour& tour, const char* button) {
    Touch::Down(Seen(Studio), 1);
    for (int i = 1; i <= 5; ++i) {
        // Goes up to 5/15, a third of the way: z runs from 9 down to 3, so the finger lets go well
        // before Terrace.
        Touch::Move(Seen(engine::Mix(Studio, Terrace, float(i) / 15)), 1);
        tour.Wait(0.05);
    }
    // The second finger needs the button's own pixel, as Touch::Tap isn't given a finger here. It
    // is down and up again while the first is still held.
    Touch::Down(engine::Canvas::ToPixel(*HomePage().Find(button), {}), 2);
    Touch::Up(2);
    tour.Wait(0.05);
    Touch::Up(1);
    tour.Wait(0.5);
    tour.Expect(Home()->EditedNode() && Home()->EditedNode()->Position() == Studio,
                "the area isn't back in its place");
}

// Agrees twice in a row. The second tap may find the question gone, so its result doesn't matter;
// that it doesn't pay again is seen from the purse in BuyAreas.
static void Unlock(Tour& tour) {
    TapInHome(tour, "unlockpan/Unlock");
    auto sure = Node::FindInWorld("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Expect(Touch::Tap(sure).has_value(), "it isn't asked for its price");
    (void)Touch::Tap(sure); // once is enough
}

// Expects a home with four areas and both places on the ground free. It buys those two, tries a
// third upstairs that gets opened elsewhere, and ends inside the home again.
static void BuyAreas(Tour& tour) {
    const int purse = Diamonds();
    TapInHome(tour, "Views/Above");
    tour.Wait(1);
    Put(tour, Studio, {0, 1});
    // Four areas and the one on trial make 5; had both taps counted, there would be 6.
    tour.Expect(Home()->areabuilddic().size() == 5, "more than one area stands there");
    // The back key must end the trial and give the place free again, as the next Put uses the same
    // one.
    PressBack(tour);
    tour.Expect(!Home()->editorareadata && !FreePlaces().empty(), "there is no other place");

    Put(tour, Studio, {0});
    tour.Picture("area");
    auto turn = HomePage().Find("unlockpan/Turn");
    (void)Touch::Tap(turn);
    // The second tap comes while the first turn is still under way, and must not add another.
    tour.Wait(0.05);
    (void)Touch::Tap(turn);
    tour.Wait(0.5);
    // Brings the angle between -180 and 180, so that 270 and -90 count as the same: 270 becomes
    // -90, and -90 + 90 is 0. Two turns would give 180 or -180 and fail.
    float angle = std::remainder(Home()->EditedNode()->LocalAngles().y, 360.f);
    tour.Expect(std::abs(angle + 90) < 0.01f, "it isn't turned once");
    TapWhileCarrying(tour, "unlockpan/Turn");
    TapWhileCarrying(tour, "unlockpan/Unlock");

    MakeTrouble("family/familyAreaOpen", "lose=1&times=1");
    Unlock(tour);
    // Long enough for the request to be on its way, and short enough that Cancel below comes
    // before its outcome is known.
    Live(tour, 0.7);
    (void)Touch::Tap(HomePage().Find("unlockpan/Cancel")); // while it isn't known
    Live(tour, 4);
    tour.Picture("answer-lost");
    // Cancel must not undo what was paid for: the trial is over because the area was bought.
    tour.Expect(!Home()->editorareadata, "it is paid, but not there");
    Put(tour, Terrace, {0});
    Unlock(tour);
    Live(tour, 2);
    tour.Picture("no-place-left");
    tour.Expect(FreePlaces().empty(), "a place is left");
    // 70 is the price of both areas together. Had the lost answer led to a second payment, more
    // would be gone.
    tour.Expect(Diamonds() == purse - 70, "each isn't paid once");

    TapInHome(tour, "floorswitch/rightswitchbtn");
    // The list was empty on the ground floor a moment ago; after the switch it offers places of
    // the floor above, so it is read again here.
    Put(tour, FreePlaces().front().place, {0});
    tour.Picture("upstairs");
    // Opens the very area that is on trial, past the page: both answers are ignored, so the page
    // still offers it for sale.
    SharedCall::Ask("family/familyAreaOpen", // on another phone
                    {{"area_id", Home()->editorareadata->area_id},
                     {"scene_id", Home()->editorscenedata->scene_id},
                     {"scene_rotate", "0"}},
                    &SharedCall::Ignore, &SharedCall::Ignore);
    Live(tour, 1);
    // Read after that request has had its second, so that what it cost isn't blamed on Unlock.
    const int left = Diamonds();
    Unlock(tour);
    Live(tour, 1);
    tour.Picture("opened-elsewhere");
    tour.Expect(!Home()->editorareadata && Diamonds() == left, "it is still for sale");
    TapInHome(tour, "backbtn");
    // Four areas and the two bought here make 6. The one opened elsewhere shows up when the home
    // is opened again, and then 7 are expected.
    tour.Expect(Home()->areabuilddic().size() == 6, "what isn't bought stays");
}

// -- A wall ------------------------------------------------------------------------------------------------------------

static std::string ColourOf(const std::string& guid) {
    auto wall = SceneElement::Find(guid);
    // Without a wall or a renderer the answer is "gone", a word no colour turns into.
    auto renderer = wall ? wall->ThisNode().GetBelow<engine::Renderer>() : nullptr;
    if (!renderer)
        return "gone";
    // Takes the first material's colour without its alpha, as text, so that it can be kept and
    // compared after the home was closed.
    Colour colour = renderer->Materials().front()->GetColour("_BaseColor");
    return ToText(Vector3(colour.r, colour.g, colour.b));
}

// Gives back the wall's guid and not the wall: the object belongs to this visit, while the guid
// finds the same wall after reopening and in the visitors' room.
static std::string ColourWall(Tour& tour) {
    Ref<BuildObject> wall;
    for (const auto& sign : Node::FindBehaviours<BuildTextureBar>())
        if (!wall && sign->m_mbuild && sign->m_mbuild->mbuildata->elementData->iswall() &&
            Touch::Tap(&sign->ThisNode()))
            wall = sign->m_mbuild;
    tour.Expect(bool(wall), "no wall can be covered");
    tour.Wait(1);
    // The colour from before has to be read now, ahead of the taps that change it.
    std::string guid = wall->mbuildata->elementbuilddata->guid, before = ColourOf(guid);
    for (const char* part : {"Colours", "Saturation"}) {
        (void)Touch::Tap(HomePage().Find("Tools/scenetextureview")->FindDeep(part));
        tour.Wait(0.5);
    }
    tour.Picture("coloured");
    tour.Expect(ColourOf(guid) != before, "the wall has no colour");
    TapInHome(tour, "Tools/scenetextureview/Top/Close");
    return guid;
}

// -- Saving --------------------------------------------------------------------------------------------------------------

void TourHomeTroubles(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    BuyAreas(tour);
    // The second variable may use the first, as they are set from left to right.
    const std::string wall = ColourWall(tour), colour = ColourOf(wall);
    MakeTrouble("scene/sceneMineSave", "lose=1&times=1");
    SaveHome(tour);
    Live(tour, 4);
    // Without an answer the home can't know that it was kept, so it must go on counting as unsaved
    // and let itself be saved again.
    tour.Expect(!SceneHomeManager::Instance()->IsSaved(), "a lost answer counts as saved");
    MakeTrouble("scene/sceneMineSave", "delay=3&times=1");
    SaveHome(tour);
    // Pressed while the answer is still held back. The home must stay open and finish its save;
    // the 4 real seconds after it outlast the delay of 3.
    PressBack(tour);
    Live(tour, 4);
    tour.Expect(SceneHomeManager::Instance() && SceneHomeManager::Instance()->IsSaved(),
                "the back key ends a save");
    // With everything saved the same key now leads out, without a question.
    PressBack(tour);
    tour.Arrive("UIHome11");
    tour.Wait(1);

    OpenHome(tour);
    tour.Expect(Home()->areabuilddic().size() == 7, "not all areas are there again");
    tour.Expect(ColourOf(wall) == colour, "the wall has lost its colour");
    LeaveHome(tour);
    // The same user comes into the home as a room, the way visitors do, so the colour is read from
    // what they are shown.
    EnterRoom(tour, "home-" + OwnId());
    tour.Wait(1);
    tour.Picture("for-visitors");
    tour.Expect(ColourOf(wall) == colour, "visitors see another colour");
    LeaveRoom(tour);
}

// Its picture is still on the way then.
void TourHomeLeftWhileSaving(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    const std::string wall = ColourWall(tour), colour = ColourOf(wall);
    // Holds the picture's upload back, so that it is still under way when the home closes, and
    // again further down when the scene does.
    MakeTrouble("upload/uploadScene", "delay=2&times=1");
    TapInHome(tour, "topmenu/savebtn");
    (void)Touch::Tap(HomePage().Find("savescene/Box/Buttons/Yes"));
    // Just a moment for the save to begin; a longer wait would let it finish and prove nothing.
    tour.Wait(0.02);
    SceneHomeForm::Instance()->StartCloseView();
    tour.Arrive("UIHome11");
    // Real time for the delayed upload to end before the home is opened again.
    Live(tour, 4);
    OpenHome(tour);
    tour.Picture("kept");
    tour.Expect(ColourOf(wall) == colour, "what was saved is lost");
    LeaveHome(tour);
    BuyScene(tour, "rooftop");
    PlaceThing(tour, "sofa");
    // Both are noted before the form closes: the id to ask the server with, the guid to look for
    // in its answer.
    const std::string id = BuildingManager::Current()->sceneid, sofa = ChosenThing()->guid;
    MakeTrouble("upload/uploadScene", "delay=2&times=1");
    StartSaving(tour);
    DecorationForm::Instance()->ClickStartCloseForm({});
    tour.Arrive("UgcCreateView");
    Live(tour, 4);
    // The mask over the page has to go even though the form that began the save is closed.
    tour.Expect(!Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"), "it waits for ever");
    std::string things;
    // Asks the server itself and doesn't reopen the scene, so nothing kept on the device can pass
    // for saved. The answer is written into `things`, which has to live until the wait below is
    // over.
    DecorationManager::GetScene(
        id, [&](const Json& reply) { things = reply["scene"]["scene_data"].Write(); });
    tour.Until([&] { return !things.empty(); }, "the server has no such scene");
    tour.Expect(things.contains(sofa), "the sofa isn't saved");
}
