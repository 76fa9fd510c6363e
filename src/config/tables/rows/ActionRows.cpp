/*
 * Lists the fields by which TableReader, through engine::FromJson, fills the rows for avatars'
 * actions, states and runway settings.
 */
#include "config/tables/rows/ActionRows.h"

// FIELDS uses a member's own name as the key in the document, so renaming a member here and in the
// header changes which key is read. A member left out of its list keeps its default.
DESCRIBE(CFG_Vantor_Action_Type, Record,
         FIELDS(id, action_type_id, action_type_name, action_type_icon, action_type_desc,
                action_type_status))
DESCRIBE(CFG_Vantor_Action_Sys, Record,
         FIELDS(id, action_id, action_type_id, action_name, action_desc, action_file, action_pose))
DESCRIBE(CFG_Vantor_Action_Clip, Record, FIELDS(action_clip_id, action_clip_name, action_clip_json))
DESCRIBE(CFG_Vantor_State_Type, Record,
         FIELDS(id, state_type_id, state_type_icon, state_type_desc, state_type_status,
                state_type_name))
DESCRIBE(CFG_Vantor_State_Sys, Record,
         FIELDS(id, state_id, state_type_id, state_name, state_icon, state_desc, state_pkg_name,
                state_prefab, mutual_pkg_name, mutual_prefab))
DESCRIBE(CFG_Vantor_Runway_Setting, Record,
         FIELDS(id, model_change, camera_1, camera_2, camera_3, camera_4, camera_5, camera_movet,
                camera_fovt, camera_speed, anim_id, point, pointpos, modelpot, walkid, walkspeed,
                posspos, possid, advchangepot, startcamera, camerachange))
