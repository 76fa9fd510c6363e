// ScreenShape: the screen's longer side for a shorter one of 1, however it is held: pages open before it has turned to them.
#pragma once

#include "engine/device/Device.h"

#include <algorithm>

constexpr float PhoneShape = 20.0f / 9; // for which pages and scenes are made

inline float ScreenShape() {
    const Vector2 screen = engine::Device::ScreenSize();
    return std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
}
