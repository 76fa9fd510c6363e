// The guide that leads new users from page to page.
#include "chat/panel/CommonChatMono.h"
#include "config/tables/BuiltInTables.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/files/Content.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/beginner/BeginnerTaskController.h"
#include "tasks/guide/UIGuideHand.h"
#include "tasks/guide/UINewbieGuide.h"
#include "tests/components/Downloaded.h"
#include "tests/net/Api.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/RoomButtons.h"
#include "ui/stack/UILoading.h"

using brask::uikit::Emvc;

namespace {

// Puts a small guide in place of the real table: steps 1 and 2 point at the button Take on the
// page Shelf, step 3 at Pay on Till. Step 2 names no next one, so the way to step 3 leads through
// the server's answer. A test begins the guide with Begin, offers a page, lets some frames run and
// asks Step what is shown.
class NewbieGuideTest : public Api {
protected:
    NewbieGuideTest() {
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::NewbieGuideProxy,
                                                "NewbieGuideProxy");
        auto id = EnumUIController::NewbieGuideController;
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        guides = NewbieGuideController::GetInstance();
        guides->mIsGuide = guides->mIsNewbieGuide = true;
        // The table belongs to a singleton that outlives the test, so the real one is kept here
        // and put back by the destructor.
        before_ = std::exchange(CfgManager::Instance().dic_vantor_guide, {});
        Add("1", "0", "2", "Shelf", "Take");
        Add("2", "1", "0", "Shelf", "Take");
        Add("3", "2", "0", "Till", "Pay");
    }
    ~NewbieGuideTest() override { CfgManager::Instance().dic_vantor_guide = before_; }

    // Stores the row under its id, so a test that adds "1" again replaces that step. The result is
    // the row in the table itself: fields set on it afterwards count, as long as that happens
    // before the step begins.
    static Shared<CFG_Vantor_guide> Add(const std::string& id, const char* before, const char* next,
                                        const char* place, const char* finger) {
        auto row = Create<CFG_Vantor_guide>();
        row->guide_id = id;
        row->guide_stage = row->guide_type = "1";
        row->guide_id_pre = before;
        row->guide_id_next = next;
        row->guide_trigge_pos = place;
        row->guide_finger_pos = finger;
        row->guide_dialog_id = row->guide_trigge_id = row->guide_voice = "0";
        row->guide_transparent = 1;
        CfgManager::Instance().dic_vantor_guide[id] = row;
        return row;
    }
    // A page with a button on it.
    static Ref<Node> Page(const char* name, const char* button) {
        // The suffix is part of the node's name but not of the place in the table: "Shelf" there
        // has to match "Shelf(Clone)" here.
        auto page = Create<Node>(std::string(name) + "(Clone)", At("UGUI/UGUIRoot"));
        page->AddRectangle().Stretch();
        engine::BuildTemplate("components/button", page)->SetName(button);
        return page;
    }
    // Sends the record as it comes at sign-in. Whether the user is new has to be set first,
    // because the message is judged by it as it arrives.
    static void Begin(const std::string& step, bool isNew = true) {
        MainAccountData::Instance()->is_new = isNew;
        SendMessage(GameCustomEvent::NewbieGuide_InitNewbieGuide,
                    Json::Parse(Record(step)).value());
    }
    // The record as the server writes it, with 2 as the last stage. Stage "2" therefore says that
    // the guide is over, "1" that it goes on.
    static std::string Record(const std::string& step, const char* stage = "1") {
        return Format(R"({"guide_id": "{0}", "guide_stage": "{1}", "guide_stage_max": "2"})", step,
                      stage);
    }
    // The id of the step on the screen, or an empty text if there is no guide view or it shows
    // nothing. The model may already be at a step that isn't shown.
    static std::string Step() {
        auto guide = Node::FindBehaviour<UINewbieGuide>();
        return guide && guide->Shown() ? std::string(guide->Shown()->mguide->guide_id) : "";
    }

    // Waits for the log, because a refusal has no other sign that all these tests could share.
    void AwaitRefusal() {
        Await([&] {
            return std::ranges::any_of(log,
                                       [](auto& line) { return line.contains("error code:500"); });
        });
    }

