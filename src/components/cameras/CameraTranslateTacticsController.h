// CameraTranslateTacticsController: moves the main camera for a CameraTranslateTacticsComponent.
#pragma once

class CameraTranslateTacticsComponent;

class CameraTranslateTacticsController final : public Behaviour {
    DESCRIBED(CameraTranslateTacticsController)

    void StartInit(const Ref<CameraTranslateTacticsComponent>& component);
    void End(); // as its component ends it

protected:
    void Created() override;
    void Destroyed() override;
    void LateFrame() override;

private:
    void SetInputRotate(const float& x, const float& y);
    void SetMoveInput(const float& x, const float& y);
    void CameraRotateFollow(float time);
    void CameraMoveFollow(float part);

    Ref<CameraTranslateTacticsComponent> m_component;
    Ref<Node> roleTrans; // where it should be, below the avatar
    Vector3 offset;      // from the avatar, seen from the camera
    bool isHeld_ = false;
    float starttime = 0.6f;           // seconds until it follows
    float returnabilityDelayTime = 0; // and until it swings back
    float turnTime = 0;               // or may be turned
};
