/*
 * Finds the class that fits a thing's catalogue entry and puts it on the thing's node. The entry's
 * flags give a class name, which is looked up among the known types and has to be a kind of
 * BuildObject; failing that, a bed at home becomes a LandObject and the rest plain BuildObjects.
 * MakeBuild does this for a saved element: it fills an item from it, attaches the behaviour and
 * only then calls Init and GetModel.
 */
#include "building/BuildObjectType.h"

#include "building/BuildObject.h"
#include "components/framework/SceneElement.h"
#include "home/manager/SceneHomeManager.h"
#include "proto/records/ItemData.h"
#include "room/RoomSync.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"

// The first flag that is set decides, so the order counts for an entry with several.
static const char* KindOf(const ElementData& entry) {
    return entry.ismesagepan()   ? "MessagePanObject"
           : entry.isphotowall() ? "Mox_HL.PhotoWallObject"
           : entry.ismusicbox()  ? "Mox_HL.MusicBoxObject"
           : entry.iseffect()    ? "EffectObject"
           : entry.islight()     ? "LightObject"
                                 : "";
}

static const Type* FindKind(const ElementData& entry) {
    const Type* kind = Type::Find(KindOf(entry));
    return kind && kind->Is(BuildObject::StaticType()) ? kind : nullptr;
}

bool BuildObjectType::IsOwnBed(const Node& thing) {
    return thing.Find("Plantpoint") &&
           (SceneHomeManager::Instance() || RoomSync::GetInstance()->IsAtHome());
}

bool BuildObjectType::HasOwnKind(const ElementData& entry) { return FindKind(entry) != nullptr; }

Ref<BuildObject> BuildObjectType::CheckObjType(const Ref<Node>& node, const Shared<ItemData>& data,
                                               bool iseditor) {
    const Type* kind = data->elementData ? FindKind(*data->elementData) : nullptr;
    if (!kind && IsOwnBed(*node))
        kind = Type::Find("LandObject");
    // A node that already has a behaviour of this kind gets a plain BuildObject beside it, not a
    // second one of the kind.
    if (!kind || node->GetBehaviour(*kind))
        return node->Add<BuildObject>();
    auto build = node->AddBehaviour(*kind).As<BuildObject>();
    // Set by its name, so that this code needn't include the class of the photo wall.
    if (data->elementData->isphotowall())
        engine::SetField(*build, "sceneeditor", iseditor);
    return build;
}

Ref<BuildObject> BuildObjectType::MakeBuild(const Ref<SceneElement>& element,
                                            const std::string& sceneId, bool iseditor) {
    const auto& entry = element->elementData;
    auto item = Create<ItemData>();
    item->id = engine::ToInt(entry->model_id);
    item->elementData = entry;
    item->elementbuilddata = element->buildsData;
    item->icon = entry->model_icon;
    item->prefab = entry->model_prefab;
    item->name = entry->model_name;
    item->bag_id = element->buildsData->bag_id;
    item->scene_id = sceneId;
    auto build = CheckObjType(&element->ThisNode(), item, iseditor);
    build->Init(item);
    build->GetModel();
    return build;
}
