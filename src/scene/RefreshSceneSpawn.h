// RefreshSceneSpawn: builds a scene from what was saved of it. What is marked as first comes while the loading
// page shows, the rest while people walk there already. Upper floors wait until somebody asks for them.
// Not in use yet: GetBuildMaterialData, SetCustomData, CreateDoor.
#pragma once

#include "net/http/UntilThere.h"
#include "scene/BuildingSite.h"
#include "scene/document/CustomScenesData.h"

#include <deque>

namespace MoxSaveMaterial {
class ReadBuildMaterial;
class SaveMaterialData;
} // namespace MoxSaveMaterial
class RefreshSceneDoor;
class SceneElement;
class savescenedata;

struct SceneBuild {
    bool iseditor = false; // for somebody who changes it
    bool priority = false; // people may walk there before everything stands
};

class RefreshSceneSpawn : public Behaviour, public BuildingSite {
    DESCRIBED(RefreshSceneSpawn)

    // `sceneLoadOk`: people can walk there.
    void Inti(const Shared<CustomScenesData>& data, const Callback<>& sceneLoadOk,
              const SceneBuild& how = {});
    const Shared<CustomScenesData>& sceneData() const { return scene_data; }
    Ref<Node> GetBornPos() const; // where people come in; none when the scene has no such place
    const Ref<Node>& LiveObjects() const { return liveObjParent; } // what moves stands below it
    // The surfaces that the scene is saved with, for those who edit it; none for a scene without.
    void SetBuildMaterialData(const Shared<MoxSaveMaterial::ReadBuildMaterial>& saved);
    const Shared<MoxSaveMaterial::ReadBuildMaterial>& GetBuildMaterialData() const {
        return buildMaterial;
    }
    Shared<MoxSaveMaterial::SaveMaterialData> sceneMatData; // for the whole scene
    void SetPlayer(const Ref<Node>& player) { playerTran = player; }
    void DesBuild(); // takes the scene away

    // What a game will place itself: `onCustomLoadOk` runs once the scene stands and the models are there.
    void SetCustomData(const List<Shared<ElementData>>& customData,
                       const Callback<>& onCustomLoadOk);
    // One more thing; none when its model isn't there.
    Ref<SceneElement> CreateElement(const Shared<BuildsData>& record, int floor);
    void AskAgain(); // for the models that didn't come: the servers answer again
    void CreateDoor(const Ref<Node>& door); // people come in there if nowhere else
    void CreateFloor(int floor, bool show); // from 1 on
    int amountfloor() const { return int(multiScenes.size()); }

    // -- Being edited, when every thing is a BuildObject; RefreshSceneEditing.cpp ------------------------------------
    float CurFloorHeight() const override;
    int GetSceneElementFaces() const;
    void ChangeFloor(int floor); // the only one that shows then

    // To the server, with the things as they stand. `complete` hears what came of it.
    void SaveScene(const savescenedata& about, const Callback<bool>& complete);
    // Only the document. `open`: it is closed to others, since its maker goes in to have a look.
    SharedCall::Form SaveForm(bool open);
    static Callback<Json> Saved(const Callback<Json>& complete); // hears null when it isn't
    SharedCall::Form Document(); // what is sent: the things and their surfaces as they are now

protected:
    void Build(const Shared<CustomScenesData>& data, const Callback<>& sceneLoadOk,
               const SceneBuild& how);
    void PerFrame() override;
    virtual void AddMaterials(SharedCall::Form& form);
    void Join(const Ref<BuildObject>& build) override;
    void TellOfChange() override;

private:
    struct Waiting {
        Shared<BuildsData> record;
        int floor;
    };
    void MakeFloors(const SceneData& saved);
    void Sort(const SceneData& saved, bool priority);
    std::vector<std::string> TakeBundles(std::vector<Waiting>& things);
    void LoadFile(const Waiting& thing);
    void Miss(const Waiting& thing);
    void LoadFirst();
    void ShowProgress();
    void OnFirstStands();
    void LoadCustomElement();
    bool LoadNext(); // false when there is nothing to begin now

    SceneData::Floors mscenebuilddic;
    int curfloor = 1;

    Shared<CustomScenesData> scene_data;
    Shared<MoxSaveMaterial::ReadBuildMaterial> buildMaterial;
    Callback<> loadokCallback;
    bool editorscene = false;
    bool isloadok = false, isFirstLoaded = false;
    List<Ref<Node>> multiScenes; // a node for each floor
    std::vector<bool> isShown;   // whether its things were made
    Ref<Node> liveObjParent;     // for what moves
    Ref<Node> bornpos, playerTran;
    Ref<RefreshSceneDoor> doorEntity;
    std::vector<Waiting> first; // to be loaded
    std::deque<Waiting> queue;  // to be made
    std::size_t toMake = 0;     // behind the loading page
    std::deque<Waiting> second;
    std::vector<Waiting> missing; // their models didn't come
    int timesMissed = 0;
    int loading = 0;
    List<Shared<ElementData>> customElementData;
    Callback<> customLoadOkCallback;
    UntilThere photos_{this}; // on the walls
};
