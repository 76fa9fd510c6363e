// ActionRows: what avatars do: actions, clips and states.
#pragma once

// Keeps the config of actions, clips, states and the runway as plain records without behaviour of
// their own. Action rows and action type rows share the column action_type_id, and state rows and
// state type rows share state_type_id, so an entry is matched to its type by equal text.
struct CFG_Vantor_Action_Type final : Record {
    DESCRIBED(CFG_Vantor_Action_Type)
    Text id, action_type_id, action_type_name, action_type_icon, action_type_desc,
        action_type_status;
};

struct CFG_Vantor_Action_Sys final : Record {
    DESCRIBED(CFG_Vantor_Action_Sys)
    Text id, action_id, action_type_id, action_name, action_desc, action_file, action_pose;
};

// Has no plain id column; action_clip_id is the only id here.
struct CFG_Vantor_Action_Clip final : Record {
    DESCRIBED(CFG_Vantor_Action_Clip)
    Text action_clip_id, action_clip_name, action_clip_json;
};

struct CFG_Vantor_State_Type final : Record {
    DESCRIBED(CFG_Vantor_State_Type)
    Text id, state_type_id, state_type_icon, state_type_desc, state_type_status, state_type_name;
};

struct CFG_Vantor_State_Sys final : Record {
    DESCRIBED(CFG_Vantor_State_Sys)
    Text id, state_id, state_type_id, state_name, state_icon, state_desc, state_pkg_name,
        state_prefab, mutual_pkg_name, mutual_prefab;
};

struct CFG_Vantor_Runway_Setting final : Record {
    DESCRIBED(CFG_Vantor_Runway_Setting)
    Text id, model_change;
    List<float> camera_1, camera_2, camera_3, camera_4, camera_5;
    Text camera_movet, camera_fovt, camera_speed, anim_id;
    List<Text> point;
    // Two levels deep: [[1,2,3],[4,5,6]] is two entries of three floats. The type fixes neither
    // length, so check both before indexing.
    List<List<float>> pointpos;
    Text modelpot;
    List<int> walkid;
    // Starts at 0, as a bare float would be indeterminate until set.
    float walkspeed = 0;
    Text posspos;
    List<int> possid;
    Text advchangepot;
    List<float> startcamera;
    Map<std::string, List<List<float>>> camerachange;
};
