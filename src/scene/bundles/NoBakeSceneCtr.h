// NoBakeSceneCtr: rooms in the scene of a bundle without light maps. Some kinds begin in their own way;
// OtherNBController has the rest.
#pragma once

#include "core/Singleton.h"

class CustomSceneInfo;
class CustomScenesData;
class LightMapSceneSpawn;
class RoomData;

class NoBakeSceneCtr final : public Singleton<NoBakeSceneCtr> {
    DESCRIBED(NoBakeSceneCtr)

    // The bundle's scene is shown.
    void InitScene(const Shared<RoomData>& roomData,
                   const Shared<CustomScenesData>& customScenesData,
                   const Shared<CustomSceneInfo>& curCustomScenesInfo);
    Ref<Node> GetBornPosition() const; // none without one
    void Clear();

    // Puts the user's avatar near that place, or in the middle.
    static void PlaceRole(const Ref<Node>& bornpos, const Callback<>& then, bool issync);
    static void PlaceInShowRoom(const Ref<Node>& bornpos);
    static void PlaceInSpyGame(const Ref<Node>& bornpos, const Shared<RoomData>& roomData,
                               const Shared<CustomSceneInfo>& info);
    static void OpenPage(const Shared<RoomData>& roomData, const Shared<CustomSceneInfo>& info);

private:
    void BuildThings(const Callback<>& then);
    void EnterSongRoom();
    void EnterClassroom();
    void JoinOrRestore();
    Routine IEJoinSoon();

    Shared<RoomData> roomData;
    Ref<Node> bornTran;
    Ref<LightMapSceneSpawn> sceneSpawn; // of the kinds that have things of their own
    Shared<CustomSceneInfo> customSceneInfo;
    Shared<CustomScenesData> customScenesData;
};
