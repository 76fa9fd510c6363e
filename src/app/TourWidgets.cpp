// The tour through the test page with every widget.
#include "app/Tour.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"

static const std::string Page = "UGUI/UGUIRoot/widgets/";
// Made from Page, which has to stay above it: within a file, such constants are set in the order
// they are written.
static const std::string Content = Page + "Scroll/Viewport/Content/";

// Throws instead of returning null, so callers can use the result at once. The reference is good
// only as long as the page exists.
template <class T>
static T& Widget(const std::string& path) {
    auto node = Node::FindInWorld(Content + path);
    if (!node || !node->Get<T>())
        throw Error("there is no such widget at " + path);
    return *node->Get<T>();
}

void TourWidgets(Tour& tour) {
    tour.Arrive("UGUI/UGUIRoot");
    engine::BuildTemplate("test/widgets", Node::FindInWorld("UGUI/UGUIRoot"));
    tour.Arrive(Content + "Buttons");
    tour.Picture("widgets");

    tour.Hold(Content + "Buttons/Main/Rest");
    tour.Picture("pressed");
    tour.Release();

    tour.Tap(Content + "Inputs/Room/Input");
    // Typed in two pieces with a picture between them; the check below proves that the second went
    // on where the first had ended.
    tour.Type("Moon gar");
    tour.Picture("typing");
    tour.Type("den");
    tour.Tap(Content + "Inputs/Row/Password/Input"); // the name turns out to be taken
    tour.Type("secret");
    tour.Expect(Widget<engine::InputField>("Inputs/Room/Input").Text() == "Moon garden",
                "the text doesn't arrive in the input");
    tour.Picture("wrong-name");

    tour.Tap(Content + "Inputs/Row/Who");
    tour.Picture("drop-down");
    // Taken while the list is open, and asked after the tap whether it closed and which entry it
    // took, counted from zero.
    auto& who = Widget<engine::DropDown>("Inputs/Row/Who");
    tour.Tap(Content + "Inputs/Row/Who/List/Friends");
    tour.Expect(!who.IsOpen() && who.Value() == 1, "the drop-down doesn't take the choice");
    // Brings the choices into view, which lie further down.
    tour.Drag(Page + "Scroll", {0, 800});

    tour.Tap(Content + "Choices/Switches/Off");
    tour.Tap(Content + "Choices/Chips/B");
    tour.Expect(Widget<engine::Toggle>("Choices/Switches/Off").IsOn(), "the switch stays off");
    // Nobody tapped A: choosing B has to switch it off.
    tour.Expect(!Widget<engine::Toggle>("Choices/Chips/A").IsOn(), "two chips are chosen");
    tour.Drag(Content + "Choices/Size", {300, 0});
    tour.Expect(Widget<engine::Slider>("Choices/Size").Value() > 0.7f, "the slider doesn't follow");
    tour.Picture("choices");

    tour.Drag(Page + "Scroll", {0, 1600}); // let go in motion, it runs to the end
    tour.Picture("scrolled");
    tour.Tap(Content + "Nothing/Action");
    tour.Arrive(Page + "Dialog");
    tour.Picture("dialog");
    tour.Tap(Page + "Dialog/Box/Buttons/Keep");
    tour.Arrive(Page + "Toast");
    tour.Picture("toast");
    // The page goes away at once, so the next part doesn't find it. Page ends with a slash, which
    // is cut off to get the node's own path.
    DestroyNow(Node::FindInWorld(Page.substr(0, Page.size() - 1)));
}
