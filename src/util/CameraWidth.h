// KeepWidth: a camera that was set for screens of one shape shows as much from left to right on narrower ones.
#pragma once

#include "engine/draw/Camera.h"
#include "util/ScreenShape.h"

#include <algorithm>
#include <cmath>

// Shows `times` as much in both directions.
inline void ShowMore(engine::Camera& camera, float times) {
    camera.fieldOfView =
        2 * engine::RadiansToDegrees *
        std::atan(times * std::tan(camera.fieldOfView / 2 * engine::DegreesToRadians));
}

inline void KeepWidth(engine::Camera& camera, float aspect) {
    ShowMore(camera, std::max(1.0f, aspect / camera.Aspect()));
}
// Shows as much as a phone that is held sideways, even before the screen has turned.
inline void KeepWidthSideways(engine::Camera& camera) {
    ShowMore(camera, std::max(1.0f, PhoneShape / ScreenShape()));
}
