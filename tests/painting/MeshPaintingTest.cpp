/*
 * Paints on a small wall of two parallel squares and reads the result back from the pixels of its
 * picture. A line goes through Begin, Continue and End, while a stamp is only tried out by Show
 * until Keep makes it count. Undo and Redo walk over the finished steps, and IsChanged is checked
 * beside the pixels. The wall's helpers turn a place on the front square into a pixel, so the
 * tests can speak in metres.
 */
#include "engine/painting/MeshPainting.h"

#include "tests/AnySteps.h"

using namespace engine;

namespace {

// Has no green, so the green channel alone tells paint (0) from the white wall (255).
const Colour red{1, 0, 0, 1};

// A square wall of 1 x 1 metre from the origin, whose picture covers it once; and the same behind it, which has the
// picture's right half.
struct Wall {
    Wall() : painting(Make(), Image(128, 128, std::vector<std::uint8_t>(128 * 128 * 4, 255))) {
        painting.Surface().SetPlaces(mesh->Points());
    }
    Mesh& Make() {
        mesh = Create<Mesh>("wall");
        mesh->SetPoints({{0, 0, 0},
                         {0, 1, 0},
                         {1, 1, 0},
                         {1, 0, 0},
                         {0, 0, 0.5f},
                         {0, 1, 0.5f},
                         {1, 1, 0.5f},
                         {1, 0, 0.5f}});
        mesh->SetUvs({{0, 0}, {0, 1}, {0.5f, 1}, {0.5f, 0}, {0.5f, 0}, {0.5f, 1}, {1, 1}, {1, 0}});
        mesh->SetTriangles(0, {0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7});
        return *mesh;
    }
    ~Wall() { DestroyNow(mesh); }

    // Of the picture's pixel that stands at a place of the front wall.
    bool IsWhite(float x, float y) const { return GreenAt(x / 2, y) == 255; }
    // Rows count from the top but v from the bottom, hence 1 - v: (0.25, 0.5) reads column 32, row
    // 64. A u of 1 or a v of 0 would give index 128, one past the last pixel, so places must stay
    // inside these edges.
    int GreenAt(float u, float v) const {
        return painting.Picture().Picture().At(int(u * 128), int((1 - v) * 128))[1];
    }

    // Must stay declared before the painting, whose initialiser calls Make(): that assigns this
    // Ref, which has to be constructed by then.
    Ref<Mesh> mesh;
    MeshPainting painting;
};

} // namespace

TEST(MeshPainting, LinesJoinTheFingersPlacesAndStayInFront) {
    Wall wall;
    wall.painting.Begin({red, 0.05f}, {0.1f, 0.5f});
    wall.painting.Continue({0.9f, 0.5f});
    wall.painting.End();
    for (float x : {0.12f, 0.3f, 0.5f, 0.7f, 0.88f})
        EXPECT_FALSE(wall.IsWhite(x, 0.5f)) << x;
    EXPECT_TRUE(wall.IsWhite(0.5f, 0.6f));
    // A u of 0.75 is x = 0.5 on the back square, straight behind the middle of the line.
    EXPECT_EQ(wall.GreenAt(0.75f, 0.5f), 255) << "what is hidden was painted";
}

TEST(MeshPainting, PicturesStandUprightAndMoveUntilTheyAreKept) {
    Wall wall;
    Image picture(16, 16, std::vector<std::uint8_t>(16 * 16 * 4, 255));
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x)
            picture.At(x, y)[1] = 0; // its upper left quarter
    const Stamp stamp(picture);
    wall.painting.Show(stamp, {.centre = {0.3f, 0.3f}, .size = 0.4f});
    // The dark quarter now lies over x 0.4 to 0.6 and y 0.6 to 0.8; the first Show had it over x
    // 0.1 to 0.3 and y 0.3 to 0.5, which must be white again.
    wall.painting.Show(stamp, {.centre = {0.6f, 0.6f}, .size = 0.4f});
    EXPECT_TRUE(wall.IsWhite(0.2f, 0.4f)) << "it left a trace";
    EXPECT_FALSE(wall.IsWhite(0.5f, 0.7f));
    EXPECT_TRUE(wall.IsWhite(0.7f, 0.7f));
    wall.painting.Show(stamp, {.centre = {0.6f, 0.6f}, .size = 0.4f, .angle = 90}); // to the left
    EXPECT_TRUE(wall.IsWhite(0.5f, 0.7f));
    EXPECT_FALSE(wall.IsWhite(0.5f, 0.5f));
    EXPECT_FALSE(wall.painting.Picture().IsChanged());
    wall.painting.Keep();
    EXPECT_TRUE(wall.painting.Picture().IsChanged());
}

TEST(MeshPainting, EachStepGoesBackAndForth) {
    Wall wall;
    auto& painting = wall.painting;
    // Takes the whole picture as raw bytes, four for each pixel, so that a single differing
    // channel makes two states unequal.
    auto now = [&] {
        const Image& picture = painting.Picture().Picture();
        const auto* first = reinterpret_cast<const char*>(picture.At(0, 0));
        return AnySteps::State{{first, std::size_t(picture.Width() * picture.Height() * 4)}};
    };
    auto line = [&](const AnySteps::Any& any) {
        auto place = [&] {
            return Vector2{float(any(130)), float(any(100))} * 0.01f;
        }; // some places lie beside the wall: no step
        const Colour colour{float(any(200)) * 0.005f, float(any(200)) * 0.005f, 0, 1};
        painting.Begin({colour, 0.02f * float(1 + any(5))}, place());
        for (int i = any(3); i > 0; --i)
            painting.Continue(place());
        painting.End();
        return std::string("line");
    };
    constexpr int Kept = 10;
    auto undoAll = [&] {
        int steps = 0;
        for (; painting.Picture().CanUndo(); ++steps)
            painting.Undo();
        return steps;
    };
    AnySteps any({now, line, [&] { painting.Undo(); }, [&] { painting.Redo(); }});
    const auto first = now();
    // Each round after the first starts with the steps that undoAll left to be redone, so new
    // lines are also drawn in front of a filled redo list.
    for (int i = 0; i < 6; ++i) {
        any.Take(Kept);
        undoAll();
        EXPECT_EQ(now(), first);
        EXPECT_FALSE(painting.Picture().IsChanged());
    }
    // Two lines more than are kept, with half of each range instead of chance: each goes to (0.65,
    // 0.5), on the wall, so that all of them count as steps.
    for (int i = 0; i < Kept + 2; ++i)
        line([](int end) { return end / 2; });
    EXPECT_FALSE(painting.Picture().CanRedo());
    EXPECT_EQ(undoAll(), Kept);
    // The two oldest steps can't be undone any more, so the picture still differs from the first
    // one though nothing is left to undo.
    EXPECT_TRUE(painting.Picture().IsChanged()) << "by the first two";
}

TEST(MeshPainting, WhatWasPaintedBeforeComesBackAsAStep) {
    Wall before, wall;
    before.painting.Begin({red, 0.05f}, {0.5f, 0.5f});
    before.painting.End();
    // Hands over the finished picture of another wall, which has to count as a change and as one
    // step that Undo takes back.
    wall.painting.Restore(before.painting.Picture().Picture());
    EXPECT_FALSE(wall.IsWhite(0.5f, 0.5f));
    EXPECT_TRUE(wall.painting.Picture().IsChanged());
    wall.painting.Undo();
    EXPECT_TRUE(wall.IsWhite(0.5f, 0.5f));
}
