/*
 * Fills Paint objects with shapes, hands pointers to them to a PaintList in drawing order, draws
 * the list and compares single pixels, whole pictures or counts of the work done. A Paint may
 * change after it was handed over, and the next drawing has to show that. The tests on Drawing
 * read pixels from a canvas that starts out white, while the last test compares counts alone.
 * Shapes, blur, random changes and lost textures each have a test of their own.
 */
#include "engine/gfx/PaintList.h"

#include "tests/gfx/Drawing.h"

#include <memory>
#include <random>

using namespace engine;

namespace {

constexpr Colour Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};

Ref<Texture> TwoHalves() { // red on the left, green on the right
    const std::uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255};
    return Create<Texture>(TextureInfo{.width = 2, .filter = TextureInfo::Filter::Nearest}, pixels);
}

// Each channel may be off by less than 0.04, about 10 steps of 255, which leaves room for rounding
// in blends such as 7F0080. Both texts must parse, as the results are dereferenced unchecked.
bool IsNear(const std::string& a, const std::string& b) {
    Colour one = *Colour::Parse(a), other = *Colour::Parse(b);
    return std::max({std::abs(one.r - other.r), std::abs(one.g - other.g),
                     std::abs(one.b - other.b)}) < 0.04f;
}

Matrix4 Moved(float x, float y) {
    return Matrix4::Place({x, y}, Quaternion::Identity, Vector3::One);
}

} // namespace

