#include "games/runner/RunBallCamera.h"

#include "games/runner/RunBallLevel.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

void RunBallCamera::Take(const RunBallLevel& level) {
    held_.Hold();
    camera_ = CameraController::GetInstance()->GetPlayerCamera()->GetCameraTran();
    camera_->SetAngles({level.Number("camera_Rox", 10), 0, 0});
    constexpr float Back = 4.8f; // also for levels with a distance, but no height
    const bool hasPlace = !level.Word("camera_PosY", "").empty();
    behind_ = {0, level.Number("camera_PosY", 1.8f),
               hasPlace ? -level.Number("camera_PosZ", Back) : -Back};
    slow_ = level.Number("camera_slowFol", 0.2f);
    fast_ = level.Number("camera_fastFol", 0.4f);
    hasShake = level.Word("game_shake", "") == "1";
}

void RunBallCamera::Jump(Vector3 runner) {
    place_ = Vector3(runner.x, 0, runner.z) + behind_;
    Place();
}

// Along the track it keeps its distance: the song leads there, and what lags behind would shake with the frames.
void RunBallCamera::Follow(Vector3 runner, bool isFast) {
    const float share = std::clamp(isFast ? fast_ : slow_, 0.f, 1.f);
    place_.x += (runner.x - place_.x) * (1 - std::pow(1 - share, Clock::FrameTime() * 60));
    place_.z = runner.z + behind_.z;
    shakes_ = std::max(shakes_ - Clock::FrameTime(), 0.f);
    Place();
}

void RunBallCamera::Shake(bool on) { shakes_ = on && hasShake ? 0.2f : 0; }

void RunBallCamera::Place() const {
    constexpr float Down = 0.1f;
    if (camera_)
        camera_->SetPosition(place_ - Vector3::Up * (shakes_ > 0 ? Down : 0));
}