    Ref<NewbieGuideController> guides;

private:
    // Takes its type from the table, so that it follows a change there.
    std::remove_cvref_t<decltype(CfgManager::Instance().dic_vantor_guide)> before_;
};

} // namespace

// Others write the pages: who renames a button there is told by this test.
TEST_F(NewbieGuideTest, EveryStepPointsAtSomething) {
    // Leads from a file's bare name to the path that BuildTemplate takes:
    // "templates/UI/Shop/Till.yaml" would give "Till" and "UI/Shop/Till".
    std::map<std::string, std::string> templates;
    for (const std::string& path : engine::Content::Names("templates/UI/")) {
        std::string name = path.substr(path.rfind('/') + 1);
        templates[name.substr(0, name.find('.'))] =
            path.substr(path.find("UI/"), path.rfind('.') - path.find("UI/"));
    }
    // The table calls some places by names that aren't those of template files, so these are led
    // to the templates that hold their buttons.
    templates["GiftButton"] = templates["UINPCGuideSendGift"];
    templates["Car"] = templates["OnWheels"];
    templates["fountain-square"] = templates["UIRefreshScene"]; // rooms offer their buttons
    // "0" stands for no next step, so it has to pass the check below without a row of its own.
    std::set<std::string> ids{"0"};
    const Json tables = BuiltInTables().value();
    for (const Json& row : tables["vantor_guide"].Items())
        ids.insert(row["guide_id"].AsText());
    for (const Json& row : tables["vantor_guide"].Items()) {
        const std::string place = row["guide_trigge_pos"].AsText(),
                          finger = row["guide_finger_pos"].AsText();
        EXPECT_TRUE(ids.contains(row["guide_id_next"].AsText())) << row.Write();
        // Such a step points at no button, so there is nothing to look for on its page.
        if (finger == "0" || finger.empty())
            continue;
        ASSERT_TRUE(templates.contains(place)) << "there is no page " << place;
        auto page = engine::BuildTemplate(templates[place], At("UGUI/UGUIRoot"));
        EXPECT_TRUE(page->FindDeep(finger)) << place << " has no " << finger;
        // Removed at once, so that the next page is searched alone.
        DestroyNow(page);
    }
}

TEST_F(NewbieGuideTest, LeadsFromPageToPage) {
    Behind()->Rectangle().SetAnchoredPosition({0, 600});
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    EXPECT_FALSE(guides->NewGuideIsUse(GuideType::NewbieGuide)) << "no page has opened yet";
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    EXPECT_EQ(Step(), "1");
    EXPECT_FALSE(CanTap(Behind())) << "it lies in the dark";
    Tap("Take");
    Run(0.3);
    EXPECT_EQ(Step(), "2") << "the next step is on the same page";
    // Has to be ready before the tap: finishing step 2 asks the server, whose record names step 3.
    // Moving from step 1 to step 2 asked nothing, which is why one question is awaited below.
    answers = {R"({"code": "0", "user_guide": )" + Record("3") + "}"};
    Tap("Take");
    Await([&] { return questions.size() == 1; });
    // The answer is taken in some frames after the question. Step 3 can't show yet, as its page
    // isn't there, so the model is asked where it waits.
    Await([&] { return !Step().empty() || guides->mDataModel->IsAt("Till"); });
    auto till = Page("Till", "Pay");
    NewbieGuideConfig::Offer(till);
    Run(0.3);
    EXPECT_EQ(Step(), "3");
}

TEST_F(NewbieGuideTest, AQuickTapDoesForWhatIsNoButton) {
    // Replaces step 1 by one that points at a plain picture. It has no button whose click could
    // end the step, so the tap itself has to do it.
    Add("1", "0", "2", "Shelf", "Amount");
    auto shelf = Page("Shelf", "Take");
    auto amount = Create<Node>("Amount", shelf);
    amount->AddRectangle().SetSize({200, 200});
    amount->Add<engine::Picture>();
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    Tap("Amount");
    Run(0.1);
    EXPECT_EQ(Step(), "2");
}

// Some buttons answer only while their step lasts.
TEST_F(NewbieGuideTest, AButtonActsWithinItsStep) {
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    std::string during;
    // Notes where the model stands while the click is being handled. It has to be step 1 still;
    // the move to step 2 may come just after the button's own listeners have run.
    shelf->FindDeep("Take")->Get<engine::Button>()->clicked.Add(
        {shelf,
         [&] { during = guides->mDataModel->Entry(GuideType::NewbieGuide)->mCFGGuide->guide_id; }});
    Tap("Take");
    EXPECT_EQ(during, "1");
    Run(0.3);
    EXPECT_EQ(Step(), "2");
}

