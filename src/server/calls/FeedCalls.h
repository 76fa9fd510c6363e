// FeedCalls: WebController's calls about posts, comments, friends, albums and the music runner.
#pragma once

struct AlbumList;
struct CirClePostShowData;
class CircleCommentList;
class CircleData;
class CircleList;
class CircleReplyList;
class FanData;
class FollowData;
class FriendList;
class MusicGameWinData;
class RoomData;
class RunBallListData;

// What is liked.
ENUM(EPathFrom, room, musicGame)

class FeedCalls {
public:
    template <class R>
    using One = const Callback<Shared<R>>&;
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;

    // -- Posts ---------------------------------------------------------------------------------------
    void GetCircleMine(One<CircleList> callback, int page, bool isload);
    void GetCircleFollow(One<CircleList> callback, int page, bool isload);
    void GetCircleNear(One<CircleList> callback, int page, bool isload);
    void CircleShowCreateFun(Many<CircleData> callback, bool isload, int page, // 0: all pages
                             const Callback<Json>& failed = {});
    void CirclePostShowRoomCreateFun(One<RoomData> callback, bool isload,
                                     const Callback<Json>& failed = {});
    void GetCirclePostShowData(One<CirClePostShowData> callback, const std::string& post_id,
                               bool isload, const Callback<Json>& failed = {});
    // Both turn it on or off; the callback hears 1 for on.
    void DianZan(const std::string& post_id, const Callback<int>& callback, EPathFrom ePathFrom);
    void PostCollect(const std::string& post_id, const Callback<int>& callback,
                     const Callback<>& lost); // no answer: it may be done all the same

    // -- Comments ------------------------------------------------------------------------------------
    void GetCircleCommentList(const std::string& post_id, One<CircleCommentList> callback, int page,
                              int pageSize);
    void GetCircleReplyList(const std::string& post_id, const std::string& comment_id,
                            One<CircleReplyList> callback, int page, int pageSize);
    void GetSceneCommentList(const std::string& post_id, One<CircleCommentList> callback, int page,
                             int pageSize);
    void GetMusicGameCommentList(const std::string& post_id, One<CircleCommentList> callback,
                                 int page, int pageSize);
    void GetMusicGameReplyList(const std::string& post_id, const std::string& comment_id,
                               One<CircleReplyList> callback, int page, int pageSize);

    // -- People. The number is that of all pages; an empty `uid` is the signed-in user ---------------
    void GetFriendList(Many<FriendList> callback, int page);
    void GetFriendList(int page, int pageSize, int type,
                       const Callback<List<Shared<FollowData>>, int>& callback,
                       const std::string& uid, const Callback<Json>& failed = {});
    void GetFanList(int page, int pageSize, const Callback<List<Shared<FanData>>, int>& callback,
                    const std::string& uid, const Callback<Json>& failed = {});
    void GetAlbumList(const std::string& type, One<AlbumList> callback);

    // -- The music runner ----------------------------------------------------------------------------
    void GetRunBallListData(Many<RunBallListData> callback, int page);
    void GetGameDataNew(const std::string& game_id, const Callback<Json>& callback,
                        const Callback<Json>& failed);
    void GetGameData(const std::string& game_id, const std::string& room_id,
                     const Callback<Json>& callback);
    // The callback gets the token with which the run is to be ended.
    void MusicGameStart(const std::string& game_id, const Callback<std::string>& callback,
                        const Callback<>& refused = {});
    void MusicGameEnd(const std::string& game_id, const std::string& game_token,
                      const std::string& game_result,
                      const Callback<Shared<MusicGameWinData>>& callback,
                      const Callback<>& refused = {});
    void MusicGameStarFun(const std::string& game_id, const std::string& type,
                          const Callback<>& refused = {});
};
