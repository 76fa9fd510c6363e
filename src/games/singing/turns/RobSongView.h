// RobSongView: where people sing in turns, over its room. A song breaks off, the first to grab it sings on, and whoever does
// it badly loses a life. The server decides all of that; here are the music, the words and what the user does.
#pragma once

#include "core/timers/Retry.h"
#include "games/framework/StepTimer.h"
#include "proto/grabsing.pb.h"
#include "room/RoomService.h"
#include "ui/older/AddCanvasGroupBase.h"
#include "ui/stack/RoomButtons.h"
#include "ui/stack/UILoading.h"

#include <array>
#include <set>

struct SharedBy;
namespace Protos {
struct OpenKRCPlane;
struct State;
} // namespace Protos
class Ai;
class RobSongMono;
class SceneElement;
class ScreenUIIconSet;
enum class GameStateEnum : int;

class RobSongView final : public AddCanvasGroupBase, public RoomService {
    DESCRIBED(RobSongView)
    RobSongView()
        : AddCanvasGroupBase(
              {.mPrefabPath = "RobSong/RobSongView", .mRootNodeLayer = UILayer::Popup}) {}

    static void AddSongDancePoint(SceneElement& element); // one was placed: maybe the stage

    void OnCreate() override;
    void OnDestroy() override;

    // -- What the server says ----------------------------------------------------------------------------------------------
    void JoinRespone(const Protos::GPrepareResponse& response);
    void PreparePush(const Protos::GPreparePush& push);
    void GameStartPush(const Protos::GGameStartPush& push);
    void SongGrabResponse(const Protos::GrabResponse& response);
    void SongGEventPush(const Protos::GEventPush& push);
    void SongGameFinishPush(const Protos::GGameFinishPush& push);

    // -- What happens in the room ------------------------------------------------------------------------------------------
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void UserLevel(const std::string& userId) override;
    bool IsPlaying(MSceneType type) const override { return type == MSceneType::RobSong; }
    void RestoreFailed(MSceneType type) override;
    bool IsUnderWay() const override;
    // From whoever sings: the words, and whether there are any.
    void SyncPush(const Protos::SyncPush& push) override;
    static void OnPanel(const Protos::OpenKRCPlane& panel, const SharedBy& by);

    const Ref<RobSongMono>& Page() const { return robSongMono; }
    bool IsGameOn() const { return GameStartEd; }

private:
    // -- Seats -------------------------------------------------------------------------------------------------------------
    void OnSeat(const int& sit);
    void OnReadyIcon();
    void AskForSeat(int sit, bool isReady);
    void AskAgain();
    void ForgetWish();
    void PrepareGameEnd();
    void GiveUpSeat(const bool& isSure);
    void ShowReadyIcon(); // while there is a seat to take
    void FarUserOutLine(const std::string& userId, const int& isOffline);
    void ShowIfThere(const Ref<Ai>& avatar);
    void TakeUp(const Protos::GrabSingInfo& game, bool isReconnect);
    void ShowWordsIn(const Protos::State& state);

    // -- Rounds, in RobSongRounds.cpp --------------------------------------------------------------------------------------
    void Handle(const Protos::GEvent& event);
    void CatchUp(const std::vector<Protos::GEvent>& events);
    bool IsSomebodysTurn() const; // to lead into a song, or to sing on
    static bool HasTurn(const std::vector<Protos::GEvent>& events, const std::string& userId);
    void BeginGame();
    void EndGame();
    void BeginRound(const Protos::GEvent& event);
    void FetchSong(const Protos::GEvent& event);
    void Lead(const Protos::GEvent& event);
    void EndGrab(const Protos::GEvent& event);
    void Sing(const Protos::GEvent& event);
    void EndRound(const Protos::GEvent& event);
    void ShowRanking(const std::vector<Protos::GUser>& users);
    void ShowStandings(const Protos::GrabSingInfo& game);
    void Grab();
    void TellScore();
    void EndTurn(); // whatever the user was at
    void AppBackGround(const GameStateEnum& state, const bool& flag);

    // -- Words -------------------------------------------------------------------------------------------------------------
    void SyncSongPlane(bool isOpen); // the others see them, too
    void SetWord(const std::array<std::string, 3>& lines);

    Ref<RobSongMono> robSongMono;
    Ref<ScreenUIIconSet> qcUI;
    bool GameStartEd = false;
    struct Wish { // for a seat, or to leave it
        int sit;
        bool isReady;
    };
    std::optional<Wish> asked_;  // not answered yet
    Awaited busy_;               // until it is, or has to be asked again
    Retry again_{this, 8, 8};    // not sooner: a second answer would count for the next seat
    std::set<std::string> lost_; // ids of users whose link is lost
    std::optional<Protos::GEvent> current_gEvent;
    bool robState = false; // the user has grabbed the song
    bool sings_ = false;   // the user sings on the stage, or is about to
    bool IsKRCSync = false;
    double pauseTime = 0;
    StepTimer leading_;
    RoomButtons away_;
};
