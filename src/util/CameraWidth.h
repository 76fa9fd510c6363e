// KeepWidth: a camera that was set for screens of one shape shows as much from left to right on narrower ones.
#pragma once

#include "engine/draw/Camera.h"

#include <algorithm>
#include <cmath>

inline void KeepWidth(engine::Camera& camera, float aspect, float screen) {
    const float taller = std::max(1.0f, aspect / screen);
    camera.fieldOfView =
        2 * engine::RadiansToDegrees *
        std::atan(taller * std::tan(camera.fieldOfView / 2 * engine::DegreesToRadians));
}
inline void KeepWidth(engine::Camera& camera, float aspect) {
    KeepWidth(camera, aspect, camera.Aspect());
}
// That of a phone held sideways. The screen may still be upright, until its page has turned it.
inline void KeepWidthSideways(engine::Camera& camera) {
    const float screen = camera.Aspect();
    KeepWidth(camera, 20.0f / 9, std::max(screen, 1 / screen));
}
