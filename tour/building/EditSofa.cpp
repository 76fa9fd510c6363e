/*
 * Walks through the pages of the scene editor as a user would: it finds nodes by path, taps them,
 * waits for the page to settle and checks what the scene holds afterwards. Poses, effects and
 * songs go to the thing that is chosen, so PlaceThing, which leaves one chosen, has to come before
 * them. AddAbility brings the panel that the next step taps in, and Choose picks from the library
 * which that tap opens. FindPublished stands apart and asks the server for a room.
 */
#include "tour/building/EditSofa.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "components/framework/SceneElement.h"
#include "components/seats/SingPersonActionSaveData.h"
#include "editor/components/libraries/DecUniversalScrollView.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Particles.h"
#include "engine/input/Touch.h"
#include "net/http/SharedCall.h"
#include "tour/hub/BuyScene.h"
#include "ui/attributes/Rows.h"

void Tap(Tour& tour, const Ref<Node>& node, const char* what) {
    tour.Expect(bool(node), what);
    tour.Tap(node);
    tour.Wait(0.6);
}

Ref<Node> Editor(const char* view, const char* path) {
    auto page = Node::FindInWorld(Format("UGUI/UGUIRoot/{0}/{0}", view));
    return page ? page->Find(path) : nullptr;
}
Ref<Node> Components(const char* path) { return Editor("DECAddComponentView", path); }

void PlaceThing(Tour& tour, const char* thing) {
    auto goods = Editor("DecorationView", "viewpan/Goods");
    // Calls the field's submit handler directly instead of typing; row 0, the first hit, is tapped
    // afterwards.
    goods->FindDeep("Search")->Get<engine::InputField>()->submitted(thing);
    tour.Wait(1.5);
    Tap(tour, &goods->GetBelow<engine::ListView>()->Row(0)->ThisNode(), thing);
    tour.Wait(1);
    engine::Touch::Down({1200, 540}); // the thing stands in the middle of the screen
    engine::Touch::Up();
    tour.Wait(0.5);
    tour.Expect(bool(BuildingManager::Current()->buildmanager->getcurbuild()),
                std::string(thing) + " isn't chosen");
}

void BringFog(Tour& tour) {
    TapInEditor(tour, "viewpan/topmenu/Lights");
    TapInEditor(tour, "viewpan/topmenu/Lights/Choices/Weather");
    tour.Arrive("DECRenderSetView");
    tour.Picture("sky-and-light");
    // Points into the page, so it is good until Close is tapped at the end.
    const Node& rows = *Editor("DECRenderSetView", "Panel/List/Viewport/Content");
    Tap(tour, rows.FindDeep("dropDown"), "the looks");
    tour.Picture("looks");
    Tap(tour, rows.FindDeep("Misty morning"), "Misty morning");
    tour.Wait(1);
    tour.Drag("UGUI/UGUIRoot/DECRenderSetView/DECRenderSetView/Panel/List", {0, 420});
    tour.Picture("fog");
    tour.Expect(engine::Environment::Now().fog.on, "there is no fog");
    // The last colour row of the list is taken as the fog's, so this depends on the order of the
    // rows.
    Tap(tour, rows.GetAllBelow<ColorAttr>().back()->ThisNode().FindDeep("image"), "its colour");
    tour.Expect(Editor("DECRenderSetView", "colorPicker")->IsActive(), "no colour can be picked");
    Tap(tour, Editor("DECRenderSetView", "Panel/Top/Close"), "Close");
}

// -- Its panels -----------------------------------------------------------------------------------------------------

Ref<SceneElement> ChosenThing() {
    return BuildingManager::Current()->buildmanager->getcurbuild()->Get<SceneElement>();
}

static Ref<Node> Inside(const char* panel, const char* node) {
    auto there = Components(Format("Panel/List/Viewport/Content/{0}", panel).c_str());
    return there ? there->FindDeep(node) : nullptr;
}
Ref<Node> InLibrary(const char* name, const char* node) {
    auto there = Components("Libraries")->Find(name);
    return there ? there->FindDeep(node) : nullptr;
}

// Scrolls there first.
void TapInPanel(Tour& tour, const char* panel, const char* node) {
    const std::string list = "UGUI/UGUIRoot/DECAddComponentView/DECAddComponentView/Panel/List";
    // Twelve drags of 150 go one way, up to 1800, and the other 24 go back past the start, so a
    // node on either side can come within reach. The node is looked up anew in each round, and the
    // first tap that succeeds ends the search.
    for (int step = 0; step < 36; ++step) {
        if (engine::Touch::Tap(Inside(panel, node)))
            return tour.Wait(0.6);
        tour.Drag(list, {0, step < 12 ? 150.f : -150.f});
        tour.Wait(0.5); // it glides
    }
    tour.Expect(false, Format("{0} of {1} can't be reached", node, panel));
}

