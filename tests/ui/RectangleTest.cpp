/*
 * Checks how a Rectangle turns anchors, pivot, position and size into a place inside its parent,
 * and that it follows when the parent changes. The fixture keeps a child in a parent of 200 x 100,
 * and Area() gives the child's place as text to compare. Area() counts from the parent's lower
 * left corner, LocalPosition() from its pivot.
 */
#include "engine/ui/Rectangle.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Node.h"
#include "tests/World.h"

using namespace engine;

namespace {

class RectangleTest : public World {
protected:
    RectangleTest() {
        parent->AddRectangle().SetSize({200, 100});
        child->AddRectangle();
    }
    // Where the child lies, from the parent's lower left corner: "x y width height".
    std::string Area() const {
        Rect area = child->Rectangle().AreaIn(*parent);
        // Taking off the parent's corner makes the result independent of where its pivot lies.
        Vector2 from = area.Low() - parent->Rectangle().Area().Low();
        return Format("{0} {1} {2} {3}", from.x, from.y, area.width, area.height);
    }
    Ref<Node> parent = Create<Node>("parent"), child = Create<Node>("child", parent);
};

TEST_F(RectangleTest, FollowsItsAnchors) {
    struct Case {
        const char* what;
        Vector2 anchorMin, anchorMax, pivot, position, sizeDelta;
        // Where the child lies, also after the parent grew to 400 x 100.
        const char *area, *afterGrowing;
    };
    // Where the anchors meet, sizeDelta is the size: from the top right, x is 200 - 10 - 50 = 140.
    // Where they lie apart, it is added to their distance: with margins, the width is 200 - 30 =
    // 170 and x is (200 - 170) / 2 + 5 = 20.
    const Case cases[] = {
        {"centred",
         {0.5f, 0.5f},
         {0.5f, 0.5f},
         {0.5f, 0.5f},
         {0, 0},
         {50, 20},
         "75 40 50 20",
         "175 40 50 20"},
        {"from the top right",
         {1, 1},
         {1, 1},
         {1, 1},
         {-10, -10},
         {50, 20},
         "140 70 50 20",
         "340 70 50 20"},
        {"stretched with margins",
         {0, 0},
         {1, 1},
         {0.5f, 0.5f},
         {5, 0},
         {-30, -20},
         "20 10 170 80",
         "20 10 370 80"},
        {"a stretched bar", {0, 1}, {1, 1}, {0, 1}, {0, 0}, {0, 30}, "0 70 200 30", "0 70 400 30"},
        {"the middle half",
         {0.25f, 0},
         {0.75f, 1},
         {0, 0},
         {0, 0},
         {0, 0},
         "50 0 100 100",
         "100 0 200 100"},
    };
    auto& r = child->Rectangle();
    for (const Case& c : cases) {
        parent->Rectangle().SetSize({200, 100});
        r.SetAnchors(c.anchorMin, c.anchorMax);
        r.SetPivot(c.pivot);
        r.SetAnchoredPosition(c.position);
        r.SetSizeDelta(c.sizeDelta);
        EXPECT_EQ(Area(), c.area) << c.what;
        parent->Rectangle().SetSize({400, 100});
        EXPECT_EQ(Area(), c.afterGrowing) << c.what;
    }
}

TEST_F(RectangleTest, SetsSizesAndOffsetsWhateverTheAnchors) {
    auto& r = child->Rectangle();
    r.Stretch(10);
    EXPECT_EQ(Area(), "10 10 180 80");
    r.SetSize({50, 50});
    EXPECT_EQ(Area(), "75 25 50 50");
    // 50 - 200 and 50 - 100, as the anchors still span the whole parent.
    EXPECT_EQ(r.SizeDelta(), (Vector2{-150, -50}));
    r.SetOffsetMin({0, 0});
    // Just the lower left corner moves; the upper right one stays at 75 + 50 and 25 + 50.
    EXPECT_EQ(Area(), "0 0 125 75");
    EXPECT_EQ(r.OffsetMax(), (Vector2{-75, -25}));
}

TEST_F(RectangleTest, WhatLiesInItStaysInItWhenThePivotMoves) {
    child->Rectangle().SetSize({50, 20});
    parent->Rectangle().SetPivot({1, 0});
    EXPECT_EQ(Area(), "75 40 50 20");
}

TEST_F(RectangleTest, TakesOverPlacesThatTheNodeIsGiven) {
    auto& r = child->Rectangle();
    r.SetAnchors({1, 1}, {1, 1});
    child->SetLocalPosition({0, 0, 5});
    // The anchor lies at (100, 50) from the parent's centre, so the place (0, 0) is that far to
    // its left and below it.
    EXPECT_EQ(r.AnchoredPosition(), (Vector2{-100, -50}));
    parent->Rectangle().SetSize({300, 100});
    // With a width of 300 the anchor lies at 150, and 150 - 100 = 50. The depth of 5 stays.
    EXPECT_EQ(child->LocalPosition(), (Vector3{50, 0, 5}));
}

TEST_F(RectangleTest, KeepsItsPlaceOrItsAnchorsInANewParent) {
    auto other = Create<Node>("other");
    other->AddRectangle().SetSize({1000, 1000});
    auto& r = child->Rectangle();
    r.SetAnchors({0, 0}, {0, 0});
    r.SetAnchoredPosition({50, 50});
    Vector3 place = child->Position();
    child->SetParent(other);
    EXPECT_EQ(child->Position(), place);
    // The child stands at (-50, 0) in the world, and the new parent's corner at (-500, -500).
    EXPECT_EQ(r.AnchoredPosition(), (Vector2{450, 500}));
    child->SetParent(parent, Keep::LocalPlace);
    EXPECT_EQ(r.AnchoredPosition(), (Vector2{450, 500}));
    // The old parent's corner is at (-100, -50), so 450 and 500 become 350 and 450.
    EXPECT_EQ(child->LocalPosition(), (Vector3{350, 450, 0}));
}

TEST_F(RectangleTest, CopiesWithItsNode) {
    child->Rectangle().Stretch(10);
    auto copy = parent->Copy();
    copy->Rectangle().SetSize({500, 100});
    // The copied child follows the copied parent: 500 - 20 and 100 - 20.
    EXPECT_EQ(copy->Child(0)->Rectangle().Size(), (Vector2{480, 80}));
}

} // namespace
