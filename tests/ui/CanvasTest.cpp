/*
 * Checks how canvases are measured, stacked, hit and repainted on a pretended screen. The scenes
 * are built from named boxes below one top canvas, and most tests change a property, let a few
 * frames run where layout or drawing must catch up, and compare the result. Stacking is read
 * through the pointer: what is met first lies in front. Drawing is read from counters of shapes
 * drawn or written, which show whether work was done and also whether it was spared.
 */
#include "engine/device/Device.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Picture.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

class CanvasTest : public Screen {
protected:
    // The names of what a pointer meets, front to back, each taken away to find the next.
    static std::string FrontToBack(Vector2 pixel) {
        std::string names;
        std::vector<Ref<Visual>> met;
        // A visual that no longer takes pointers lets the next one come up, so the loop ends when
        // nothing is left at that pixel. What is met needs a Visual, since it is used without a
        // check.
        while (auto node = Pointers::At(pixel)) {
            names += node->Name();
            met.push_back(node->Get<Visual>());
            met.back()->SetTakesPointer(false);
        }
        // All of them took pointers when they were met, so true is what they had before, and the
        // next call finds the scene unchanged.
        for (const auto& visual : met)
            visual->SetTakesPointer(true);
        return names;
    }
    Ref<Node> NewCanvas(const char* name) {
        auto node = Create<Node>(name);
        node->Add<Canvas>();
        return node;
    }
};

TEST_F(CanvasTest, CountsInUnitsOfItsReferenceScreen) {
    struct Case {
        Vector2 reference;
        float match;
        Vector2 size;
    };
    // On a screen of 1080 by 2400, match 0 goes by the width: 1080 / 540 = 2 pixels a unit, so the
    // height is 2400 / 2 = 1200. Match 1 goes by the height: 2400 / 1080 = 2.22, and 1080 / 2.22 =
    // 486. Halfway, the scales 2 and 1 meet at their geometric mean, 1.414, which gives 763.68 by
    // 1697.06.
    const Case cases[] = {
        {{1080, 2400}, 0, {1080, 2400}},
        {{540, 2400}, 0, {540, 1200}},
        {{2400, 1080}, 1, {486, 1080}},
        {{540, 2400}, 0.5f, {763.6753f, 1697.0563f}},
    };
    auto scaler = top->Add<CanvasScaler>();
    auto box = Make("box", top, {0, 0, 100, 100});
    for (const Case& c : cases) {
        scaler->SetReferenceSize(c.reference);
        scaler->SetMatchWidthOrHeight(c.match);
        Vector2 size = top->Rectangle().Size();
        EXPECT_NEAR(size.x, c.size.x, 0.01f);
        EXPECT_NEAR(size.y, c.size.y, 0.01f);
        EXPECT_LT((box->ThisNode().Position() - Vector3::Zero).Length(), 0.01f)
            << "the corner of the canvas is that of the screen";
        // The lower right pixel must come out at the canvas's full width in units, whatever the
        // scale.
        EXPECT_LT((Canvas::ToLocal(box->ThisNode(), {1080, 0}) - Vector2{size.x, 0}).Length(),
                  0.01f);
    }
}

TEST_F(CanvasTest, LiesInLayersOrdersAndTheOrderOfTheTree) {
    auto second = NewCanvas("second");
    auto nested = Create<Node>("nested", top);
    auto canvas = nested->Add<Canvas>();
    Make("a", top, {0, 0, 100, 100});
    Make("b", second, {0, 0, 100, 100});
    // Given from the middle of the screen, this box covers all of it, so c is there to be met at
    // the pixel the test looks at.
    Make("c", nested, {-540, -1200, 1080, 2400});
    Make("d", top, {0, 0, 100, 100});
    EXPECT_EQ(FrontToBack({50, 50}), "bdac") << "an ordinary canvas within another changes nothing";

    // With sorting of its own the nested canvas leaves its place in the tree and comes before d
    // and a, but stays behind the second canvas until its order is raised.
    canvas->SetOverridesSorting(true);
    EXPECT_EQ(FrontToBack({50, 50}), "bcda");
    canvas->SetSortingOrder(80);
    EXPECT_EQ(FrontToBack({50, 50}), "cbda");
    // The layer counts before the order: b comes to the front again although c has order 80.
    second->Get<Canvas>()->SetSortingLayer("UILayerTop");
    EXPECT_EQ(FrontToBack({50, 50}), "bcda");
    // A negative order puts the nested canvas even behind the shapes of the canvas it lies in.
    canvas->SetSortingOrder(-1);
    EXPECT_EQ(FrontToBack({50, 50}), "bdac");
    // A layer that doesn't exist is an error and isn't quietly taken for the default one.
    EXPECT_THROW(canvas->SetSortingLayer("Top"), Error);

    // Within one canvas the later sibling lies in front, so a passes d. c keeps its order of -1
    // and stays last, and b has gone with its canvas.
    top->Find("a")->SetLastSibling();
    second->SetActive(false);
    EXPECT_EQ(FrontToBack({50, 50}), "adc");
    canvas->SetTakesPointers(false);
    EXPECT_EQ(FrontToBack({50, 50}), "ad");
}

