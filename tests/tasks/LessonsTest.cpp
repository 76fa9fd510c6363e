// The lessons that newcomers choose from a list, which is closed while they are at one.
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/CanvasScaler.h"
#include "net/http/WebManager.h"
#include "tasks/guide/StartLearnGuider.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using LessonsTest = Api;

TEST_F(LessonsTest, OneInThisRoomTakesTheTasksPageAway) {
    auto id = EnumUIController::TaskFunController;
    // The controller has to be there before the message, which would otherwise open no page.
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // One row with default values is enough for the list to have an item to tap.
    CfgManager::Instance().dic_vantor_Guide_newer = {Create<CFG_Vantor_Guide_newer>()};
    SendMessage(GameCustomEvent::ON_OPEN_TASK); // where the list is opened
    auto list = engine::BuildTemplate("UI/StartLearnGuider/startLearnGuider", At("UGUI/UILayerPop"))
                    ->Get<StartLearnGuider>();
    list->OnOpen();
    Run(0.1);
    ASSERT_TRUE(Node::FindInWorld("ComplexTaskView"));
    Tap(list->ThisNode().GetBelow<StartLearnGuiderItem>()->ThisNode().FindDeep("Go"));
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("ComplexTaskView")) << "it lies over the way";
}

// Goes through four ways in which the server's answer to a chosen lesson can come: at once, after
// the list is gone, after a lost first answer, and as a refusal. Between them the record of done
// lessons is emptied, so that each part has to fill it anew.
TEST_F(LessonsTest, ALessonThatIsDoneIsMarkedAlsoAfterItsUserHasLeft) {
    At("UGUI/UILayerPop")->GetOrAdd<engine::CanvasScaler>();
    for (auto id : {EnumUIController::RoomGameRewardCtr, EnumUIController::CommonGetController})
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto lesson = Create<CFG_Vantor_Guide_newer>();
    lesson->guide_id = "playground";
    lesson->guide_type = "3";
    lesson->reward_jb = "50";
    CfgManager::Instance().dic_vantor_Guide_newer = {lesson};
    auto list = engine::BuildTemplate("UI/StartLearnGuider/startLearnGuider", At("UGUI/UILayerPop"))
                    ->Get<StartLearnGuider>();
    Run(0.1);
    list->OnOpen();
    Run(0.1);
    auto go = list->ThisNode().GetBelow<StartLearnGuiderItem>()->ThisNode().FindDeep("Go");
    Tap(go);
    AwaitAnswers();
    ASSERT_TRUE(MainAccountData::user_guide_newer->Contains(Text("playground")));
    list->OnOpen();
    Run(0.1);
    EXPECT_FALSE(go->Get<engine::Button>()->IsInteractable()) << "it leads there again";

    MainAccountData::user_guide_newer->clear();
    // Brings the list up to date with the emptied record, so that the lesson can be chosen again.
    list->NewbieGuide_TitleFun();
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    Run(0.1);
    // The answer is held back until the list has been destroyed. The lesson still has to be
    // marked, so the marking can't depend on the list.
    holds = true;
    Tap(list->ThisNode().GetBelow<StartLearnGuiderItem>()->ThisNode().FindDeep("Go"));
    Destroy(Ref<Node>(&list->ThisNode()));
    Run(0.1);
    holds = false;
    AwaitAnswers();
    EXPECT_TRUE(MainAccountData::user_guide_newer->Contains(Text("playground")));

    // The server's first yes is lost, so its next answer is a no.
    AllowErrors("Transferred a partial file");
    AllowErrors("Http request complete error");
    MainAccountData::user_guide_newer->clear();
    list = engine::BuildTemplate("UI/StartLearnGuider/startLearnGuider", At("UGUI/UILayerPop"))
               ->Get<StartLearnGuider>();
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    // Answers are matched with questions by their place. The ones asked so far get fillers, so
    // that the lost answer and the 409 meet the next two.
    answers.assign(questions.size(), "");
    answers.insert(answers.end(), {"-", R"({"code": "409"})"});
    list->OnOpen();
    Run(0.1);
    Tap(list->ThisNode().GetBelow<StartLearnGuiderItem>()->ThisNode().FindDeep("Go"));
    // The repeated question is answered by 409, which here has to count as done: the first one did
    // reach the server.
    Await([] { return MainAccountData::user_guide_newer->Contains(Text("playground")); });
    AwaitAnswers();

    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    MainAccountData::user_guide_newer->clear();
    list->NewbieGuide_TitleFun();
    bool isSaid = false;
    // Listens for what the user is told. Here a message has to appear, where the parts before
    // checked the record.
    Watcher::On(WebManager::Says, [&](float, const std::string&) { isSaid = true; });
    list->OnOpen();
    Run(0.4); // a quick tap would be the second of two
    Tap(list->ThisNode().GetBelow<StartLearnGuiderItem>()->ThisNode().FindDeep("Go"));
    AwaitAnswers();
    EXPECT_TRUE(isSaid) << "a refusal";
}
