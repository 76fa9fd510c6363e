// The tour through the scene editor: a copy of a scene is furnished, looked at from all sides, and saved, past a server
// that refuses; nothing of it is lost.
#include "building/BuildObject.h"
#include "building/EditorBuildManager.h"
#include "editor/DecorationManager.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "social/centre/sections/OwnScenes.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/hub/BuyScene.h"

#include <algorithm>

using engine::Touch;

// Furnishes a copy of a scene by finger and by toolbar, leaves it past a refused save, opens it
// again, fills it up and leaves without saving. The order matters: TourScene counts the things
// before leaving, adds one that nobody knows to the server's document while the editor is closed,
// and compares both after opening and saving again. MakeTrouble comes right before the save it is
// meant for, as it holds for one request. Chosen gives the editor's current thing, or null when
// none is chosen, as after a removal.
static Ref<BuildObject> Chosen() { return BuildingManager::Current()->buildmanager->getcurbuild(); }

// A thing that was removed can still be found in the world, marked as taken away, so it is left
// out of the count.
static int CountThings() {
    return int(std::ranges::count_if(Node::FindBehaviours<BuildObject>(),
                                     [](const auto& build) { return !build->isTakenAway; }));
}

// -- With a finger -----------------------------------------------------------------------------------------------------

static constexpr Vector2 left{950, 620}, right{1650, 620}; // in pixels, from below

// Goes in ten steps with a short wait after each, so that the drag is seen as a movement and not
// as a jump. From x 950 to 1650 the finger is at 1020, 1090 and so on up to 1650. It starts one
// step in, because the finger is already at the beginning.
static void Move(Tour& tour, Vector2 from, Vector2 to) {
    for (int step = 1; step <= 10; ++step) {
        Touch::Move(from + (to - from) * (float(step) / 10));
        tour.Wait(0.03);
    }
}

// Up out of the catalogue and to there, and not let go yet.
static void Carry(Tour& tour, int row, Vector2 to) {
    auto things = Node::FindInWorld("mrect")->Get<engine::ListView>()->Rows();
    Node& thing = things.at(std::size_t(row))->ThisNode();
    Vector2 from = engine::Canvas::ToPixel(thing, thing.Rectangle().Area().Centre());
    // Pixels count from below, so adding 300 goes up.
    Vector2 above = from + Vector2{0, 300};
    // The finger stays down when Carry returns; a Drop has to follow before anything else is
    // tapped.
    Touch::Down(from);
    Move(tour, from, above);
    Move(tour, above, to);
}

static void Drop(Tour& tour) {
    Touch::Up();
    tour.Wait(0.5);
}

// -- Furnishing it -----------------------------------------------------------------------------------------------------

static void Furnish(Tour& tour) {
    int before = CountThings();
    tour.Tap("Chip1"); // living room
    tour.Picture("catalogue");
    Carry(tour, 1, left);
    tour.Picture("carried");
    Drop(tour);
    tour.Picture("a-sofa");
    auto first = Chosen();
    tour.Expect(bool(first), "what was put there isn't chosen");
    tour.Tap("Chip1"); // sofas
    tour.Wait(0.5);
    // At x 1010 it is only 60 pixels from where the first sofa was dropped, so the two stand in
    // each other. The next movement takes it away to the right before it is let go.
    Carry(tour, 0, left + Vector2{60, 0});
    tour.Picture("in-another");
    Move(tour, left, right);
    tour.Picture("beside-it");
    Drop(tour);
    tour.Picture("two-sofas");
    tour.Expect(CountThings() == before + 2, "two were put there");
}

// Works on the sofa that Furnish left chosen. With 12 things at first, the count goes to 13 with
// the copy, to 12 when it is removed, back to 13 when the removal is undone, and to 12 when the
// copying is undone too.
static void CopyAndDelete(Tour& tour) {
    int before = CountThings();
    TapInEditor(tour, "viewpan/Tools/barswitch/Copy");
    tour.Picture("copy");
    tour.Expect(CountThings() == before + 1, "there is no copy");
    TapInEditor(tour, "viewpan/Tools/barswitch/Remove");
    tour.Picture("deleted");
    tour.Expect(CountThings() == before && !Chosen(), "the copy stays");
    TapInEditor(tour, "viewpan/topmenu/leftunblebtn");
    tour.Expect(CountThings() == before + 1, "it doesn't come back");
    TapInEditor(tour, "viewpan/topmenu/leftunblebtn");
    tour.Expect(CountThings() == before, "the copying isn't undone");
    tour.Picture("undone");
}

static void LookAround(Tour& tour) {
    for (const char* view : {"Above", "Walk", "Around"}) {
        TapInEditor(tour, std::string("viewpan/Views/") + view);
        tour.Wait(1.5);
        tour.Picture(view);
    }
    TapInEditor(tour, "viewpan/topmenu/Lights");
    TapInEditor(tour, "viewpan/topmenu/Lights/Choices/Night");
    tour.Picture("at-night");
    // The scene's own light is put back before the choices are closed, so the night is only for
    // the picture.
    TapInEditor(tour, "viewpan/topmenu/Lights/Choices/Own");
    TapInEditor(tour, "viewpan/topmenu/Lights");
}

// -- Saving it ---------------------------------------------------------------------------------------------------------

static void AwaitSaved(Tour& tour) {
    tour.Vanish("savepan", 40);
    tour.Wait(0.4);
}

