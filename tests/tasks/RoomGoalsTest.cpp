// The goals of a room.
#include "core/events/MessageTypes.h"
#include "net/http/WebManager.h"
#include "tasks/scenetasks/InSceneTaskData.h"
#include "tasks/scenetasks/NewbieSceneTaskController.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

namespace {
// Registers the model and the controller of the goals anew for each test, because the tests reach
// both through Emvc and its messages instead of making their own.
class RoomGoalsTest : public Api {
protected:
    RoomGoalsTest() {
        Emvc::Inst()->ModelMgr()->RegistAndInit(EnumGameModel::NewbieSceneTaskDataModel,
                                                "NewbieSceneTaskDataModel");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::NewbieSceneTaskController,
                                                     "NewbieSceneTaskController");
    }
};
} // namespace

// The first claim gets no answer and the second is refused, which can mean that the first one did
// count. So the list decides: it has goal 11 as claimed and the account with 70 coins. These are
// the old 50 and the reward of 20; adding the reward once more would make 90.
TEST_F(RoomGoalsTest, ARewardIsCountedOnceAlsoWhenItsAnswerIsLost) {
    AllowErrors("Transferred a partial file");
    AllowErrors("Http request complete error");
    answers = {"-", R"({"code": "7"})", R"({"code": "0", "user_info": {"jb": 70, "zs": 10},
                   "task_list": {"guide_status": 1, "task_list": [
                       {"task_target": 11, "guide_status": 2, "reward": {"reward_jb": 20}}]}})"};
    NewbieSceneTaskController::GetInstance()->TaskGuideReceive(11, {});
    Await([] { return MainAccountData::Instance()->userBase->jb == 70; });
    // A second count could still follow once 70 is reached, so the rest of the answers must be in
    // before the purse is read again.
    AwaitAnswers();
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 70);
}

// When the user makes progress, the list is asked for, too.
TEST_F(RoomGoalsTest, WhatWasTakenStaysSoWhenAnOlderListComesLate) {
    // The place in the text takes the goal's state: 1 for reached, 2 for claimed.
    const std::string list = R"({"code": "0", "task_list": {"guide_status": 0, "task_list": [
        {"task_target": 11, "guide_status": {0}}]}})";
    answers = {engine::Replace(list, "{0}", "1"), R"({"code": "0"})",
               engine::Replace(list, "{0}", "2")};
    // Only the first list is slow. The claim and the list after it overtake it, so the answer that
    // comes last is the oldest and still says 1.
    delay = std::chrono::seconds(1);
    SendMessage(GameCustomEvent::Update_NewbieSceneTask_VIEW);
    Await([&] { return questions.size() == 1; });
    delay = {};
    NewbieSceneTaskController::GetInstance()->TaskGuideReceive(11, {});
    AwaitAnswers();
    // The slow list, the claim and the list that follows a claim. With fewer, nothing would have
    // been overtaken.
    ASSERT_EQ(questions.size(), 3u);
    const auto model = Emvc::Inst()
                           ->ModelMgr()
                           ->GetModel(EnumGameModel::NewbieSceneTaskDataModel)
                           .As<NewbieSceneTaskDataModel>();
    EXPECT_EQ(model->mTaskData->task_list[0]->guide_status, NewbieSceneTaskData::Status::Claimed);
}

TEST_F(RoomGoalsTest, WhatWasTakenIsntOfferedAgainUntilTheNextListComes) {
    AllowErrors("Http request complete error");
    // The list after the claim is refused, so the model has to mark goal 11 by itself. Goal 12 is
    // there to show that its neighbour keeps its state.
    answers = {R"({"code": "0", "task_list": {"guide_status": 0, "task_list": [
                   {"task_target": 11, "guide_status": 1}, {"task_target": 12, "guide_status": 1}]}})",
               R"({"code": "0"})", R"({"code": "7"})"};
    SendMessage(GameCustomEvent::Update_NewbieSceneTask_VIEW);
    AwaitAnswers();
    NewbieSceneTaskController::GetInstance()->TaskGuideReceive(11, {});
    AwaitAnswers();
    const auto model = Emvc::Inst()
                           ->ModelMgr()
                           ->GetModel(EnumGameModel::NewbieSceneTaskDataModel)
                           .As<NewbieSceneTaskDataModel>();
    using Status = NewbieSceneTaskData::Status;
    EXPECT_EQ(model->mTaskData->task_list[0]->guide_status, Status::Claimed);
    EXPECT_EQ(model->mTaskData->task_list[1]->guide_status, Status::Reached);
}

TEST_F(RoomGoalsTest, NobodyIsAskedWhetherToAskForTheListAgain) {
    AllowErrors(PROTOCOLS::task_taskGuide);
    bool wasAsked = false;
    Watcher::On(WebManager::NoAnswer, [&] { wasAsked = true; });
    answers = {"-"};
    SendMessage(GameCustomEvent::Update_NewbieSceneTask_VIEW);
    // Thirty seconds in ten steps leave time for repeated attempts. Each of them is lost again,
    // and none may lead to the question.
    for (int i = 0; i < 10; ++i) {
        Run(3);
        AwaitAnswers();
    }
    EXPECT_FALSE(wasAsked);
}

// The errand is told anew after each lost link.
TEST_F(RoomGoalsTest, ErrandsStayAwayWhilePhotosAreTaken) {
    using brask::events::GameCustomEvent;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIInSceneTaskController,
                                                 "UIInSceneTaskController");
    const List<Shared<InSceneTaskData>> errands{Create<InSceneTaskData>()};
    SendMessage(GameCustomEvent::OPEN_INSCENETASK_VIEW, errands);
    auto list = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIInSceneTaskView);
    ASSERT_TRUE(list->IsShow());
    // The list is put aside here without the message that ends the errand. While it is aside, the
    // same errand told again must not bring it back.
    list->Hide();
    SendMessage(GameCustomEvent::OPEN_INSCENETASK_VIEW, errands);
    EXPECT_FALSE(list->IsShow());
    // This message ends that state, so the next errand shows again.
    SendMessage(GameCustomEvent::HIDE_INSCENETASK_VIEW);
    SendMessage(GameCustomEvent::OPEN_INSCENETASK_VIEW, errands);
    EXPECT_TRUE(list->IsShow());
}
