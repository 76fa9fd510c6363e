// DecorationManager: edits a scene that stands around the user's avatar, and saves it.
//
//   DecorationController::GetInstance()->SetOpenUserId(user.user_id);
//   DecorationManager::Instance()->GetRoomScene(spawn, lightMapSpawn, sceneId, originId, true);
//   SendMessage(GameCustomEvent::OPEN_Decoration_VIEW);
#pragma once

#include "core/module/HDictionary.h"
#include "editor/BuildingManager.h"

class ElementData;
class LightMapSceneSpawn;
class RefreshSceneSpawn;
class gooddata;
class savescenedata;
class texturedata;

class DecorationManager final : public BuildingManager {
    DESCRIBED(DecorationManager)

    static Ref<DecorationManager> Instance(); // goes with the scene; then there is a new one

    // One of the two is none. `ugcopen`: a draft, not one of the user's rooms.
    void GetRoomScene(const Ref<RefreshSceneSpawn>& scene,
                      const Ref<LightMapSceneSpawn>& lightmapscene, const std::string& id,
                      const std::string& scene_id_origin, bool ugcopen);
    void SetGoodData(const Shared<gooddata>& good) { getgood = good; } // as what it was bought

    std::string sceneid, scene_id_origin; // the other is that which this one was made from
    bool ugcopen = false;
    Shared<gooddata> getgood;
    double entertime = 0;
    std::string GuideId() const { return scene_id_origin.empty() ? sceneid : scene_id_origin; }
    const Ref<RefreshSceneSpawn>& Spawn() const { return mscene; } // of either kind

    // -- What is in it ---------------------------------------------------------------------------------------------
    bool BuildUseing(const ElementData& element) const;
    void NextFloor(int floor);
    int GetSceneElementFaces() const;
    bool editorfh = false;               // more wouldn't run on every phone
    bool getdecorate() const;            // there are changes
    bool cansave() const;                // the chosen thing stands in another one
    std::string getusebuilds() const;    // element ids, with commas
    std::string getusematerials() const; // of the shop
    void UseShopMaterial(const std::string& key, const Shared<texturedata>& data, bool add);

    // -- To the server; null and false when it isn't saved ------------------------------------------------------------
    void SaveScene(bool open, const Callback<Json>& action); // with a new cover
    void SaveReleaseScene(const savescenedata& about, const Callback<bool>& complete);
    void ClearDecorateData(); // nothing has changed since

    // Back to the hub with `backview`; `clearCom` runs once the scene is gone.
    void CloseSceneDoor(bool backview, const Callback<>& clearCom, bool isscenentoscene);

protected:
    void OnAwake() override { *instance = this; }
    void OnInit() override;
    void OnClear() override;
    Ref<BuildingSite> Site() const override;
    std::string SceneId() const override { return sceneid; }
    Text& SkyOfPlace() override;

private:
    static inline PerWorld<Ref<DecorationManager>> instance;
    Ref<RefreshSceneSpawn> mscene;
    HDictionary<std::string, Shared<texturedata>> usematerialdic;
};
