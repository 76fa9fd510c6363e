/*
 * Asks the song library for its lists, songs and words, and keeps part of the answers. CreatMusic
 * comes first, since it sets hasMusic_, without which SendExtendedRequest sends nothing. A request
 * goes out as a command with JSON arguments, and the JSON that comes back is tested by Worked and
 * then turned into rows or a single record for the caller. Groups, pages of a category and facts
 * about a song stay in members and are handed out at once when asked for again; searches, charts,
 * the songs of a playlist and lyrics are fetched anew each time.
 */
#include "chat/voice/ZegoSongs.h"

#include "engine/voice/PitchFinder.h"
#include "engine/voice/SongScore.h"
#include "net/http/SharedCall.h"

DESCRIBE(ZegoSongs, ZegoPlayers)

ZegoSongs::ZegoSongs() = default;
// Defined here, where PitchFinder and SongScore are complete types. The header only declares them,
// and unique_ptr needs the whole class to delete it.
ZegoSongs::~ZegoSongs() = default;

// -- Asking -----------------------------------------------------------------------------------------------------

void ZegoSongs::SendExtendedRequest(const std::string& command, const Json& arguments,
                                    const Callback<Json>& reply) {
    // Without music the request is dropped and `reply` never runs. Otherwise one callback serves
    // for success and failure, so whoever passes it has to test what comes.
    if (hasMusic_)
        SharedCall::Ask(PROTOCOLS::songLibrary,
                        {{"command", command}, {"arguments", arguments.Write()}}, reply, reply,
                        Asking::Quiet);
}

static bool Worked(const Json& reply) { return ToText(reply["code"].AsText()) == "0"; }

// Calls `done` with what is under `place`, or says why not.
template <class R>
static Callback<Json> Rows(const char* place, const char* failure, const ZegoSongs::Many<R>& done) {
    // The lambda copies the pointers, not the text, so `place` and `failure` have to outlive the
    // request, as string literals do.
    return [=](const Json& reply) {
        if (Worked(reply))
            return done(true, SharedCall::Rows<R>(SharedCall::Find(reply, place)));
        Log::Error(failure);
        done(false, {});
    };
}
static ZegoSongs::Many<SongDetailsStruct> IfThere(const ZegoSongs::Songs& callback,
                                                  const Callback<>& refused) {
    return [=](bool isThere, const List<Shared<SongDetailsStruct>>& songs) {
        isThere ? callback(songs) : refused();
    };
}
static Json Numbers(const ZegoSongs::Filter& filter) {
    Json numbers = Json::Array();
    for (int number : filter)
        numbers.Append(number);
    return numbers;
}

// -- Choosing ---------------------------------------------------------------------------------------------------

void ZegoSongs::CreatMusic(const Many<SingGroupStruct>& callback) {
    if (!engine_)
        return;
    // hasMusic_ has to be set before the request, or SendExtendedRequest would drop it. The old
    // value decides on the short way: after DropPlayers it is false, so the groups are asked for
    // again even if some are kept.
    if (std::exchange(hasMusic_, true) && !singGroupStructs.empty())
        return callback(true, singGroupStructs);
    auto done = [=, this](const Json& reply) {
        isEmpty_ = reply["code"].AsText() == "404"; // not every server has songs
        if (Worked(reply))
            singGroupStructs = SharedCall::Rows<SingGroupStruct>(reply["data"]["groups"]);
        else if (!isEmpty_)
            Log::Error("歌曲组获取失败");
        // True after a failure as well, with the groups kept so far, which may be none. IsEmpty()
        // tells whether the server has songs.
        callback(true, singGroupStructs);
    };
    SendExtendedRequest("/playlist/category/", Json::Object(), {this, done});
}

void ZegoSongs::RetCategoryId(const std::string& name,
                              const Callback<bool, std::string>& callback) const {
    // Looks only at the groups that CreatMusic has kept, so before its reply no name is found. The
    // first match wins.
    for (const auto& group : singGroupStructs)
        for (const auto& category : group->categories)
            if (category->category_name == name)
                return callback(true, std::string(category->category_id));
    callback(false, "");
}

void ZegoSongs::GetCategorySingList(const std::string& categoryId, int page,
                                    const Many<SingListStruct>& callback) {
    // Raised before the look-up, so that pages 0 and -3 share the entry of page 1.
    page = std::max(page, 1);
    if (auto* known = CategorySingList[categoryId].Get(page))
        return callback(true, *known);
    // Only good replies are kept, so a page that failed is asked for again next time.
    Many<SingListStruct> done = {this, [=, this](bool isThere, const auto& lists) {
                                     if (isThere)
                                         CategorySingList[categoryId][page] = lists;
                                     callback(isThere, lists);
                                 }};
    SendExtendedRequest("/playlist/classify",
                        Json::Object({{"category_id", categoryId}, {"page", page}, {"size", 20}}),
                        Rows("data.playlists", "歌曲表单获取失败", done));
}

