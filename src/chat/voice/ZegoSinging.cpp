// Getting songs and singing them: the other half of ZegoSongs.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "chat/voice/ZegoSongs.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/PitchFinder.h"
#include "engine/voice/SongScore.h"
#include "engine/voice/VoiceEngine.h"
#include "net/http/SharedCall.h"

#include <algorithm>

// -- Getting them -------------------------------------------------------------------------------------------------

// "rain,rain-accompaniment#1500-9000": its tracks, and the part of them that is meant.
struct Resource {
    std::vector<std::string> tracks;
    double begin = 0, end = 0; // seconds

    // Commas part the names, and dashes are split only behind "#", so a name may hold one. The
    // example above gives the tracks rain and rain-accompaniment, a begin of 1.5 and an end of 9;
    // an id without "#" leaves both times at 0.
    explicit Resource(const std::string& id) {
        auto parts = engine::Split(id, "#");
        tracks = engine::Split(parts[0], ",");
        auto times = engine::Split(parts.size() > 1 ? parts[1] : "0-0", "-");
        begin = engine::ToDouble(times[0]) / 1000;
        end = times.size() > 1 ? engine::ToDouble(times[1]) / 1000 : 0;
    }
};

// Calls back with null when the request failed or its data is missing or empty. Without hasMusic_
// nothing is sent and nobody is called back.
void ZegoSongs::Request(const std::string& kind, const std::string& songId,
                        const Callback<Shared<PointSingInfo>>& callback) {
    constexpr int forTheRoom = 2; // pays for all who listen
    SendExtendedRequest(
        "/song/request",
        Json::Object({{"kind", kind}, {"song_id", songId}, {"billing_mode", forTheRoom}}),
        Callback<Json>([=](const Json& reply) {
            bool isThere = reply["data"].IsObject() && reply["data"].Size() > 0;
            callback(isThere ? engine::FromJson<PointSingInfo>(reply["data"]) : nullptr);
        }));
}

// Takes the first resource of the wanted quality that has an id, else the first of all: if hq is
// asked for and only normal ones are there, that is the first normal one. For sq it goes straight
// to the first, whatever its quality.
std::string ZegoSongs::ReturnResourceId(const PointSingInfo& info, SongQuality quality) {
    if (info.resources.empty())
        return "";
    for (const auto& resource : info.resources)
        if (quality != SongQuality::sq && !resource->resource_id.empty() &&
            resource->quality == (quality == SongQuality::hq ? "hq" : "normal"))
            return resource->resource_id;
    return info.resources[0]->resource_id;
}

void ZegoSongs::DownloadResource(const std::string& resourceId, const Callback<bool>& callback) {
    if (resourceId.empty())
        return callback(false);
    // Only the names count here: "rain#1500-9000" fetches the track rain, and its times are used
    // when it is loaded.
    const std::vector<std::string> tracks = Resource(resourceId).tracks;
    // The argument is left aside and the clips are looked up instead, so one track of two gives
    // false.
    auto ended = [=](bool) { // whether this track came or not
        callback(std::ranges::all_of(tracks, [](const std::string& name) {
            return bool(ResourceManager::GetInstance()->GetAudioClip(name));
        }));
    };
    DownLoadController::GetInstance()->DownLoadMusicByList(tracks, Callback<bool>(ended));
}

void ZegoSongs::RequestSong(const std::string& songId, SongQuality quality,
                            const Callback<Shared<PointSingInfo>, bool>& callback) {
    Request("song", songId,
            {this, [=, this](const Shared<PointSingInfo>& info) {
                 // A blank record, not null, so that the callback can read it without a check.
                 if (!info)
                     return callback(Create<PointSingInfo>(), false);
                 DownloadResource(ReturnResourceId(*info, quality),
                                  Callback<bool>([=](bool isHere) { callback(info, isHere); }));
             }});
}

// `known` is held by reference until the reply and the download have ended, so it has to be a
// member map, as both callers pass.
void ZegoSongs::GetPart(const std::string& kind, Map<std::string, Shared<PointSingInfo>>& known,
                        const std::string& songId, SongQuality quality, const Got& callback,
                        bool downloads) {
    // A known song would otherwise be answered without a request, and so without the check in
    // SendExtendedRequest.
    if (!hasMusic_)
        return;
    bool isKnown = known.contains(songId);
    auto get = [=, this, &known](const Shared<PointSingInfo>& info) {
        if (!info)
            return callback(Create<PointSingInfo>(), "", false);
        if (!downloads) // gets its resource at the next request
            return callback(info, isKnown ? ReturnResourceId(*info, quality) : "", true);
        // Worked out on each call, since `known` goes by song alone and the quality may differ
        // from last time.
        std::string id = ReturnResourceId(*info, quality);
        // An accompaniment is kept only once its tracks are there, so after a failed download the
        // next call sends a new request. The address tells which of the two maps was passed.
        DownloadResource(id, {this, [=, this, &known](bool isHere) {
                                  // Clips are kept even so: they are asked for again and again.
                                  if (isHere || &known == &DicAccompanimentClip)
                                      known[songId] = info;
                                  callback(info, id, isHere);
                              }});
    };
    if (isKnown)
        get(known[songId]);
    else
        Request(kind, songId, {this, get});
}
void ZegoSongs::RequestAccompaniment(const std::string& songId, SongQuality quality,
                                     const Got& callback, bool downloads) {
    GetPart("accompaniment", AccompanimentSingPoints, songId, quality, callback, downloads);
}
void ZegoSongs::RequestAccompanimentClip(const std::string& songId, SongQuality quality,
                                         const Got& callback, bool downloads) {
    GetPart("clip", DicAccompanimentClip, songId, quality, callback, downloads);
}

