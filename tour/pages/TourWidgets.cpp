// The tour through the test page with every widget.
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ItemStops.h"
#include "engine/controls/Joystick.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "tour/Tour.h"

static const std::string Page = "UGUI/UGUIRoot/widgets/";
static const std::string Content = Page + "Scroll/Viewport/Content/";

template <class T>
static T& Widget(const std::string& path) {
    auto node = Node::FindInWorld(Content + path);
    if (!node || !node->Get<T>())
        throw Error("there is no such widget at " + path);
    return *node->Get<T>();
}

static void TourChoosing(Tour& tour) {
    const std::string page = "UGUI/UGUIRoot/choosing";
    auto top = engine::BuildTemplate("test/choosing", Node::FindInWorld("UGUI/UGUIRoot"));
    tour.Arrive(page);
    tour.Tap(page + "/Pills/Row/Who/Boy");
    tour.Tap(page + "/Pills/Colours/4");
    tour.Drag(page + "/Pages/Views/Scroll", {-500, 0});
    tour.Tap(page + "/Pages/Looks/Viewport/Content/2");
    tour.Wait(0.5);
    tour.Expect(top->Find("Pages/Views/Scroll")->Get<engine::ItemStops>()->Current() == 1,
                "the pages don't go on");
    tour.Expect(top->Find("Pages/Looks")->Get<engine::ItemStops>()->Current() == 1,
                "the row doesn't bring the tapped one to its middle");
    tour.Picture("choosing");
    DestroyNow(top);
}

static void TourInARoom(Tour& tour) {
    const std::string page = "UGUI/UGUIRoot/in-a-room";
    auto top = engine::BuildTemplate("test/in-a-room", Node::FindInWorld("UGUI/UGUIRoot"));
    tour.Arrive(page);
    auto& stick = *top->Find("Walking/Stick")->Get<engine::Joystick>();
    Vector2 thumb = engine::Canvas::ToPixel(*top->Find("Walking/Stick/sensing"), {});
    engine::Touch::Down(thumb);
    engine::Touch::Move(thumb + Vector2{60, 100});
    tour.Expect(stick.Value().y > 0.5f, "the joystick doesn't follow");
    tour.Picture("in-a-room");
    engine::Touch::Up();
    tour.Expect(stick.Value() == Vector2::Zero, "the joystick doesn't come to rest");
    DestroyNow(top);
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
    auto& who = Widget<engine::DropDown>("Inputs/Row/Who");
    tour.Tap(Content + "Inputs/Row/Who/List/Viewport/Content/Friends");
    tour.Expect(!who.IsOpen() && who.Value() == 1, "the drop-down doesn't take the choice");
    tour.Drag(Page + "Scroll", {0, 800});

    tour.Tap(Content + "Choices/Switches/Off");
    tour.Tap(Content + "Choices/Chips/B");
    tour.Expect(Widget<engine::Toggle>("Choices/Switches/Off").IsOn(), "the switch stays off");
    tour.Expect(!Widget<engine::Toggle>("Choices/Chips/A").IsOn(), "two chips are chosen");
    tour.Drag(Content + "Choices/Size", {300, 0});
    tour.Expect(Widget<engine::Slider>("Choices/Size").Value() > 0.7f, "the slider doesn't follow");
    tour.Picture("choices");

    tour.Drag(Page + "Scroll", {0, 1600}); // lets go in motion, so that it runs to the end
    tour.Picture("scrolled");
    tour.Tap(Content + "Nothing/Action");
    tour.Arrive(Page + "Dialog");
    tour.Picture("dialog");
    tour.Tap(Page + "Dialog/Box/Buttons/Keep");
    tour.Arrive(Page + "Toast");
    tour.Picture("toast");
    DestroyNow(Node::FindInWorld(Page.substr(0, Page.size() - 1)));
    TourChoosing(tour);
    TourInARoom(tour);
}