TEST_F(CanvasTest, LetsPointersThroughGroupsAndMasks) {
    Make("behind", top, {0, 0, 1080, 2400});
    auto panel = Make("panel", top, {100, 100, 400, 400});
    Ref<Node> node(&panel->ThisNode());
    auto mask = node->Add<Mask>();
    Make("wide", node, {-100, 0, 1000, 100});
    EXPECT_EQ(FrontToBack({150, 150}), "widepanelbehind");
    EXPECT_EQ(FrontToBack({600, 150}), "behind") << "cut off by the mask";
    // A radius of 200 turns the panel of 400 into a circle around (300, 300). The point (110, 110)
    // is about 269 from there, so the child is cut off, while the panel itself is still met: the
    // mask cuts what is below its node.
    mask->SetCornerRadii(200);
    EXPECT_EQ(FrontToBack({110, 110}), "panelbehind") << "outside the round corner";
    // With the mask off the child can be met along its whole width, from 0 to 1000. The panel ends
    // at 500, so it isn't met at 600.
    mask->SetEnabled(false);
    EXPECT_EQ(FrontToBack({600, 150}), "widebehind");

    auto group = node->Add<CanvasGroup>();
    auto outer = top->Add<CanvasGroup>();
    // A group speaks for its own node and all below it. The outer one therefore silences even the
    // box behind, until the inner group ignores its parents and decides for itself again.
    group->SetBlocksPointers(false);
    EXPECT_EQ(FrontToBack({150, 150}), "behind");
    group->SetBlocksPointers(true);
    outer->SetBlocksPointers(false);
    EXPECT_EQ(FrontToBack({150, 150}), "");
    group->SetIgnoresParents(true);
    EXPECT_EQ(FrontToBack({150, 150}), "widepanel");
}

TEST_F(CanvasTest, FadesUnderGroupsAboveWholeCanvases) {
    auto all = Create<Node>("all");
    // The group goes on a node that has no canvas itself, so its alpha has to reach the whole
    // canvas below it.
    top->SetParent(all);
    Make("box", top, {0, 0, 100, 100});
    Run(0.04);
    auto group = all->Add<CanvasGroup>();
    auto shapesWrittenAt = [&](float alpha) {
        group->SetAlpha(alpha);
        Run(0.02);
        // Counts the shapes written for the last picture: none when wholly faded, the one box when
        // the alpha changed, and none when the same alpha is set again.
        return top->Get<Canvas>()->Painter().List().LastDraw().written;
    };
    EXPECT_EQ(shapesWrittenAt(0), 0);
    EXPECT_EQ(shapesWrittenAt(0.5f), 1);
    EXPECT_EQ(shapesWrittenAt(0.5f), 0) << "nothing changed";
}

TEST_F(CanvasTest, TurnsWithTheScreenAndKeepsOffItsBars) {
    // Boxes are placed by shares of the canvas, without an offset, so they follow when the notch
    // or a turn changes its size.
    auto fill = [&](const char* name, Vector2 low, Vector2 high) {
        auto box = Make(name, top, {});
        box->ThisNode().Rectangle().SetAnchors(low, high);
        return box;
    };
    auto page = fill("page", {0, 0}, {1, 1}), bar = fill("bar", {0.5f, 0.9f}, {1, 1});
    auto middle = fill("middle", {0, 0.4f}, {0.5f, 0.6f});
    // The canvas gives up the notch's 120 pixels: 2400 - 120 = 2280. What touches the upper edge
    // is filled 120 further up, while the middle box touches no such edge and keeps its area.
    Device::Pretend().notchTop = 120;
    Run(0.04);
    EXPECT_EQ(top->Rectangle().Size(), (Vector2{1080, 2280}));
    EXPECT_EQ(page->FilledArea(), (Rect{0, 0, 1080, 2400})) << "backgrounds go on below the bars";
    EXPECT_EQ(bar->FilledArea().Top(), bar->Area().Top() + 120);
    EXPECT_EQ(bar->FilledArea(Radii(20, 20, 0, 0)), bar->Area()) << "but not with round corners";
    EXPECT_EQ(middle->FilledArea(), middle->Area());
    bar->ThisNode().Rectangle().SetAnchoredPosition({0, -50});
    Run(0.02);
    EXPECT_EQ(bar->FilledArea(), bar->Area()) << "it has left the edge";

    // Sideways the notch is on the left. The canvas is 2400 - 120 = 2280 wide and starts right of
    // it, so the full background begins at -120.
    Device::SetOrientation(Orientation::LandscapeLeft);
    Run(0.04);
    EXPECT_EQ(top->Rectangle().Size(), (Vector2{2280, 1080}));
    EXPECT_EQ(page->FilledArea(), (Rect{-120, 0, 2400, 1080}));
    // The orientation belongs to the device and not to this scene, so it is put back.
    Device::SetOrientation(Orientation::Portrait);
}