TEST_F(NewbieGuideTest, WaitsForTheLoadingViewToGo) {
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    *UILoading::isshowloadui = true;
    // The page is offered while the loading view is up. The guide takes the offer but shows
    // nothing, and goes on by itself when the view has gone, without a second offer.
    NewbieGuideConfig::Offer(shelf);
    Run(0.5);
    EXPECT_EQ(Step(), "");
    EXPECT_TRUE(guides->NewGuideIsUse(GuideType::NewbieGuide)) << "other pages keep quiet already";
    *UILoading::isshowloadui = false;
    Run(0.5);
    EXPECT_EQ(Step(), "1");
}

// The page may belong to another tab.
TEST_F(NewbieGuideTest, AHandWaitsForItsPage) {
    Behind()->Rectangle().SetAnchoredPosition({0, 600});
    // Not a new user, so the newbie guide stays out of the way and just the triggered one is
    // tested.
    Begin("1", false);
    auto row = Add("9", "0", "0", "Tile", "Tile");
    // The range is what assigns a row to a kind of guide, and it has to be set before
    // InitTriggerGuide gets the row.
    row->guide_range = EnumName(GuideType::WorldGuide);
    guides->InitTriggerGuide(row);
    auto step = Create<NewbieGuideConfig>();
    step->mGuideType = GuideType::WorldGuide;
    step->mguide_trigge_pos = "Tile";
    // The view is the button itself and its parent the page, so hiding the parent leaves the view
    // active on its own but not visible.
    step->mView = Page("Shelf", "Tile")->Find("Tile");
    step->mView->Parent()->SetActive(false);
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, step);
    Run(1.5);
    EXPECT_TRUE(CanTap(Behind())) << "it lies in the dark";
    step->mView->Parent()->SetActive(true);
    Run(0.5);
    EXPECT_EQ(Step(), "9");
}

// Otherwise nobody could skip them.
TEST_F(NewbieGuideTest, WhatOtherGuidesShowGoesWithAnyTap) {
    Begin("1", false);
    auto row = Add("9", "0", "0", "Shelf", "Take");
    // Another kind than the newbie guide. A single tap ends it, although its row names no next
    // step and no answer from a server is set.
    row->guide_range = EnumName(GuideType::MoveHandGuide);
    guides->InitTriggerGuide(row);
    auto step = Create<NewbieGuideConfig>();
    step->mGuideType = GuideType::MoveHandGuide;
    step->mguide_trigge_pos = "Shelf";
    step->mView = Page("Shelf", "Take");
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, step);
    Run(1.5);
    EXPECT_EQ(Step(), "9");
    Tap("Take");
    Run(0.1);
    EXPECT_EQ(Step(), "");
}

