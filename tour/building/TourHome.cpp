// The tour through the user's own home: two sofas and a sky come in, a wall is covered anew, a save fails and another one
// doesn't. Then all of it is there again, for the user and for who visits.
#include "building/BuildObject.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/textureitem.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Environment.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "home/page/SceneHomeForm.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

#include <algorithm>

using engine::Environment, engine::Touch;

static void Choose(Tour& tour, const std::string& chip) {
    TapInHome(tour, "Goods/Bar/All/Head/" + chip);
    tour.Wait(1);
}

// Gives null when the list has no such row, so the caller's tap has to cope with that.
static Ref<Node> Offer(int index) {
    auto row = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(index);
    return row ? Ref<Node>(&row->ThisNode()) : nullptr;
}

// Walls between areas are hidden, and not saved.
static int CountThings() {
    return int(std::ranges::count_if(Node::FindBehaviours<BuildObject>(),
                                     [](const auto& build) { return !build->hide(); }));
}

// One sofa comes by a tap and one by dragging it out of the catalogue. Both ways are checked
// together at the end by the count.
static void BringSofas(Tour& tour) {
    int before = CountThings();
    Choose(tour, "Kinds/Viewport/Content/Chip1");
    tour.Picture("catalogue");
    tour.Tap(Offer(2));
    tour.Picture("one-sofa");
    Choose(tour, "Kinds/Viewport/Content/Chip1"); // the catalogue folded up meanwhile
    Vector2 from = engine::Canvas::ToPixel(*Offer(1), {});
    Touch::Down(from);
    // Ten moves with up from 0 to 450, so the finger ends at (225, 450) from the row. The short
    // waits let the drag be handled step by step instead of as one jump.
    for (float up = 0; up < 500; up += 50) {
        Touch::Move(from + Vector2{up / 2, up});
        tour.Wait(0.05);
    }
    Touch::Up();
    tour.Picture("two-sofas");
    tour.Expect(CountThings() == before + 2, "there aren't two more things than before");
}

// The sign of a wall that the avatar stands near.
static Ref<BuildObject> OpenWall(Tour& tour) {
    // Takes the first wall whose sign accepts the tap. Signs of other things are passed over
    // before they are tapped, and one that can't be reached lets the search go on.
    for (const auto& sign : Node::FindBehaviours<BuildTextureBar>())
        if (sign->m_mbuild && sign->m_mbuild->mbuildata->elementData->iswall() &&
            Touch::Tap(&sign->ThisNode())) {
            tour.Wait(2);
            return sign->m_mbuild;
        }
    tour.Expect(false, "no wall can be covered");
    return {};
}

// Takes the material from what would be saved, not from what is drawn, so a new look that never
// reaches the saved data is noticed.
static std::string Look(const Ref<BuildObject>& build) {
    return std::string(build->GetSaveData(false)->material);
}

// The sofa's tools lie over the signs.
static void LetGoOfSofa(Tour& tour) {
    // A fixed point on the screen. It fits the view in which BringSofas leaves the home, so a
    // change to the steps before it or to the size of the screen can make it miss.
    Touch::Down({1684, 835}); // a wall
    Touch::Up();
    tour.Wait(0.5);
}

// Returns the wall's guid and not the wall, because the home is built anew on the next visit and
// the old object is no use there.
static std::string CoverWall(Tour& tour) {
    auto wall = OpenWall(tour);
    tour.Picture("surfaces");
    std::string before = Look(wall);
    auto cells = HomePage().Find("Tools/scenetextureview")->GetAllBelow<textureitem>();
    tour.Expect(cells.size() > 1, "there are no surfaces"); // the first takes them off
    tour.Tap(&cells[1]->ThisNode());
    tour.Wait(1.5);
    tour.Picture("another-wall");
    tour.Expect(Look(wall) != before, "the wall is as it was");
    TapInHome(tour, "Tools/scenetextureview/Top/Close");
    return wall->mbuildata->elementbuilddata->guid;
}

static void LookAtSky(Tour& tour, const char* picture) {
    // The same place and direction each time, so that the pictures of the user's sky and of the
    // visitor's can be compared.
    StandAt({0, 0, -16}, 180); // behind the garden
    tour.Wait(1.5);
    tour.Picture(picture);
}

static void ChangeSky(Tour& tour) {
    // The search is submitted without typing, and the first offer that it finds is taken for the
    // sky.
    auto search = HomePage().FindDeep("Search")->Get<engine::InputField>();
    search->submitted("sunset");
    tour.Wait(1);
    tour.Tap(Offer(0));
    tour.Wait(1);
    LookAtSky(tour, "sky");
}

// Goes through the ways to look at the home before anything is changed. It leaves the home walking
// and in its own light, as the steps after it expect.
static void Views(Tour& tour) {
    for (auto [view, picture] : {std::pair("Around", "around"), {"Above", "above"}}) {
        TapInHome(tour, std::string("Views/") + view);
        tour.Picture(picture);
    }
    TapInHome(tour, "backbtn");
    tour.Picture("walking");
    TapInHome(tour, "topmenu/Lights");
    tour.Picture("lights");
    TapInHome(tour, "topmenu/Lights/Choices/Night");
    tour.Picture("at-night");
    TapInHome(tour, "topmenu/Lights/Choices/Own");
    tour.Picture("own-light");
    // Folds the choices up again, which the first tap on Lights had opened.
    TapInHome(tour, "topmenu/Lights");
}

void TourHome(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    tour.Picture("home");
    Views(tour);
    BringSofas(tour);
    // Counted with both sofas in place. Covering a wall and changing the sky add nothing that
    // counts, so the number holds for every later check.
    int things = CountThings();
    LetGoOfSofa(tour);
    std::string wall = CoverWall(tour);
    ChangeSky(tour);
    const std::string sky = Environment::Now().sky->Name();

    // Refuses one save and no more. The home therefore still has unsaved changes, which is why
    // Back asks its question, and the save behind Yes goes through.
    MakeTrouble("scene/sceneMineSave", "refuse=7&times=1");
    SaveHome(tour);
    tour.Picture("not-saved");
    TapInHome(tour, "topmenu/Back");
    tour.Picture("question");
    TapInHome(tour, "savescene/Box/Buttons/Yes");
    tour.Wait(2);
    tour.Picture("saved");
    tour.Expect(CountThings() == things, "saving changes the home");
    LeaveHome(tour);
    tour.Picture("back");

    // Opened from what was saved, so the checks from here on don't look at objects that merely
    // stayed in memory.
    OpenHome(tour);
    tour.Picture("as-it-was");
    tour.Expect(CountThings() == things, "there is more or less than before");
    tour.Expect(SceneElement::Find(wall) != nullptr, "the wall isn't there");
    LookAtSky(tour, "the-same-sky");
    tour.Expect(Environment::Now().sky->Name() == sky, "the sky isn't the same");
    LeaveHome(tour);
    // Has to come before the next sign-in, since OwnId would then be the visitor's and lead to
    // another home.
    const std::string home = "home-" + OwnId();
    SignInAs(tour, "Milo");
    EnterRoom(tour, home);
    tour.Picture("a-visitor");
    tour.Expect(SceneElement::Find(wall) != nullptr, "visitors don't see the wall");
    LookAtSky(tour, "their-sky");
    tour.Expect(Environment::Now().sky->Name() == sky, "visitors see another sky");
    LeaveRoom(tour);
}
