// SongQueue: the songs that the people of a room have picked, see SongList. Whoever picked the first one sings it: only that
// client plays the music, and the room hears it.
//
// There is a list for each kind of singing, with a class of its own that says what else a song brings along:
//
//   if (auto queue = SongQueue::Of(*SingDataMono::chatMusicPage)) queue->UpdataSingleData(song, info, resource);
#pragma once

#include "core/util/Latest.h"
#include "games/singing/SingDataMono.h"
#include "games/singing/SongList.h"
#include "room/RoomService.h"

class Ai;
enum class GameStateEnum : int;
enum class MusicPlayState : int;
namespace engine {
class MusicPlayer;
}

class SongQueue : public Object, public RoomService {
    DESCRIBED(SongQueue)
    explicit SongQueue(ChatMusicPage page);
    ~SongQueue() override;
    using Song = SongList::Song;

    static Ref<SongQueue> Of(ChatMusicPage page); // none for None
    static bool IsOwnTurn();                      // in any of them: the user has one player for all

    const std::vector<Song>& Songs() const { return list_.All(); }
    bool IsSinging() const {
        return bool(list_.Sung());
    } // the user; also while the song is fetched
    const Shared<PointSingInfo>& Playing() const { return playing_; } // their song, once it does

    // -- What people do with it -----------------------------------------------------------------------------------
    void UpdataSingleData(const Shared<SongDetailsStruct>& song, const Shared<PointSingInfo>& info,
                          const std::string& resource); // it has been downloaded
    void REMOVESing(std::size_t index);                 // one of the user's that waits
    void SingTrick(std::size_t index);                  // the same; it is the next one
    void SkipSong(const Song& song); // whoever sings it; nothing if it is no longer the first
    void SkipOwn();                  // the user's, if it is the first
    bool SwallowsTap();              // a tap too soon after the one that has skipped a song
    void GiveUpAll();                // takes all the user's songs back

    // -- What happens in the room ---------------------------------------------------------------------------------
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void SyncPush(const Protos::SyncPush& push) override;
    void UserLevel(const std::string& userId) override;
    void RoomLevel() override;

protected:
    // The user's song. Playing() is set unless it ends before it has begun.
    virtual void Ask(const Callback<bool>& answered) {
        answered(true);
    } // whether they still want to
    virtual void Begins(const Shared<SongKrcData>& words, const std::string& resourceId) = 0;
    virtual void Ends() = 0;

    virtual void Changed(); // the list
    virtual void Added(const Song&) {}

private:
    void Write(bool isAddSing);
    void Advance();
    void PassOn();
    void Take(const Protos::SingSongStage& list, SongList::From from);
    void LookAgain(float seconds); // whether somebody sings
    bool SingsElsewhere() const;
    void EndOthers();
    void TellNewcomer(const Ref<Ai>& ai);

    // The way to the music, see SungSong.cpp: each step counts only while the turn does.
    void Sing();
    void Load(const Shared<PointSingInfo>& info, const std::string& resourceId,
              const Shared<SongKrcData>& words);
    void AskIfChosen(const Callback<bool>& answered);
    void Play(const Shared<PointSingInfo>& info, const std::string& resourceId,
              const Shared<SongKrcData>& words);
    void Watch();
    void OnMusic(const MusicPlayState& state);
    void HearApp(bool hears);
    void OnApp(const GameStateEnum& state, const bool& flag);
    void Fail(const char* why);
    void Silence();

    const ChatMusicPage page_;
    SongList list_;
    Shared<PointSingInfo> playing_;
    Ref<engine::MusicPlayer> player_;
    Callback<bool> question_; // the open one's answer
    bool isInRoom_ = false;
    bool hasTurn_ = false;
    bool talkedBefore_ = false; // the song
    Latest turn_{this};
    Latest looks_{this};
    double skippedAt_ = -1;
};
