// The panel of what avatars can do.
#include "config/tables/CfgManager.h"
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "player/actions/AniItems.h"
#include "player/actions/AniUi.h"
#include "scene/RefreshSceneController.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/RoomButtons.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// Fills the table of kinds with three rows and registers the panel's controller; the tests then
// open and close the panel by events on the bus, as the game does. Server replies are queued in
// answers, in the order in which they are used up, and questions holds what was asked.
class ActionsTest : public Api {
protected:
    ActionsTest() {
        int number = 0;
        for (const char* status : {"2", "1", "2"}) { // the second is hidden
            auto type = Create<CFG_Vantor_Action_Type>();
            type->id = type->action_type_id = ToText(++number);
            type->action_type_name = "Kind " + ToText(number);
            type->action_type_status = status;
            CfgManager::Instance().dicActionType[type->id] = type;
        }
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                     "AniController");
    }
    // The short run gives the panel time to appear before a test looks for its parts.
    void Open() {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::def);
        Run(0.1);
    }
    void Close() {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_PREANI_VIEW);
        Run(0.1);
    }
    // The label of each item, each with a space after it: two tabs read "Kind 1 Kind 3 ", and no
    // items give an empty text.
    template <class T>
    static std::string Names() {
        std::string names;
        for (const auto& item : Node::FindBehaviours<T>())
            names += item->ThisNode().template GetBelow<engine::Label>()->Text() + " ";
        return names;
    }
};

} // namespace

TEST_F(ActionsTest, OpensWhereItWasLeftAndAsksOnce) {
    const std::string later = R"({"code": "9", "message": "Later"})";
    // Three refusals, for the opening, the tap on the tab and the tap on "Failed"; then the
    // actions of Kind 1 and those of Kind 3.
    answers = {later, later, later,
               R"({"code": "0", "action_list": [{"action_id": "1", "action_name": "Wave"},
                                                {"action_id": "2", "action_name": "Bow"}]})",
               R"({"code": "0", "action_list": [{"action_id": "3", "action_name": "Twist"}]})"};
    AllowErrors("Later");
    Open();
    AwaitAnswers();
    EXPECT_EQ(Names<AniItemTop>(), "Kind 1 Kind 3 ");
    EXPECT_EQ(Names<AniItemContent>(), "") << "refused";
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");
    // A tap on the chosen tab still asks again, as its actions haven't arrived.
    Tap(&Node::FindBehaviours<AniItemTop>()[0]->ThisNode()); // which is chosen already
    AwaitAnswers();
    EXPECT_EQ(questions.size(), 2u);
    Tap(Node::FindBehaviour<AniUi>()->ThisNode().FindDeep("Failed"));
    AwaitAnswers();
    EXPECT_EQ(questions.size(), 3u);
    Close();

    Open(); // asks again
    Await([&] { return Names<AniItemContent>() == "Wave Bow "; });
    // The second tab is Kind 3, since the hidden kind has none.
    Tap(&Node::FindBehaviours<AniItemTop>()[1]->ThisNode());
    Await([&] { return Names<AniItemContent>() == "Twist "; });
    Close();

    // Back at Kind 3, with its actions there at once and no sixth question: what was answered is
    // kept while the panel is closed.
    Open();
    EXPECT_EQ(Names<AniItemContent>(), "Twist ");
    EXPECT_EQ(questions.size(), 5u);
}

TEST_F(ActionsTest, OfManyKindsTheChosenOneIsInSight) {
    const int last = 8;
    for (int number = 4; number <= last; ++number) {
        // A copy, so that row 3 stays as it is. It takes over the status that lets a kind be seen,
        // which makes seven tabs: 1 and 3 to 8.
        auto type = engine::Clone(CfgManager::Instance().dicActionType["3"]);
        type->id = type->action_type_id = ToText(number);
        CfgManager::Instance().dicActionType[type->id] = type;
    }
    // Makes the last tab the chosen one, the furthest from where the row begins.
    AniController::GetInstance()->lastAniType = AniType(last);
    auto tap = [] {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::def);
    };
    // Opens the panel from within a frame, as a tap on a button would, whereas Open does it
    // between frames.
    engine::CallLater(Create<Node>("button"), 0, Callback<>(tap));
    Run(0.1);
    const Node& tab = Node::FindBehaviours<AniItemTop>().back()->ThisNode();
    const Node& row = *tab.GetAbove<engine::ScrollView>()->viewport;
    // Measured within the row's viewport: the tab's right edge may not stick out beyond it.
    EXPECT_LE(tab.Rectangle().AreaIn(row).Right(), row.Rectangle().Area().Right());
}

