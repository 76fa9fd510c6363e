// RankView: who takes part in a contest, and with what: a room, a look or a film.
#pragma once

#include "proto/records/MasterData.h"

class RankView final : public Record {
    DESCRIBED(RankView)

    enum Kind { Scene, Mould, Video };
    std::string Picture() const; // of a film its still

    Text room_id;
    Text scene_icon, mould_url, video_url, video_url_show;
    double scene_score = 0; // of all kinds
    int scene_renci = 0;    // how often it was played
    Shared<MasterData> master;

    // Not from the server.
    int type_id = Scene;
    int ranking = 0; // from 1; 0 for who doesn't take part
};
