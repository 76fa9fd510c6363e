// The tour through the tools for a chosen thing: the piano in the user's home is moved, turned, scaled, painted, copied
// and taken away.
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/textureitem.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "home/manager/SceneHomeManager.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

#include <algorithm>

// Tries the tools on the piano in the home and then covers a surface of a room. The tools work on
// what is chosen, so the piano has to stay chosen until Copy passes the choice on to the copy;
// Remove then takes away the copy, and nothing is chosen any more. Choose taps where the piano is
// seen, so it has to be in view. FindThing gives the first thing with that id, or null when there
// is none.
static Ref<BuildObject> FindThing(const char* id) {
    auto all = Node::FindBehaviours<BuildObject>();
    auto found = std::ranges::find_if(
        all, [id](const auto& build) { return build->mbuildata->elementData->element_id == id; });
    return found == all.end() ? nullptr : *found;
}

// Takes the centre of the bounds and not the node's own place, which may lie at the edge of the
// thing.
static Vector2 Seen(const Ref<BuildObject>& thing) {
    return Vector2(engine::Camera::Main()->WorldToScreen(thing->GetCenterBound().Centre()));
}

static Ref<BuildObject> Chosen() { return BuildingManager::Current()->buildmanager->getcurbuild(); }

static void Choose(Tour& tour, const Ref<BuildObject>& thing) {
    engine::Touch::Down(Seen(thing));
    engine::Touch::Up();
    tour.Wait(0.5);
    // Whatever lies in front of the thing would get the tap, so the choice is compared with it.
    tour.Expect(Chosen() == thing, "the tap chose something else");
}

static std::string Tool(const char* path) {
    return Format("UGUI/UGUIRoot/SceneHomeView/SceneHomeView/Tools/{0}", path);
}

static void LookAround(Tour& tour) {
    const Node& camera = engine::Camera::Main()->ThisNode();
    Vector3 before = camera.Forward();
    tour.Drag("ViewControl", {300, 0});
    // Both directions have length 1, so a difference of 0.05 is a turn of about three degrees;
    // less than that doesn't count.
    tour.Expect((camera.Forward() - before).Length() > 0.05f, "a finger doesn't turn the camera");
    // The opposite drag turns the view back, so the steps after it start from about the same
    // place.
    tour.Drag("ViewControl", {-300, 0});
    tour.Picture("looked-around");
}

// Turning and scaling go on for as long as the finger is down, so the time decides how far they
// get.
static void HoldFor(Tour& tour, const char* node, double seconds) {
    tour.Hold(Tool(node));
    tour.Wait(seconds);
    tour.Release();
    tour.Wait(0.3);
}

// Goes on from the given index until a tap hits, because an item may be covered or out of view.
// With five items and a start at 2 it tries 2, 3 and 4; if none of them is hit, the index ends at
// 5 and the check fails.
template <class T>
static void TapTheFirst(Tour& tour, std::size_t from = 0) {
    auto all = Node::FindBehaviours<T>();
    while (from < all.size() && !engine::Touch::Tap(&all[from]->ThisNode()))
        ++from;
    tour.Expect(from < all.size(), "none of them can be tapped");
    tour.Wait(1.5);
}

static void CoverARoom(Tour& tour) {
    tour.Drag("ViewControl", {-340, -200}); // until a brush stands where nothing lies over it
    tour.Picture("from-higher-up");
    TapTheFirst<BuildTextureBar>(tour);
    tour.Picture("covers");
    // Starts at the third item, to leave out the first, which is tapped at the end to get the old
    // look back.
    TapTheFirst<textureitem>(tour, 2);
    tour.Picture("covered");
    tour.Tap(Tool("scenetextureview/Choosing/Kinds/Colours"));
    tour.Wait(0.4);
    tour.Drag("Saturation", {60, 80});
    tour.Picture("coloured");
    tour.Tap(Tool("scenetextureview/Choosing/Kinds/Surfaces"));
    tour.Wait(0.4);
    TapTheFirst<textureitem>(tour);
    tour.Tap(Tool("scenetextureview/Top/Close"));
    tour.Picture("as-it-was");
}

void TourTools(Tour& tour) {
    SignInAsJuno(tour);
    SceneHomeManager::GetfamilyData();
    tour.Arrive("SceneHomeView", 30);
    tour.Vanish("LoadView");
    tour.Wait(1);
    LookAround(tour);
    tour.Tap("Around");
    tour.Picture("around");
    auto thing = FindThing("piano");
    Choose(tour, thing);
    tour.Picture("chosen");
    tour.Drag(Tool("Room/baritemprfab/point"), {220, -40});
    tour.Picture("moved");
    tour.Tap(Tool("barswitch/Turn"));
    HoldFor(tour, "Room/barrotitemprfab/Axes/y", 0.2);
    tour.Picture("turned");
    tour.Tap(Tool("barswitch/Size"));
    HoldFor(tour, "Room/barscaleitemprfab/Sizes/up", 0.6);
    tour.Picture("larger");
    tour.Tap(Tool("barswitch/Paint"));
    tour.Wait(1.5);
    tour.Picture("surfaces");
    tour.Tap(Tool("textureview0/Choosing/search"));
    tour.Type("brick");
    // The search begins with Enter, which is sent as a key event because typing alone doesn't
    // submit it.
    engine::Pointers::Handle(
        {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Enter});
    tour.Picture("found");
    tour.Tap(Tool("textureview0/Top/Close"));
    tour.Tap(Tool("barswitch/Abilities"));
    tour.Arrive("DECAddComponentView");
    tour.Picture("abilities");
    auto panel = Node::FindInWorld("UGUI/UGUIRoot/DECAddComponentView/DECAddComponentView/Panel");
    // The piano's centre has to lie left of the panel's left edge: at 900 with the edge at 1300 it
    // passes. It is measured only once the panel has arrived.
    tour.Expect(Seen(thing).x < engine::Canvas::ToPixel(*panel, panel->Rectangle().Area().Low()).x,
                "the panel covers the piano");
    tour.Tap(Tool("barswitch/Paint")); // its panel opens in the same place
    tour.Wait(0.4);
    tour.Expect(!panel->IsActive(), "what it can do lies over the surfaces");
    tour.Tap(Tool("textureview0/Top/Close"));
    tour.Tap(Tool("barswitch/Copy"));
    tour.Wait(0.5);
    // The copy must have become the chosen thing, or Remove would take away the piano itself.
    tour.Expect(Chosen() && Chosen() != thing, "there is no copy");
    tour.Picture("copied");
    tour.Tap(Tool("barswitch/Remove"));
    tour.Wait(0.5);
    tour.Expect(!Chosen(), "what was taken away is still chosen");
    tour.Picture("removed");
    // Undoes the removal, which brings the copy back.
    tour.Tap("leftunblebtn");
    tour.Wait(0.5);
    CoverARoom(tour);
}
