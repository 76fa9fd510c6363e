#include "components/boards/BoardPage.h"

#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"

void FitBoardPage(Node& frame, float scale) {
    Log::Info("适配:" + ToText(scale));
    auto page = frame.Find("bg");
    if (!page)
        return;
    // On narrow screens the canvas has made all smaller already.
    const float unit = engine::Device::ScreenSize().y / 1080;
    page->SetLocalScale(Vector3::One * (scale * unit / engine::Canvas::Of(*page)->PixelsPerUnit()));
}
