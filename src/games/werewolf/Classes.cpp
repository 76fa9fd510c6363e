/*
 * Makes the werewolf game known to the engine and to the rooms, all in one function. The
 * controller and the server's commands come first, then the room type with its ways in, then sync,
 * staging and voice, and last the views. Entering a game is only handed over here as callbacks,
 * which run later with a room.
 */
#include "games/Classes.h"

#include "games/table/AtTable.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/RobotUiTest.h"
#include "games/werewolf/WolfCommads.h"
#include "games/werewolf/staging/AnimationEventSpread.h"
#include "games/werewolf/staging/EyeLids.h"
#include "games/werewolf/staging/LRSGhostCtr.h"
#include "games/werewolf/staging/LRSSpineAni.h"
#include "games/werewolf/staging/LRSVoiceButtons.h"
#include "games/werewolf/staging/Splash.h"
#include "games/werewolf/views/FangZhuPlane.h"
#include "games/werewolf/views/LRSEventitem.h"
#include "games/werewolf/views/LRSIntroTipPlane.h"
#include "games/werewolf/views/LRSKilluserinfo.h"
#include "games/werewolf/views/LRSMatchView.h"
#include "games/werewolf/views/LRSMyCard.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSResultUserItem.h"
#include "games/werewolf/views/LRSResultView.h"
#include "games/werewolf/views/LRSResultplane.h"
#include "games/werewolf/views/LRSResulttipplane.h"
#include "games/werewolf/views/LRSStartDaojishiplane.h"
#include "games/werewolf/views/LRSTimeTipplane.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSUserItem.h"
#include "games/werewolf/views/LRSView.h"
#include "games/werewolf/views/LRSVotePanel.h"
#include "games/werewolf/views/LRSlevelplane.h"
#include "games/werewolf/views/LRSuserinfoplane.h"
#include "games/werewolf/views/LRSuserplane.h"

void GameClasses::Werewolf() {
    engine::RegisterTypes<LRSController, RobotUiTest>();
    engine::RegisterTypes<WolfPrepareResponseCommad, WolfPreparePushCommad, WolfGameStartPushCommad,
                          WolfStartVotePushCommad, WolfVoteResponseCommad, WolfVotePushCommad,
                          WolfVoteResultPushCommad, WolfUserOperationPushCommad,
                          WolfUserOperationResponseCommad, WolfUserOperationResultPushCommad,
                          WolfTalkPushCommad, WolfEventPushCommad, WolfGameFinishPushCommad>();
    // The controller is looked up when somebody comes in, not now, so it needn't exist yet while
    // the types are being registered.
    auto play = [](const Shared<RoomData>& room) { LRSController::GetInstance()->ComeIn(room); };
    // One room type only, unlike the range that web games take. AtTable() turns these settings
    // into what RoomKind keeps. The offer asks users whether they want to go on with a werewolf
    // game they took part in and that is still running.
    RoomKind::Add(MSceneType::LRS12,
                  AtTable({.enter = &LRSSync::Enter,
                           .comeIn = play,
                           .lacks = RoomButtons::Moves,
                           .hasCards = false,
                           .offer = "您之前参与的狼人杀游戏正在进行中,是否继续游戏?"}));
    LRSSync::Register();
    engine::RegisterTypes<AnimationEventSpread, EyeLids, LRSSpineAni, LRSVoiceButtons, Splash>();
    LRSGhostCtr::Register();
    // Only sets the handler for the others' volumes. The voices themselves are joined later, by
    // JoinVoice(); without this line the user's own volume would still be shown and sent, but
    // nobody else's would arrive.
    LRSVoiceCtr::Register();
    // The views are split over several calls, which together make one list: a new view needs its
    // include above and its name in one of them.
    engine::RegisterTypes<LRSMatchView, LRSMyCard, LRSOperaplane, LRSTopView, LRSUserItem, LRSView,
                          LRSVotePanel, LRSlevelplane, LRSuserplane>();
    engine::RegisterTypes<LRSTipShowplane, LRSKilluserinfo, LRSResulttipplane, FangZhuPlane,
                          FangZhuItem, FangZhuUserItem, LRSTimeTipplane, LRSStartDaojishiplane,
                          LRSIntroTipPlane, LRSuserinfoplane>();
    // No include above bears the name of one of these items; look for them by way of
    // LRSEventitem.h.
    engine::RegisterTypes<LRSEventintroduceitem, LRSEventdayitem, LRSEventdesitem,
                          LRSEventvoteresultitem, LRSEventmytalkitem, LRSEventothertalkitem>();
    engine::RegisterTypes<LRSResultView, LRSResultplane, LRSResultUserItem>();
}