TEST_F(NewbieGuideTest, WhatATaskBringsShowsWhenTheGuideComesToIt) {
    auto id = EnumUIController::BeginnerTaskController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // Tells the model that the guide has come to the point where a reward may be shown.
    auto come = [] { BeginnerTaskController::GetInstance()->mDataModel->SetTaskGuideReceiveUse(); };
    // The panel may be missing or just inactive; both count as not shown.
    auto isShown = [] {
        auto panel = Node::FindInWorld("ReachTarget");
        return panel && panel->IsActive();
    };
    auto done = [](const char* task) {
        SendMessage(GameCustomEvent::BeginnerTask_RewardID, std::string(task));
    };
    done("1"); // does nothing: nobody is guided yet
    Add("1", "0", "2", "UIBeginnerTask", "Take");
    auto page = Page("UIBeginnerTask", "Take");
    Begin("1");
    // Three questions in turn: the first is refused, the second gives a list in which task 1 is
    // ready, and the third pays its 100 on top of the 50 the user starts with.
    answers = {R"({"code": "7"})", // refused once
               R"({"code": "0", "task_list": [{"task_id": "1", "task_status": 1}]})",
               R"({"code": "0", "ajb": "100"})"};
    ExpectError("code:7");
    NewbieGuideConfig::Offer(page);
    Await([] { return MainAccountData::Instance()->userBase->jb == 50 + 100; });
    Run(0.3);
    // The reward and the guide can be ready in either order. The panel has to wait for whichever
    // comes second: if the guide was first, it shows with the payment, otherwise after come().
    for (bool isReadyFirst : {false, true}) {
        questions.clear();
        answers = {R"({"code": "0", "ajb": "100"})"};
        if (isReadyFirst)
            come();
        // Holds the payment back, to see that the user isn't blocked while it is under way.
        holds = true;
        done("2");
        Await([&] { return !questions.empty(); });
        EXPECT_FALSE(IsBusy()) << "the next step has to wait for it";
        holds = false;
        // `before` is read when the condition is made, ahead of the frames in which the released
        // answer can arrive.
        Await([&, before = int(MainAccountData::Instance()->userBase->jb)] {
            return MainAccountData::Instance()->userBase->jb == before + 100;
        });
        Run(0.3);
        EXPECT_EQ(isShown(), isReadyFirst);
        if (!isReadyFirst)
            come();
        Run(0.3);
        EXPECT_TRUE(isShown());
        // Closed so that the next round doesn't find the panel of this one.
        SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
        Run(0.1);
    }
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 50 + 3 * 100);

    // Status 2 is already paid and status 1 still to be fetched, so just task 2 brings another
    // 100, which makes 450.
    answers = {R"({"code": "0", "task_list": [{"task_id": "1", "task_status": 2},
                                              {"task_id": "2", "task_status": 1}]})",
               R"({"code": "0", "ajb": "100"})"};
    questions.clear();
    Watcher::Dispatch(MessageTypes::UpdateTaskComplete, Json(), Json()); // after a lost link
    Await([] { return MainAccountData::Instance()->userBase->jb == 50 + 4 * 100; });
}

TEST_F(NewbieGuideTest, OnlyNewUsersBeginIt) {
    struct {
        const char* stage;
        bool isNew, begins;
    } cases[] = {{"1", false, false}, {"0", true, false}, {"1", true, true}};
    // It begins in just one of these cases, the last: a new user whose stage isn't 0. That leaves
    // a running guide behind, which the empty record after the loop has to end.
    for (const auto& [stage, isNew, begins] : cases) {
        MainAccountData::Instance()->is_new = isNew;
        SendMessage(GameCustomEvent::NewbieGuide_InitNewbieGuide,
                    Json::Parse(Record("1", stage)).value());
        EXPECT_EQ(guides->mDataModel->CheckIsGuide(GuideType::NewbieGuide), begins) << stage;
    }
    SendMessage(GameCustomEvent::NewbieGuide_InitNewbieGuide, Json::Object());
    EXPECT_FALSE(guides->mDataModel->CheckIsGuide(GuideType::NewbieGuide))
        << "somebody else has signed in";
}

TEST_F(NewbieGuideTest, APageThatClosesTakesItsStepAlong) {
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    Destroy(shelf);
    Run(0.1);
    EXPECT_EQ(Step(), "");
    EXPECT_TRUE(CanTap(Behind())) << "nobody is left in the dark";
    // The step wasn't counted as done when its page went, so a new page of the same name shows it
    // again.
    NewbieGuideConfig::Offer(Page("Shelf", "Take"));
    Run(0.3);
    EXPECT_EQ(Step(), "1");
}

TEST_F(NewbieGuideTest, WhoSkipsItIsFreeWhateverTheServerSays) {
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    answers = {R"({"code": "500"})"};
    ExpectError("error code:500");
    // Skipping takes effect here and doesn't hang on the answer: the refusal is awaited just to be
    // sure that it brings nothing back.
    guides->UserGuideCompleteAll(GuideType::NewbieGuide);
    AwaitRefusal();
    Run(0.3);
    EXPECT_FALSE(guides->NewGuideIsUse(GuideType::NewbieGuide));
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(NewbieGuideTest, WhoWantsToSeeNobodySeesNobodyAfterIt) {
    bool isHidden = false;
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::PhotoHideOther,
        brask::uikit::DataListener([&](const Any& hides) { isHidden = hides.As<bool>(); }));
    for (bool hides : {false, true}) {
        CommonChatMono::roomSystemSetting->isShoRole = hides;
        Begin("1");
        // Set to the opposite first, so that the check passes just when leaving the guide has
        // really sent the message.
        isHidden = !hides;
        guides->mDataModel->Leave(GuideType::NewbieGuide);
        EXPECT_EQ(isHidden, hides);
    }
}

