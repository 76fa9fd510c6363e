/*
 * Asks the server to add or take back a like and, once it agrees, notes the new count and tells
 * the watchers.
 */
#include "ugc/SceneLikes.h"

#include "net/http/Meanwhile.h"
#include "net/http/SharedCall.h"
#include "social/feed/FeedCall.h"

static PerWorld<Meanwhile<int>> changed;

int SceneLikes::Now(const std::string& scene, int told) { return changed->Or(scene, told); }

void SceneLikes::Set(const std::string& scene, bool likes, const Keep& keep,
                     const Callback<>& refused) {
    constexpr int Likes = 1, LikesNoLonger = 2;
    auto agreed = [=](const Json& reply) {
        // A reply without is_stared counts as agreeing to what was asked.
        const bool now = reply["is_stared"].AsInt(likes) == 1; // not every server says so
        const int all = keep(now);
        // Noted before the events, so a watcher that calls CatchUp already gets the new count.
        changed->Note(scene, all);
        Watcher::Dispatch(refresh_main_dianzan, scene, all);
        Watcher::Dispatch(dianzan_or_Undianzan, scene, now ? Likes : LikesNoLonger);
    };
    SharedCall::Ask(PROTOCOLS::sceneStar,
                    {{"scene_id", scene}, {"type", likes ? Likes : LikesNoLonger}},
                    Callback<Json>(agreed), FeedCall::Undone(refused), Asking::Quiet);
}
