#include "tasks/Classes.h"

#include "tasks/TaskFunModel.h"
#include "tasks/carousel/CarouselChartView.h"
#include "tasks/carousel/CarouselChatDragEvent.h"
#include "tasks/carousel/UICarouselChartCtr.h"
#include "tasks/guide/StartLearnGuider.h"
#include "tasks/guide/UIGuideHand.h"
#include "tasks/reward/CommonGetController.h"
#include "tasks/reward/CommonGetView.h"
#include "tasks/reward/RoomGameRewardCtr.h"
#include "tasks/scenetasks/InSceneTaskManager.h"
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"
#include "tasks/scenetasks/UIInSceneTaskController.h"

void RegisterTasksClasses() {
    engine::RegisterTypes<TaskFunModel, NewbieSceneTaskDataModel, CarouselChartView,
                          CarouselChatDragEvent, UICarouselChartCtr, UICarouselChartView>();
    engine::RegisterTypes<GuideHandController, GuideHandView, StartLearnGuider,
                          StartLearnGuiderController, StartLearnGuiderItem, StartLearnGuiderView,
                          UIGuideHand, UIGuideHand_Hand>();
    engine::RegisterTypes<CommonGetController, CommonGetView, RewardItem, RewardView,
                          RoomGameRewardCtr, UIInSceneTaskController, UIInSceneTaskView>();
    RoomService::Register([]() -> Ref<RoomService> { return InSceneTaskManager::GetInstance(); });
}
