#include "tasks/Classes.h"

#include "tasks/TaskFunModel.h"
#include "tasks/carousel/CarouselChartView.h"
#include "tasks/carousel/CarouselChatDragEvent.h"
#include "tasks/carousel/UICarouselChartCtr.h"
#include "tasks/reward/CommonGetController.h"
#include "tasks/reward/CommonGetView.h"
#include "tasks/reward/RoomGameRewardCtr.h"
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"

void RegisterTasksClasses() {
    engine::RegisterTypes<TaskFunModel, NewbieSceneTaskDataModel, CarouselChartView,
                          CarouselChatDragEvent, UICarouselChartCtr, UICarouselChartView>();
    engine::RegisterTypes<CommonGetController, CommonGetView, RewardItem, RewardView,
                          RoomGameRewardCtr>();
}
