#include "ugc/SceneLikes.h"

#include "net/http/SharedCall.h"

void SceneLikes::Set(const std::string& scene, bool likes, const Keep& keep,
                     const Callback<>& refused) {
    constexpr int Likes = 1, LikesNoLonger = 2;
    auto agreed = [=](const Json& reply) {
        const bool now = reply["is_stared"].AsInt(likes) == 1; // not every server says so
        Watcher::Dispatch(refresh_main_dianzan, scene, keep(now));
        Watcher::Dispatch(dianzan_or_Undianzan, scene, now ? Likes : LikesNoLonger);
    };
    SharedCall::Ask(
        PROTOCOLS::sceneStar, {{"scene_id", scene}, {"type", likes ? Likes : LikesNoLonger}},
        Callback<Json>(agreed), [=](const Json&) { refused(); }, Asking::Quiet);
}
