// The tour through what a thing in a scene can do, and through the look of the whole scene: a sofa is chosen and gets music,
// then fog comes up.
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "components/framework/ComponentData.h"
#include "components/framework/SceneElement.h"
#include "editor/components/ObjAttrView.h"
#include "editor/publish/saveitemview.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/building/EditSofa.h"
#include "tour/hub/BuyScene.h"

#include <algorithm>

// Looks for the key among the component records of whatever is chosen at this moment, not of a
// particular sofa. Something with a SceneElement must be chosen, as neither step is tested for
// null.
static bool Has(const char* kind) {
    auto sofa = BuildingManager::Current()->buildmanager->getcurbuild()->Get<SceneElement>();
    return std::ranges::any_of(sofa->ComDataTotal,
                               [&](const auto& one) { return one->componentkey == kind; });
}

// Tries an ability that the sofa has to refuse before one that it has to take, both in the same
// open panel.
static void GiveMusic(Tour& tour) {
    TapInEditor(tour, "viewpan/Tools/barswitch/Abilities");
    tour.Arrive("DECAddComponentView");
    tour.Picture("what-it-can");
    auto add = Components("Panel/List")->FindDeep("Add");
    // Add may lie outside the visible part of the list, where a tap can't reach it. The short wait
    // lets the list come to rest.
    Components("Panel/List")->Get<engine::ScrollView>()->ScrollTo(*add);
    tour.Wait(0.3);
    Tap(tour, add, "Add");
    tour.Picture("what-there-is");
    auto list = Components("m_addComponentScrollView")->GetBelow<engine::ListView>();
    // Positions in the list of abilities, counted from 0. An ability that is put in above them
    // shifts both numbers.
    constexpr int music = 5, video = 6;
    list->MoveTo(video);
    tour.Wait(0.3);
    Tap(tour, list->Row(video)->ThisNode().Find("Addbutton"), "the video wall");
    tour.Picture("no-screen");
    // The refusal is judged by the sofa's records and not by what the screen says: no
    // VideoBinderSave may have been added.
    tour.Expect(!Has("VideoBinderSave"), "a sofa has become a screen");
    list->MoveTo(music);
    tour.Wait(0.3);
    Tap(tour, list->Row(music)->ThisNode().Find("Addbutton"), "music");
    tour.Expect(Has("MusicBinderSave"), "it has no music");
    tour.Picture("music");
    Tap(tour, Components("Panel/Top/Close"), "Close");
}

// Changes the chosen sofa through its details in three ways, and takes the first of them back by
// undo.
static void TypeItsPlace(Tour& tour) {
    auto sofa = BuildingManager::Current()->buildmanager->getcurbuild();
    TapInEditor(tour, "viewpan/Tools/barswitch/Details");
    auto panel = Node::FindBehaviour<ObjAttrView>();
    tour.Wait(0.5);
    // Serves two comparisons: after typing, x and z must still be these while y is 1.5, and after
    // the undo all three must be back.
    const Vector3 before = sofa->modelpos();
    Tap(tour, panel->ThisNode().FindDeep("posy"), "its height");
    // With the old number selected, 1.5 replaces it instead of being added to its digits.
    panel->ThisNode().FindDeep("posy")->Get<engine::InputField>()->SelectAll();
    tour.Type("1.5");
    // Going to another field takes the focus from posy, so that the typed number counts before the
    // position is read.
    Tap(tour, panel->ThisNode().FindDeep("erotz"), "another field");
    tour.Picture("typed");
    tour.Expect(sofa->modelpos() == Vector3(before.x, 1.5f, before.z), "it went elsewhere");
    TapInEditor(tour, "viewpan/topmenu/leftunblebtn");
    tour.Expect(sofa->modelpos() == before, "it can't be undone");
    auto list = panel->ThisNode().Find("objview/List")->Get<engine::ScrollView>();
    // Each pair is a field and the choice to tap inside it: a colour first, then a material. Both
    // stay on the sofa, so one check after the loop covers the two.
    for (const auto& [part, choice] :
         {std::pair("mcolorinput", "colours/colour"), {"mmaterialinput", "materials/first"}}) {
        const Node& input = *panel->ThisNode().FindDeep(part);
        list->ScrollTo(*input.Find("switch"));
        tour.Wait(0.3);
        Tap(tour, input.Find("switch"), part);
        tour.Wait(0.3);
        Tap(tour, input.Find(choice), choice); // the choices fold out where one sees them
    }
    tour.Picture("coloured-and-covered");
    tour.Expect(sofa->maincolor && !sofa->materialdata().empty(), "it looks as before");
    Tap(tour, panel->ThisNode().Find("objview/Top/Close"), "its end");
}

// Needs a thing that has to be paid for: the bookcase must bring at least one SaveItem into the
// list of costs.
static void SeeCosts(Tour& tour) {
    PlaceThing(tour, "bookcase");
    TapInEditor(tour, "viewpan/Costs");
    tour.Picture("costs");
    tour.Expect(bool(Node::FindBehaviour<SaveItem>()), "the bookcase is free");
    TapInEditor(tour, "costs/Box/Content/Fine");
}

void TourAbilities(Tour& tour) {
    SignInAsJuno(tour);
    BuyScene(tour, "rooftop");
    // GiveMusic and TypeItsPlace work on what is chosen, so they have to follow this at once.
    // SeeCosts places another thing and therefore comes after them.
    PlaceThing(tour, "sofa");
    GiveMusic(tour);
    TypeItsPlace(tour);
    SeeCosts(tour);
    StartSaving(tour);
    // The fog is brought to a scene that counts as saved. Otherwise IsSaved would be false anyway,
    // and the last check would prove nothing about the fog.
    tour.Until([] { return BuildingManager::Current()->IsSaved(); }, "it isn't saved");
    tour.Wait(1);
    BringFog(tour);
    tour.Expect(!BuildingManager::Current()->IsSaved(), "the fog would be lost");
}
