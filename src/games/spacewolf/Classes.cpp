/*
 * Sets up two kinds of room, TAIKONGSHA and EYS, before either is entered. Types go to the engine
 * in groups, while RoomKind learns for each kind which controller takes the room and what it
 * offers or lacks. Some classes enter themselves through a Register of their own, and TimeLine is
 * given a function for finding players. No room is opened here: the controllers are fetched only
 * when a room comes in.
 */
#include "games/Classes.h"

#include "games/spacewolf/EYSController.h"
#include "games/spacewolf/SKCommads.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKGhostCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/bots/SKRobotUiTest.h"
#include "games/spacewolf/bots/SpaceWolfRobotMain.h"
#include "games/spacewolf/chairs/SpaceRoomChair.h"
#include "games/spacewolf/chairs/SpaceRoomInput.h"
#include "games/spacewolf/chairs/SpaceRoomMain.h"
#include "games/spacewolf/meeting/SKInputInfoPlane.h"
#include "games/spacewolf/meeting/SKInputPlane.h"
#include "games/spacewolf/meeting/SKInputTalkCtr.h"
#include "games/spacewolf/meeting/SKInuptFly.h"
#include "games/spacewolf/meeting/SKVoteBtn.h"
#include "games/spacewolf/meeting/SKVoteResultPlane.h"
#include "games/spacewolf/meeting/SKWaitPlane.h"
#include "games/spacewolf/panels/SKAlarmplane.h"
#include "games/spacewolf/panels/SKModelInfo.h"
#include "games/spacewolf/panels/SKOperaBtn.h"
#include "games/spacewolf/panels/SKOperaPlane.h"
#include "games/spacewolf/panels/SKReadyItem.h"
#include "games/spacewolf/panels/SKResultUserItem.h"
#include "games/spacewolf/panels/SKResultView.h"
#include "games/spacewolf/panels/SKResultplane.h"
#include "games/spacewolf/panels/SKTipUserItem.h"
#include "games/spacewolf/panels/SKTipsPlane.h"
#include "games/spacewolf/panels/SKUserItem.h"
#include "games/spacewolf/panels/SKView.h"
#include "games/spacewolf/panels/SKreadyplane.h"
#include "games/spacewolf/panels/SKroleuserinfotip.h"
#include "games/spacewolf/panels/SKuserplane.h"
#include "games/spacewolf/tasks/SKDialogCtr.h"
#include "games/spacewolf/tasks/SKTaskPlane.h"
#include "games/spacewolf/tasks/SKTaskTeacherPlane.h"
#include "games/spacewolf/tasks/SPKNodes.h"
#include "games/spacewolf/tasks/SpaceKillTimeLineSession.h"
#include "games/spacewolf/tasks/TaskDeliverModel.h"
#include "games/table/AtTable.h"
#include "npc/timeline/TimeLine.h"

void GameClasses::Spacewolf() {
    engine::RegisterTypes<SKController, EYSController>();
    // Nothing collects these by itself: a command for a further response or push has to be added
    // to the list by hand.
    engine::RegisterTypes<SKPrepareResponseCommad, SKPreparePushCommad, SKGameStartPushCommad,
                          SKKillResponseCommad, SKAlarmResponseCommad, SKVoteStartPushCommad,
                          SKVoteResponseCommad, SKTalkPushCommad, SKEventPushCommad,
                          SKTaskCompleteResponseCommad, SKTaskFlushPushCommad,
                          SKTaskFlushResponseCommad, SKTaskCommitResponseCommad,
                          SKTaskCompleteNumPushCommad, SKStagePushCommad, SKStageFinishPushCommad,
                          SKRobotCreatePushCommad, SKGameFinishPushCommad>();
    // GetInstance stands inside the lambda, so the controller is looked up at each entry and not
    // during registration. Nothing is captured, so the lambda can outlive this method.
    auto play = [](const Shared<RoomData>& room) { SKController::GetInstance()->ComeIn(room); };
    // AtTable turns these settings into the description that RoomKind takes; EYS below hands over
    // its own directly. The text for robots is spelled like a class registered further down, and
    // the compiler won't notice if a renaming parts the two.
    RoomKind::Add(MSceneType::TAIKONGSHA,
                  AtTable({.comeIn = play,
                           .robots = "SKRobotUiTest",
                           .lacks = RoomButtons::Moves,
                           .hasCards = false,
                           .offer = "您之前参与的太空杀游戏正在进行中,是否继续游戏?"}));
    auto look = [](const Shared<RoomData>& room) { EYSController::GetInstance()->ComeIn(room); };
    // Only the entry and the lacking buttons are given; the other fields, such as robots and
    // offer, keep their defaults.
    RoomKind::Add(MSceneType::EYS,
                  {.comeIn = look, .lacks = RoomButtons::Settings}); // they are with the chat
    // There is one findPlayer for TimeLine as a whole, so an assignment elsewhere would replace
    // this one.
    TimeLine::findPlayer = &SKDialogCtr::GetPlayerModelByObj;
    // These two, like SKInputTalkCtr below, have a Register of their own, so they are missing from
    // the type lists on purpose and shouldn't be looked for there.
    SKSync::Register();
    SKGhostCtr::Register();
    engine::RegisterTypes<SKTaskPlane, TaskDeliverModel>();
    engine::RegisterTypes<SKTaskTeacherPlane, SpaceKillTimeLineSession>();
    // Each node goes with its Data type, three pairs in all; a new node needs both entries.
    engine::RegisterTypes<SPK_TaskTriggerNode, SPK_TaskTriggerNodeData, SPK_RandomTaskActionNode,
                          SPK_RandomTaskActionNodeData, SPK_SubmitTaskActionNode,
                          SPK_SubmitTaskActionNodeData>();
    SKInputTalkCtr::Register();
    engine::RegisterTypes<SKInputPlane, SKInuptFly, SKInputInfoItem, SKInputInfoPlane, SKInfoItem1,
                          SKInfoItem2, SKVoteBtn, SKVoteResultPlane, SKWaitPlane>();
    engine::RegisterTypes<SKTipsPlane, SKAlarmplane, SKuserplane, SKUserItem, SKreadyplane,
                          SKReadyItem, SKResultView, SKResultplane, SKResultUserItem>();
    engine::RegisterTypes<SKRobotUiTest, SpaceWolfRobotMain, SpaceWolfSocketService>();
    engine::RegisterTypes<SpaceRoomMain, SpaceRoomChair, SpaceRoomInput>();
    engine::RegisterTypes<SKView, SKOperaPlane, SKOperaBtn, SKroleuserinfotip, SKTipUserItem,
                          SKModelInfo, SKModelPicture>();
}
