/*
 * Describes family_scene as a Record; only scene_status is an int, the prices are text.
 */
#include "proto/records/family_scene.h"

namespace Mox_SceneHome {

DESCRIBE(family_scene, Record,
         FIELDS(scene_id, scene_name, scene_icon, scene_desc, scene_free, scene_jb, scene_jb_origin,
                scene_zs, scene_zs_origin, scene_status))

} // namespace Mox_SceneHome
