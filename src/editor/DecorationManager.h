// DecorationManager: edits a scene that stands around the user's avatar, and saves it.
//
//   DecorationController::GetInstance()->SetOpenUserId(user.user_id);
//   DecorationManager::Instance()->GetRoomScene(spawn, lightMapSpawn, sceneId, originId, true);
//   SendMessage(GameCustomEvent::OPEN_Decoration_VIEW);
#pragma once

#include "core/module/ManagerBase.h"

class LightMapSceneSpawn;
class RefreshSceneSpawn;
class gooddata;

class DecorationManager final : public ManagerBase {
    DESCRIBED(DecorationManager)

    static Ref<DecorationManager> Instance(); // goes with the scene; then there is a new one

    // One of the two is none. `ugcopen`: a draft, not one of the user's rooms.
    void GetRoomScene(const Ref<RefreshSceneSpawn>& scene,
                      const Ref<LightMapSceneSpawn>& lightmapscene, const std::string& id,
                      const std::string& scene_id_origin, bool ugcopen);
    void SetGoodData(const Shared<gooddata>& good); // as what it was bought

private:
    static inline Ref<DecorationManager> instance;
};