TEST_F(Drawing, PaintsShapes) {
    Ref<Texture> halves = TwoHalves();
    // The left texel covers fully and the right one not at all. With the nearest filter the change
    // falls exactly in the middle of an area, at x = 40 for the one below.
    const std::uint8_t coverage[] = {255, 0};
    auto glyph = Create<Texture>(TextureInfo{.width = 2,
                                             .format = TextureInfo::Format::R8,
                                             .filter = TextureInfo::Filter::Nearest},
                                 coverage);
    struct Pixel {
        int x, y;
        const char* colour;
    };
    struct Case {
        const char* what;
        std::function<void(Paint&)> paint;
        std::vector<Pixel> pixels;
    };
    // Left, bottom, width and height: it fills the pixels 20 to 59 across and 20 to 49 up, so 60
    // and 50 are the first ones outside.
    const Rect area{20, 20, 40, 30};
    // Rows count upwards, so y = 49 is the top row of the area. Pixels are sampled at their
    // centres: in the gradient, row 49 lies (49.5 - 20) / 30 = 0.983 of the way up, which gives
    // red 0.983 * 255 = 251, or FB, and blue 4.
    const Case cases[] = {
        {"exact edges",
         [&](Paint& p) { p.Add({.area = area, .colour = Red}); },
         {{20, 20, "FF0000"},
          {59, 49, "FF0000"},
          {19, 20, "FFFFFF"},
          {60, 49, "FFFFFF"},
          {30, 50, "FFFFFF"}}},
        {"one round corner",
         [&](Paint& p) { p.Add({.area = area, .colour = Red, .radii = {12, 0, 0, 0}}); },
         {{20, 49, "FFFFFF"}, {59, 49, "FF0000"}, {20, 20, "FF0000"}, {28, 40, "FF0000"}}},
        {"a gradient down",
         [&](Paint& p) { p.Add({.area = area, .colour = Red, .bottom = Blue}); },
         {{30, 49, "FB0004"}, {30, 20, "0400FB"}}},
        {"an outline",
         [&](Paint& p) { p.Add({.area = area, .colour = Red, .line = 4}); },
         {{20, 35, "FF0000"}, {23, 35, "FF0000"}, {24, 35, "FFFFFF"}, {19, 35, "FFFFFF"}}},
        {"a colour that is no number",
         [&](Paint& p) { p.Add({.area = area, .colour = {NAN, 0, 1, 1}}); },
         {{30, 30, "0000FF"}}},
        {"half see-through",
         [&](Paint& p) { p.Add({.area = area, .colour = Red.WithAlpha(0.5f)}); },
         {{30, 30, "FF7F7F"}}},
        {"a picture",
         [&](Paint& p) { p.Add({.area = area, .texture = halves}); },
         {{21, 30, "FF0000"}, {39, 30, "FF0000"}, {40, 30, "00FF00"}, {58, 30, "00FF00"}}},
        {"a coloured glyph",
         [&](Paint& p) {
             p.Add({.area = area,
                    .colour = Blue,
                    .texture = glyph,
                    .edges = PaintShape::Edges::Hard});
         },
         {{20, 20, "0000FF"}, {39, 30, "0000FF"}, {40, 30, "FFFFFF"}}},
        {"glyphs from distances: an outline, and so bold that it fills its area",
         [&](Paint& p) {
             PaintShape shape{.area = area, .colour = Blue, .texture = glyph, .distanceRange = 10};
             shape.line = 8;
             p.Add(shape);
             // The pixel at 6, 4 lies in the right half, where the glyph's texel is 0. It turns
             // blue only because of the growth by 6.
             shape.area = {0, 0, 8, 8};
             shape.grow = 6;
             p.Add(shape);
         },
         {{30, 30, "0000FF"}, {50, 30, "FFFFFF"}, {6, 4, "0000FF"}}},
        {"a sliced picture",
         [&](Paint& p) {
             // The left border is 5 pixels wide and takes the left half of the picture, so 20 to
             // 24 are red. The middle starts at half the picture's width and is green from 25 on.
             p.AddSliced({.area = area, .texture = halves}, {5, 0, 5, 0}, {0.5f, 0, 0, 0});
         },
         {{24, 30, "FF0000"}, {26, 30, "00FF00"}}},
        {"a triangle whose colour changes",
         [&](Paint& p) {
             const PaintPoint points[] = {
                 {{20, 20}, {}, Red}, {{60, 20}, {}, Blue}, {{20, 50}, {}, Red}};
             // At 40 the bottom edge is halfway from red to blue. The slanted edge crosses y = 40
             // at x = 33.3, so the pixel at 50, 40 stays white.
             p.AddTriangles(points);
         },
         {{20, 47, "FF0000"}, {40, 20, "7F0080"}, {50, 40, "FFFFFF"}}},
        {"a quarter of a clock",
         [&](Paint& p) {
             // The area's centre is 40, 35. The quarter runs from twelve to three o'clock, so the
             // points above and to the right of it are red and those in the two neighbouring
             // quarters are not.
             p.AddFilled({.area = area, .colour = Red},
                         {.kind = PaintFill::Kind::Round, .amount = 0.25f, .origin = 2});
         },
         {{45, 45, "FF0000"}, {57, 38, "FF0000"}, {35, 45, "FFFFFF"}, {45, 30, "FFFFFF"}}},
        {"half a bar",
         [&](Paint& p) {
             // Origin 1 fills from the right: half of 40 pixels leaves 20 to 39 white and paints
             // 40 to 59.
             p.AddFilled({.area = area, .colour = Red}, {.amount = 0.5f, .origin = 1});
         },
         {{38, 30, "FFFFFF"}, {41, 30, "FF0000"}}},
        {"a square clip in a round one, both cutting",
         [&](Paint& p) {
             auto round = MakeClip(Matrix4(), area, 1000); // as round as it gets
             // Each of the white pixels is lost to one of the clips: 41, 30 lies within the round
             // one but right of the square one, and 30, 51 within the square one but above the
             // round one.
             p.SetClip(MakeClip(Matrix4(), {0, 0, 40, 80}, {}, round));
             p.Add({.area = {0, 0, 100, 80}, .colour = Red});
         },
         {{30, 30, "FF0000"}, {20, 20, "FFFFFF"}, {41, 30, "FFFFFF"}, {30, 51, "FFFFFF"}}},
        {"a clip shaped by a picture",
         [&](Paint& p) {
             // The picture's empty right half hides what is painted, and so does everything
             // outside its area, as at x = 10.
             p.SetClip(MakePictureClip(Matrix4(), area, glyph));
             p.Add({.area = {0, 0, 100, 80}, .colour = Red});
         },
         {{30, 30, "FF0000"}, {50, 30, "FFFFFF"}, {10, 30, "FFFFFF"}}},
        {"turned by 90 degrees and cut",
         [&](Paint& p) {
             p.SetPlace(Matrix4::Place({50, 40}, Quaternion::FromAngles({0, 0, 90}), Vector3::One));
             // The clip has its own matrix and doesn't turn with the paint. The bar's x axis now
             // points up, so it covers 45 to 55 across and 20 to 60 up, red below 40 and green
             // above, until the clip ends it at 50.
             p.SetClip(MakeClip(Matrix4(), {0, 0, 100, 50}));
             p.Add({.area = {-20, -5, 40, 10}, .texture = halves});
         },
         {{50, 22, "FF0000"}, {50, 42, "00FF00"}, {50, 52, "FFFFFF"}, {40, 40, "FFFFFF"}}},
    };
    for (const Case& c : cases) {
        // The white pixels are checked too, so nothing of the case before may be left.
        Clear();
        Paint paint;
        PaintList list;
        c.paint(paint);
        list.SetOrder(std::array{&paint});
        Show(list);
        for (const Pixel& pixel : c.pixels)
            EXPECT_TRUE(IsNear(At(pixel.x, pixel.y), pixel.colour))
                << c.what << ", at " << pixel.x << ", " << pixel.y << ": " << At(pixel.x, pixel.y);
    }
}