// It may have been a gift.
TEST_F(NewbieGuideTest, WhatIsDoneNeedNotBeDoneAgain) {
    // Kept in a singleton, so it is cleared again at the end for the tests that follow.
    RoomSync::GetInstance()->curroomid = "mall";
    for (bool isRefused : {false, true}) {
        questions.clear();
        answers = {isRefused ? R"({"code": "500"})"
                             : R"({"code": "0", "user_guide": )" + Record("3") + "}"};
        // A report that is accepted is sent once. A refused one is sent three times, and then the
        // guide gives up and lets the user go, so as many errors are announced.
        const int reports = isRefused ? 3 : 1;
        for (int i = 0; isRefused && i < reports; ++i)
            ExpectError("error code:500");
        auto shelf = Page("Shelf", "Take");
        Begin("1");
        NewbieGuideConfig::Offer(shelf);
        // In the accepted case the answer stays out for 30 seconds. Meanwhile step 2 is over for
        // the user but still the current one in the model.
        holds = !isRefused;
        for (int step = 0; step < 2; ++step) {
            Run(0.3);
            Tap("Take");
        }
        if (!isRefused)
            Run(30);
        NewbieGuideConfig::Offer(shelf); // as pages do whenever they show
        Run(0.3);
        // Offering the page again may not show step 2 a second time, although the model hasn't
        // moved on from it.
        EXPECT_EQ(Step(), "");
        EXPECT_EQ(guides->mDataModel->Entry(GuideType::NewbieGuide)->mCFGGuide->guide_id, "2");
        holds = false;
        Await(
            [&] {
                return guides->mDataModel->IsAt("Till") ||
                       !guides->NewGuideIsUse(GuideType::NewbieGuide);
            },
            10);
        // With an answer the guide waits at step 3's page; after the refusals it is over.
        EXPECT_EQ(guides->mDataModel->IsAt("Till"), !isRefused);
        EXPECT_EQ(questions.size(), reports) << "who can't go on is free";
        DestroyNow(shelf);
    }
    RoomSync::GetInstance()->curroomid = nullptr;
}

TEST_F(NewbieGuideTest, ALateAnswerBringsNothingBack) {
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    answers = {R"({"code": "0", "user_guide": )" + Record("3") + "}"};
    // The report on the step is still open when the user skips the guide. Its answer names step 3,
    // and comes when the guide has already ended here; it may not start it again.
    holds = true;
    guides->EndUserGuide(GuideType::NewbieGuide);
    Run(0.1);
    guides->UserGuideCompleteAll(GuideType::NewbieGuide);
    holds = false;
    Await([&] { return questions.size() == 2; });
    Run(1);
    EXPECT_FALSE(guides->mDataModel->CheckIsGuide(GuideType::NewbieGuide));
}

TEST_F(NewbieGuideTest, KeepsTheBagAwayUntilItsEnd) {
    int ends = 0;
    const Callback<> count = [&] { ++ends; };
    Watcher::On(MessageTypes::NewbieGuide_GuideEnd, count);
    // Each of these records means the end: the last stage is reached, or there is no usable pair
    // of stages.
    for (const std::string& record :
         {Record("3", "2"), std::string("{}"), std::string(R"({"guide_stage": "1"})"),
          std::string(R"({"guide_stage": "", "guide_stage_max": ""})")}) {
        ends = 0;
        auto shelf = Page("Shelf", "Take");
        Begin("1");
        NewbieGuideConfig::Offer(shelf);
        Run(0.3);
        EXPECT_FALSE(RoomButtons::Shows(RoomButtons::Bag));
        answers = {R"({"code": "0", "user_guide": )" + record + "}"};
        guides->EndUserGuide(GuideType::NewbieGuide);
        Await([&] { return !guides->NewGuideIsUse(GuideType::NewbieGuide); });
        EXPECT_TRUE(RoomButtons::Shows(RoomButtons::Bag)) << record;
        // Exactly once: the listeners are told neither too seldom nor twice.
        EXPECT_EQ(ends, 1) << "others wait for it, too";
        DestroyNow(shelf);
    }
    // The callback refers to a local variable, so it has to be taken off before the test returns.
    Watcher::Off(MessageTypes::NewbieGuide_GuideEnd, count);
}