void ZegoSongs::SongDetails(const std::string& playlistId, int page, const Filter& filter,
                            const Songs& callback, const Callback<>& refused) {
    SendExtendedRequest(
        "/playlist/song",
        Json::Object({{"playlist_id", playlistId}, {"page", page}, {"filter", Numbers(filter)}}),
        Rows("data.songs", "获取歌单歌曲失败", IfThere(callback, refused)));
}
void ZegoSongs::SearchSong(const std::string& keyword, int page, const Filter& filter,
                           const Songs& callback, const Callback<>& refused) {
    SendExtendedRequest(
        "/search/song",
        Json::Object({{"keyword", keyword}, {"page", page}, {"filter", Numbers(filter)}}),
        Rows("data.songs", "搜索歌曲失败", IfThere(callback, refused)));
}
void ZegoSongs::TopSong(TopSongEnum chart, int page, const Filter& filter,
                        const Many<SongDetailsStruct>& callback) {
    static constexpr const char* ids[] = {"8888", "23784", "24971", "6666"};
    // The cast turns a negative chart into a huge number, so one comparison covers both ends: 0 to
    // 3 are known, while -1 and 4 send an empty id. The order of `ids` has to follow TopSongEnum.
    bool isKnown = std::size_t(chart) < std::size(ids);
    SendExtendedRequest("/top/song/",
                        Json::Object({{"top_id", isKnown ? ids[int(chart)] : ""},
                                      {"page", page},
                                      {"filter", Numbers(filter)}}),
                        Rows("data.songs", "获取榜单歌曲失败", callback));
}
void ZegoSongs::BatchSearchSongs(const List<std::string>& ids,
                                 const Many<SongDetailsStruct>& callback) {
    // A list that is not set fails at once; one that is set but empty is still sent.
    if (!ids.IsSet())
        return callback(false, {});
    Json wanted = Json::Array();
    for (const std::string& id : ids)
        wanted.Append(id);
    SendExtendedRequest("/song/infos", Json::Object({{"songs_id", wanted}}),
                        Rows("data.songs", "批量查询歌曲信息失败", callback));
}

// -- About a song -------------------------------------------------------------------------------------------------

template <class R>
void ZegoSongs::AboutSong(Map<std::string, Shared<R>>& known, const std::string& songId,
                          const std::string& command, const std::string& place,
                          const std::string& failure, const One<R>& callback) {
    if (songId.empty())
        return callback(false, Create<R>());
    if (auto* found = known.Get(songId))
        return callback(true, *found);
    // `known` is caught by reference and written when the reply comes, so it has to be a member
    // map. Failures are not kept, and the callback then gets a blank record in place of null.
    auto done = [=, &known](const Json& reply) {
        auto about = Worked(reply) ? engine::FromJson<R>(SharedCall::Find(reply, place)) : nullptr;
        if (about)
            known[songId] = about;
        else
            Log::Error(failure);
        callback(bool(about), about ? about : Create<R>());
    };
    SendExtendedRequest(command, Json::Object({{"song_id", songId}}), {this, done});
}

void ZegoSongs::GetSingKRCSegment(const std::string& songId,
                                  const One<SingSegmentStruct>& callback) {
    AboutSong(_dicSingSegments, songId, "/song/accompany/krc/segment", "data.tags",
              "获取歌曲歌词分段失败", callback);
}
void ZegoSongs::GetSongSubJoin(const std::string& songId, const One<SubJoinBPM>& callback) {
    AboutSong(_dicSubJionBPM, songId, "/song/extra", "data", "获取高潮时间失败", callback);
}
void ZegoSongs::GetSingAccompanyHighTime(const std::string& songId,
                                         const One<SingAccompanyHighTimeStruct>& callback) {
    AboutSong(_dicSingHightTime, songId, "/song/accompany/clip_info", "data", "获取高潮时间失败",
              callback);
}

void ZegoSongs::ISHaveHighSong(const std::string& songId, const Callback<std::string>& callback) {
    if (songId.empty())
        return callback("");
    if (auto* known = _dicHighSong.Get(songId))
        return callback(*known);
    auto done = [=, this](const Json& reply) {
        // An empty answer is kept too, so the song is not asked for again.
        if (Worked(reply))
            return callback(_dicHighSong[songId] = reply["data"]["has_clip_url"].AsText());
        // Only a request that failed altogether is logged; a reply with another code just gives an
        // empty text.
        if (reply.IsNull())
            Log::Error("批量查询歌曲信息失败");
        callback(""); // not known
    };
    SendExtendedRequest("/song/accompany/clip_url/status", Json::Object({{"song_id", songId}}),
                        {this, done});
}

template <class R>
static Callback<Json> Words(const ZegoSongs::One<R>& callback) {
    return [=](const Json& reply) {
        // The record is read from the whole reply, not from a place within it as in AboutSong.
        auto words = Worked(reply) ? engine::FromJson<R>(reply) : nullptr;
        callback(bool(words), words ? words : Create<R>());
    };
}
void ZegoSongs::GetLrcLyric(const std::string& songId, const One<SongLrcData>& callback) {
    SendExtendedRequest("/song/lrc", Json::Object({{"song_id", songId}}), Words(callback));
}
void ZegoSongs::GetKRCLyric(const std::string& krcToken, const One<SongKrcData>& callback) {
    // hasMusic_ is tested as well, so that without music nobody is called back, even for an empty
    // token.
    if (hasMusic_ && krcToken.empty())
        return callback(false, Create<SongKrcData>());
    SendExtendedRequest("/song/krc", Json::Object({{"krc_token", krcToken}}), Words(callback));
}
