// KeepWidth: a camera that was set for screens of one shape shows as much from left to right on narrower ones.
#pragma once

#include "engine/draw/Camera.h"

#include <cmath>

inline void KeepWidth(engine::Camera& camera, float aspect) {
    const float taller = std::max(1.0f, aspect / camera.Aspect());
    camera.fieldOfView =
        2 * engine::RadiansToDegrees *
        std::atan(taller * std::tan(camera.fieldOfView / 2 * engine::DegreesToRadians));
}