TEST_F(CanvasTest, AWholePageHidesWhatLiesBehindIt) {
    auto picture = Make("picture", top, {0, 100, 1080, 1400});
    auto other = NewCanvas("other"); // lies above the first canvas
    auto page = Make<Picture>("page", other, {0, 0, 1080, 2400});
    auto group = other->Add<CanvasGroup>();
    // The cases are steps of one story: each starts from what the earlier ones left, so their
    // order matters. The picture may be left out only while the page above it is filled, opaque,
    // square at the corners and covers the whole screen.
    struct {
        const char* what;
        std::function<void()> change;
        bool isSeen;
    } const cases[] = {
        {"nothing in it", [] {}, true},
        {"a filled one", [&] { page->SetFill(Colour::White); }, false},
        {"still fading in", [&] { group->SetAlpha(0.9f); }, true},
        {"quite there", [&] { group->SetAlpha(1); }, false},
        {"one can see through", [&] { page->SetFill({Colour::White, Colour::Clear}); }, true},
        {"a sheet", [&] { page->SetFill(Colour::White), page->SetRadius(48.0f); }, true},
        {"a page again", [&] { page->SetRadius(0.0f); }, false},
        {"sliding in", [&] { Place(page->ThisNode(), {200, 0, 1080, 2400}); }, true},
        {"below",
         [&] {
             // The page is whole and opaque again, but its canvas now lies behind the picture and
             // can't hide it.
             Place(page->ThisNode(), {0, 0, 1080, 2400}), other->Get<Canvas>()->SetSortingOrder(-1);
         },
         true},
        {"above", [&] { other->Get<Canvas>()->SetSortingOrder(1); }, false},
        {"closed", [&] { DestroyNow(other); }, true},
        {"off itself", [&] { picture->ThisNode().SetActive(false); }, false},
    };
    Run(0.04);
    for (const auto& [what, change, isSeen] : cases) {
        change();
        Run(0.02);
        // By the end the page has been destroyed and the picture switched off, so the last case is
        // about the picture alone. No change after the closing may touch the page or its group.
        EXPECT_EQ(CanvasPainter::IsSeen(*picture), isSeen) << what;
    }
}

TEST_F(CanvasTest, AsksOnlyForTheShapesThatChanged) {
    auto a = Make("a", top, {0, 0, 100, 100}), b = Make("b", top, {0, 0, 100, 100});
    Run(0.06);
    // Several frames have passed, yet the shapes were asked for once, because nothing changed
    // after the first.
    EXPECT_EQ(a->drawn, 1);
    a->SetColour(Colour::Black);
    // Two changes before the next picture cost one drawing, not two.
    a->SetColour(Colour::White);
    b->ThisNode().Rectangle().SetAnchoredPosition({50, 50});
    top->GetOrAdd<CanvasGroup>()->SetAlpha(0.5f);
    Run(0.02);
    EXPECT_EQ(a->drawn, 2);
    EXPECT_EQ(b->drawn, 1) << "moving and fading need no new shapes";
    // A new width, unlike a new position, changes the shape itself.
    b->ThisNode().Rectangle().SetWidth(50);
    Run(0.02);
    EXPECT_EQ(b->drawn, 2);

    // What is hidden, changed and destroyed before the next picture leaves nothing behind.
    a->ThisNode().SetActive(false);
    Run(0.02);
    a->SetColour(Colour::Black);
    DestroyNow(Ref<Node>(&a->ThisNode()));
    b->SetColour(Colour::Black);
    DestroyNow(b);
    Run(0.02);
    // The canvas itself goes while changes of its destroyed boxes may still be noted. Nothing is
    // compared here: the test passes if the frames run without touching them.
    DestroyNow(top);
    Run(0.02);
}

} // namespace
