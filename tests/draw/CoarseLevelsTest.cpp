// How many triangles a picture takes: only of what is seen or casts a shadow there, and few of what is far.
#include "engine/base/Worker.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/draw/Quality.h"
#include "engine/draw/Simplify.h"
#include "engine/gfx/Graphics.h"
#include "engine/modelling/Shapes.h"
#include "tests/World.h"
#include "tests/draw/Shapes.h"

using namespace engine;

namespace {

// A ball of 1 m that the camera sees from the given distance.
class CoarseLevelsTest : public World {
protected:
    CoarseLevelsTest() {
        camera->fieldOfView = 50;
        ball->SetPosition({0, 0, 10});
    }

    // The triangles of one single frame, with all that is drawn in it.
    static int Triangles() {
        Graphics::BeginFrame();
        RunFrame(0.02);
        return Graphics::FrameCounts().triangles;
    }
    int TrianglesFrom(float distance) {
        // The camera looks along z and the ball stands at z = 10. A negative distance puts the
        // camera past the ball, so that it is out of sight.
        camera->ThisNode().SetPosition({0, 0, 10 - distance});
        return Triangles();
    }
    static void Settle() { // until things have stood still, and coarse levels have come
        // At least 40 frames, and more for as long as a worker is busy. The two frames after the
        // loop let the finished levels come into use. Without this a level could arrive between
        // two counts that are compared.
        for (int frame = 0; frame < 40 || Worker::IsAnyBusy(); ++frame)
            Triangles();
        Triangles();
        Triangles();
    }
    static Ref<Mesh> Ball() { // with many triangles
        // That makes 25 * 49 = 1225 points and 24 * 48 * 2 = 2304 triangles.
        constexpr int Round = 48, Up = 24;
        std::vector<Vector3> points;
        std::vector<std::uint32_t> triangles;
        for (int y = 0; y <= Up; ++y)
            for (int x = 0; x <= Round; ++x) {
                // x % Round gives the last column exactly the place of the first, so no gap from
                // rounding stays open at the seam. Halving the points makes the radius 0.5.
                const float turn = float(x % Round) * 2 * Pi / Round, rise = float(y) * Pi / Up;
                points.push_back(Vector3{std::sin(rise) * std::cos(turn), -std::cos(rise),
                                         std::sin(rise) * std::sin(turn)} /
                                 2);
            }
        for (std::uint32_t y = 0; y < Up; ++y)
            for (std::uint32_t x = 0; x < Round; ++x) {
                // A row has Round + 1 points, so `b` lies right above `a`. For y = 1 and x = 2
                // they are 51 and 100, and the two triangles are 51, 100, 52 and 52, 100, 101.
                const std::uint32_t a = y * (Round + 1) + x, b = a + Round + 1;
                triangles.insert(triangles.end(), {a, b, a + 1, a + 1, b, b + 1});
            }
        auto mesh = Create<Mesh>("ball");
        mesh->SetPoints(std::move(points));
        mesh->SetTriangles(0, std::move(triangles));
        mesh->ComputeNormals();
        return mesh;
    }

    // Members are made in this order: the mesh has to be there before the ball that shows it.
    Ref<Camera> camera = Create<Node>("Camera")->Add<Camera>();
    Ref<Mesh> mesh = Ball();
    Ref<Node> ball = Place(mesh, Create<Material>("surface"), {});
};

} // namespace

TEST_F(CoarseLevelsTest, FarThingsHaveFewerTrianglesAndDoNotFlicker) {
    Settle();
    // `none`: triangles that belong to the whole picture.
    const int none = TrianglesFrom(-5), fine = TrianglesFrom(2);
    EXPECT_LT(TrianglesFrom(80), fine / 3);
    EXPECT_EQ(TrianglesFrom(2), fine);

    float limit = 2;
    // Walks back in steps of 2% until the first coarser level shows. If none came before 80, the
    // check below would fail.
    while (limit < 80 && TrianglesFrom(limit) == fine)
        limit *= 1.02f;
    EXPECT_LT(TrianglesFrom(limit * 0.95f), fine) << "a small step back changes nothing";
    EXPECT_EQ(TrianglesFrom(limit * 0.7f), fine);
    // The same distance as two lines above, with the other result: the level depends on the side
    // one comes from. Coarse stays coarse at 0.95 of the limit, fine stays fine there, and so a
    // camera that sways around the limit causes no flicker.
    EXPECT_EQ(TrianglesFrom(limit * 0.95f), fine);

    // From afar a coarse level is in use, and that is what the new triangles have to replace.
    TrianglesFrom(80);
    mesh->SetTriangles(0, {0, 1, 50});
    EXPECT_EQ(Triangles(), none + 1) << "what was made of the old shape is gone";
}

TEST_F(CoarseLevelsTest, AFullPictureIsCoarser) {
    const auto material = Create<Material>("surface");
    // Five columns from x = -2 to 2, with z growing from 5 to 44.8, so that there are near balls
    // and far ones.
    for (int i = 0; i < 200; ++i)
        Place(mesh, material, {float(i % 5 - 2), 0, 5 + float(i) / 5});
    camera->ThisNode().SetPosition({});
    Settle();
    // The levels follow the limit over several frames, so just the last count is returned.
    auto after = [](int frames) {
        while (frames-- > 0)
            Triangles();
        return Triangles();
    };
    const int all = Triangles();
    Quality::Now().triangles = all * 9 / 10;
    EXPECT_LE(after(20), all * 9 / 10);

    // A limit that can't be kept: it gives the coarsest picture there is, to compare with.
    Quality::Now().triangles = 1;
    const int fewest = after(20);
    Quality::Now().triangles = all * 2;
    EXPECT_GT(after(20), fewest) << "it gets fine again";
}