void ZegoSongs::GetShareMusicByToken(const std::string& token, SongQuality quality,
                                     const Callback<Shared<PointSingInfo>, bool>& callback) {
    auto done = [=, this](const Json& reply) {
        auto info = engine::FromJson<PointSingInfo>(reply["data"]);
        if (info)
            DownloadResource(ReturnResourceId(*info, quality),
                             Callback<bool>([=](bool isHere) { callback(info, isHere); }));
    };
    SendExtendedRequest("/song/share", Json::Object({{"share_token", token}}), {this, done});
}

void ZegoSongs::LoadCopyrightedMusicResourceWithPosition(const std::string& resourceId,
                                                         long position,
                                                         const Callback<bool>& callback) {
    Resource resource(resourceId);
    std::vector<Ref<engine::SoundClip>> tracks;
    // Tracks whose clip is not in the cache are left out, so the callback says true as soon as one
    // could be set. DownloadResource is the one that asks for all of them.
    for (const std::string& name : resource.tracks)
        if (auto clip = ResourceManager::GetInstance()->GetAudioClip(name))
            tracks.push_back(clip);
    // The player now gets a song of the library, so the mark of a recording has to go.
    isTestRecord = false;
    zegoMediaPlayer().Set(tracks, resource.begin, resource.end);
    zegoMediaPlayer().SetPosition(position);
    callback(!tracks.empty());
}

// -- Singing them -------------------------------------------------------------------------------------------------

void ZegoSongs::GetStandardPitch(const std::string& resourceId,
                                 const Many<StandardPitchStruct>& callback) {
    SendExtendedRequest("/song/pitch", Json::Object({{"resource_id", resourceId}}),
                        Callback<Json>([=](const Json& reply) {
                            bool isThere = reply["pitch"].IsArray();
                            callback(isThere,
                                     isThere ? SharedCall::Rows<StandardPitchStruct>(reply["pitch"])
                                             : List<Shared<StandardPitchStruct>>());
                        }));
}

void ZegoSongs::StartScore(const std::string& resourceId, int interval) {
    StopScore();
    score_ = nullptr; // until the song's notes come, which may never be
    scoreInterval_ = interval;
    auto begin = [this](bool isThere, const auto& pitch) {
        if (!isThere || !engine_)
            return;
        std::vector<engine::SongNote> notes;
        for (const auto& note : pitch)
            notes.push_back({note->begin_time, note->duration, note->value});
        // Done again, since a pause may have been set while the notes were on their way. It also
        // takes off listeners still in place, so none is added twice.
        StopScore();
        // Both objects must exist before the listeners are added, since Hear and Sing use them
        // without a check.
        score_ = std::make_unique<engine::SongScore>(notes);
        singer_ = std::make_unique<engine::PitchFinder>();
        engine_->Voice()->captured.Add({this, &ZegoSongs::Hear});
        zegoMediaPlayer().progressed.Add({this, &ZegoSongs::Sing});
    };
    // StopScore moves scoring_ on, so that notes coming late for an earlier song do not start a
    // round.
    GetStandardPitch(resourceId, scoring_.IfWanted(begin));
}

void ZegoSongs::Hear(const std::vector<float>& samples) { singer_->Add(samples); }

void ZegoSongs::Sing(long position) {
    // The distance counts in both directions, so a jump back is scored too. With an interval of
    // 500 and the last score at 1000, position 1400 is passed over, while 1500 and 300 are scored.
    if (isScorePaused_ || std::abs(position - scoredAt_) < scoreInterval_)
        return;
    scoredAt_ = position;
    score_->Sing(position, GetNote());
}

// The score stays for who asks afterwards.
void ZegoSongs::StopScore() {
    scoring_.Next();
    isScorePaused_ = false;
    scoredAt_ = 0;
    // singer_ doubles as the sign that the listeners are in place. It is emptied here, so a second
    // stop ends at this line.
    if (!std::exchange(singer_, nullptr))
        return;
    if (engine_)
        engine_->Voice()->captured.Remove({this, &ZegoSongs::Hear});
    // Asks the member and not zegoMediaPlayer(), which would make a player just to take a listener
    // off it.
    if (m_zegoMediaPlayer)
        m_zegoMediaPlayer->progressed.Remove({this, &ZegoSongs::Sing});
}
// Holds up Sing alone; Hear goes on feeding the finder.
void ZegoSongs::PauseScore() { isScorePaused_ = true; }
void ZegoSongs::ResumeScore() { isScorePaused_ = false; }

// The finder keeps its last note when the microphone closes, so that is left out.
float ZegoSongs::GetNote() const { return singer_ && isMicState() ? singer_->Note() : 0; }
int ZegoSongs::GetCurrentPitch() const { return int(std::lround(GetNote())); }
int ZegoSongs::GetPreviousScore() const { return score_ ? score_->Previous() : 0; }
int ZegoSongs::GetAverageScore() const { return score_ ? score_->Average() : 0; }
int ZegoSongs::GetTotalScore() const { return score_ ? score_->Total() : 0; }

void ZegoSongs::DropPlayers() {
    // Comes first, while the player is still there to take Sing off it.
    StopScore();
    // Stops further requests. The lists stay in memory, but the next CreatMusic asks for the
    // groups again.
    hasMusic_ = false;
    ZegoPlayers::DropPlayers();
}
