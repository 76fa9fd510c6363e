// GameRows: small games and lessons.
#pragma once

// Keeps the config of tasks, questions, rewards, music, stages and lessons as plain records. Every
// column is Text, numbers and times included, so a value must be converted before it is counted or
// compared: as strings, "10" sorts before "9". Rows refer to one another by equal ids, not by
// pointers.
struct CFG_Vantor_Task_Spacewolf final : Record {
    DESCRIBED(CFG_Vantor_Task_Spacewolf)
    Text id, task_id, task_type, task_name, task_desc, task_begin_point, task_begin_model,
        task_end_point, task_end_model, task_num, task_extend, task_status, task_model,
        task_model_image, task_qanda_type, task_dialog_id;
};

// qanda_answer_list is a single Text too, not a List, so its reader has to split it.
struct CFG_Vantor_QandA final : Record {
    DESCRIBED(CFG_Vantor_QandA)
    Text id, qanda_id, qanda_content, qanda_answer_list, qanda_answer, qanda_type;
};

struct CFG_Vantor_Game_Bg final : Record {
    DESCRIBED(CFG_Vantor_Game_Bg)
    Text id, pic_id, pic_name, pic_desc, pic_url, pic_road_url;
};

struct CFG_Vantor_game_reward final : Record {
    DESCRIBED(CFG_Vantor_game_reward)
    Text id, game_type, game_rank, reward_jb, reward_zs, reward_element, reward_item, reward_status;
};

struct CFG_Vantor_YueQiData final : Record {
    DESCRIBED(CFG_Vantor_YueQiData)
    Text id, button_id, button_name, byttib_desc, button_arrange, button_address;
};

struct CFG_Vantor_YueQiAddressData final : Record {
    DESCRIBED(CFG_Vantor_YueQiAddressData)
    Text id, music_id, music_name, music_desc, music_url, music_icon, action_name, action_url,
        music_volume, maxdis;
};

struct CFG_vantor_scene_piece final : Record {
    DESCRIBED(CFG_vantor_scene_piece)
    Text piece_id, piece_type, piece_name, piece_difficulty, piece_json, piece_status;
};

// Starts with stage_id in place of a plain id, and piece_ids is one Text, not a List.
struct CFG_vantor_paoku_stage final : Record {
    DESCRIBED(CFG_vantor_paoku_stage)
    Text stage_id, stage_name, stage_icon, stage_desc, piece_ids, stage_status;
};

struct CFG_Vantor_School_Course final : Record {
    DESCRIBED(CFG_Vantor_School_Course)
    Text id, course_id, course_type, course_name, course_desc, classroom_pos, classroom_region,
        course_status;
};

// Shares course_id with CFG_Vantor_School_Course, which has the name and classroom; the times are
// here.
struct CFG_Vantor_School_Cchedule final : Record {
    DESCRIBED(CFG_Vantor_School_Cchedule)
    Text id, schedule_id, course_id, start_time, end_time, need_teacher, schedule_status;
};

// Has course_type but no course_id, so two courses of one type can't be told apart here.
struct CFG_Vantor_School_Course_Score final : Record {
    DESCRIBED(CFG_Vantor_School_Course_Score)
    Text id, course_type, score_level, score, score_need_min, score_need_max, score_min, score_max,
        score_staus;
};
