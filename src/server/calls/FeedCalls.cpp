/*
 * Sends the requests for posts, comments, friends, albums and the music runner, each as an
 * address, a form and two handlers given to Ask. On success, Read or a small lambda picks the
 * needed member out of the reply and turns it into records for the callback. On failure, some
 * methods hand the refusal to the caller, others drop it through Ignore, so whether a caller can
 * react depends on the method. The static helpers for paging, people and game data keep the
 * related requests in the same form.
 */
#include "server/calls/FeedCalls.h"

#include "games/runner/RunBallGameList.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "server/calls/Replies.h"
#include "social/feed/CircleData.h"
#include "social/feed/CommentData.h"
#include "social/friends/UserInfoData.h"

using SharedCall::Ask;
using SharedCall::BusyIf;
using SharedCall::Form;
using SharedCall::Ignore;
using SharedCall::Read;
using SharedCall::Rows;

// -- Posts -------------------------------------------------------------------------------------------

void FeedCalls::GetCircleMine(One<CircleList> callback, int page, bool isload) {
    Ask(PROTOCOLS::circlecircleMine, {{"page", page}}, Read("post_list", callback), &Ignore,
        BusyIf(isload));
}

void FeedCalls::GetCircleFollow(One<CircleList> callback, int page, bool isload) {
    Ask(PROTOCOLS::circlecircleFollow, {{"page", page}}, Read("post_list", callback), &Ignore,
        BusyIf(isload));
}

// The server finds out by itself where the user is.
void FeedCalls::GetCircleNear(One<CircleList> callback, int page, bool isload) {
    Ask(PROTOCOLS::circlecircleNear, {{"lng", "1"}, {"lat", "1"}, {"page", page}},
        Read("post_list", callback), &Ignore, BusyIf(isload));
}

void FeedCalls::CircleShowCreateFun(Many<CircleData> callback, bool isload, int page,
                                    const Callback<Json>& failed) {
    Form form;
    // Page 0 sends a form without "page", while page 2 sends "page" as "2".
    if (page != 0)
        form["page"] = ToText(page);
    // The dot in the path leads one level down, to "list" inside "post_list".
    Ask(PROTOCOLS::circleShow, form, Read("post_list.list", callback), failed, BusyIf(isload));
}

// The form is empty: the request names no room or post, and the room comes from the reply's
// "room_data".
void FeedCalls::CirclePostShowRoomCreateFun(One<RoomData> callback, bool isload,
                                            const Callback<Json>& failed) {
    Ask(PROTOCOLS::circlePostShowRoom, {}, Read("room_data", callback), failed, BusyIf(isload));
}

void FeedCalls::GetCirclePostShowData(One<CirClePostShowData> callback, const std::string& post_id,
                                      bool isload, const Callback<Json>& failed) {
    Ask(
        PROTOCOLS::circlePostShowData, {{"post_id", post_id}},
        [=](const Json& reply) {
            // One reply carries three lists, which are gathered in a single object so that the
            // callback gets them together. Mind the names: "star_list" of the reply fills
            // start_list.
            auto show = Create<CirClePostShowData>();
            show->mould_list = Rows<VantaClient::UserMouldCustomData>(reply["mould_list"]);
            show->comment_list = Rows<ComentListData>(reply["comment_list"]);
            show->start_list = Rows<StartListData>(reply["star_list"]);
            callback(show);
        },
        failed, BusyIf(isload) | Asking::Regular);
}

// Only musicGame goes to the runner's address; any other origin, such as room, goes to that of the
// posts. The callback gets "stared" from the reply, so the caller shows the state that the server
// reports rather than one it worked out itself.
void FeedCalls::DianZan(const std::string& post_id, const Callback<int>& callback,
                        EPathFrom ePathFrom) {
    Ask(
        ePathFrom == EPathFrom::musicGame ? PROTOCOLS::musicGameStar
                                          : PROTOCOLS::circlecirclePostStar,
        {{"post_id", post_id}},
        [callback](const Json& reply) { callback(reply["stared"].AsInt()); }, &Ignore);
}

