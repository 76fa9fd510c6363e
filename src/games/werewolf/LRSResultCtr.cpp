/*
 * Ends a game: names the outcome, tells who everybody was, reports the game to the platform and
 * then opens the result page. GameResultPush does the first part at once and keeps the outcome in
 * state, which ShowResult needs two seconds later. ShowResult also starts the way to the next game
 * through LRSResetCtr.
 */
#include "games/werewolf/LRSResultCtr.h"

#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/werewolf.pb.h"

#include <algorithm>

DESCRIBE(LRSResultCtr, CSingletion<LRSResultCtr>)

using M = LRSmessages;

LRSResultCtr::LRSResultCtr() { Watcher::On(M::LRSRESETDATA, {this, &LRSResultCtr::Reset}); }

// Keeps the result page from opening once the table was reset, for example because the user left
// within the two seconds.
void LRSResultCtr::Reset(bool) { readygameTimer.Close(); }

// Who has won, and why it is over.
static std::pair<LRSResultCtr::Outcome, const char*> EndOf(std::uint32_t result) {
    using enum LRSGameResult;
    using enum LRSResultCtr::Outcome;
    switch (LRSGameResult(result)) {
    case GameResultRoundExceeded: return {Draw, "天数已经用完了"};
    case GameResultWolfAndGodGone: return {Draw, "狼人和神职都出局了"};
    case GameResultWolfAndCiviliangGone: return {Draw, "狼人和平民都出局了"};
    case GameResultGodGone: return {WolvesWin, "神职都出局了"};
    case GameResultCiviliangGone: return {WolvesWin, "平民都出局了"};
    case GameResultWolfTicketsEnough: return {WolvesWin, "狼人的票数已经够了"};
    case GameResultWolfGone: return {GoodWin, "狼人都出局了"};
    }
    // Reached by a number that the enum does not know. GameResultPush then logs a warning and
    // shows no tip, but still goes on to the result page.
    return {None, ""};
}

static void Report(LRSResultCtr::Outcome outcome) {
    const auto& events = LRSEventCtr::Instance()->lRSEvents;
    // The first and the last step are read below, so an empty list cannot be reported.
    if (events.empty())
        return;
    const auto& people = LRSDataCtr::Instance()->userDic;
    auto isThere = [](const auto& one) { return one.second->offline == 0; };
    // The length runs from the first stored step to the last, not to the arrival of the result. A
    // single step gives 0.
    float time = float(events.back()->createtime - events.front()->createtime);
    PalluSDK::PalluPlatformSDK::GetInstance()->end_lrs_game(
        events.back()->round, outcome, time, int(std::ranges::count_if(people, isThere)));
}

void LRSResultCtr::GameResultPush(const Protos::GameFinishPush& push) {
    std::tie(state, why) = EndOf(push.Winner);
    if (state == None)
        Log::Warning(Format("a game of wolves ends in an unknown way: {0}", push.Winner));
    else
        Watcher::Dispatch(M::LRSshowgameovertip, int(state));
    // A draw or an unknown end has no sound.
    if (state == WolvesWin || state == GoodWin)
        LRSAudioCtr::GetInstance()->PlayAudio(state == WolvesWin ? LRSAudioName::wolf_win
                                                                 : LRSAudioName::people_win,
                                              LRSAudioCtr::Fire);

    auto people = LRSDataCtr::Instance();
    // Overwrites what this client believed about each player with the server's final word, before
    // the result page opens.
    for (const auto& user : push.Users) {
        people->SetIdentity(user.UserId, user.Identity);
        people->SetStatus(user.UserId, user.Status == 1);
        people->SetKilled(user.UserId, LRSKilled(user.Killed));
    }
    // Has to run before ResetBefore leads to the reset, which clears the steps that are read here.
    Report(state);
    readygameTimer.Start(2, {this, &LRSResultCtr::ShowResult});
}

void LRSResultCtr::ShowResult() {
    Watcher::Dispatch(M::LRSshowgameovertip, 0);
    LRSVoiceCtr::Instance()->ShieldVoice(false);
    LRSController::GetInstance()->OpenResultView();
    Watcher::Dispatch(M::LRSshowgameresultplane, true, int(state));
    // Closes the page of the game only; the result page stays open until ToNextGame or Left closes
    // it.
    LRSResetCtr::Instance()->ResetBefore();
}
