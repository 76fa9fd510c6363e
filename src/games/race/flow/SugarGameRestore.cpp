// The obstacle race after a lost link: the others have run on.
#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "proto/room.pb.h"
#include "proto/sugarman.pb.h"
#include "room/PlayerSync.h"
#include "ui/dialogs/UniversalHnit.h"

constexpr unsigned Waits = 0; // a stage that has yet to begin; any other number: it runs

void SugarGame::OnLinkLost() { // again with each try that fails
    if (!lost_)
        lost_ = Begun::JustNow();
}

void SugarGame::RestoreGame(const Shared<Protos::RoomInfo>& roomInfo) {
    RoomInfo = roomInfo;
    late_.Close();
    const auto lost = std::exchange(lost_, {}), woke = std::exchange(woke_, {});
    PlayerSync::Instance()->SyncPushOnce(); // the others may have heard nothing yet
    auto before = GameInfo->GetSelf();
    if (!GameInfo->CurStage() || (before && before->Status == 1))
        return; // who is out or has run the last stage looks at the result
    auto now = roomInfo->SugarMan ? Create<SugarGameData>(*roomInfo->SugarMan) : nullptr;
    auto self = now ? now->GetSelf() : nullptr;
    if (now && !self && GameInfo->Round == 0 && now->Stage->StageStatus == Waits) {
        GameInfo = now; // before the race a lost link costs the seat: asks for another
        ShowRacers();
        return loadingScene ? void() : ReadyRequest();
    }
    // After a lost link the record is fresh. A phone that woke had asked at once, so its record is as old as that.
    const double age = woke && !lost ? woke->Since() : 0;
    if (self && self->Status == 0)
        return CatchUp(now, lost, age);
    Toast("比赛已经结束");
    before && GameInfo->Round > 0 ? MissedTheEnd() : LeaveGame();
}

// The race has ended while the link was lost. Whoever ran still sees how far they came.
void SugarGame::MissedTheEnd() {
    const bool isLast = GameInfo->Round == GameInfo->StageRoom.size();
    if (!isLast && GameInfo->GetSelf()->HasCrossed(GameInfo->Round))
        // They were through the last known stage, so they failed the one after it.
        ++GameInfo->Round;
    StageEndPush(Protos::MStageFinishPush());
    ToFailSettlement();
}

// Servers may tell the time in seconds or milliseconds, or leave it out: 0.
static int SecondsLeft(const SugarStageData& stage) {
    constexpr unsigned MostSeconds = 3600;
    const unsigned told = stage.StageLeftTime;
    return std::min(int(told > MostSeconds ? told / 1000 : told), SugarGameData::StageLasts);
}

// Without the time that is left, the stage counts from when the link was lost.
static Begun BeganAt(int left, double age, const std::optional<Begun>& lost) {
    return left > 0 ? Begun::Ago(SugarGameData::StageLasts - left + age)
                    : lost.value_or(Begun::JustNow());
}

void SugarGame::CatchUp(const Shared<SugarGameData>& now, const std::optional<Begun>& lost,
                        double age) {
    const auto& stage = *now->Stage;
    const int before = GameInfo->CurSceneIndex;
    const unsigned round = now->Round; // not the stage's own number, which servers may leave out
    // As this client has heard already.
    const bool isOver = stage.StageStatus == Waits || before >= int(round);
    const bool hasBegun = !isOver && GameInfo->Round != round;
    const int left = isOver ? 0 : SecondsLeft(stage);
    for (const auto& user : now->Users) // the snapshot lacks the results of earlier stages
        if (auto known = GameInfo->GetUser(user->UserId))
            user->StageCrossDic = known->StageCrossDic;
    now->UserModel = std::exchange(GameInfo->UserModel, {});
    now->StageBegan = hasBegun ? BeganAt(left, age, lost) : GameInfo->StageBegan;
    std::erase_if(now->CurUsers, [](const auto& user) { return user->Status == 1; });
    now->CurSceneIndex = int(round) - (isOver ? 0 : 1);
    for (const auto& [userId, place] : stage.StageCrossUsers)
        if (auto user = now->GetUser(userId); user && !user->HasCrossed(round))
            user->StageCross(round, true, place, 0);
    GameInfo = now;
    ShowRacers();

    if (!hasBegun && left > 0) // the first one through has cut the time short, perhaps unheard
        Watcher::Dispatch(SugarGameEvent::TimeLeft, left);
    if (hasBegun)
        LoadSceneCompleteCb = {this, &SugarGame::BeginStage};
    if (!GameInfo->CurStage())
        return ToFailSettlement();
    if (GameInfo->CurSceneIndex != before)
        return LoadStage(&SugarGame::ReloadGameMap);
    if (hasBegun && !loadingScene && Racer())
        return std::exchange(LoadSceneCompleteCb, {})();
    if (const auto* place = stage.StageCrossUsers.Get(OwnId()); place && asking_.IsRunning())
        IsThrough(*place, 0); // the answer to the user's own request was lost
}