// The callback gets the server's "collected" value, as DianZan does with "stared".
void FeedCalls::PostCollect(const std::string& post_id, const Callback<int>& callback,
                            const Callback<>& lost) {
    Ask(
        PROTOCOLS::circlePostCollect, {{"post_id", post_id}},
        [callback](const Json& reply) { callback(reply["collected"].AsInt()); },
        [lost](const Json& refusal) {
            // The two kinds of failure part here. A null refusal calls lost, so the caller can act
            // on it; one with content goes to SayRefused, and lost is not called.
            refusal.IsNull() ? lost() : SharedCall::SayRefused(refusal);
        },
        Asking::Unseen);
}

// -- Comments ----------------------------------------------------------------------------------------

static Form Page(const char* idName, const std::string& id, int page, int pageSize) {
    return {{idName, id}, {"page", ToText(page)}, {"pageSize", ToText(pageSize)}};
}
// The same for the replies to one comment, which need the comment's id next to that of the post or
// game.
static Form Page(const char* idName, const std::string& id, const std::string& comment_id, int page,
                 int pageSize) {
    return {{idName, id},
            {"comment_id", comment_id},
            {"page", ToText(page)},
            {"pageSize", ToText(pageSize)}};
}

void FeedCalls::GetCircleCommentList(const std::string& post_id, One<CircleCommentList> callback,
                                     int page, int pageSize) {
    Ask(PROTOCOLS::circlecirclePostCommentList, Page("post_id", post_id, page, pageSize),
        Read("comment", callback), &Ignore);
}

void FeedCalls::GetCircleReplyList(const std::string& post_id, const std::string& comment_id,
                                   One<CircleReplyList> callback, int page, int pageSize) {
    Ask(PROTOCOLS::circlecirclePostCommentReplyList,
        Page("post_id", post_id, comment_id, page, pageSize), Read("comment", callback), &Ignore);
}

// Here post_id holds the id of a scene and is sent as "scene_id". The reply has the same shape as
// for posts, so the same record type is read from it.
void FeedCalls::GetSceneCommentList(const std::string& post_id, One<CircleCommentList> callback,
                                    int page, int pageSize) {
    Ask(PROTOCOLS::sceneCommentList, Page("scene_id", post_id, page, pageSize),
        Read("comment", callback), &Ignore);
}

// Here post_id holds the id of a game and is sent as "game_id".
void FeedCalls::GetMusicGameCommentList(const std::string& post_id, One<CircleCommentList> callback,
                                        int page, int pageSize) {
    Ask(PROTOCOLS::musicGameCommentList, Page("game_id", post_id, page, pageSize),
        Read("comment", callback), &Ignore);
}

// Both ids are needed: the game's, passed as post_id, and that of the comment whose replies are
// wanted.
void FeedCalls::GetMusicGameReplyList(const std::string& post_id, const std::string& comment_id,
                                      One<CircleReplyList> callback, int page, int pageSize) {
    Ask(PROTOCOLS::musicGameCommentReply, Page("game_id", post_id, comment_id, page, pageSize),
        Read("comment", callback), &Ignore);
}

// -- People ------------------------------------------------------------------------------------------

void FeedCalls::GetFriendList(Many<FriendList> callback, int page) {
    Ask(
        PROTOCOLS::friendInitList, {{"page", page}},
        [callback](const Json& reply) { callback(Rows<FriendList>(reply["friend"]["list"])); },
        &Ignore);
}

// Makes the success handler for follows and fans, whose replies are built alike; R is deduced from
// the callback. The second argument is the reply's own "total", not a count of the rows, so the
// two may differ when only a page was asked for.
template <class R>
static Callback<Json> ReadPeople(const Callback<List<Shared<R>>, int>& callback) {
    return [callback](const Json& reply) {
        const Json& people = reply["friend"];
        callback(Rows<R>(people["list"]), people["total"].AsInt());
    };
}

void FeedCalls::GetFriendList(int page, int pageSize, int type,
                              const Callback<List<Shared<FollowData>>, int>& callback,
                              const std::string& uid, const Callback<Json>& failed) {
    Form form = {
        {"page", ToText(page)}, {"pageSize", ToText(pageSize)}, {"order_type", ToText(type)}};
    // An empty uid is left out of the form instead of being sent as empty text. With uid "12" the
    // form has four fields, without it three.
    if (!uid.empty())
        form["uid"] = uid;
    Ask(PROTOCOLS::friendFollowList, form, ReadPeople(callback), failed, Asking::Quiet);
}

