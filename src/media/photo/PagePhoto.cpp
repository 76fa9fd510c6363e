/*
 * Draws the camera's view, the names and the pages below the frame into one texture as large as
 * the screen, then cuts the frame's rectangle out of it. The order of drawing is the layering,
 * since later things cover earlier ones.
 */
#include "media/photo/PagePhoto.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Canvas.h"
#include "player/CameraController.h"

#include <cmath>
#include <cstring>

// Rectangles count y upwards, image rows downwards: on a screen 1000 high, a part from y 200 to
// 500 becomes the rows 500 to 800. Rows are copied one by one, at 4 bytes a pixel.
static engine::Image Cut(const engine::Image& screen, Rect part) {
    auto edge = [](float place, int end) { return std::clamp(int(std::lround(place)), 0, end); };
    int left = edge(part.x, screen.Width()), right = edge(part.Right(), screen.Width()),
        top = screen.Height() - edge(part.Top(), screen.Height()),
        bottom = screen.Height() - edge(part.y, screen.Height());
    if (left >= right || top >= bottom)
        return {};
    engine::Image cut(right - left, bottom - top);
    for (int y = 0; y < cut.Height(); ++y)
        std::memcpy(cut.At(0, y), screen.At(left, top + y), std::size_t(cut.Width()) * 4);
    return cut;
}

engine::Image PagePhoto::Take(Node& frame, Ref<engine::Camera> camera, Ref<Node> names) {
    if (!camera)
        camera = CameraController::GetInstance()->GetCamera();
    Vector2 size = engine::Device::ScreenSize();
    auto screen = Create<engine::RenderTexture>(int(size.x), int(size.y));
    if (camera)
        camera->RenderInto(screen);
    auto before = engine::Graphics::Target();
    engine::Graphics::SetTarget(screen);
    if (names && names->IsActive())
        engine::Canvas::DrawBelow(*names);
    engine::Canvas::DrawBelow(frame);
    // The target that was set before comes back, or later drawing would go into a texture that is
    // about to be destroyed.
    engine::Graphics::SetTarget(before);
    auto photo = Cut(engine::ReadImage(*screen), engine::Canvas::InPixels(frame));
    DestroyNow(screen);
    return photo;
}