TEST_F(Drawing, BlursWhatLiesBehind) {
    Paint half, pane;
    half.Add({.area = {50, 0, 50, 80}, .colour = Colour::Black});
    // The pane covers 20 to 79 across and 20 to 59 up. It has to come after the black half in the
    // order, because it blurs what has been painted before it.
    pane.AddBackdrop({20, 20, 60, 40}, 6);
    PaintList list;
    list.SetOrder(std::array{&half, &pane});
    Show(list);
    // Row 10 lies below the pane, so the black edge is still sharp there.
    EXPECT_EQ(At(49, 10), "FFFFFF");
    EXPECT_EQ(At(50, 10), "000000");
    // One more than a byte can hold, so that the first comparison passes whatever the grey is.
    // After that each grey must be strictly darker than the last: a blur too narrow to reach from
    // 50 to 42 would leave 22 and 42 equally white and fail.
    int before = 256;
    for (int x : {22, 42, 50, 58, 78}) { // darker and darker
        int grey = Graphics::Target()->Read(x, 40, 1, 1)[0];
        EXPECT_LT(grey, before) << x;
        before = grey;
    }
    // One call for the black half and one for the pane.
    EXPECT_EQ(list.LastDraw().calls, 2);

    pane.SetAlpha(0); // a hidden pane costs nothing until it shows again
    Show(list);
    EXPECT_EQ(list.LastDraw().calls, 1);
    EXPECT_EQ(At(50, 40), "000000");
    pane.SetAlpha(1);
    Show(list);
    EXPECT_NE(At(50, 40), "000000");
}

// Whatever changes in whatever order, the kept vertices show what new ones would.
TEST_F(Drawing, ChangedPaintsLookLikeNewOnes) {
    // A fixed seed, so that a round that fails does so again in the next run.
    std::mt19937 random(7);
    // Gives 0 to most - 1, so most must be above zero.
    auto number = [&](int most) { return int(random() % unsigned(most)); };
    std::vector<Ref<Texture>> textures;
    for (int i = 0; i < 5; ++i) {
        // Red runs from 0 to 200 and blue from 255 down to 55, so a mixed-up texture shows in the
        // pixels.
        const std::uint8_t pixel[] = {std::uint8_t(i * 50), 128, std::uint8_t(255 - i * 50), 255};
        textures.push_back(Create<Texture>(TextureInfo{}, pixel));
    }
    const PaintClipRef clips[] = {
        {}, MakeClip(Matrix4(), {10, 10, 50, 50}), MakeClip(Matrix4(), {20, 0, 70, 60}, 20)};
    std::vector<std::function<void(Paint&)>> looks(12); // what each was last filled with
    std::vector<std::unique_ptr<Paint>> paints;
    for (std::size_t i = 0; i < looks.size(); ++i)
        paints.push_back(std::make_unique<Paint>());

    auto order = [](const std::vector<std::unique_ptr<Paint>>& all) {
        std::vector<Paint*> order;
        for (const auto& paint : all)
            order.push_back(paint.get());
        return order;
    };
    PaintList list;
    list.SetOrder(order(paints));
    for (int round = 0; round < 60; ++round) {
        // Counts down to zero inclusive, which makes one to four changes a round.
        for (int changes = number(4); changes >= 0; --changes) {
            int which = number(int(paints.size()));
            Paint& paint = *paints[which];
            switch (number(5)) {
            case 0: paint.SetPlace(Moved(number(40), number(40))); break;
            case 1: paint.SetAlpha(0.25f * number(5)); break;
            case 2: paint.SetClip(clips[number(3)]); break;
            case 3:
                // The old Paint dies here while the list still has it in its order, and the new
                // order follows before the next drawing. The new one starts with default place,
                // alpha and clip, so its look is emptied as well.
                paints[which] = std::make_unique<Paint>();
                looks[which] = {};
                list.SetOrder(order(paints));
                break;
            default: {
                std::vector<PaintShape> shapes;
                for (int count = number(6); count > 0; --count)
                    shapes.push_back({.area = {float(number(50)), float(number(50)), 20, 15},
                                      .colour = Colour::FromBytes(number(256), number(256), 90),
                                      .radii = float(number(8)),
                                      .texture = number(2) ? textures[number(5)] : Ref<Texture>()});
                // Holds the shapes by value, since the vector ends with this case while the look
                // is used again in later rounds.
                looks[which] = [shapes](Paint& p) {
                    p.Clear();
                    for (const PaintShape& shape : shapes)
                        p.Add(shape);
                };
                looks[which](paint);
            }
            }
        }
        Clear();
        Show(list);
        // Taken before the second list is drawn over the same canvas.
        auto kept = Pixels();

        std::vector<std::unique_ptr<Paint>> fresh;
        for (std::size_t i = 0; i < paints.size(); ++i) {
            fresh.push_back(std::make_unique<Paint>());
            if (looks[i])
                looks[i](*fresh[i]);
            // Place, alpha and clip come after the shapes here, but came in any order for the kept
            // paints. The result mustn't depend on that.
            fresh[i]->SetPlace(paints[i]->Place());
            fresh[i]->SetAlpha(paints[i]->Alpha());
            fresh[i]->SetClip(paints[i]->Clip());
        }
        PaintList anew;
        anew.SetOrder(order(fresh));
        Clear();
        Show(anew);
        // Stops at the first difference, because later rounds go on with the same list and would
        // repeat it.
        ASSERT_EQ(kept, Pixels()) << "round " << round;
    }
}

