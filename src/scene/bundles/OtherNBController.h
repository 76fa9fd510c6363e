// OtherNBController: ordinary rooms in the scene of a bundle: brings the things that were saved with the room,
// and then the user.
#pragma once

#include "core/Singleton.h"

class CustomSceneInfo;
class CustomScenesData;
class LightMapSceneSpawn;
class RoomData;

class OtherNBController final : public Singleton<OtherNBController> {
    DESCRIBED(OtherNBController)

    void InitScene(const Shared<RoomData>& roomData,
                   const Shared<CustomScenesData>& customScenesData,
                   const Shared<CustomSceneInfo>& curCustomScenesInfo);
    Ref<Node> GetBornPosition() const; // none without one

private:
    void ObjsLoadOk();
    void EnterHiding();
    void Enter();
    void BeginGame();
    void ClearSceneInfo();

    Ref<LightMapSceneSpawn> sceneSpawn;
    Shared<RoomData> roomData;
    Shared<CustomSceneInfo> curCustomScenesInfo;
};
