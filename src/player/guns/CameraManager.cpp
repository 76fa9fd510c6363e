/*
 * Adds up recoil, shakes and leaning into the local angles of one node. ApplyRecoil and
 * ShakeCameras only record a shot; FixedStep lets the recoil fade, and LateFrame moves the shakes
 * on and writes the sum. That write replaces the node's angles, so anything else that turns this
 * node is lost in the next frame.
 */
#include "player/guns/CameraManager.h"

#include "engine/input/Keys.h"
#include "util/GameTool.h"

#include <algorithm>
#include <cmath>

namespace FPSEngine {

DESCRIBE(CameraManager, Behaviour)

using engine::Key, engine::Keys;

constexpr float FadeIn = 0.1f;

void CameraManager::Init(const Ref<engine::Camera>&, const Ref<Node>& node) { shakenode = node; }
void CameraManager::Clear() {
    if (shakenode)
        shakenode->SetLocalAngles({});
    Destroy(this);
}

void CameraManager::ApplyRecoil(float multiplier, bool aiming) {
    constexpr float Up = -3, Aside = 4;
    // From the hip a shot kicks less: with multiplier 1 the view goes up by 3 degrees when aiming
    // and by 2.1 when not.
    float share = (aiming ? 1 : 0.7f) * multiplier;
    CurrentRecoil +=
        Vector3(Up, GameTool::Random(-Aside, Aside), GameTool::Random(-Aside, Aside)) * share;
}

void CameraManager::ShakeCameras(float multiplier, float fadeOutTime) {
    constexpr float Magnitude = 2;
    // The least fade of 0.01 keeps LevelOf from dividing by 0. The random start keeps shakes that
    // overlap from swinging in step.
    profiles.push_back({Magnitude * multiplier, std::max(fadeOutTime / 2, 0.01f), 0,
                        GameTool::Random(-100.f, 100.f)});
}

// The kick dies away fast, and the view follows it softly.
void CameraManager::FixedStep() {
    constexpr float Fade = 35, Damp = 10;
    float time = Clock::FixedStep;
    CurrentRecoil = Vector3::Lerp(CurrentRecoil, {}, std::min(1.f, time * Fade));
    ResultRecoilRotation =
        Vector3::Lerp(ResultRecoilRotation, CurrentRecoil, std::min(1.f, time * Damp));
}

float CameraManager::LevelOf(const Shake& shake) {
    return shake.time < FadeIn ? shake.time / FadeIn : 1 - (shake.time - FadeIn) / shake.fadeOut;
}

void CameraManager::Lean(float time) {
    constexpr float Speed = 10;
    // Both keys held together cancel out, and the view goes back upright.
    float to = float(Keys::IsHeld(Key::E)) - float(Keys::IsHeld(Key::Q));
    lean_ += (to - lean_) * std::min(1.f, time * Speed);
}

void CameraManager::LateFrame() {
    constexpr float Turn = 10, Roughness = 7; // degrees, and how fast they change
    constexpr float FullLean = 4;
    if (!shakenode)
        return;
    Lean(Clock::FrameTime());
    Vector3 shaken;
    for (Shake& shake : profiles) {
        // The time moves on before the old shakes are erased below, as a new one at time 0 has
        // level 0 and would go at once.
        shake.time += Clock::FrameTime();
        float at = shake.start + shake.time * Roughness;
        shaken += Vector3(std::sin(at * 2.1f), std::sin(at * 2.7f + 1), std::sin(at * 3.3f + 2)) *
                  (Turn / 2 * shake.magnitude * std::max(LevelOf(shake), 0.f));
    }
    std::erase_if(profiles, [](const Shake& shake) { return LevelOf(shake) <= 0; });
    shakenode->SetLocalAngles(ResultRecoilRotation + shaken + Vector3(0, 0, -FullLean * lean_));
}

} // namespace FPSEngine