static void LeaveWithoutServer(Tour& tour) {
    MakeTrouble("scene/sceneMineSave", "refuse=7&times=1");
    TapInEditor(tour, "viewpan/topmenu/Back");
    tour.Picture("save-it");
    TapInEditor(tour, "savescene/Box/Buttons/Yes");
    AwaitSaved(tour);
    tour.Picture("not-saved");
    // After a refusal the editor must stay open with everything in it. The second yes then gets
    // through, because the refusal is used up.
    tour.Expect(bool(Node::FindInWorld("DecorationView")), "the work is gone");
    TapInEditor(tour, "viewpan/topmenu/Back");
    tour.Picture("asks-again");
    TapInEditor(tour, "savescene/Box/Buttons/Yes");
    tour.Arrive("UgcCreateView");
    tour.Picture("hub");
}

// -- Again ---------------------------------------------------------------------------------------------------------------

static void Open(Tour& tour, const Shared<SceneListData>& scene) {
    OwnScenes::Edit(scene, OwnScenes::From::CreateHub);
    tour.Arrive("DecorationView");
    tour.Vanish("LoadView");
}

static Json DocumentOf(Tour& tour, const std::string& id) {
    // Null stands for "no answer yet". A reply without a scene leaves it null as well and so ends
    // in the message.
    Json document;
    DecorationManager::GetScene(id, [&](const Json& reply) { document = reply["scene"]; });
    tour.Until([&] { return !document.IsNull(); }, "the server has no such scene");
    return document["scene_data"];
}
static Json ThingsOf(Tour& tour, const std::string& id) { return DocumentOf(tour, id)["mbuilds"]; }

static void AddWhatNobodyKnows(Tour& tour, const std::string& id) {
    // The list of things lies inside another list: [[a, b]] has to become [[a, b, new]]. So the
    // inner list is taken out, added to and wrapped again.
    Json document = DocumentOf(tour, id), things = document["mbuilds"][0];
    things.Append(Json::Object({{"id", "not-there-yet"}, {"guid", "1"}, {"pos", "1,0,1"}}));
    document.Set("mbuilds", Json::Array({things}));
    bool isSaved = false;
    // Saves directly, past the editor, with the other ids as they were. A failure is ignored here
    // and shows as the wait running out.
    SharedCall::Ask(PROTOCOLS::sceneMineSave,
                    {{"scene_id", id},
                     {"scene_data", document.Write()},
                     {"element_ids", document["ids"].AsText()}},
                    Callback<Json>([&](const Json&) { isSaved = true; }), &SharedCall::Ignore);
    tour.Until([&] { return isSaved; }, "the server doesn't save it");
}

// Until phones couldn't show more.
static void FillIt(Tour& tour) {
    tour.Tap("Chip1");
    tour.Wait(1);
    auto sofa = Node::FindInWorld("mrect")->Get<engine::ListView>()->Row(3);
    // The limit of 100 ends the loop even if the scene never gets full; the check further down
    // then fails.
    for (int i = 0; i < 100 && !BuildingManager::Current()->editorfh; ++i) {
        tour.Expect(Touch::Tap(&sofa->ThisNode()).has_value(), "the sofa can't be tapped");
        tour.Wait(0.6); // two quick taps would be a double tap
    }
    // Counted when it is full, so that one more tap can be shown to add nothing. Undoing the last
    // sofa must then make room again.
    int things = CountThings();
    tour.Expect(Touch::Tap(&sofa->ThisNode()).has_value(), "the sofa can't be tapped");
    tour.Picture("full");
    tour.Expect(BuildingManager::Current()->editorfh && CountThings() == things, "it takes more");
    TapInEditor(tour, "viewpan/topmenu/leftunblebtn");
    tour.Expect(!BuildingManager::Current()->editorfh, "what was undone takes up room");
}

// The sofas from FillIt are still unsaved here. One save is refused and the question is answered
// with no, so none of them may reach the server; TourScene compares the document afterwards.
static void LeaveUnsaved(Tour& tour) {
    MakeTrouble("scene/sceneMineSave", "refuse=7&times=1");
    StartSaving(tour);
    AwaitSaved(tour);
    tour.Picture("refused");
    TapInEditor(tour, "viewpan/topmenu/Back");
    TapInEditor(tour, "savescene/Box/Buttons/No");
    tour.Arrive("UgcCreateView");
}

void TourScene(Tour& tour) {
    SignInAsJuno(tour);
    BuyScene(tour, "rooftop");
    Furnish(tour);
    CopyAndDelete(tour);
    LookAround(tour);
    auto scene = Create<SceneListData>();
    // Taken while the editor is open, since the scene is opened again by it later.
    scene->scene_id = DecorationManager::Instance()->sceneid;
    int things = CountThings();
    LeaveWithoutServer(tour);
    AddWhatNobodyKnows(tour, scene->scene_id);
    Open(tour, scene);
    StartSaving(tour); // not all of it is there yet
    AwaitSaved(tour);
    tour.Picture("saved");
    const std::string saved = ThingsOf(tour, scene->scene_id).Write();
    tour.Expect(saved.contains("not-there-yet"), "what wasn't there is lost");
    // The unknown thing is kept in the document but isn't expected to stand in the scene, so the
    // count must equal that before leaving.
    tour.Expect(CountThings() == things, "something was lost");
    FillIt(tour);
    LeaveUnsaved(tour);
    // Compared as text, so even a small change to the things would show.
    tour.Expect(ThingsOf(tour, scene->scene_id).Write() == saved, "it was saved without a yes");
    GoTo(tour, "greenhouse"); // while one builds, nobody stands there
    tour.Expect(OwnPlayer() && OwnPlayer()->ThisNode().IsActive(), "the avatar stays hidden");
}
