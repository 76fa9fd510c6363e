/*
 * Clears one game away and prepares the next, or clears up when the user leaves the room.
 * ResetBefore closes the page and starts a short timer, whose BeforeCom reads what it still needs
 * from the records, has them forgotten through SKRESETDATA, then gives control and camera back to
 * the player and asks the server for the room's state. Left takes a shorter path and stops that
 * timer first.
 */
#include "games/spacewolf/SKResetCtr.h"

#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKKillAfterCtr.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "hub/HomeController.h"
#include "player/PlayerController.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SKResetCtr, CSingletion<SKResetCtr>)

using M = SKmessages;

// -- The next game ----------------------------------------------------------------------------------------------------

void SKResetCtr::Forget(const SKReset& reset) {
    if (reset.why != SKReset::LostLink) // also ends a result's music
        LRSAudioCtr::GetInstance()->Reset(reset);
    Watcher::Dispatch(M::SKRESETDATA, reset);
}

void SKResetCtr::ResetBefore() {
    SKController::GetInstance()->OnCloseView(); // each game has a new page
    readygameTimer.Start(0.1f, {this, &SKResetCtr::BeforeCom});
    LeaveQuestion::GameIsOver();
}

void SKResetCtr::BeforeCom() {
    auto seats = SKUserCtr::Instance();
    // Walks a copy, so the loop stays valid if UserLevel takes entries out of userDic.
    for (const auto& [userid, user] : Map(seats->userDic))
        if (user->Offline == 1)
            RoomSync::GetInstance()->UserLevel(userid);
    auto player = PlayerController::GetInstance();
    // Moves the player to their own seat while selfUser is still known, as Forget comes later.
    // Without a user or a seat node they stay where they are.
    if (auto user = seats->selfUser)
        if (auto seat = SKReadyGameCtr::Instance()->GetChairs(user->Sit))
            player->SetRolePosition(seat);
    SKController::GetInstance()->OnOpenView();
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, false);
    // Before the records are forgotten, which say who was asleep.
    SKKillAfterCtr::Instance()->ShowDeadPlayer(true);
    Forget({SKReset::NextGame});
    SKSync::Gather();
    player->EnableCharacterController(true);
    player->IsContorl = true;
    if (auto avatar = OwnPlayer()) {
        avatar->SwitchState("idle");
        PlayerSync::Instance()->AddSyncPosition(avatar);
        PlayerSync::Instance()->StartPush();
    }
    SKCameraCtr::Instance()->ToPlayer();
    // Asks for the seats, as some people may be ready again.
    NetworkController::GetInstance()->RoomRestoreRequest();
}

void SKResetCtr::ToNextGame() { SKController::GetInstance()->OnCloseLrsResultView(); }

// -- Out of the room --------------------------------------------------------------------------------------------------

void SKResetCtr::BackHome(bool isauto) {
    auto leave = [] { HomeController::GetInstance()->BackHome(); };
    // Leaves at once when told to or when no event of a game is current; otherwise the leaving
    // waits for the answer to the question.
    if (isauto || !SKEventCtr::Instance()->curskevent)
        return leave();
    LeaveQuestion::AskInGame(leave);
}

void SKResetCtr::Left() {
    // A pending BeforeCom would open the page again after the user has gone.
    readygameTimer.Close();
    LeaveQuestion::Close(); // the user leaves by another way than this question
    SKController::GetInstance()->OnCloseView();
    SKController::GetInstance()->OnCloseLrsResultView();
    Forget({SKReset::Left});
    LRSVoiceCtr::Instance()->ExitVoice();
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, true);
}
