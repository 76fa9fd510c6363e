/*
 * Makes the game known to the program: the engine gets its page and command types, and RoomKind
 * gets a table for this scene with the ways to enter it and to make its WISGame, its robot panel
 * and the question put to a user whose game still runs.
 */
#include "games/Classes.h"

#include "games/table/AtTable.h"
#include "games/whoisspy/UIVoiceCtr.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISCommads.h"
#include "games/whoisspy/WISGame.h"
#include "room/GameProcedure.h"
#include "room/SharedKeys.h"

void GameClasses::WhoIsSpy() {
    engine::RegisterTypes<UIVoiceCtr, UIWISController, UIWISModel, UIWISProxy,
                          UPrepareResponseCommand, UPreparePushCommand, UGameStartPushCommand,
                          UVoteStartPushCommand, UVoteResponseCommand, UVotePushCommand,
                          UVoteResultPushCommand, UTalkPushCommand, UEventPushCommand,
                          UGameFinishPushCommand>();
    RoomKind::Add(MSceneType::WHOISSPY,
                  AtTable({.comeIn = &GameProcedure::ComeIn,
                           .game = &GameBase::Make<::WhoIsSpy::WISGame>,
                           .robots = "WISRobotPanel",
                           .offer = "您之前参与的谁是卧底游戏正在进行中,是否继续游戏?"}));
    // The callback is empty because the text is used elsewhere: WISGame::SyncPush takes the same
    // key out of a pushed user state and hands it to WISVoiceCtr.
    SharedKeys::HearText("GameTalkVoice", [](auto&, auto&) {}); // which GameProcedure reads
}