TEST_F(CoarseLevelsTest, OnlyShadowsThatMayBeSeenAreDrawn) {
    Place(Square(), Create<Material>("surface"), {0, -1, 50}, {200, 200, 1})
        ->SetLocalAngles({90, 0, 0}); // the ground
    auto sun = Create<Node>("Sun")->Add<Light>();
    sun->kind = LightKind::Directional;
    sun->shadows = LightShadows::Hard;
    ball->SetPosition({0, 3, -4}); // behind the camera
    camera->ThisNode().SetPosition({});
    struct Case {
        const char* what;
        float sunAngle;
        bool isDrawn;
    };
    // The light falls at 25 degrees, and the ball is 4 above the ground, so its shadow lands 4 /
    // tan 25 = 8.6 further on. At angle 0 that is z = -4 + 8.6 = 4.6, in front of the camera; at
    // 180 it is -12.6, behind it.
    for (const Case& c : {Case{"the sun stands behind, too", 0, true},
                          Case{"the shadow falls away from the picture", 180, false}}) {
        SCOPED_TRACE(c.what);
        sun->ThisNode().SetLocalAngles({25, c.sunAngle, 0});
        // The ball is out of view in both cases and the ground takes few triangles, so more than
        // 100 means that the ball was drawn for its shadow.
        EXPECT_EQ(Triangles() > 100, c.isDrawn);
    }
}

TEST_F(CoarseLevelsTest, WiresStay) {
    // A wire of 4 mm in the same mesh as the ball: far thinner than what a coarse level may be wrong by.
    std::vector<Vector3> points = mesh->Points();
    engine::Triangles wire;
    // Points from this index on belong to the wire, which is how the check below tells it from the
    // ball.
    const auto first = std::uint32_t(points.size());
    constexpr std::uint32_t Sides = 8, Rings = 20;
    for (std::uint32_t ring = 0; ring <= Rings; ++ring)
        for (std::uint32_t side = 0; side < Sides; ++side) {
            const float turn = float(side) * 2 * Pi / Sides;
            points.push_back(
                {2 + std::cos(turn) * 0.002f, float(ring) * 0.1f, std::sin(turn) * 0.002f});
        }
    for (std::uint32_t ring = 0; ring < Rings; ++ring)
        for (std::uint32_t side = 0; side < Sides; ++side) {
            // The remainder closes the ring: after side 7 comes side 0.
            const std::uint32_t a = first + ring * Sides + side,
                                b = first + ring * Sides + (side + 1) % Sides;
            wire.insert(wire.end(), {a, a + Sides, b, b, a + Sides, b + Sides});
        }
    engine::Triangles all = mesh->Triangles();
    all.insert(all.end(), wire.begin(), wire.end());
    const auto shapes = Simplify(points, std::vector(points.size(), Vector3::Up), {},
                                 {all, {}}, // some parts have nothing in them
                                 {0.015f, 0.04f}, 0.06f);
    ASSERT_FALSE(shapes.empty());
    for (const SimpleShape& shape : shapes) {
        EXPECT_LT(shape.parts[0].size(), all.size() / 2);
        Box left;
        for (std::uint32_t corner : shape.parts[0]) {
            // Corners past the old points mean new ones, each of which knows the old point it came
            // from. There are 1225 + 168 = 1393 old points, so corner 1395 is shape.points[2].
            if (corner >= points.size())
                corner = shape.points[corner - points.size()].from;
            if (corner >= first)
                left.Add(points[corner]);
        }
        // The wire ran from y = 0 to 2, so what is left of it must still reach from end to end.
        EXPECT_NEAR(left.Size().y, 2, 0.01f);
    }
}

// Somebody's own model may have thousands of triangles that meet in one point.
TEST(SimplifyTest, AConeIsSoonSimple) {
    constexpr unsigned sides = 20'000;
    std::vector<Vector3> points{Vector3::Up}, normals(sides + 1, Vector3::Up);
    engine::Triangles all;
    for (unsigned i = 0; i < sides; ++i) {
        const float angle = 2 * Pi * float(i) / sides;
        // Every other point of the rim is raised by 0.3, so the rim is jagged and its triangles
        // don't lie in one plane.
        points.push_back({std::cos(angle), 0.3f * float(i % 2), std::sin(angle)});
        // Each triangle has the tip, point 0. The last one closes the rim: for i = 19,999 it is 0,
        // 20000, 1.
        all.insert(all.end(), {0u, i + 1, (i + 1) % sides + 1});
    }
    const auto begun = std::chrono::steady_clock::now();
    // The result is dropped, as the time alone is of interest here.
    Simplify(points, normals, {}, {all}, {0.006f, 0.015f, 0.04f}, 0.06f);
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(10))
        << "it took minutes";
}
