// SugarCameraModule: on the user's racer, in place of the ordinary camera: looks at them from behind and above, comes nearer
// where something is in between, and can watch somebody else.
#pragma once

#include "player/HeldCamera.h"

class SugarInputModule;

class SugarCameraModule final : public Behaviour {
    DESCRIBED(SugarCameraModule)

    void ResetStartDirection(Vector3 newDir) { _startDirection = newDir; }
    void ChangeToOtherPlayerView(const Ref<Node>& otherPlayer);
    void ResetSelfView() { LookPoint = orginLookPoint; }

    float lookSensitivity = 1;
    bool invertX = false, invertY = false;
    bool smooth = true;

protected:
    void FirstRun() override;
    void FixedStep() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    void Turn();
    void Place();

    Ref<SugarInputModule> inputModule;
    Ref<Node> LookPoint, orginLookPoint; // who is watched, and the user's racer
    Ref<Node> Camera;
    HeldCamera held_;
    bool isOwnCamera_ = false;
    Vector2 _cameraRotation; // to the side and down, in degrees
    Vector3 _smoothedLookPoint, _startDirection;
    float _currentDistance = 0;
};
