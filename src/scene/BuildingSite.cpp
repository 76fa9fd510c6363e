/*
 * Adds and takes away placed things, and keeps in added_ what came since the last save. Taking
 * away only marks and hides a thing, so its entry stays and HasChanges remains true even when
 * everything added is gone again. BuildUseing skips the marked ones.
 */
#include "scene/BuildingSite.h"

#include "building/BuildObject.h"
#include "components/framework/SceneElement.h"
#include "engine/data/Cipher.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementManager.h"
#include "util/UtilTool.h"

#include <algorithm>

// A copy has the record of the first one, with its parts and components.
void BuildingSite::AddFloorBuild(const Ref<Node>& thing, const Shared<ItemData>& data) {
    auto build = thing->Get<BuildObject>();
    if (!build)
        return;
    Join(build);
    added_.push_back(build);
    // The record is cloned because the copy gets its own guid and bag_id below, which must not
    // change the first one's.
    auto record = data->elementbuilddata
                      ? Clone(data->elementbuilddata)
                      : ElementManager::GetBuildsDataByElementData(data->elementData, "");
    record->guid = engine::NewGuid();
    record->bag_id = data->bag_id;
    data->elementbuilddata = record;
    // Read before SetInfo and written back after it, so the thing keeps its pose whatever SetInfo
    // does to it.
    Vector3 place = thing->LocalPosition(), size = thing->LocalScale();
    Quaternion way = thing->LocalRotation();
    thing->GetOrAdd<SceneElement>()->SetInfo(record, data->elementData, true, false);
    thing->SetLocalPosition(place);
    thing->SetLocalRotation(way);
    thing->SetLocalScale(size);
    build->Init(data);
    build->GetModel();
    TellOfChange();
}

void BuildingSite::RemoveFloorBuild(const Ref<BuildObject>& build) {
    build->isTakenAway = true;
    build->HideModel(true);
    UtilTool::SetColliderEnabled(build, false);
    TellOfChange();
}

bool BuildingSite::BuildUseing(const ElementData& element) const {
    return std::ranges::any_of(added_, [&](const Ref<BuildObject>& build) {
        return build && !build->isTakenAway &&
               build->mbuildata->elementData->element_id == element.element_id;
    });
}
