// PkList: one of two works that users choose between: a scene, an outfit or a film.
#pragma once

#include "proto/records/MasterData.h"

ENUM(PkType, Scene, Mould, Video)

class PkList final : public Record {
    DESCRIBED(PkList)

    std::string Id(PkType kind) const;
    std::string Media(PkType kind) const; // its address
    std::string Score(PkType kind) const; // of 5

    Text scene_id, scene_name, scene_icon, scene_score;
    Text mould_id, mould_url, mould_score;
    Text video_id, video_url, video_score, video_url_show; // the last one is its first picture
    Shared<MasterData> master;
};
