/*
 * Sets the match once, in FirstRun: 1080 x 2520 gives 0.43, so width; 1080 x 1920 gives 0.56, so
 * height.
 */
#include "ui/older/UIAdaptive.h"

#include "engine/device/Device.h"
#include "engine/ui/CanvasScaler.h"

DESCRIBE(UIAdaptive, Behaviour)

void UIAdaptive::FirstRun() {
    Vector2 screen = engine::Device::ScreenSize();
    Log::Info(ToText(screen.x) + "  " + ToText(screen.y));
    Get<engine::CanvasScaler>()->SetMatchWidthOrHeight(screen.x / screen.y < 0.45f ? 0 : 1);
}
