#include "components/boards/BoardPage.h"

#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

void FitBoardPage(Node& frame, float scale) {
    Log::Info("适配:" + ToText(scale));
    auto page = frame.Find("bg");
    if (!page)
        return;
    // What has an upright place of its own fits already.
    if (const Vector2 size = page->Rectangle().Size(); size.y > size.x)
        return page->SetLocalScale(Vector3::One);
    // On narrow screens the canvas has made all smaller already.
    const float unit = engine::Device::ScreenSize().y / 1080;
    page->SetLocalScale(Vector3::One * (scale * unit / engine::Canvas::Of(*page)->PixelsPerUnit()));
}
