// The part of RefreshSceneSpawn for those who change the scene, and save it.
#include "building/BuildObject.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "proto/records/savescenedata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/SceneSaving.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "scene/materials/SaveMaterialData.h"
#include "ui/dialogs/PromptController.h"

// -- What stands there -------------------------------------------------------------------------------------------

void RefreshSceneSpawn::Join(const Ref<BuildObject>& build) {
    // Floors count from 1 but multiScenes from 0, so floor 1 hangs under multiScenes[0], while
    // mscenebuilddic is keyed by the floor number itself.
    build->ThisNode().SetParent(multiScenes[std::size_t(curfloor) - 1]);
    mscenebuilddic[curfloor].push_back(build);
}

// The list may be shorter than the number of floors: with heights of 3 and 4, floor 2 gives 4 and
// floor 3 gives 0.
float RefreshSceneSpawn::CurFloorHeight() const {
    const auto& heights = scene_data->scene_data->mfloorhights;
    return std::size_t(curfloor) <= heights.size() ? float(heights[std::size_t(curfloor) - 1]) : 0;
}

// Counts every floor, not just the one shown. Builds that were taken away stay in the lists, so
// they are skipped here, as are null entries.
int RefreshSceneSpawn::GetSceneElementFaces() const {
    int faces = 0;
    for (const auto& [floor, builds] : mscenebuilddic)
        for (const auto& build : builds)
            if (build && !build->isTakenAway)
                faces += build->GetModelFaceCount();
    return faces;
}

void RefreshSceneSpawn::TellOfChange() {
    Watcher::Dispatch(MoxEventType::SceneEditorUpdata, GetSceneElementFaces());
}

// Shows only that floor, on the ground.
void RefreshSceneSpawn::ChangeFloor(int floor) {
    // Any other floor changes nothing. The index below, and the one in Join, need a floor that
    // exists.
    if (floor < 1 || floor > amountfloor())
        return;
    curfloor = floor;
    for (int i = 1; i <= amountfloor(); ++i)
        CreateFloor(i, i == floor);
    const auto& node = multiScenes[std::size_t(floor) - 1];
    node->SetLocalPosition({node->LocalPosition().x, 0, node->LocalPosition().z});
}

// -- Saving it -----------------------------------------------------------------------------------------------------

SharedCall::Form RefreshSceneSpawn::Document() {
    const auto& saved = scene_data->scene_data;
    // Taken before UpdataSaveData changes the document, because the materials are given both the
    // old and the new builds.
    const auto before = saved->mbuilds;
    // Changes the stored document itself, so the ids and the JSON below have to be read after it.
    saved->UpdataSaveData(mscenebuilddic, true, false);
    if (buildMaterial)
        buildMaterial->UpdataSaveData(mscenebuilddic, before, saved->mbuilds);
    SharedCall::Form form{{"element_ids", saved->ids},
                          {"scene_data", engine::ToJson(saved).Write()}};
    AddMaterials(form);
    return form;
}

// scene_shard is sent in either case, as the text "null" without a material record.
// scene_shard_mapping is left out when there are no maps.
void RefreshSceneSpawn::AddMaterials(SharedCall::Form& form) {
    if (buildMaterial) {
        // Has to be set before the record is written as JSON below, or the form would carry the
        // earlier materials.
        buildMaterial->sceneMatData = sceneMatData;
        if (!buildMaterial->maps.empty())
            form["scene_shard_mapping"] = buildMaterial->maps;
    }
    form["scene_shard"] = buildMaterial ? engine::ToJson(buildMaterial).Write() : "null";
}

void RefreshSceneSpawn::SaveScene(const savescenedata& about, const Callback<bool>& complete) {
    SharedCall::Form form = SceneSaving::About(about);
    // emplace leaves an is_sell that About has already set, while the entries of Document below
    // overwrite equal keys.
    form.emplace("is_sell", "0");
    for (const auto& [key, value] : Document())
        form[key] = value;
    SceneSaving::Send(form, [complete](const Json& reply) {
        // A null reply counts as a failed save: complete hears false, and no message is shown.
        if (reply.IsNull())
            return complete(false);
        PromptController::Instance()->OpenPhotoGraph("发布完成");
        complete(true);
    });
}

// Unlike SaveScene, this names the scene by its scene_id, and is_open is only part of the form
// when `open` is set.
SharedCall::Form RefreshSceneSpawn::SaveForm(bool open) {
    SharedCall::Form form = Document();
    form["scene_id"] = scene_data->scene_id;
    if (open)
        form["is_open"] = "0";
    return form;
}

// The message and the event need a reply that isn't null, but complete is called either way, so
// the caller has to test for null itself.
Callback<Json> RefreshSceneSpawn::Saved(const Callback<Json>& complete) {
    return [complete](const Json& reply) {
        if (!reply.IsNull()) {
            PromptController::Instance()->OpenPhotoGraph("保存完成");
            Watcher::Dispatch(MoxEventType::SaveSceneComplete, reply);
        }
        complete(reply);
    };
}