TEST_F(NewbieGuideTest, AHandComesBackWithItsButtonUpToTheNextStep) {
    auto id = EnumUIController::GuideHandController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto other = Page("Other", "Give"), shelf = Page("Shelf", "Take");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    SendMessage(GameCustomEvent::OPEN_GuideHand_VIEW, other);
    for (bool isThere : {true, false, true}) {
        other->SetActive(isThere);
        Run(0.3);
        auto hand = UIGuideHand_Hand::Instance();
        ASSERT_TRUE(hand);
        // The hand exists all the time and is just not seen while its page is inactive. Thus it
        // can come back without another message.
        EXPECT_EQ(hand->IsSeen(), isThere);
    }
    Tap("Take");
    Run(0.3);
    // With step 2 the hand is gone altogether, though its own page is still open.
    EXPECT_FALSE(UIGuideHand_Hand::Instance());
}

TEST_F(NewbieGuideTest, TheTasksWaitForItsEnd) {
    auto id = EnumUIController::TaskFunController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    Begin("1");
    // The guide has begun but no page was offered yet. The request to show the entry has to be
    // remembered, because nobody sends it again when the guide ends.
    SendMessage(GameCustomEvent::ON_SHOW_TASK_ENTER); // with the room, before the first step
    EXPECT_FALSE(Node::FindInWorld("btn_enter"));
    guides->UserGuideCompleteAll(GuideType::NewbieGuide);
    EXPECT_TRUE(Node::FindInWorld("btn_enter"));
}

TEST_F(NewbieGuideTest, WithoutItsWordsAStepGoesOn) {
    // The finger "0" points at no button, so any tap may end this step. Its words are under an id
    // that the tables don't have, and the server refuses to give them.
    auto row = Add("1", "0", "2", "Shelf", "0");
    row->guide_dialog_id = "lost";
    auto shelf = Page("Shelf", "Take");
    answers = {R"({"code": "500"})"};
    ExpectError("error code:500");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    // The step may show just after the refusal is in, so that is awaited before time is given to
    // it.
    AwaitRefusal();
    Run(1.5);
    EXPECT_EQ(Step(), "1");
    Tap("Take"); // anywhere
    Run(0.3);
    EXPECT_EQ(Step(), "2");
}

TEST_F(NewbieGuideTest, AnEarlyTapOnTheWayIsNoEnd) {
    auto row = Add("1", "0", "2", "Shelf", "0");
    // A step with a way to walk: it ends by arriving, not by a tap. The user stands still in this
    // test, so neither the tap nor hiding and showing the view may move it on.
    row->guide_line = "0,0,50";
    row->guide_auto = "1";
    auto shelf = Page("Shelf", "Take");
    Begin("1");
    NewbieGuideConfig::Offer(shelf);
    Run(0.3);
    Tap("Take");
    Run(0.1);
    EXPECT_EQ(Step(), "1") << "one isn't there yet";
    for (bool isShown : {false, true}) // for instance while the user is asked whether to leave
        SendMessage(GameCustomEvent::NewbieGuide_ViewShow, isShown);
    Run(0.1);
    Tap("Take");
    Run(0.1);
    EXPECT_EQ(Step(), "1");
}

TEST_F(NewbieGuideTest, AnEffectShowsBesideTheUserForAMoment) {
    PlayerController::GetInstance()->SetRole(MakePlayer());
    OwnPlayer()->ThisNode().SetPosition({3, 0, 5});
    // The effect comes from the downloads, so it has to lie there before PlayFx asks for it. It
    // appears some frames later, hence the wait.
    HaveDownloaded("stardust", "templates/Effects/stardust.yaml");
    guides->PlayFx("stardust");
    Await([] { return bool(Node::FindInWorld("stardust")); });
    EXPECT_EQ(Node::FindInWorld("stardust")->Position(), Vector3(3, 0, 5));
    // Its time is counted by the world's frames; after 2.1 seconds it has to be gone by itself.
    Run(2.1);
    EXPECT_FALSE(Node::FindInWorld("stardust"));
}
