// ZegoSongs: the library of songs that the second service brings along: lists to choose from, then a song with
// and without its singer, its words, and how well the user sings it.
//
//   voice->zeGoSDKConfig->RequestAccompaniment(songId, SongQuality::Normal, {this, &KtvView::OnSong}, true);
//   voice->zeGoSDKConfig->LoadCopyrightedMusicResourceWithPosition(resource, 0, {this, &KtvView::Play});
//
// Without CreatMusic() before, nothing happens and nobody is called back.
// Not in use yet: BatchSearchSongs, GetSingKRCSegment, GetSingAccompanyHighTime, GetLrcLyric, RequestSong,
// GetShareMusicByToken, PauseScore, ResumeScore, GetCurrentPitch.
#pragma once

#include "chat/voice/SongRecords.h"
#include "chat/voice/ZegoPlayers.h"
#include "core/util/Latest.h"

namespace engine {
class PitchFinder;
class SongScore;
} // namespace engine

class ZegoSongs : public ZegoPlayers {
    DESCRIBED(ZegoSongs)
    ZegoSongs();
    ~ZegoSongs() override;

    template <class R>
    using One = Callback<bool, Shared<R>>; // whether it worked
    template <class R>
    using Many = Callback<bool, List<Shared<R>>>;
    using Songs = Callback<List<Shared<SongDetailsStruct>>>; // not called when it fails
    using Filter = std::vector<int>;

    void CreatMusic(const Many<SingGroupStruct>& callback);
    bool IsEmpty() const { return isEmpty_; } // the server has no songs at all

    // -- Choosing -----------------------------------------------------------------------------------------
    void RetCategoryId(const std::string& name, const Callback<bool, std::string>& callback) const;
    void GetCategorySingList(const std::string& categoryId, int page,
                             const Many<SingListStruct>& callback);
    void SongDetails(const std::string& playlistId, int page, const Filter& filter,
                     const Songs& callback, const Callback<>& refused = {});
    void SearchSong(const std::string& keyword, int page, const Filter& filter,
                    const Songs& callback, const Callback<>& refused = {});
    void TopSong(TopSongEnum chart, int page, const Filter& filter,
                 const Many<SongDetailsStruct>& callback);
    void BatchSearchSongs(const List<std::string>& ids, const Many<SongDetailsStruct>& callback);

    // -- About a song ---------------------------------------------------------------------------------------
    void GetSingKRCSegment(const std::string& songId, const One<SingSegmentStruct>& callback);
    void GetSongSubJoin(const std::string& songId, const One<SubJoinBPM>& callback);
    void GetSingAccompanyHighTime(const std::string& songId,
                                  const One<SingAccompanyHighTimeStruct>& callback);
    void ISHaveHighSong(const std::string& songId, const Callback<std::string>& callback);
    void GetLrcLyric(const std::string& songId, const One<SongLrcData>& callback);
    void GetKRCLyric(const std::string& krcToken, const One<SongKrcData>& callback);

    // -- Getting it ------------------------------------------------------------------------------------------
    using Got = Callback<Shared<PointSingInfo>, std::string, bool>; // the id of its resource
    void RequestSong(const std::string& songId, SongQuality quality,
                     const Callback<Shared<PointSingInfo>, bool>& callback);
    void RequestAccompaniment(const std::string& songId, SongQuality quality, const Got& callback,
                              bool downloads);
    void RequestAccompanimentClip(const std::string& songId, SongQuality quality,
                                  const Got& callback, bool downloads);
    void GetShareMusicByToken(const std::string& token, SongQuality quality,
                              const Callback<Shared<PointSingInfo>, bool>& callback);
    void DownloadResource(const std::string& resourceId, const Callback<bool>& callback);
    static std::string ReturnResourceId(const PointSingInfo& info, SongQuality quality);
    void LoadCopyrightedMusicResourceWithPosition(const std::string& resourceId, long position,
                                                  const Callback<bool>& callback);

    // -- Singing it: scores of the line sung last, on average, of all lines; 0 to 100 for each ------------
    void GetStandardPitch(const std::string& resourceId, const Many<StandardPitchStruct>& callback);
    void StartScore(const std::string& resourceId, int interval); // milliseconds
    void PauseScore();
    void ResumeScore();
    void StopScore();
    int GetCurrentPitch() const; // a note, or 0
    int GetPreviousScore() const;
    int GetAverageScore() const;
    int GetTotalScore() const;

protected:
    void DropPlayers() override; // no songs from here until CreatMusic()

private:
    void SendExtendedRequest(const std::string& command, const Json& arguments,
                             const Callback<Json>& reply); // null: it failed
    // Asks for something about a song, and keeps the answer in `known`.
    template <class R>
    void AboutSong(Map<std::string, Shared<R>>& known, const std::string& songId,
                   const std::string& command, const std::string& place, const std::string& failure,
                   const One<R>& callback);
    void Request(const std::string& kind, const std::string& songId,
                 const Callback<Shared<PointSingInfo>>& callback);
    void GetPart(const std::string& kind, Map<std::string, Shared<PointSingInfo>>& known,
                 const std::string& songId, SongQuality quality, const Got& callback,
                 bool downloads);
    void Hear(const std::vector<float>& samples);
    void Sing(long position);
    float GetNote() const;

    bool hasMusic_ = false, isEmpty_ = false;
    List<Shared<SingGroupStruct>> singGroupStructs;
    Map<std::string, Map<int, List<Shared<SingListStruct>>>> CategorySingList;
    Map<std::string, Shared<SingSegmentStruct>> _dicSingSegments;
    Map<std::string, Shared<SingAccompanyHighTimeStruct>> _dicSingHightTime;
    Map<std::string, Shared<SubJoinBPM>> _dicSubJionBPM;
    Map<std::string, Shared<PointSingInfo>> AccompanimentSingPoints, DicAccompanimentClip;
    Map<std::string, std::string> _dicHighSong;

    std::unique_ptr<engine::PitchFinder> singer_;
    std::unique_ptr<engine::SongScore> score_; // null while nobody counts the score
    bool isScorePaused_ = false;
    int scoreInterval_ = 0;
    Latest scoring_{this};
    long scoredAt_ = 0;
};
