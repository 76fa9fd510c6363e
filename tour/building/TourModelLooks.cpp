// The tour through what the model builder has for a chosen model: ready-made things, copies, colours and surfaces.
#include "editor/modelbuilder/RTCElementSegment.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "tour/TourSignIn.h"
#include "tour/building/ModelBuilder.h"
#include "ugc/create/UGCPropView.h"
#include "ui/attributes/Rows.h"
#include "util/GameTool.h"

using engine::Editor, engine::MeshRenderer, ModelBuilder::Tap;

// Puts a table and a rocket into an empty builder, then changes a ball's colour and surface, makes
// the rocket see-through, and opens two ready-made models. Changes are checked by counting
// renderers below Model_Parent, by reading the active model's base colour, or by pictures. The
// parts build on each other: the rocket from Things is what SeeThrough looks for, and Surface
// opens the tab whose rows SeeThrough uses. Steps back keep the count and the surface known in
// between.
static const std::string Bars = "Panels/", Card = Bars + "ApplyPlaneView/",
                         Foot = Bars + "FooterTool/Foot/";

// Counts renderers, not models, so the exact numbers in Things hold because the table and the
// rocket have one each.
static int Count() {
    return int(Node::FindInWorld("Model_Parent")->GetAllBelow<MeshRenderer>().size());
}
// Needs a chosen model: the active one is used without a check. The colour is returned as a copy,
// so an earlier one can be compared with a later one.
static Colour ColourNow() {
    return Editor::Inst()->Active()->Get<MeshRenderer>()->GetMaterial()->GetColour("_BaseColor");
}

static void Things(Tour& tour) {
    Tap(tour, Bars + "modelView/Kind");
    tour.Picture("things");
    for (int thing : {2, 3}) { // a table and a rocket
        auto things = Node::FindInWorld("RTCEditor/UI/Panels/modelView/Things/Viewport/Content");
        // Noted before the tap, since the thing comes some time after it. Waiting for a larger
        // count, and not for a fixed one, serves both rounds.
        const int before = Count();
        tour.Tap(things->Child(thing));
        tour.Until([=] { return Count() > before; }, "the thing doesn't come");
        tour.Wait(0.5);
    }
    tour.Picture("a-rocket-on-a-table");
    Tap(tour, Foot + "m_copyButton");
    // Table, rocket and the copy of the rocket make 3. Deleting takes the copy, which is the
    // chosen one, so 2 are left and nothing is chosen.
    tour.Expect(Count() == 3, "there is no copy");
    Tap(tour, Foot + "m_deleteButton");
    tour.Expect(Count() == 2 && !Editor::Inst()->Active(), "the copy stays");
    tour.Picture("deleted");
    // Steps go back in reverse order: the first undoes the deletion and gives 3 again, the second
    // undoes the copying and gives 2.
    Tap(tour, Bars + "HeadViewTool/Undo");
    tour.Expect(Count() == 3, "it doesn't come back");
    Tap(tour, Bars + "HeadViewTool/Undo");
    tour.Expect(Count() == 2, "the copying isn't undone");
    // Switches the list back from things to shapes, where Colours looks for the ball.
    Tap(tour, Bars + "modelView/Kind");
}

static void Colours(Tour& tour) {
    Tap(tour, Bars + "modelView/Shapes/Viewport/Content/Ball");
    const Colour before = ColourNow();
    Tap(tour, Card + "Base/Colours/More");
    tour.Picture("all-colours");
    Tap(tour, Card + "Picker/Hue");
    tour.Picture("another");
    tour.Expect(ColourNow() != before, "the ball keeps its colour");
    Tap(tour, Card + "Picker/Chosen/m_16system_Input");
    // With all of the old text selected, what is typed replaces it instead of being added to it.
    Node::FindInWorld("m_16system_Input")->Get<engine::InputField>()->SelectAll();
    tour.Type("40E0D0");
    Tap(tour, Card + "Picker/Chosen/Done");
    // Compares the beginning alone, because the text may go on after the six digits of the colour,
    // with how opaque it is.
    tour.Expect(ColourNow().ToHex().starts_with("40E0D0"), "it is " + ColourNow().ToHex());
    tour.Expect(!Node::FindInWorld("RTCEditor/UI/Panels/ApplyPlaneView/Picker"), "they stay open");
}

