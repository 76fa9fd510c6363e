/*
 * Picks from a record with fields for all three kinds the ones for the kind asked for: Id, Media
 * and Score each hand their three texts to Of, which returns one.
 */
#include "editor/cobuild/vote/PkList.h"

DESCRIBE(PkList, Record,
         FIELDS(scene_id, scene_name, scene_icon, scene_score, mould_id, mould_url, mould_score,
                video_id, video_url, video_score, video_url_show, master))

static std::string Of(PkType kind, const Text& scene, const Text& mould, const Text& video) {
    // Whatever is neither Scene nor Mould gets the film's text.
    return kind == PkType::Scene ? scene : kind == PkType::Mould ? mould : video;
}

std::string PkList::Id(PkType kind) const { return Of(kind, scene_id, mould_id, video_id); }
std::string PkList::Media(PkType kind) const { return Of(kind, scene_icon, mould_url, video_url); }
std::string PkList::Score(PkType kind) const {
    return Of(kind, scene_score, mould_score, video_score);
}
