// SceneHomeSpawn: builds the user's home out of its areas, and knows what stands in which. Between two areas there are
// no walls: they show again when the neighbour goes before it was bought.
//
//   spawn->Init(room, {this, &SceneHomeManager::OnSceneHomeSpawnInit});
//   spawn->CreateCombinFamilyArea({this, &SceneHomeManager::InitCameraPos}, {this, &SceneHomeManager::OnOpenSceneHome});
//
// Not in use yet: CreateFirstArea, LoadFirstFamily.
#pragma once

#include "home/record/family_area.h"
#include "home/record/scene_data.h"
#include "scene/BuildingSite.h"
#include "scene/document/CustomScenesData.h"
#include "ui/stack/UILoading.h"

#include <set>

namespace SharedCall {
class Form;
}
class SceneHomeExtendItemData;
class savescenedata;

class SceneHomeSpawn final : public Behaviour, public BuildingSite {
    DESCRIBED(SceneHomeSpawn)
    using AreaScene = Mox_SceneHome::AreaScene;
    using Area = Mox_SceneHome::family_area::Area; // a place of the home
    static constexpr Vector3 homesize{9, 6, 9};

    // Asks for the home; `known` hears whether it came.
    void Init(const Shared<CustomScenesData>& room, const Callback<bool>& known);
    const Shared<CustomScenesData>& GetSceneData() const { return mscenedata; }
    Shared<Mox_SceneHome::family_area> mareaconfig; // all places
    Shared<Mox_SceneHome::scene_data> mfamilyscene; // what was put there

    // All of it, with the user's avatar: see PlayerController::BringIn.
    void CreateCombinFamilyArea(const Callback<>& place, const Callback<>& enter);
    // One room at the middle of the world, without the walls before the camera.
    void LoadGuideArea(int area_id, const Callback<>& stands);
    void LoadGuideArea(int area_id, const Shared<Mox_SceneHome::scene_infor_data>& scene,
                       const Callback<>& stands);
    void OpenGuideArea(); // the same in the whole home: the camera sees into its first room
    // Rooms as they are before they are furnished, for the guide: the first one, and one that was saved.
    void CreateFirstArea(const Callback<>& stands);
    void LoadFirstFamily(const Shared<Mox_SceneHome::area_home_data>& saved,
                         const Callback<>& stands);
    // In the guide's room, in place of what `guidekey` brought before. `group` is "floor", "upfloor", "wall" or
    // "wall_indoor"; `stands` gets the first thing of it; none for walls, or when it can't be had.
    void LoadExtendBuild(const std::string& guidekey,
                         const Shared<SceneHomeExtendItemData>& structure, const std::string& group,
                         const Callback<Ref<BuildObject>>& stands);

    // -- What stands there, by the ids of its areas -------------------------------------------------------------------
    struct Part {
        Ref<Node> node;
        List<Ref<BuildObject>> builds;
        AreaScene::Builds saved; // from which they were made
        bool isLocal = false;    // their places, to the node's
    };
    struct HomeArea {
        int floor = 1;
        Ref<Node> node;
        Map<std::string, Part> parts; // see HomeParts
    };
    const Map<int, HomeArea>& areabuilddic() const { return areas_; }
    Ref<BuildObject> GetBuild(int floor, const std::string& elementid) const; // the first one

    // -- Floors, from 1 on ------------------------------------------------------------------------------------------------
    void ChangeSceneFloor(int floor);
    void RefreshFloorBuilds(); // the others don't show
    void ShowAllBuilds();
    int curfloor = 1;
    bool canShowFloorSwitch() const;
    float CurFloorHeight() const override { return homesize.y * float(curfloor - 1); }

    // -- An area that may be bought: it stands there, but isn't the user's yet -------------------------------------------
    std::vector<Vector3> GetUnlockArea(int floor) const; // where one can be
    void CreateSceneByInfor(const Shared<Mox_SceneHome::scene_infor_data>& scene, Vector3 place,
                            const Callback<>& stands);
    Area editorareadata; // its place; none without one
    Shared<Mox_SceneHome::scene_infor_data> editorscenedata;
    Ref<Node> EditedNode() const;
    void ClearEditorCombin(bool clearunlock); // before it moves: all walls; its place can be taken
    void AreaSet(const Area& place);          // it is there now
    void AreaWallCombin();                    // after it was turned: without the walls between
    void ClearEditorBuild();                  // it goes
    void RemoveEditorBuild();                 // it stays

    // -- To the server. `done` hears whether it is saved ----------------------------------------------------------------
    void SaveScene(const savescenedata& about, bool completeevent, const Callback<bool>& done);
    SharedCall::Form SaveForm(const savescenedata& about); // empty while none of it stands
    SharedCall::Form FirstSaveForm();                      // of the first room
    Callback<Json> Saved(bool completeevent, const Callback<bool>& done); // what hears of it
    // With the area that may be bought: its id, scene and turn, parted by "#".
    void SendCombinAddSave(const std::string& combinmes, int guideTask, const Callback<bool>& done);
    void SendSingleSave(const Callback<>& done); // the guide's room

protected:
    void Join(const Ref<BuildObject>& build) override;

private:
    struct Plan; // of an area that is to be built
    struct Added {
        int asked = 0;
        List<Ref<BuildObject>> builds;
    };
    std::vector<Plan> PlanHome();
    Plan PlanScene(int id, const AreaScene& scene, float turn) const;
    void BuildEdited(const Callback<>& stands); // the area that may be bought
    Routine BuildAll(std::vector<Plan> plans, Callback<> done);
    static void LoadBuild(const Plan& plan, const Callback<>& then);
    void BuildArea(const Plan& plan);
    void BuildPart(Part& part);
    void LoadGuideArea(const Plan& plan, const Callback<>& stands);
    void LoadBareRoom(const Plan& plan, const Callback<>& stands);
    void ReplaceExtendBuild(Added& added, const Plan& plan);
    Ref<Node> FloorNode(int floor);

    bool IsTaken(const Area& place) const;
    const AreaScene* SceneOf(int id) const;
    void InitCombin();
    void Combine(int id, std::vector<Ref<BuildObject>>& hidden);
    void HideWall(int id, Vector3 towards, std::vector<Ref<BuildObject>>& hidden);

    AreaScene::Builds Save(const Part& part, bool savehide) const;
    SharedCall::Form Document(bool savehide);
    std::string Merged() const;
    void SendAreas(const SharedCall::Form& areas, const Callback<Json>& done);
    Callback<Json> Told(const Callback<Json>& done); // nothing is left to save, then

    Shared<CustomScenesData> mscenedata;
    Map<int, HomeArea> areas_;
    // Of places that the server doesn't know now.
    List<Shared<Mox_SceneHome::area_home_data>> unbuilt_;
    std::set<std::string> guids_;
    std::vector<Ref<BuildObject>> curcombinbuilds; // hidden for the one that may be bought
    bool isLifted_ = false;                        // it is being moved
    std::vector<int> mergeids;                     // bought since the last save
    int guide_scene_id = 1;
    Map<std::string, Added> curAddBuilds; // by the guide, by its keys
    Text guidescene_;
    Awaited busy_; // until the things of an area are there
};
