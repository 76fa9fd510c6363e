// The part of RefreshSceneSpawn for those who change the scene, and save it.
#include "components/framework/SceneElement.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/BuildObjectType.h"
#include "engine/data/Cipher.h"
#include "home/manager/BuildObject.h"
#include "proto/records/ItemData.h"
#include "proto/records/savescenedata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/SceneSaving.h"
#include "scene/document/ElementManager.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "scene/materials/SaveMaterialData.h"
#include "ui/dialogs/PromptController.h"
#include "util/UtilTool.h"

// -- What stands there -------------------------------------------------------------------------------------------

void RefreshSceneSpawn::SetBuildObjectData(const Ref<SceneElement>& element, int floor) {
    const auto& entry = element->elementData;
    auto item = Create<ItemData>();
    item->id = engine::ToInt(entry->model_id);
    item->elementData = entry;
    item->elementbuilddata = element->buildsData;
    item->icon = entry->model_icon;
    item->prefab = entry->model_prefab;
    item->name = entry->model_name;
    item->bag_id = element->buildsData->bag_id;
    item->scene_id = scene_data->scene_id;
    auto build = BuildObjectType::CheckObjType(&element->ThisNode(), item, true);
    mscenebuilddic[floor].push_back(build);
    build->Init(item);
    build->GetModel();
}

// A copy has the record of the first one, with its parts and components.
void RefreshSceneSpawn::AddFloorBuild(const Ref<Node>& thing, const Shared<ItemData>& data) {
    thing->SetParent(multiScenes[std::size_t(curfloor) - 1]);
    auto build = thing->Get<BuildObject>();
    if (!build)
        return;
    mscenebuilddic[curfloor].push_back(build);
    editorelementdic.emplace(data->elementData->element_id, build);
    auto record = data->elementbuilddata
                      ? Clone(data->elementbuilddata)
                      : ElementManager::GetBuildsDataByElementData(data->elementData, "");
    record->guid = engine::NewGuid();
    record->bag_id = data->bag_id;
    data->elementbuilddata = record;
    Vector3 place = thing->LocalPosition(), size = thing->LocalScale();
    Quaternion way = thing->LocalRotation();
    thing->Add<SceneElement>()->SetInfo(record, data->elementData, editorscene, false);
    thing->SetLocalPosition(place);
    thing->SetLocalRotation(way);
    thing->SetLocalScale(size);
    build->Init(data);
    build->GetModel();
    TellOfChange();
}

void RefreshSceneSpawn::RemoveFloorBuild(const Ref<BuildObject>& build) {
    build->isTakenAway = true;
    build->HideModel(true);
    UtilTool::SetColliderEnabled(build, false);
    TellOfChange();
}

bool RefreshSceneSpawn::BuildUseing(const ElementData& element) const {
    const auto* build = editorelementdic.Get(element.element_id);
    return build && *build && !(*build)->isTakenAway;
}

float RefreshSceneSpawn::CurFloorHeight() const {
    const auto& heights = scene_data->scene_data->mfloorhights;
    return std::size_t(curfloor) <= heights.size() ? float(heights[std::size_t(curfloor) - 1]) : 0;
}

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

// It stands on the ground then, as if there were no other.
void RefreshSceneSpawn::ChangeFloor(int floor) {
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
    saved->UpdataSaveData(mscenebuilddic, true, false);
    SharedCall::Form form{{"element_ids", saved->ids},
                          {"scene_data", engine::ToJson(saved).Write()}};
    AddMaterials(form);
    return form;
}

void RefreshSceneSpawn::AddMaterials(SharedCall::Form& form) {
    if (buildMaterial) {
        buildMaterial->UpdataSaveData(mscenebuilddic);
        buildMaterial->sceneMatData = sceneMatData;
        if (!buildMaterial->maps.empty())
            form["scene_shard_mapping"] = buildMaterial->maps;
    }
    form["scene_shard"] = buildMaterial ? engine::ToJson(buildMaterial).Write() : "null";
}

void RefreshSceneSpawn::SaveScene(const savescenedata& about, const Callback<bool>& complete) {
    SharedCall::Form form = SceneSaving::About(about);
    form.emplace("is_sell", "0");
    for (const auto& [key, value] : Document())
        form[key] = value;
    SceneSaving::Send(form, [complete](const Json& reply) {
        if (reply.IsNull())
            return complete(false);
        PromptController::Instance()->OpenPhotoGraph("发布完成");
        complete(true);
    });
}

void RefreshSceneSpawn::SaveScene(const std::string& icon, bool open,
                                  const Callback<Json>& complete) {
    SharedCall::Form form = Document();
    form["scene_id"] = scene_data->scene_id;
    if (!icon.empty())
        form["scene_icon"] = icon;
    if (open)
        form["is_open"] = "0";
    SceneSaving::Send(form, [complete](const Json& reply) {
        if (!reply.IsNull()) {
            PromptController::Instance()->OpenPhotoGraph("保存完成");
            Watcher::Dispatch(MoxEventType::SaveSceneComplete, reply);
        }
        complete(reply);
    });
}
