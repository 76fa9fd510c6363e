// CameraTranslateTacticsComponent: a view of its own on who uses a thing, such as a stage or a swing.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

class CameraTranslateTacticsController;
class HeldCamera;

namespace ObjComponentConfig {

class CameraTranslateTacticsSaveData final : public ComponentData {
    DESCRIBED(CameraTranslateTacticsSaveData)

    int tacticsMode = 0;      // 1: flies in, 2: turns only after a while, else it follows
    float moveFollowLerp = 0; // how closely it follows: the part of the way in a second
    Vector3 offsetPositoin, offsetrotate; // where it is, seen from the avatar
    bool isAutoReturnability = false;     // swings back when nobody turns it
    float returnabilityDelayTime = 0, returnabilitySpeed = 0;
    bool isCameraFiltration = false; // with mode 1: in so many seconds
    float cameraFiltrationTime = 0;
    float cameraTurnDelayTime = 0;  // with mode 2: seconds after a finger let go
    float cameraTurnSpeed = 0;      // degrees a second
    bool isAllowTurnCamera = false; // a button gives the usual view back
};

} // namespace ObjComponentConfig

class CameraTranslateTacticsComponent final
    : public ComponentUniBase<ObjComponentConfig::CameraTranslateTacticsSaveData> {
    DESCRIBED(CameraTranslateTacticsComponent)

    static bool InitObject(const SavedComponent& saved);

    void Play() override;
    void Stop() override;
    void RemoveIconClick(); // the user has walked on
    bool HasCamera() const;

protected:
    void Destroyed() override { Stop(); }

private:
    void CameraRefershUiClick(const bool& isFree);

    Ref<CameraTranslateTacticsController> translateTacticsController;
    std::shared_ptr<HeldCamera> camera_; // while it plays
};
