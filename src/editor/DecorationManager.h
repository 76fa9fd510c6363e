// DecorationManager: edits a scene that stands around the user's avatar, and saves it.
//
//   DecorationController::GetInstance()->SetOpenUserId(user.user_id);
//   DecorationManager::Instance()->GetRoomScene(spawn, lightMapSpawn, sceneId, originId, true);
//   SendMessage(GameCustomEvent::OPEN_Decoration_VIEW);
//
// Not in use yet: NextFloor, cansave, SaveReleaseScene, GetDecorationMessage.
#pragma once

#include "building/BuildingManager.h"

class ElementData;
class LightMapSceneSpawn;
class RefreshSceneSpawn;
class gooddata;
class messagelistdata;
class savescenedata;

class DecorationManager final : public BuildingManager {
    DESCRIBED(DecorationManager)

    static Ref<DecorationManager> Instance(); // goes with the scene; then there is a new one

    // One of the two is none. `ugcopen`: a draft, not one of the user's rooms.
    void GetRoomScene(const Ref<RefreshSceneSpawn>& scene,
                      const Ref<LightMapSceneSpawn>& lightmapscene, const std::string& id,
                      const std::string& scene_id_origin, bool ugcopen);
    void SetGoodData(const Shared<gooddata>& good) { getgood = good; } // as what it was bought

    bool ugcopen = false;
    Shared<gooddata> getgood;
    double entertime = 0;
    Ref<BuildingSite> Site() const override;
    Shared<CustomScenesData> Place() const override;
    const Ref<RefreshSceneSpawn>& Spawn() const { return mscene; } // of either kind

    // -- What is in it ---------------------------------------------------------------------------------------------
    void NextFloor(int floor);
    int GetSceneElementFaces() const;
    bool cansave() const; // the chosen thing stands in another one
    std::string getusebuilds() const override;
    SharedCall::Form UnsavedForm() override;

    // -- To the server; null and false when it isn't saved ------------------------------------------------------------
    void SaveScene(bool open, const Callback<Json>& action); // with a new cover
    void SaveReleaseScene(const savescenedata& about, const Callback<bool>& complete);
    void Save(const Callback<bool>& done) override;

    // -- The guestbook of the scene --------------------------------------------------------------------------------
    void SaveDecorationMessage(const std::string& message);
    void GetDecorationMessage(); // raises MoxEventType::GetMessage once it is there
    List<Shared<messagelistdata>> scenemessage;
    static void GetScene(const std::string& sceneid,
                         const Callback<Json>& callback); // its document

    // Back to the hub with `backview`; `clearCom` runs once the scene is gone.
    void CloseSceneDoor(bool backview, const Callback<>& clearCom, bool isscenentoscene);
    void Leave(const Callback<>& left) override;

protected:
    void OnAwake() override { *instance = this; }
    void OnInit() override;
    void OnClear() override;
    void OnChangeView(int view) override;

private:
    void LookFromAbove();

    static inline PerWorld<Ref<DecorationManager>> instance;
    Ref<RefreshSceneSpawn> mscene;
};
