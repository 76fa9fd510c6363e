// GuideRows: the steps of guides.
#pragma once

// Keeps guide steps, newcomers' guides and the guides of scenes as plain records that share the
// column guide_id. A step also has guide_id_pre and guide_id_next, so links between steps are
// stored as ids and must be looked up.
struct CFG_Vantor_guide final : Record {
    DESCRIBED(CFG_Vantor_guide)
    Text id, guide_id, guide_stage, guide_trigge_pos, guide_task_id, guide_desc, guide_sub_type,
        guide_range, guide_id_pre, guide_id_next, guide_type, guide_trigge_id, guide_trigge_id_npc,
        guide_finger_pos, guide_finger_type, guide_finger_direction, guide_dialog_type,
        guide_dialog_id, guide_line, guide_camera, guide_auto, guide_jump, guide_jump_scene,
        guide_stage_auto, guide_record, guide_voice;
    // The only members here that aren't Text; both start at 0 rather than indeterminate.
    float guide_voice_volume = 0, guide_transparent = 0;
};

struct CFG_Vantor_Guide_newer final : Record {
    DESCRIBED(CFG_Vantor_Guide_newer)
    Text id, guide_id, guide_type, guide_name, guide_desc, guide_icon, room_id, walk_line,
        reward_jb, reward_zs, guide_status, guide_extend, guide_jump;
};

struct CFG_Vantor_guide_scene final : Record {
    DESCRIBED(CFG_Vantor_guide_scene)
    Text id, guide_id, scene_id, guide_name, guide_content, guide_status, guide_type;
};
