// SceneHomeManager: the user's own home while it is open: its floors, how it is looked at and furnished, and the
// places where it may grow.
//
//   SceneHomeManager::InitManagerEntity();
//   SceneHomeManager::Instance()->CreateScene(document, sceneId);
//
// Not in use yet: SingleSave.
#pragma once

#include "building/BuildingManager.h"
#include "core/events/Watcher.h"
#include "net/http/UntilThere.h"
#include "ui/stack/UILoading.h"

class SceneHomeSpawn;
class savescenedata;
namespace engine {
class Collider;
}

class SceneHomeManager final : public BuildingManager {
    DESCRIBED(SceneHomeManager)

    // On Watcher, for the guide: the home of somebody new opens; any home stands.
    static constexpr Event<> NewHomeOpens{"NewHomeOpens"}, HomeStands{"HomeStands"};

    static Ref<SceneHomeManager> Instance() { return *instance; } // none unless a home is open
    static void InitManagerEntity();                              // makes it when there is none
    static void GetfamilyData(); // asks for the user's own, from the hub, and opens it

    // Closes the hub's pages and builds the home. Once for each that is made.
    void CreateScene(const Shared<CustomScenesData>& scene, const std::string& sceneId);
    static inline PerWorld<bool> autoopenareabuildview; // the next one is seen from above first
    // Where the next way out of a home leads, instead of to the hub.
    static void SetCloseBack(const Callback<>& closed) { *closeback = closed; }
    void CloseSceneDoor(bool backview, const Callback<>& clearCom, bool isscenetoscene);
    void Leave(const Callback<>& left) override;

    Ref<SceneHomeSpawn> sceneHomeSpawn; // none until its land is there
    Ref<BuildingSite> Site() const override;
    Shared<CustomScenesData> Place() const override { return curscenesData; }
    std::string getusebuilds() const override;
    Shared<savescenedata> About() const;
    SharedCall::Form UnsavedForm() override;
    int curguideindex = 0; // the next task of the guide to furnishing

    // -- Floors, from 1 on ---------------------------------------------------------------------------------------------
    int curfloor() const;
    void ChangeSceneFloor(int floor);
    void ChangeNegative(int view) override;
    float FloorLevel() const override;

    // -- Places where it may grow, each with a box that can be tapped ---------------------------------------------------
    struct AreaBox {
        Ref<engine::Collider> box;
        Vector3 place;
    };
    void ShowLockAreaBox(bool random); // `random`: only one of them
    void ClearUnlockAreaBox();
    const std::vector<AreaBox>& getunlockareaboxs() const { return unlockareaboxs; }

    // -- To the server; the result is false when it isn't saved -----------------------------------------------------------
    void SaveScene(const Shared<savescenedata>& about, bool completeevent,
                   const Callback<bool>& result, bool showloadui);
    void QuickAddSave(const Callback<bool>& result);  // by the guide, after its first steps
    void CombinAddSave(const Callback<bool>& result); // with the area that may be bought
    void SingleSave(const Callback<>& saved);         // the guide's room
    void Save(const Callback<bool>& done) override;

protected:
    void OnInit() override;
    void Listen(bool on) override;
    void OnClear() override;
    void OnChangeView(int view) override;
    Vector3 PlaceAbove(Vector3 camera) const override;
    bool IsBlocked(Vector3 camera, bool down) const override;

private:
    void OnLand();
    void OnSceneHomeSpawnInit(bool known);
    void OnOpenSceneHome();
    void OnOpenGuideSceneHome();
    void InitCameraPos();
    void InitPhotoList();
    void OnCompleteHomeTask(int index) { curguideindex = index; }
    void RefreshLockAreaBox();
    static void LeadBack();

    static inline PerWorld<Ref<SceneHomeManager>> instance;
    static inline PerWorld<Callback<>> closeback;
    Shared<CustomScenesData> curscenesData;
    std::vector<AreaBox> unlockareaboxs;
    Awaited waiting_;         // until the home's picture is there
    UntilThere photos_{this}; // on the walls
};
