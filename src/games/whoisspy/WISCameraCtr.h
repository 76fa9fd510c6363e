// WISCameraCtr: the camera of "who is the spy?", which looks into the face of who talks:
//
//   WISCameraCtr::GetInstance()->LookUserFace(&avatar->ThisNode(), 2, 1.2f);
//   WISCameraCtr::GetInstance()->EndLook(); // back to the user's avatar, if it was away
//
// Not in use yet: OverLook.
#pragma once

#include "core/Singleton.h"
#include "player/HeldCamera.h"

namespace engine {
class Camera;
}

class WISCameraCtr final : public Singleton<WISCameraCtr> {
    DESCRIBED(WISCameraCtr)

    Ref<engine::Camera> Camera();
    void LookUserFace(const Ref<Node>& target, float distance, float height); // in metres
    void EndLook();
    void OverLook(float height); // straight down, from there

protected:
    void LateFrame() override;

private:
    Ref<engine::Camera> mCamera;
    Ref<Node> target;
    HeldCamera held_;
    float height = 1.2f, distance = 3;
};
