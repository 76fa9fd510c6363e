/*
 * Counts the enabled covers of a world and lets the camera draw only while there are none.
 */
#include "hub/WorldCover.h"

#include "engine/draw/Camera.h"
#include "player/CameraController.h"

DESCRIBE(WorldCover, Behaviour)

void WorldCover::Enabled() {
    camera_ = CameraController::GetInstance()->GetCamera();
    Cover(1);
}

void WorldCover::Cover(int more) {
    *covers_ += more;
    if (camera_)
        camera_->SetEnabled(*covers_ == 0);
}