// Works like the list of those followed, with the same treatment of an empty uid, but has no
// "order_type", so a caller can't choose the order.
void FeedCalls::GetFanList(int page, int pageSize,
                           const Callback<List<Shared<FanData>>, int>& callback,
                           const std::string& uid, const Callback<Json>& failed) {
    Form form = {{"page", ToText(page)}, {"pageSize", ToText(pageSize)}};
    if (!uid.empty())
        form["uid"] = uid;
    Ask(PROTOCOLS::friendFansList, form, ReadPeople(callback), failed, Asking::Quiet);
}

// The type is sent as it is given and no page is asked for, so a caller has no means here to fetch
// further pages.
void FeedCalls::GetAlbumList(const std::string& type, One<AlbumList> callback) {
    Ask(PROTOCOLS::albumalbumList, {{"type", type}}, Read("album", callback), &Ignore);
}

// -- The music runner --------------------------------------------------------------------------------

void FeedCalls::GetRunBallListData(Many<RunBallListData> callback, int page) {
    Ask(PROTOCOLS::gameRunBallList, {{"page", page}}, Read("game_list.list", callback), &Ignore);
}

// Shared by the two requests below, whose replies both hold "game_data". It is passed on as raw
// JSON, so the receiver has to interpret it.
static Callback<Json> ReadGame(const Callback<Json>& callback) {
    return [callback](const Json& reply) { callback(reply["game_data"]); };
}
void FeedCalls::GetGameDataNew(const std::string& game_id, const Callback<Json>& callback,
                               const Callback<Json>& failed) {
    Ask(PROTOCOLS::musicGameData, {{"game_id", game_id}}, ReadGame(callback), failed,
        Asking::Quiet); // its page says so, and lets one leave
}
// Asks by game and room together, at another address than GetGameDataNew. Failure is ignored here,
// so a caller that must react to one needs the other method.
void FeedCalls::GetGameData(const std::string& game_id, const std::string& room_id,
                            const Callback<Json>& callback) {
    Ask(PROTOCOLS::roomGame, {{"game_id", game_id}, {"room_id", room_id}}, ReadGame(callback),
        &Ignore);
}

// On success the callback gets the "game_token" of this run. MusicGameEnd sends a field of the
// same name, so the caller has to keep the token until the run is over. On failure refused is
// called without the reason.
void FeedCalls::MusicGameStart(const std::string& game_id, const Callback<std::string>& callback,
                               const Callback<>& refused) {
    Ask(
        PROTOCOLS::musicGameStart, {{"game_id", game_id}},
        [callback](const Json& reply) { callback(reply["game_token"].AsText()); },
        [refused](const Json&) { refused(); }, Asking::Quiet); // somebody hops already
}

// Sends the result together with the game's id and the token, and reads what was won from
// "game_end". Exactly one of the two callbacks fits each outcome; refused again hears no reason,
// so the caller can't tell one failure from another.
void FeedCalls::MusicGameEnd(const std::string& game_id, const std::string& game_token,
                             const std::string& game_result,
                             const Callback<Shared<MusicGameWinData>>& callback,
                             const Callback<>& refused) {
    Ask(
        PROTOCOLS::musicGameEnd,
        {{"game_id", game_id}, {"game_token", game_token}, {"game_result", game_result}},
        Read("game_end", callback), [refused](const Json&) { refused(); }, Asking::Quiet);
}

// Success is not reported, so a caller that shows the star at once keeps what it shows. On a
// refusal the user is told first, and then refused lets the caller undo its change.
void FeedCalls::MusicGameStarFun(const std::string& game_id, const std::string& type,
                                 const Callback<>& refused) {
    auto takeBack = [refused](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        refused();
    };
    Ask(PROTOCOLS::musicGameStar, {{"game_id", game_id}, {"type", type}}, &Ignore,
        Callback<Json>(takeBack));
}