TEST_F(ActionsTest, OpensAtTheActionsThatWereInSight) {
    Json actions = Json::Array();
    // More than fit in sight at once. The ids are numbers here and text in the test above; both
    // are understood.
    for (int id = 1; id <= 60; ++id)
        actions.Append(Json::Object({{"action_id", id}, {"action_name", ToText(id)}}));
    answers = {Json::Object({{"code", "0"}, {"action_list", actions}}).Write()};
    // Looked up anew each time, since the panel goes away when it closes.
    auto list = [] {
        return Node::FindBehaviour<AniUi>()->ThisNode().FindDeep("List")->Get<engine::ListView>();
    };
    Open();
    Await([&] { return list()->Count() > 0; });
    list()->MoveTo(9);
    Run(0.1);
    // A tap beside the panel closes it, and that is when the place in the list has to be
    // remembered.
    Tap(Node::FindBehaviour<AniUi>()->ThisNode().Find("Behind"));
    Run(0.1);
    Open();
    EXPECT_TRUE(list()->IsInSight(9));
    // Entry 9 was moved to the start of the view, so the one before it has to be out of sight,
    // too.
    EXPECT_FALSE(list()->IsInSight(8));
}

TEST_F(ActionsTest, WhoseButtonGoesClosesIt) {
    RoomButtons away;
    Open();
    EXPECT_TRUE(Node::FindBehaviour<AniUi>());
    // Holding back the button that opens the panel closes the panel with it.
    away.Hold(RoomButtons::Moves); // they have sat down, say
    Run(0.1);
    EXPECT_FALSE(Node::FindBehaviour<AniUi>());
    // Opened from a game this time, so it stays, although Moves is held again.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::lrs);
    away.Hold(RoomButtons::Moves | RoomButtons::Bag);
    Run(0.1);
    EXPECT_TRUE(Node::FindBehaviour<AniUi>()) << "games have a button of their own";
}

TEST_F(ActionsTest, EachKindIsAskedForOnceHoweverOftenOneChanges) {
    auto actions = AniController::GetInstance();
    answers = {R"({"code": "0", "action_list": []})", R"({"code": "0", "action_list": []})"};
    // Each kind is wanted twice before an answer is there. Nothing is returned meanwhile, and the
    // second wish sends no second question.
    for (auto type : {AniType::daily, AniType::dance, AniType::daily, AniType::dance})
        EXPECT_FALSE(actions->GetSysData(type));
    // An empty list counts as an answer, or this would wait in vain.
    Await(
        [&] { return actions->GetSysData(AniType::daily) && actions->GetSysData(AniType::dance); });
    EXPECT_EQ(questions.size(), 2u);
}

TEST_F(ActionsTest, WhatWasDoneInAGameIsNoGameAfterwards) {
    std::string told;
    Watcher::On(AniController::LRSpalytalkani,
                Callback<std::string>([&](const std::string& clip) { told += clip + " "; }));
    auto play = [&](const char* clip) {
        AniController::GetInstance()->PlayAni(clip);
        Await([] { return !IsBusy(); });
    };
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::lrs);
    play("wave");
    // A change of scene ends the game without the panel being closed, so "bow" is no longer told
    // as a move in it.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    play("bow");
    EXPECT_EQ(told, "wave ");
}

// The first one comes last.
TEST_F(ActionsTest, TheLastOneThatWasChosenIsDone) {
    // Holds back the reply for slow_dance, so that bow, asked later, is answered first. The name
    // is searched for in the path, so slow_dance_2 is slow as well.
    TestServer files([](const TestServer::Question& question) {
        if (question.path.contains("slow_dance"))
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    MainAccountData::Instance()->cdn_url = files.Address("");
    AllowErrors(""); // the clip is nowhere
    std::string told;
    Watcher::On(AniController::LRSpalytalkani,
                Callback<std::string>([&](const std::string& clip) { told += clip + " "; }));
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::lrs);
    for (const char* clip : {"slow_dance", "bow"})
        AniController::GetInstance()->PlayAni(clip);
    Await([] { return !IsBusy(); });
    // A clip is told even if its file can't be had, but slow_dance was overtaken by then and its
    // late reply counts for nothing.
    EXPECT_EQ(told, "bow ");

    AniController::GetInstance()->PlayAni("slow_dance_2");
    // Comes while the clip is still loading, so its reply finds the turn closed and adds nothing.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_PREANI_VIEW); // the turn is over
    Await([] { return !IsBusy(); });
    EXPECT_EQ(told, "bow ");
}