// Cells count from 0 in the order in which the offers are found, so GivePose, with 1, takes the
// second.
void Choose(Tour& tour, const char* library, int cell) {
    tour.Until([=] { return bool(InLibrary(library, "Offers")->GetBelow<DecUniversalItem>()); },
               "there is nothing to choose from");
    tour.Wait(1); // for the pictures
    Tap(tour,
        &InLibrary(library, "Offers")
             ->GetAllBelow<DecUniversalItem>()[std::size_t(cell)]
             ->ThisNode(),
        "one of them");
    tour.Picture(library);
}

void GivePose(Tour& tour) {
    tour.Picture("seats");
    TapInPanel(tour, "SingleBinderAcitonComponent", "singAction_But");
    tour.Wait(1);
    tour.Drag("UGUI/UGUIRoot/DECAddComponentView/DECAddComponentView/Libraries/ActionListUI/Kinds",
              {-400, 0});
    tour.Picture("kinds-of-poses");
    Tap(tour, InLibrary("ActionListUI", "20"), "poses for things");
    Choose(tour, "ActionListUI", 1);
    Tap(tour, InLibrary("ActionListUI", "AddAction"), "take it");
    tour.Picture("sits-otherwise");
    TapInPanel(tour, "SingleBinderAcitonComponent", "lefthand_But");
    tour.Picture("holds-on");
    auto seats = ChosenThing()->ComDataTotal;
    // Entries of other kinds are passed over. One node is expected in the saved pose, because one
    // hand was set above.
    for (const auto& one : seats)
        if (auto saved = one.As<ObjComponentConfig::SingPersonActionSaveData>())
            tour.Expect(saved->BinderActionLists.front()->actionDesc == "sitGround" &&
                            saved->BinderActionLists.front()->allNodesData.size() == 1,
                        "the pose isn't written down");
}

void AddAbility(Tour& tour, int kind) {
    TapInPanel(tour, "addComponent", "Add");
    auto list = Components("m_addComponentScrollView")->GetBelow<engine::ListView>();
    list->MoveTo(kind);
    tour.Wait(0.2);
    Tap(tour, list->Row(kind)->ThisNode().Find("Addbutton"), "that kind");
    tour.Wait(0.5);
}

void GiveEffect(Tour& tour) {
    // Row 4 of the list has to be the one that adds EffectComponent, since the next step taps in
    // that panel.
    AddAbility(tour, 4);
    TapInPanel(tour, "EffectComponent", "AddFx");
    Choose(tour, "FXListUI", 0);
    Tap(tour, InLibrary("FXListUI", "AddAction"), "take it");
    tour.Wait(2);
    tour.Picture("sparkles");
    tour.Expect(bool(ChosenThing()->ThisNode().GetBelow<engine::Particles>()),
                "there is no effect");
}

void GiveSongs(Tour& tour) {
    AddAbility(tour, 5);
    tour.Picture("music");
    TapInPanel(tour, "MusicComponent", "AddMusic");
    // The first and the third offer, so two songs are bound and the first has another to move
    // below.
    Choose(tour, "SongListUI", 0);
    Choose(tour, "SongListUI", 2);
    Tap(tour, InLibrary("SongListUI", "List_But_real"), "what it has");
    tour.Picture("songs");
    Tap(tour,
        InLibrary("SongListUI", "Bound")->GetBelow<DecUniversalItem>()->ThisNode().Find("Down"),
        "down");
    tour.Picture("songs-in-order");
    Tap(tour, InLibrary("SongListUI", "CloseButton"), "close");
}

std::string FindPublished(Tour& tour, const std::string& owner, const char* name) {
    // Has three states: no value while no reply has come, an empty text if page 1 has no scene of
    // that name, and otherwise the room. If two scenes share the name, the later one in the list
    // wins.
    std::optional<std::string> room;
    auto take = [&](const Json& reply) {
        room = "";
        for (const Json& scene : reply["scene_list"]["list"].Items())
            if (scene["scene_name"] == name)
                room = scene["room_id"].AsText();
    };
    // Errors are ignored here, so a failed request shows as the wait below running out. The reply
    // writes to `room` through a reference, so the function has to wait for it before it returns.
    SharedCall::Ask("user/userScene", {{"uid", owner}, {"page", 1}}, Callback<Json>(take),
                    &SharedCall::Ignore, Asking::Quiet);
    tour.Until([&] { return bool(room); }, "no answer");
    return *room;
}
