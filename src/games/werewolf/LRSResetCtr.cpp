/*
 * Leads from a finished game to the next one, and out of the room. ResetBefore closes the old
 * page, and a moment later BeforeCom clears the data through LRSRESETDATA, opens a new page and
 * asks the server for the seats. Left sends the same reset but opens nothing afterwards.
 */
#include "games/werewolf/LRSResetCtr.h"

#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSCameraCtr.h"
#include "hub/HomeController.h"
#include "player/PlayerController.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(LRSResetCtr, CSingletion<LRSResetCtr>)

using M = LRSmessages;

// -- The next game -------------------------------------------------------------------------------------------------

void LRSResetCtr::ResetBefore() {
    LRSController::GetInstance()->OnCloseView(); // each game has a new page
    readygameTimer.Start(0.1f, {this, &LRSResetCtr::BeforeCom});
    LeaveQuestion::GameIsOver();
}

void LRSResetCtr::BeforeCom() {
    // Goes over a copy, since letting a user leave may change userDic during the loop. It runs
    // before the reset, while the users' offline marks of the last game are still there.
    for (const auto& [userid, user] : Map(LRSDataCtr::Instance()->userDic))
        if (user->offline == 1)
            RoomSync::GetInstance()->UserLevel(userid);
    // Empties the list of steps among other things, so HasBegun is false from here on and BackHome
    // leaves without a question.
    Watcher::Dispatch(M::LRSRESETDATA, false);
    LRSController::GetInstance()->OnOpenView();
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, true);
    Watcher::Dispatch(M::LRSshowuireadybtn, true, -1, true);
    LRSCameraCtr::Instance()->ToPlayer();
    Watcher::Dispatch(M::LRSreadycount, LRSDataCtr::Instance()->SeatsTaken());
    if (auto avatar = OwnPlayer()) {
        PlayerSync::Instance()->AddSyncPosition(avatar);
        PlayerSync::Instance()->StartPush();
    }
    // Asks for the seats, as some people may sit there again.
    NetworkController::GetInstance()->RoomRestoreRequest();
}

void LRSResetCtr::ToNextGame() { LRSController::GetInstance()->OnCloseLrsResultView(); }

// -- Out of the room -----------------------------------------------------------------------------------------------

void LRSResetCtr::BackHome(bool isauto) {
    auto leave = [] { HomeController::GetInstance()->BackHome(); };
    // Nobody is asked when the way out is automatic or no step of a game has come yet.
    if (isauto || !LRSEventCtr::Instance()->HasBegun())
        return leave();
    LeaveQuestion::AskInGame(leave);
}

void LRSResetCtr::Left() {
    // A BeforeCom still pending would open a new page after the user has left.
    readygameTimer.Close();
    LeaveQuestion::Close(); // the user leaves by another way than this question
    LRSController::GetInstance()->OnCloseView();
    LRSController::GetInstance()->OnCloseLrsResultView();
    Watcher::Dispatch(M::LRSRESETDATA, true);
    LRSVoiceCtr::Instance()->ExitVoice();
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, true);
}
