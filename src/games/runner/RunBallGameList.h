// RunBallGameList: the levels of the music runner, and how a run ended.
#pragma once

#include "proto/records/MasterData.h"

// A level.
class RunBallListData : public Record {
    DESCRIBED(RunBallListData)

    Text game_id, game_name, game_icon, game_image, game_video, game_desc, music_url;
    int visit_num = 0, star_num = 0, comment_num = 0, pass_rate = 0;
    int pass_star = 0, pass_score = 0; // the user's best
    Shared<MasterData> master;
    int is_stared = 0;
};

class RunBallGameList : public Record {
    DESCRIBED(RunBallGameList)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<RunBallListData>> list;
};

// The song that is suggested next.
class MusicGameNew : public Record {
    DESCRIBED(MusicGameNew)

    Text game_id, game_name, game_icon, game_image, game_video, game_desc, music_url;
};

// The end of a run.
class MusicGameWinData : public Record {
    DESCRIBED(MusicGameWinData)

    int pass_star = 0, game_star = 0, pass_score = 0, stared = 0, comment_num = 0;
    int pass_score_new = 0; // 1: the best so far
    Shared<MusicGameNew> game_new;
};
