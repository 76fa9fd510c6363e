/*
 * Gives each record of the header its description: the base Record and the names of its members.
 * Each FIELDS list names all members of its struct in the order of their declaration. A column
 * added to the struct alone stays out of the description, so both places change together.
 */
#include "config/tables/rows/GameRows.h"

// Sixteen names here stand for the sixteen members of the struct. Names are listed letter for
// letter as the struct has them, as with byttib_desc and score_staus further down, so a rename has
// to be made on both sides.
DESCRIBE(CFG_Vantor_Task_Spacewolf, Record,
         FIELDS(id, task_id, task_type, task_name, task_desc, task_begin_point, task_begin_model,
                task_end_point, task_end_model, task_num, task_extend, task_status, task_model,
                task_model_image, task_qanda_type, task_dialog_id))
DESCRIBE(CFG_Vantor_QandA, Record,
         FIELDS(id, qanda_id, qanda_content, qanda_answer_list, qanda_answer, qanda_type))
DESCRIBE(CFG_Vantor_Game_Bg, Record, FIELDS(id, pic_id, pic_name, pic_desc, pic_url, pic_road_url))
DESCRIBE(CFG_Vantor_game_reward, Record,
         FIELDS(id, game_type, game_rank, reward_jb, reward_zs, reward_element, reward_item,
                reward_status))
DESCRIBE(CFG_Vantor_YueQiData, Record,
         FIELDS(id, button_id, button_name, byttib_desc, button_arrange, button_address))
DESCRIBE(CFG_Vantor_YueQiAddressData, Record,
         FIELDS(id, music_id, music_name, music_desc, music_url, music_icon, action_name,
                action_url, music_volume, maxdis))
DESCRIBE(CFG_vantor_scene_piece, Record,
         FIELDS(piece_id, piece_type, piece_name, piece_difficulty, piece_json, piece_status))
DESCRIBE(CFG_vantor_paoku_stage, Record,
         FIELDS(stage_id, stage_name, stage_icon, stage_desc, piece_ids, stage_status))
DESCRIBE(CFG_Vantor_School_Course, Record,
         FIELDS(id, course_id, course_type, course_name, course_desc, classroom_pos,
                classroom_region, course_status))
DESCRIBE(CFG_Vantor_School_Cchedule, Record,
         FIELDS(id, schedule_id, course_id, start_time, end_time, need_teacher, schedule_status))
DESCRIBE(CFG_Vantor_School_Course_Score, Record,
         FIELDS(id, course_type, score_level, score, score_need_min, score_need_max, score_min,
                score_max, score_staus))
