// BuildingManager: what the editors of scenes and of the home have in common: the chosen thing and its copies, what is
// made from the catalogue, three ways to look at the place, and the picture that it is saved with.
#pragma once

#include "building/OperatingStepManager.h"
#include "core/module/ManagerBase.h"
#include "player/HeldCamera.h"
#include "room/Whereabouts.h"
#include "scene/SceneSaving.h"
#include "ui/dialogs/UnsavedWork.h"

class BuildObject;
class BuildingSite;
class CustomScenesData;
class EditorBuildManager;
class ElementData;
class ItemData;
class LookDownCamera;
class ThridPlayerCameraController;
class texturedata;
namespace SharedCall {
class Form;
}

class BuildingManager : public ManagerBase,
                        public Whereabouts,
                        public DecorateStep::IOperatingSteps {
    DESCRIBED(BuildingManager)

    static Ref<BuildingManager> Current() { return *current; } // none while nothing is edited

    // -- The place -------------------------------------------------------------------------------------------------
    std::string sceneid, scene_id_origin; // the second: what this one was made from
    std::string GuideId() const { return scene_id_origin.empty() ? sceneid : scene_id_origin; }
    virtual Ref<BuildingSite> Site() const = 0;
    virtual Shared<CustomScenesData> Place() const = 0;
    bool BuildUseing(const ElementData& element) const;
    virtual std::string getusebuilds() const { return ""; } // element ids, with commas
    // The ids of those surfaces that were chosen from the lists and are still there, with commas.
    std::string getusematerials() const;
    void UseShopMaterial(const texturedata& surface);
    bool editorfh = false; // more wouldn't run on every phone

    // -- Whether all of it is kept -------------------------------------------------------------------------------------
    bool IsSaved() const { return !getdecorate(); }
    virtual bool getdecorate() const;                  // there are changes, or a photo is coming
    virtual void ClearDecorateData();                  // it was saved just now
    virtual void Save(const Callback<bool>& done) = 0; // false: the user reads why
    void Ask(const Callback<>& agreed) override;
    // What it would be saved with; kept while the client sleeps.
    virtual SharedCall::Form UnsavedForm();
    UnsavedWork unsaved;

    // -- Things ----------------------------------------------------------------------------------------------------
    Ref<EditorBuildManager> buildmanager; // holds the chosen one
    // A new one of its kind, that stands nowhere yet; none when its model isn't there. `loadab`: it comes as a bundle.
    Ref<BuildObject> GetGetEntityBuild(const Shared<ItemData>& objdata, bool loadab);
    // The place's own from now on. What MoxEventType::ChangeSky brings can be undone.
    void ChangeSky(const std::string& skykey);
    void Revoke(DecorateStep::StepType, const Any& sky) override {
        ChangeSky(sky.As<std::string>());
    }
    void Recovery(DecorateStep::StepType, const Any& sky) override {
        ChangeSky(sky.As<std::string>());
    }
    Ref<BuildObject> CopyBuild(); // of the chosen one, beside it; or none
    void RecoveryBuild();         // takes the chosen one away
    void RemoveItem(
        const Ref<BuildObject>& item); // from the user's bag: it goes once the server agrees

    // -- How the place is looked at: 0 from all sides, 1 from above, 2 as the avatar sees it ----------------------------
    virtual void ChangeNegative(int view);
    int negativeindex = -1;
    HeldCamera heldCamera; // while it isn't the avatar's
    virtual float FloorLevel() const { return ThisNode().Position().y; } // of the floor that shows
    Ref<ThridPlayerCameraController> thridcamera;
    Ref<LookDownCamera> lookdowncamera; // while it is seen from above

    // Takes the place to the server, with a picture of what the camera sees now, without the pages before it. `write` tells
    // how the place is when that is there, or as the user leaves before. An empty form isn't sent.
    using Writing = std::function<SharedCall::Form()>;
    void SaveWithCover(const Writing& write, const Callback<Json>& sent,
                       SceneSaving::Asked asked = SceneSaving::Asked::ByUser);
    bool IsPhotographed() const { return !savings_.empty(); } // it is written next

protected:
    void OnInit() override;
    void Listen(bool on) override;
    void OnClear() override;

    void AppPaused(bool isPaused) override;

    virtual void OnChangeView(int) {} // after the camera has moved
    // Where the camera goes to look down, from where it is; and whether it may go up or down from there.
    virtual Vector3 PlaceAbove(Vector3 camera) const;
    virtual bool IsBlocked(Vector3 camera, bool down) const;

    void InitCameraPos(); // what the camera comes back to
    void ClearDownCamera();

private:
    static inline PerWorld<Ref<BuildingManager>> current;

    void OnChangeSky(const std::string& skykey);
    void OnMoveDecorateViewHeight(Vector3 offset);
    void ShowAvatar(bool show);
    void PlaceRig();
    void Change3DView();
    void Change2DView();
    void ChangePlayerView();
    void GiveCameraBack();
    void TakeAway(const Ref<BuildObject>& item);

    Map<std::string, std::string> surfaces_;        // ids by the names of their materials
    std::vector<std::shared_ptr<Writing>> savings_; // whose pictures are on their way
    Vector3 startcamerapos, startcameraerot;
    float startcamrasize = 0;
};
