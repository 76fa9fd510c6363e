// Lines of charts, and colours to choose.
#include "components/lines/Line.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "components/lines/DrawLineComponent.h"
#include "components/lines/UIDrawLine.h"
#include "components/motion/MoxCurveItem.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "tests/ui/UiRoots.h"
#include "ui/widgets/ColourField.h"

#include <limits>

using engine::Touch;
using Lines = World;

TEST_F(Lines, BendBetweenTheirPoints) {
    struct Case {
        Vector3 to;
        float smoothness;
        std::size_t points;
    };
    // One list serves all cases, so each call has to replace what is in it; if it added, the
    // second case would have 11 points and not 5.
    std::vector<Vector3> list;
    for (auto [to, smoothness, points] :
         {Case{{10, 5, 0}, 2, 6}, {{3, 0, 0}, 2, 5}, {{50, 0, 0}, 100, 101}, {{10, 5, 0}, 0, 6}}) {
        UIDrawLine::GetBezierList(list, {}, to, {}, to, smoothness, 2);
        EXPECT_EQ(list.size(), points) << ToText(to);
        EXPECT_EQ(list.front(), Vector3());
        EXPECT_EQ(list.back(), to);
    }
    const Vector3 nowhere{std::numeric_limits<float>::quiet_NaN(), 0, 0};
    // What isn't a number must not lead to an endless or huge list; it gives 5 points, as the
    // short line does.
    UIDrawLine::GetBezierList(list, {}, nowhere, {}, nowhere, 2, 2);
    EXPECT_EQ(list.size(), 5u);
    const Vector3 sp{0, 0, 0}, p1{8, 0, 0}, p2{8, 8, 0}, ep{0, 8, 0};
    // At one half the weights are 1, 3, 3 and 1 eighths: x is (24 + 24) / 8 = 6, and y is (24 + 8)
    // / 8 = 4. Beyond 1 the curve stays at its end.
    EXPECT_EQ(UIDrawLine::GetBezier2(0.5f, sp, p1, p2, ep), Vector3(6, 4, 0));
    EXPECT_EQ(UIDrawLine::GetBezier2(7, sp, p1, p2, ep), ep);
}

// Pages fill their charts before they show them.
TEST_F(Lines, KeepWhatTheyWereGivenWhileHidden) {
    auto node = Create<Node>("chart");
    node->AddRectangle();
    node->SetActive(false);
    auto chart = node->Add<DrawLineComponent>();
    chart->AddPoint({Vector3(0, 0, 0), Vector3(10, 0, 0)});
    node->SetActive(true);
    EXPECT_EQ(chart->GetLine()->dataPoints.size(), 2u);
    chart->SetLineType(LineType::Smooth);
    EXPECT_TRUE(chart->GetLine()->dataPoints.empty()) << "another type is another line";
}

TEST_F(Lines, CarryAThingToTheirEnd) {
    auto boat = Create<Node>("boat");
    auto trip = Create<MoxCurveItem>(boat, Vector3(0, 1, 0));
    const BezierCurve curve({{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}}, 10, 0);
    int arrived = 0;
    auto count = [&](const Any& by) { arrived += by.As<int>(); };
    trip->SetLerp(curve, 0.5f, count, 1);
    // The numbers tell the two calls apart. A sum of 1 means that the first callback came once and
    // the second not at all, though the boat still ends where the second call sends it.
    trip->SetLerp(curve, 1, count, 10); // the second time while it is on its way
    trip->LerpLoop();
    EXPECT_TRUE(trip->running());
    trip->LerpLoop();
    EXPECT_FALSE(trip->running());
    EXPECT_EQ(arrived, 1);
    // The vector given to the trip is added to the point on the curve.
    EXPECT_EQ(boat->Position(), curve.Interp(1) + Vector3(0, 1, 0));
}

// Leaves out the last two digits, the opacity.
static std::string Hex(Colour colour) { return colour.ToHex().substr(0, 6); }

TEST(ColourField, KnowsItsColours) {
    const Colour red{1, 0, 0, 1};
    EXPECT_EQ(Hex(ColourField::Shade(red, 0.5f, 0)), "FF8080");
    // The first number leads from white to the full colour, the second down to black: half of
    // FF8080 is 804040.
    EXPECT_EQ(Hex(ColourField::Shade(red, 0.5f, 0.5f)), "804040");
    EXPECT_EQ(Hex(ColourField::Shade(red, 1, 1)), "000000");
    std::string hues;
    // The hues run backwards from red through blue and green, and both ends are red.
    for (float y : {0.f, 0.25f, 1 / 3.f, 0.5f, 2 / 3.f, 0.75f, 1.f})
        hues += Hex(ColourField::Hue(y)) + " ";
    EXPECT_EQ(hues, "FF0000 8000FF 0000FF 00FFFF 00FF00 80FF00 FF0000 ");
}

class ColourPanel : public UiRoots {};

TEST_F(ColourPanel, TellsTheColourUnderTheFinger) {
    engine::Window::SetSize(2400, 1080);
    auto page = engine::BuildTemplate("UI/DrawPaint/ColorPick", At("UGUI/UGUIRoot"));
    std::string told, now;
    page->Get<MoxColorPick>()->mclickevent.Add([&](Colour colour) { told += Hex(colour) + " "; });
    page->Get<MoxColorPick>()->changed.Add([&](Colour colour) { now = Hex(colour); });
    Run(0.1);
    EXPECT_EQ(Hex(page->Get<MoxColorPick>()->Picked()), "804040");
    auto square = page->Find("Saturation");
    const Vector2 middle = engine::Canvas::ToPixel(*square, {});
    Touch::Down(middle);
    // Far outside the square the finger counts as being in its upper right corner, where the
    // colour is full and undarkened: FF0000.
    Touch::Move(middle + Vector2(900, 900)); // held to its corner
    Touch::Up();
    EXPECT_EQ(told, "804040 FF0000 ");
    Touch::Down(engine::Canvas::ToPixel(*page->Find("Hue"), {}));
    Touch::Up();
    // The middle of the strip is hue 0.5, and the corner chosen before still holds, so the colour
    // is pure cyan. Choosing a hue raises only changed; mclickevent has nothing new to tell.
    EXPECT_EQ(now, "00FFFF");
    EXPECT_EQ(told, "804040 FF0000 ");
}
