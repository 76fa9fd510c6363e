/*
 * Names the fields of four records without logic of their own: a page of levels, which holds the
 * level records, and a run's result, which holds the song suggested next.
 */
#include "games/runner/RunBallGameList.h"

DESCRIBE(RunBallListData, Record,
         FIELDS(game_id, game_name, game_icon, game_image, game_video, game_desc, music_url,
                visit_num, star_num, comment_num, pass_rate, pass_star, pass_score, master,
                is_stared))
DESCRIBE(RunBallGameList, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(MusicGameNew, Record,
         FIELDS(game_id, game_name, game_icon, game_image, game_video, game_desc, music_url))
DESCRIBE(MusicGameWinData, Record,
         FIELDS(pass_star, game_star, pass_score, stared, comment_num, pass_score_new, game_new))