TEST_F(Drawing, LostTexturesLeaveAHole) {
    Ref<Texture> halves = TwoHalves();
    Paint paint;
    paint.Add({.area = {20, 20, 40, 30}, .colour = Blue, .texture = halves});
    PaintList list;
    list.SetOrder(std::array{&paint});
    Show(list);
    // Blue times the red texel is black, which tells a textured shape from a plain blue one and
    // from the white canvas.
    EXPECT_EQ(At(30, 30), "000000");
    // The paint still refers to the texture when it is destroyed.
    DestroyNow(halves);
    Clear();
    Show(list);
    EXPECT_EQ(At(30, 30), "FFFFFF");
    // A new alpha makes the list write the paint's shapes again, and that mustn't bring a blue
    // rectangle into the hole.
    paint.SetAlpha(0.9f);
    Show(list);
    EXPECT_EQ(At(30, 30), "FFFFFF");
}

class PaintCosts : public World {};

TEST_F(PaintCosts, UnchangedPaintsCostNothing) {
    auto letters = Create<Texture>(TextureInfo{.format = TextureInfo::Format::R8});
    std::vector<std::unique_ptr<Paint>> paints;
    std::vector<Paint*> order;
    auto fill = [&](Paint& paint, int count) {
        paint.Clear();
        for (int i = 0; i < count; ++i)
            paint.Add({.area = {i * 10.0f, 0, 10, 10}, .texture = letters});
    };
    for (int i = 0; i < 100; ++i) {
        // The Paints lie on the heap, so these pointers stay good while the vector of their owners
        // grows.
        order.push_back(paints.emplace_back(std::make_unique<Paint>()).get());
        fill(*order.back(), 10);
    }
    PaintList list;
    list.SetOrder(order);

    Graphics::BeginFrame();
    list.Draw(Matrix4());
    // 100 paints of 10 shapes make 1000, at two triangles each. They share one texture, so a
    // single call draws them all.
    EXPECT_EQ(list.LastDraw().written, 1000);
    EXPECT_EQ(Graphics::FrameCounts().calls, 1);
    EXPECT_EQ(Graphics::FrameCounts().triangles, 2000);

    list.Draw(Matrix4());
    EXPECT_EQ(list.LastDraw().written, 0);
    fill(*order[50], 9);
    order[70]->SetAlpha(0.5f);
    list.Draw(Matrix4());
    // Nine shapes of the refilled paint and the ten whose alpha changed. The paints after number
    // 50 aren't written again, though there is one shape fewer before them.
    EXPECT_EQ(list.LastDraw().written, 19);

    // The pointers in order dangle from here on and mustn't be used. The list has to drop the dead
    // paints by itself.
    paints.clear(); // while the list goes on
    list.Draw(Matrix4());
    EXPECT_EQ(list.LastDraw().shapes, 0);
}
