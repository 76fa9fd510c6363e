/*
 * Notes the screen's size in whole pixels on waking, and sets the longest side for drawing: 1280
 * for qualities below 1, else 1600.
 */
#include "media/CustomResolutionAdapter.h"

#include "engine/device/Device.h"
#include "engine/draw/Quality.h"

namespace brask::opt {

DESCRIBE(CustomResolutionAdapter, MonoSingleton<CustomResolutionAdapter>)

void CustomResolutionAdapter::InitOnAwake() {
    Vector2 size = engine::Device::ScreenSize();
    intScreenWidth = int(size.x);
    intScreenHeight = int(size.y);
}

void CustomResolutionAdapter::SetResolution(int quality) {
    engine::Quality::Now().longest = quality < 1 ? 1280 : 1600;
}

} // namespace brask::opt
