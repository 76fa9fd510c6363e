/*
 * Renders a half white, half black view through a camera of its own and checks which pixels a
 * cut-out picture holds. The picture reaches the test through a callback, so the helper waits
 * until it has been read into an image before it returns.
 */
#include "avatar/ScreenShootManager.h"

#include "engine/draw/Camera.h"
#include "engine/gfx/TextureImage.h"
#include "tests/Await.h"
#include "tests/draw/Shapes.h"
#include "tests/gfx/Drawing.h"

class ScreenShootTest : public Drawing {};

// Something white stands in the upper half of what the camera sees.
TEST_F(ScreenShootTest, CutsOutAPartOfTheScreen) {
    auto camera = Create<Node>("Camera")->Add<engine::Camera>();
    camera->clear = engine::CameraClear::Colour;
    camera->colour = Colour::Black;
    camera->hasEffects = false;
    auto wall = Place(Square(), Glowing(Colour::White), {0, 50, 5});
    wall->SetLocalScale({100, 100, 1});

    auto photograph = [&](Rect part) {
        engine::Image photo;
        ScreenShootManager::GetInstance()->StartScreenShoot1(
            "head", part,
            [&](const std::string&, const Ref<engine::Texture>& picture) {
                photo = engine::ReadImage(*picture);
            },
            camera);
        Await([&] { return !photo.IsEmpty(); });
        return photo;
    };
    // The part straddles the middle: of its eight rows, row 1 is above it and white, row 6 below
    // it and black. So y counts upwards in the part, but downwards in the photo.
    auto photo = photograph({2, Height / 2 - 4, 6, 8});
    EXPECT_EQ(photo.Width(), 6);
    EXPECT_EQ(photo.Height(), 8);
    EXPECT_GT(photo.At(3, 1)[0], 200);
    EXPECT_LT(photo.At(3, 6)[0], 50);
    EXPECT_GT(photograph({-50, Height - 2, 4, 4}).At(0, 0)[0], 200) << "beyond the edges";
}