// Finds a row by the name it shows, scrolls it into view, since a row outside the list's window
// can't be tapped, and taps its switch. A name that no row bears fails the tour.
static void SwitchOn(Tour& tour, const std::string& name) {
    for (const auto& row : Node::FindBehaviours<ToggleAttr>()) {
        Node& node = row->ThisNode();
        if (node.FindDeep("nameText")->Get<engine::Label>()->Text() != name)
            continue;
        node.GetAbove<engine::ScrollView>()->ScrollTo(node);
        tour.Tap(node.FindDeep("tgl"));
        return tour.Wait(0.5);
    }
    tour.Miss("there is no " + name);
}

static void Surface(Tour& tour) {
    Tap(tour, Card + "Tabs/m_advanceToogle");
    const std::string rows = Card + "Surface/List/Viewport/Content";
    auto shade = Node::FindInWorld("RTCEditor/UI/" + rows)->GetBelow<EnumAttr>();
    // The first tap opens the list and the second picks from it. The entry is looked up after the
    // first tap because it may not be there while the list is closed.
    for (const char* part : {"dropDown", "Two tones"}) {
        tour.Tap(shade->ThisNode().FindDeep(part));
        tour.Wait(0.5);
    }
    tour.Picture("two-tones");
    for (const char* name : {"Shine", "Outline"})
        SwitchOn(tour, name);
    tour.Picture("outlined");
    // One step back for the shade, one for "Shine" and one for "Outline", so the ball ends as it
    // was before.
    for (int i = 0; i < 3; ++i)
        Tap(tour, Bars + "HeadViewTool/Undo");
    tour.Picture("plain-again");
}

// The rocket, whose parts have colours of their own.
static void SeeThrough(Tour& tour) {
    // Gathers the different base colours of all the model's materials. Six digits are kept, which
    // leaves out the opacity: that is what see-through changes, and it must not count as another
    // colour.
    auto colours = [] {
        std::set<std::string> all;
        for (const auto& surface : Editor::Inst()->Active()->Get<MeshRenderer>()->Materials())
            all.insert(surface->GetColour("_BaseColor").ToHex().substr(0, 6));
        return all;
    };
    const auto& models = Node::FindInWorld("Model_Parent")->Children();
    // The things stand in the order they were added, the table at 0 and the rocket at 1. A tap at
    // its centre chooses it in place of the ball.
    ModelBuilder::TapAt(tour, models[1]->Get<MeshRenderer>()->Bounds().Centre());
    tour.Wait(0.5);
    const auto before = colours();
    // With a single colour the last check would prove little, as it is there to show that the
    // parts don't all take the same one.
    tour.Expect(before.size() > 1, "the rocket has one colour");
    SwitchOn(tour, "See-through");
    // The slider for see-through is taken to be the last range row, so this depends on the order
    // of the rows. It is looked up after the switch is on.
    auto clear = Node::FindBehaviours<RangeFloatAttr>().back();
    clear->ThisNode().GetAbove<engine::ScrollView>()->ScrollTo(clear->ThisNode());
    tour.Tap(clear->ThisNode().FindDeep("slider"));
    tour.Picture("see-through");
    tour.Expect(colours() == before, "it has lost its colours");
}

// Leaves without saving, and returns once the hub is there and the loading view gone, so that
// Others can open the next model at once.
static void Leave(Tour& tour) {
    Tap(tour, Bars + "HeadViewTool/Back");
    Tap(tour, "LeaveQuestion/Box/Buttons/Leave");
    tour.Arrive("UgcCreateView", 30);
    tour.Vanish("LoadView");
    tour.Wait(1);
}

// Everybody can change those, and go on with some drafts.
static void Others(Tour& tour) {
    for (const char* id : {"armchair", "m3"}) {
        // Built by hand with little more than an id and the official mark, then handed to the same
        // method that opens a model from the props.
        auto model = Create<RTCElementSegment>();
        model->element_id = id;
        model->isofficial = true;
        UGCPropView::OnClickBack(model);
        tour.Arrive("RTCEditor", 30);
        tour.Vanish("LoadView");
        // The builder can be there before the model is, so an empty one isn't yet a failure.
        tour.Until([] { return Count() > 0; }, "there is nothing");
        tour.Picture(id);
        Leave(tour);
    }
}

void TourModelLooks(Tour& tour) {
    SignInAsJuno(tour);
    // Set before the builder opens; otherwise the guide could lie over the panels that are tapped
    // next.
    GameTool::SetInt("Carousel", 1); // she knows the guide
    ModelBuilder::Open(tour);
    Things(tour);
    Colours(tour);
    Surface(tour);
    SeeThrough(tour);
    Leave(tour);
    Others(tour);
}
