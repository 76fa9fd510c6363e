/*
 * Looks at intervals whether the camera is near and behind the thing, and then forces level 1 in
 * place of level 0.
 */
#include "scene/quality/LodExtendSet.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "player/CameraController.h"

DESCRIBE(LodExtendSet, Behaviour, FIELDS(angle, interval))

void LodExtendSet::FirstRun() { lodGroup = ThisNode().Get<engine::DetailLevels>(); }

void LodExtendSet::PerFrame() {
    curTime += engine::Clock::FrameTime();
    auto camera = CameraController::GetInstance()->GetCamera();
    if (curTime < interval || !lodGroup || !camera)
        return;
    curTime = 0;
    bool isClose = lodGroup->LevelIn(*camera) == 0;
    Vector3 way = camera->ThisNode().Forward(), front = ThisNode().Forward();
    // Both looking the same way means that the camera sees the back: 30 degrees count, 90 don't.
    bool isFromBehind = Vector3::Angle(way, front) < angle;
    // The flag makes each release happen once.
    if (!isClose && std::exchange(inForce, false)) {
        lodGroup->Force(-1);
    } else if (isClose && isFromBehind && !inForce && lodGroup->levels.size() > 1) {
        inForce = true;
        lodGroup->Force(1);
    }
}
