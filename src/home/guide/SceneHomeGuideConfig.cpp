/*
 * Reads the guide's table into a flat list and groups the same shared records by scene.
 */
#include "home/guide/SceneHomeGuideConfig.h"

#include "net/http/SharedCall.h"

namespace Mox_SceneHome {

DESCRIBE(SceneHomeGuideData, Record,
         FIELDS(id, guide_id, guide_type, guide_id_pre, guide_id_next, scene_id, pos_node,
                guide_status, handle_type, dialog_pre, dialog_after))

void SceneHomeGuideConfig::Init(const Json& configs) {
    constexpr const char* key = "vantor_guide_family";
    // Without the table the earlier points stay as they are.
    if (!configs.Has(key))
        return;
    *guidedatas = SharedCall::Rows<SceneHomeGuideData>(configs[key]);
    // Rows are appended below, so without this a second table would add to the first.
    guidedic->clear();
    for (const auto& point : *guidedatas)
        (*guidedic)[point->scene_id].push_back(point);
}

} // namespace Mox_SceneHome
