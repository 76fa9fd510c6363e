/*
 * Checks how a camera turns points of the world into points of the picture and back, which camera
 * counts as the main one, and what is drawn at all. The conversions are plain calls. Whether a
 * renderer is seen is decided while a frame is drawn, so those tests run a frame after each change
 * before they ask.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/DetailLevels.h"
#include "tests/World.h"
#include "tests/draw/Shapes.h"

using namespace engine;

class CameraTest : public World {
protected:
    Ref<Camera> camera = Create<Node>("Camera")->Add<Camera>();
};

TEST_F(CameraTest, ConvertsBetweenTheWorldAndThePicture) {
    // The picture is 200 by 100 pixels, so its middle is (100, 50) and it shows twice as much
    // across as upwards.
    camera->target = Create<RenderTexture>(200, 100);
    camera->ThisNode().SetPosition({1, 2, 3});
    camera->ThisNode().SetLocalAngles({0, 90, 0}); // looks along x
    camera->fieldOfView = 90;
    camera->size = 4;

    struct Case {
        Projection projection;
        Vector3 world, pixel;
    };
    // Pixels count from below, and their z is the distance, here 5. At 90 degrees the picture
    // reaches 5 up and 10 sideways there. The camera's right is -z, so {6, 7, -2} lies 5 up and 5
    // to the right: y = 100, x = 100 + 5 / 10 * 100 = 150. Orthographic reaches 4 up and 8
    // sideways at any distance, and Pixels ignores where the camera stands.
    for (const Case& c : {Case{Projection::Perspective, {6, 2, 3}, {100, 50, 5}},
                          Case{Projection::Perspective, {6, 7, -2}, {150, 100, 5}},
                          Case{Projection::Orthographic, {6, 6, -1}, {150, 100, 5}},
                          Case{Projection::Pixels, {30, 40, 5}, {30, 40, 5}}}) {
        camera->projection = c.projection;
        SCOPED_TRACE(EnumName(c.projection));
        EXPECT_LT(Vector3::Distance(camera->WorldToScreen(c.world), c.pixel), 0.01f);
        EXPECT_LT(Vector3::Distance(camera->ScreenToWorld(c.pixel), c.world), 0.01f);
        Ray ray = camera->ScreenToRay(Vector2(c.pixel));
        // The dot product tells how far along the ray the point lies, which holds for a direction
        // of length 1.
        float along = Vector3::Dot(c.world - ray.origin, ray.direction);
        EXPECT_LT(Vector3::Distance(ray.At(along), c.world), 0.01f) << "the ray meets it";
    }
    camera->projection = Projection::Perspective;
    EXPECT_LT(camera->WorldToViewport({-4, 2, 3}).z, 0)
        << "what lies behind is told by its distance";
}

TEST_F(CameraTest, KnowsTheMainOneAndWhoIsSeen) {
    EXPECT_FALSE(Camera::Main());
    camera->ThisNode().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), camera);

    auto before = Place(Square(), Glowing(Colour::White), {0, 0, 5})->Get<MeshRenderer>();
    auto behind = Place(Square(), Glowing(Colour::White), {0, 0, -5})->Get<MeshRenderer>();
    auto onOtherLayer = Place(Square(), Glowing(Colour::White), {1, 0, 5})->Get<MeshRenderer>();
    onOtherLayer->ThisNode().SetLayer(Layers::UI);
    // All layers but UI. That square stands within view, so nothing but its layer can hide it.
    camera->layers = ~Layers::Mask({"UI"});
    Run(0.02);
    EXPECT_TRUE(before->IsSeen());
    EXPECT_FALSE(behind->IsSeen());
    EXPECT_FALSE(onOtherLayer->IsSeen());

    behind->ThisNode().SetPosition({0, 1, 5});
    camera->layers = -1;
    Run(0.02);
    EXPECT_TRUE(behind->IsSeen());
    EXPECT_TRUE(onOtherLayer->IsSeen());
    camera->SetEnabled(false);
    Run(0.02);
    EXPECT_FALSE(before->IsSeen());
    // The camera still has its tag, but one that is switched off isn't the main one.
    EXPECT_FALSE(Camera::Main());
}

TEST_F(CameraTest, ShowsLessDetailFromAfar) {
    auto fine = Place(Square(), Glowing(Colour::White), {})->Get<MeshRenderer>();
    auto coarse = Place(Square(), Glowing(Colour::White), {})->Get<MeshRenderer>();
    auto group = Create<Node>("Group")->Add<DetailLevels>();
    group->size = 1;
    for (auto [height, renderer] : {std::pair(0.2f, fine), {0.05f, coarse}}) {
        auto level = Create<DetailLevel>();
        level->height = height;
        level->renderers = {renderer};
        group->levels.push_back(level);
    }
    camera->fieldOfView = 90; // 1 unit at distance d is 1 / 2d of the picture high

    struct Case {
        float distance;
        // An index into the group's levels, or -1 to choose by height in the picture.
        int forced;
        bool fine, coarse;
    };
    // At distance 1 the height is 0.5, above 0.2: fine. At 5 it is 0.1, between 0.2 and 0.05:
    // coarse. At 30 it is about 0.017, below both: nothing is drawn. A forced level is shown
    // whatever the distance, and -1 gives the choice back.
    for (const Case& c :
         {Case{1, -1, true, false}, Case{5, -1, false, true}, Case{30, -1, false, false},
          Case{1, 1, false, true}, Case{30, 0, true, false}}) {
        SCOPED_TRACE(Format("at {0}, forced to {1}", c.distance, c.forced));
        camera->ThisNode().SetPosition({0, 0, -c.distance});
        group->Force(c.forced);
        Run(0.02);
        EXPECT_EQ(fine->IsSeen(), c.fine);
        EXPECT_EQ(coarse->IsSeen(), c.coarse);
    }
}
