/*
 * Ties the classes of these folders to the rest of the program in one function. It connects events
 * to the handlers that count what users do, registers the classes with the engine in groups, and
 * hands over two hooks, one for placed scene elements and one for the room service. It keeps no
 * state of its own, and its handlers are given without an object, so no controller or view has to
 * exist when it runs.
 */
#include "tasks/Classes.h"

#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/TaskFunController.h"
#include "tasks/TaskRow.h"
#include "tasks/beginner/BeginnerTaskController.h"
#include "tasks/beginner/BeginnerTaskProxy.h"
#include "tasks/beginner/BeginnerTaskView.h"
#include "tasks/carousel/CarouselChartView.h"
#include "tasks/carousel/CarouselChatDragEvent.h"
#include "tasks/carousel/UICarouselChartCtr.h"
#include "tasks/guide/NewbieGuideProxy.h"
#include "tasks/guide/NewbieGuideView.h"
#include "tasks/guide/StartLearnGuider.h"
#include "tasks/guide/UIGuideHand.h"
#include "tasks/guide/UINewbieGuide.h"
#include "tasks/guide/UIShowLogo.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftController.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"
#include "tasks/guide/steps/UINewbieGuide_Dialogue.h"
#include "tasks/guide/steps/UINewbieGuide_GuideLine.h"
#include "tasks/guide/steps/UINewbieGuide_Trigger.h"
#include "tasks/guide/steps/UINewbieGuide_Voice.h"
#include "tasks/hometasks/UserHomeTaskController.h"
#include "tasks/older/TaskController.h"
#include "tasks/older/TaskProxy.h"
#include "tasks/older/TaskView.h"
#include "tasks/older/UITask.h"
#include "tasks/older/UITaskList.h"
#include "tasks/older/UITaskList_ChengJiupPop.h"
#include "tasks/panel/TaskFunEenterView.h"
#include "tasks/panel/TaskFunView.h"
#include "tasks/reward/CommonGetController.h"
#include "tasks/reward/CommonGetView.h"
#include "tasks/reward/RewardSteps.h"
#include "tasks/reward/RoomGameRewardCtr.h"
#include "tasks/scenetasks/InSceneTaskManager.h"
#include "tasks/scenetasks/NewbieSceneTaskController.h"
#include "tasks/scenetasks/NewbieSceneTaskView.h"
#include "tasks/scenetasks/UIInSceneTaskController.h"

// The lists are spelt out by hand and nothing here finds classes by itself, so a new class that
// the engine must know has to be added to one of them.
void RegisterTasksClasses() {
    // Takes what Deeds::Tell sends, as kind and property. Features therefore need Deeds.h alone
    // and don't have to know the model.
    Watcher::On(Deeds::Done, {&TaskFunModel::Count});
    Watcher::On(MessageTypes::UpdateTaskComplete, {&TaskFunModel::OnProgress});
    // Turns an opened room into a deed. For a room with the id "812", Tell dispatches Done with
    // PlayScene and "812", which arrives at Count through the first handler above. Whoever
    // dispatches Opens must pass a room, since its id is read at once.
    Watcher::On(RoomDoors::Opens, {[](const Shared<RoomData>& room) {
                    Deeds::Tell(TaskFunID::PlayScene, room->room_id);
                }});
    // Several names in these lists have no header of their own above, such as UICarouselChartView
    // here; they come in with the header of a related class.
    engine::RegisterTypes<TaskFunModel, NewbieSceneTaskDataModel, CarouselChartView,
                          CarouselChatDragEvent, UICarouselChartCtr, UICarouselChartView>();
    engine::RegisterTypes<GuideHandController, GuideHandView, StartLearnGuider,
                          StartLearnGuiderController, StartLearnGuiderItem, StartLearnGuiderView,
                          UIGuideHand, UIGuideHand_Hand>();
    // NewbieGuideController::Init asks for NewbieGuideDataModel by its name as text, so a new name
    // has to be changed there too.
    engine::RegisterTypes<NewbieGuideController, NewbieGuideDataModel, NewbieGuideProxy,
                          NewbieGuideView, UINewbieGuide, UINewbieGuide_Dialogue2D,
                          UINewbieGuide_Dialogue3D, UINewbieGuide_GuideLine, UINewbieGuide_Trigger,
                          UINewbieGuide_TriggerNPC, UINewbieGuide_Voice, UIShowLogo>();
    engine::RegisterTypes<NPCGuideSendGiftController, NPCGuideSendGiftDataModel,
                          NPCGuideSendGiftProxy, NPCGuideSendGiftTrigger, NPCGuideSendGiftView,
                          UINPCGuideSendGift, UINPCGuideSendGift_Button>();
    // Given as a function without an object, so it can hear of placed elements before any trigger
    // is there to listen.
    SceneElement::WhenPlaced(&NPCGuideSendGiftTrigger::OnPlaced);
    engine::RegisterTypes<CommonGetController, CommonGetView, RewardItem, RewardView,
                          RoomGameRewardCtr, UIInSceneTaskController, UIInSceneTaskView>();
    engine::RegisterTypes<TaskFunController, TaskFunEenterView, TaskFunView, TaskRow,
                          TaskController, TaskDataModel, TaskProxy, TaskView, UITask,
                          UITaskList_ChengJiu, UITaskList_ChengJiuOne, UITaskList_ChengJiupPop,
                          UITaskList_RiChang, UITaskList_XinShou>();
    engine::RegisterTypes<BeginnerTaskController, BeginnerTaskDataModel, BeginnerTaskProxy,
                          BeginnerTaskView, RewardSteps, UIBeginnerTask, UIBeginnerTask_TaskGuide,
                          UIBeginnerTask_TaskGuideEnd, UIBeginnerTask_TaskList,
                          UIBeginnerTask_TaskReachTarget, UIBeginnerTask_TaskReceive>();
    engine::RegisterTypes<UserHomeTaskController, UserHomeTaskDataModel, UserHomeTaskProxy,
                          UserHomeTaskView, UIUserHomeTask_TaskList, UIUserHomeTask_TaskReceive,
                          NewbieSceneTaskController, NewbieSceneTaskProxy, NewbieSceneTaskView>();
    // A function and not the manager itself: registering doesn't call GetInstance, which runs when
    // the room service asks.
    RoomService::Register([]() -> Ref<RoomService> { return InSceneTaskManager::GetInstance(); });
}
