// ESYCameraCtr: sees the user's avatar from above, in rooms of EYSController. EYSCamera: moves the room's camera after it.
#pragma once

#include "core/Singleton.h"
#include "player/HeldCamera.h"

class EYSCamera final : public Behaviour {
    DESCRIBED(EYSCamera)

    void SetPlayer(const Ref<Node>& player) { playerTran = player; }
    HeldCamera camera;

protected:
    void LateFrame() override;

private:
    void Follow();
    void StayBelowCeiling(float part);

    Ref<Node> playerTran;
    float free_ = 1; // part of the way up
};

class ESYCameraCtr final : public Singleton<ESYCameraCtr> {
    DESCRIBED(ESYCameraCtr)

    void InitCamera();
    void EndCamera(); // as in other rooms

private:
    Ref<EYSCamera> eYSCamera; // none elsewhere
};
