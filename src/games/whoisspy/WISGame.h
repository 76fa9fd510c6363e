// WISGame: "who is the spy?" for up to eight on chairs. Each has a secret word, and one has another; they describe theirs in
// turn and vote somebody out. The server plays it: the game keeps the table as it is told, seats the avatars, and sends
// what the user chooses.
#pragma once

#include "games/table/AwaitedAnswer.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "room/GameBase.h"

namespace WhoIsSpy {

class WISRoom;

// How long its steps take, as the server has set them, in whole seconds.
struct WISGameRuler {
    int WaitAfterFull = 3, WaitAfterVoteResult = 3, DurationTalk = 40, DurationVote = 35,
        WaitAfterVote = 0;
};

class WISGame final : public GameBase {
    DESCRIBED(WISGame)

    static inline PerWorld<WISGameRuler> Ruler; // Ruler->WaitAfterFull
    static Ref<WISGame> Running();              // none in other rooms
    const Shared<WISRoomInfo>& GameInfo() const { return mGameInfo; }

    // -- What the user does ----------------------------------------------------------------------------------------
    void GameReadyRequest(const Any& data); // a WISGameCancelReadyData or one derived from it
    void GameCancelReadyRequest(const Any& data);
    void VoteRequest(std::uint32_t voteId, const std::string& target);
    void TalkNotify(std::uint32_t talkId); // has said it all
    void LeaveSeat();                      // the avatar gets up; the server isn't asked
    void ResetRoom() { Restart(); }        // the next game

    // -- Its life --------------------------------------------------------------------------------------------------
    MSceneType GameMode() const override { return MSceneType::WHOISSPY; }
    void Init(const Shared<Protos::RoomInfo>& roomInfo) override;
    void Shutdown() override;
    void Restart() override;
    bool CheckCanLeave() override;
    void RestoreGame(const Shared<Protos::RoomInfo>& roomInfo) override;

    // -- What the server says ----------------------------------------------------------------------------------------
    void ReadyResponse(const Any& response) override;
    void ReadyPush(const Any& push) override;
    void StartPush(const Any& push) override;
    void TalkPush(const Any& push) override;
    void EventPush(const Any& push) override;
    void VoteStartPush(const Any& push) override;
    void VoteReponse(const Any& response) override;
    void VotePush(const Any& push) override;
    void VoteResultPush(const Any& push) override;
    void FinishPush(const Any& push) override;
    void SyncPush(const Any& push) override;

private:
    void Listen(bool on) override;
    void InitGameInfo(const Protos::UnderCoverInfo* info); // none: an empty table
    void GameCancelReadyResponse();
    void AskForSeat(const Any& data, bool isReady);
    void WordsAreDealt();
    void Seat(); // everybody on their chairs
    void UserOnlineState(const std::string& userId, int offline);
    void Voted(); // the user
    void OnVoteEvent(const Protos::UVoteResultPush& result);
    void ShowResult(const Protos::UVoteResultPush& result);

    Shared<WISRoomInfo> mGameInfo;
    Ref<WISRoom> room_;
    Shared<WISGameCancelReadyData> readyData; // asked for
    AwaitedAnswer answer_;
    StepTimer voting_; // as long as the answer is awaited
};

} // namespace WhoIsSpy
