// What comes up by itself: when it may, and that what it brings comes once.
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/stage/AvatarStage.h"
#include "commerce/offers/CommentControl.h"
#include "commerce/offers/OwnFigure.h"
#include "commerce/offers/PageDescriptionController.h"
#include "commerce/offers/PageDescriptionView.h"
#include "commerce/offers/SignInView.h"
#include "commerce/offers/Unasked.h"
#include "commerce/offers/ValentineActivContorller.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/CommonCoroutine.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "net/http/PROTOCOLS.h"
#include "scene/RefreshSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/UILoading.h"

using brask::uikit::BaseView, brask::uikit::Emvc;

namespace {

// Sets up a small hub with a local server, one guest, account data that point to both, the
// controllers of the pages under test and a MainView at the bottom of the view stack. A test
// usually names one view in the setting "unasked", sends the message that opens it and waits for
// its node. Whether it comes depends on that setting, on what lies on the stack and on what the
// account says. Coins are read from the server, so they tell what was really charged and not what
// the client believes.
class PresentsTest : public UiRoots {
protected:
    // The server's address, the account and the avatar data are set before the controllers are
    // registered, so that whatever a controller reads in its init already belongs to this test.
    PresentsTest() {
        brask::utils::CommonCoroutine::Init();
        *PROTOCOLS::URL = server_.Api();
        self_ = Create<Guest>(server_.Api(), "Wren");
        // The new object replaces the shared account, so nothing that an earlier test left in it,
        // such as first_pay or is_today_sign, carries over.
        auto account = MainAccountData::Instance() = Create<MainAccountData>();
        account->token = self_->token;
        account->cdn_url = server_.Web() + "/content";
        account->userBase->user_id = self_->id;
        VantaClient::ElementModule::Instance()->CustomData =
            Create<VantaClient::UserMouldCustomData>();
        for (auto id : {EnumUIController::AniController, EnumUIController::CommonGetController,
                        EnumUIController::SignInController, EnumUIController::FirstChargeController,
                        EnumUIController::CommentControl, EnumUIController::TimeActivityControl,
                        EnumUIController::ValentineActivContorller})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        Open("MainView");
    }
    // The body of a destructor runs before the members are destroyed, so server_ and self_ are
    // still there while the writes finish.
    ~PresentsTest() override { AwaitWrites(); }

    // Puts a bare view with an empty node of the same name on top of the stack, which is enough
    // for code that asks which page is open. Keep the result if the page has to be closed again,
    // since CloseView wants the view and not its name.
    static Ref<BaseView> Open(const char* page) {
        auto view = Create<BaseView>(page);
        view->Init();
        view->SetUIFrame(Create<Node>(page));
        Emvc::Inst()->ViewMgr()->PushView(view);
        return view;
    }
    static bool Shows(const char* page) { return bool(Node::FindInWorld(page)); }
    // The node can exist before the page is ready for fingers. The extra 0.2 seconds let it
    // settle, so a Tap may follow at once.
    static void AwaitPage(const char* page) {
        Await([=] { return Shows(page); });
        Run(0.2);
    }
    // Asks the server as the guest and ignores userBase->jb. A test that needs the client to know
    // its coins has to copy this number there.
    int Coins() {
        return self_->Ask("user/userInfo", {{"uid", self_->id}})["user_info"]["jb"].AsInt();
    }

    // The server is declared before the guest, so it is made first and destroyed last.
    LocalServer server_;
    Ref<Guest> self_;
};

} // namespace

TEST_F(PresentsTest, ComeWherePeopleOnlyLookAroundAndNotOneAfterTheOther) {
    constexpr auto Rating = EnumUIView::CommentView, Offer = EnumUIView::TimeActivityView;
    // The setting stays after the call. A later plain Unasked::MayShow is therefore judged with
    // the page that was named here last.
    auto mayShow = [](EnumUIView page) {
        AppSettings::Set("unasked", EnumName(page));
        return Unasked::MayShow(page);
    };
    EXPECT_FALSE(Unasked::MayShow(Rating)) << "in a test";
    EXPECT_TRUE(mayShow(Rating));
    EXPECT_FALSE(Unasked::MayShow(Offer)) << "another one is tried out";
    auto chat = Open("ChatView");
    EXPECT_FALSE(Unasked::MayShow(Rating)) << "somebody writes";
    // The chat has to go before the next check, or it would still be the reason for a refusal and
    // the reward page would prove nothing.
    Emvc::Inst()->ViewMgr()->CloseView(chat);
    Open("OnlineRewardView");
    EXPECT_TRUE(mayShow(Rating)) << "a button lies on the page";

    // Starts the pauses. After 58 seconds another offer is still refused, after 58 + 3 = 61 it may
    // come, and the same page has to wait until some time between 61 and 61 + 120 = 181 seconds.
    // The sign-in page isn't held back by them.
    Unasked::Came(Rating);
    Run(58, 1);
    EXPECT_FALSE(mayShow(Offer));
    EXPECT_TRUE(mayShow(EnumUIView::SignInView)) << "that is no offer";
    Run(3, 1);
    EXPECT_TRUE(mayShow(Offer));
    EXPECT_FALSE(mayShow(Rating));
    Run(120, 1);
    EXPECT_TRUE(mayShow(Rating));
}

TEST_F(PresentsTest, ThePresentOfTheDayComesBeforeOffersAndStaysOutOfRooms) {
    auto feast = ValentineActivContorller::Instance();
    auto comes = [&](const char* page) { // tries often, since it comes by chance
        AppSettings::Set("unasked", "ValentineActiView");
        // Chance decides on each call, so one miss says nothing. If a call succeeded one time in
        // ten, a hundred misses in a row would happen about 3 times in 100,000. The loop ends with
        // the first success, so the page isn't opened twice.
        for (int i = 0; i < 100 && !Shows(page); ++i)
            feast->OpenView();
        return Shows(page);
    };
    // The account doesn't say yet that today's present was taken, and that alone holds the feast
    // back: the same call succeeds below once is_today_sign is 1.
    EXPECT_FALSE(comes("ValentineActiv"));
    AppSettings::Set("unasked", "SignInView");
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    AwaitPage("UISignForward");
    // Plays the moment when a room has finished loading. A page of the hub that is open then has
    // to close by itself.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    Run(0.1);
    EXPECT_FALSE(Shows("UISignForward"));

    MainAccountData::Instance()->userBase->is_today_sign = 1;
    EXPECT_TRUE(comes("ValentineActiv"));
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    Run(0.1);
    EXPECT_FALSE(Shows("ValentineActiv"));
}

TEST_F(PresentsTest, NewsStayInTheHub) {
    for (auto id : {EnumUIController::HotEventCtr, EnumUIController::ChipCollectController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // Without this the second case would never open, since the feast waits for the present of the
    // day.
    MainAccountData::Instance()->userBase->is_today_sign = 1;
    struct {
        const char *view, *page;
        std::function<void()> open;
    } cases[] = {
        {"HotEventView", "UIHotEvent", [] { SendMessage(GameCustomEvent::Open_HotEventView, 2); }},
        {"ValentineActiView", "ValentineActiv", [] {
             for (int i = 0; i < 100; ++i) // it comes by chance
                 ValentineActivContorller::Instance()->OpenView();
         }}};
    for (const auto& [view, page, open] : cases) {
        AppSettings::Set("unasked", view);
        open();
        AwaitPage(page);
        SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true); // the user goes home, for instance
        // In steps of a second this goes past the longest pause between two showings, so a page
        // that plans its own return would be back by now.
        Run(181, 1);                                         // until it might come again
        EXPECT_FALSE(Shows(page));
    }
}

TEST_F(PresentsTest, ThePresentOfTheDayIsOfferedAfterARefusal) {
    AppSettings::Set("unasked", "SignInView");
    AllowErrors("code:7");
    // The refusal holds for one request. The page has to come although the list of days was
    // refused, and the error that this logs is allowed above.
    server_.Make("user/userSignList", "refuse=7&times=1");
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    AwaitPage("UISignForward");
}

TEST_F(PresentsTest, WhoWasElsewhereIsOfferedThePresentOfTheDayOnTheMainPage) {
    AppSettings::Set("unasked", "SignInView");
    // The answer comes in real time, so this waits by the clock and not by a number of frames. The
    // deadline is fixed when the inner lambda is made, and each try compares with it.
    auto comesInTime = [] { // the server needs some time
        Await([until = Clock::Now() + 0.5] { return Clock::Now() > until; });
        return Shows("UISignForward");
    };
    for (const auto& [page, back] : {std::pair("MyMessageView", GameCustomEvent::OPEN_MAIN_VIEW),
                                     {"HomeJumpView", GameCustomEvent::CLOSE_HOMEJUMP_VIEW}}) {
        SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
        // The page is pushed right after the question, so the answer finds the user away from the
        // main page and the present has to be kept for later.
        auto elsewhere = Open(page); // before the answer
        EXPECT_FALSE(comesInTime());
        Emvc::Inst()->ViewMgr()->CloseView(elsewhere);
        // Each page has its own message for the way back, and either has to bring what was kept.
        SendMessage(back);
        AwaitPage("UISignForward");
        SendMessage(GameCustomEvent::CLOSE_SIGN_VIEW);
    }
    // The present was shown and closed, so nothing is kept any more, and coming to the main page
    // alone must not bring it again.
    SendMessage(GameCustomEvent::OPEN_MAIN_VIEW);
    EXPECT_FALSE(comesInTime()) << "they have seen it";
}

TEST_F(PresentsTest, WhoIsOnTheWayIntoARoomFindsThePresentOfTheDayAfterwards) {
    AppSettings::Set("unasked", "SignInView");
    // The loading screen is built first, because UILoading::Instance is to find this one.
    engine::BuildTemplate("UI/Common/UILoading", Node::FindInWorld("UGUI/UGUIRoot"));
    auto busy = UILoading::Instance();
    busy->Show(); // the user waits at a room's door
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    EXPECT_FALSE(Unasked::MayShow(EnumUIView::SignInView));
    busy->Hide();
    SendMessage(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitPage("UISignForward");
    // The page is taken away here without CLOSE_SIGN_VIEW, so the user hasn't dismissed it. That
    // is why the next visit to the main page brings it again, unlike after a close by the user.
    SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true); // an invitation leads the user away
    Run(0.1);
    EXPECT_FALSE(Shows("UISignForward"));
    SendMessage(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitPage("UISignForward");
}

TEST_F(PresentsTest, ThePresentOfTheDayIsTakenOnce) {
    AppSettings::Set("unasked", "SignInView");
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    AwaitPage("UISignForward");
    ExpectError("code:7");
    // The refusal comes after half a second, so the page has to bear a wait and then stay open for
    // another try.
    server_.Make("user/userSign", "refuse=7&delay=0.5&times=1");
    Tap("btn_take");
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    EXPECT_TRUE(Shows("UISignForward"));

    // This time the request is lost once instead of refused. The user must still get to the
    // reward, the sign-in page must go, and asking for it again must not bring it back.
    server_.Make("user/userSign", "lose=1&times=1");
    ExpectError("user/userSign");
    Tap("btn_take");
    AwaitPage("UICommonGet");
    EXPECT_FALSE(Shows("UISignForward"));
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    Run(0.5);
    EXPECT_FALSE(Shows("UISignForward"));
}

TEST_F(PresentsTest, ATallHatFitsIntoThePictureOfWhoIsGladAboutThem) {
    auto own = VantaClient::ElementModule::Instance()->CustomData;
    own->mould_gender = 2;
    own->mould_wear = R"({"clothSave": [{"id": 9, "strValue": "hat004"}]})";
    auto stage = engine::BuildTemplate("components/avatar-stage", Node::FindInWorld("MainView"))
                     ->Get<AvatarStage>();
    stage->size = 1;
    OwnFigure::Show(stage);
    Await([&] { return bool(stage->Avatar()); });
    Run(0.5);
    // The camera is looked for among inactive nodes too, since it need not be active at the moment
    // of the check.
    auto camera = stage->Scene()->GetBelow<engine::Camera>(engine::Inactive::Include);
    constexpr float HatTop = 2.08f, Feet = 0;
    const float eye = camera->ThisNode().LocalPosition().y;
    // The camera sees from eye - size to eye + size. With the eye at 1.04 a size of 1.1 would
    // reach from -0.06 to 2.14 and hold both the feet at 0 and the hat at 2.08, while a size of 1
    // would cut both.
    EXPECT_GT(eye + camera->size, HatTop);
    EXPECT_LT(eye - camera->size, Feet);
}

TEST_F(PresentsTest, TheOfferForTheFirstTopUpEndsWithAnother) {
    SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
    AwaitPage("FirstCharge");
    // The flag is the whole change and no message is sent, so the page has to notice it without
    // one.
    MainAccountData::Instance()->first_pay = true;
    Await([] { return !Shows("FirstCharge"); });
}

TEST_F(PresentsTest, FingersOnlyTurnWhoSitsOnTheCoins) {
    SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
    AwaitPage("FirstCharge");
    auto stage = Node::FindBehaviour<AvatarStage>();
    Await([&] { return bool(stage->Avatar()); });
    const Node& who = stage->Avatar()->ThisNode();
    const float sits = who.Position().y;
    const Vector2 finger = engine::Canvas::ToPixel(stage->ThisNode(), {});
    engine::Touch::Down(finger);
    // A drag of 300 pixels straight along the vertical. It may turn the avatar but must not lift
    // or lower it from its seat.
    engine::Touch::Move(finger - Vector2(0, 300));
    engine::Touch::Up();
    Run(0.1);
    // The avatar breathes, so its height varies a little.
    EXPECT_NEAR(who.Position().y, sits, 0.05f);

    const engine::Camera& camera =
        *stage->Scene()->GetBelow<engine::Camera>(engine::Inactive::Include);
    const float seen = camera.size;
    engine::Touch::Down(finger, 1);
    engine::Touch::Down(finger + Vector2(50, 0), 2);
    // The first finger rests while the second moves from 50 to 140 pixels away, nearly three times
    // the distance. Anything that zooms with two fingers would change the camera's size, and the
    // exact comparison below would tell.
    for (int i = 1; i < 10; ++i) {
        Run(0.02);
        engine::Touch::Move(finger + Vector2(50 + 10 * float(i), 0), 2);
    }
    engine::Touch::Up(1);
    engine::Touch::Up(2);
    Run(0.1);
    EXPECT_EQ(camera.size, seen) << "their picture would cut them";
}

// The server tells of the payment in the answer and in a message of its own.
TEST_F(PresentsTest, TheFirstTopUpBringsItsPresentsOnce) {
    AppSettings::Set("unasked", "FirstChargeView");
    int presents = 0;
    // Counts how often a reward page is asked for. The handler holds a reference to the local
    // counter, so it is meant for this test alone.
    Watcher::On(MessageTypes::Open_CommonGet_Reward,
                [&](const Shared<RewardData>&, const Callback<>&) { ++presents; });
    SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
    AwaitPage("FirstCharge");
    Tap("m_pauMoeny_but");
    AwaitPage("Store"); // a store that never answers
    // The store goes away without a word, which leaves the purchase open. Later the button has to
    // become free again, or nobody could pay after such a store.
    DestroyNow(Node::FindInWorld("Store"));
    SendMessage(GameCustomEvent::FirstChargeClose);
    Run(0.1);
    SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
    AwaitPage("FirstCharge");
    auto pay = Node::FindInWorld("m_pauMoeny_but")->Get<engine::Button>();
    Await([&] { return !pay->IsBusy(); });
    // The order matters: after the first two answers the page must stay and the button must be
    // free for the next tap, and the third one closes the page for good.
    for (const std::string store : {"Cancelled", "Failed", "Paid"}) {
        SCOPED_TRACE(store);
        const bool isPaid = store == "Paid";
        AppSettings::Set("store_answer", store);
        // For the paid round the order is held back for a second, which leaves time to close the
        // page and open it again while the request is under way.
        server_.Make("payment/paymentOrder", isPaid ? "delay=1&times=1" : "");
        Tap("m_pauMoeny_but");
        EXPECT_TRUE(pay->IsBusy());
        if (isPaid) { // the page is left and opened again meanwhile
            SendMessage(GameCustomEvent::FirstChargeClose);
            Run(0.1);
            SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
            AwaitPage("FirstCharge");
            // The old button went with the old page, so it is looked up again. The new one has to
            // be busy from the start, because the purchase outlives the page.
            pay = Node::FindInWorld("m_pauMoeny_but")->Get<engine::Button>();
            EXPECT_TRUE(pay->IsBusy()) << "it could be paid twice";
        }
        Await([&] { return isPaid ? !Shows("FirstCharge") : !pay->IsBusy(); }, 10);
        EXPECT_EQ(Shows("FirstCharge"), !isPaid);
    }
    // This is the second word of the same payment. The answer has already brought the presents, so
    // the count must stay at 1.
    Watcher::Dispatch(MessageTypes::Charge_First_Rward);
    Run(0.2);
    EXPECT_EQ(presents, 1);
    SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
    Run(0.5);
    EXPECT_FALSE(Shows("FirstCharge")) << "for who has paid";
}

TEST_F(PresentsTest, TheFirstTopUpThatIsClosedByAnotherThumbCanStillBePaid) {
    AppSettings::Set("unasked", "FirstChargeView");
    auto open = [] {
        SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
        AwaitPage("FirstCharge");
    };
    open();
    int finger = 0;
    // Finger 1 goes down on the close button and finger 2 on the pay button, both before either is
    // lifted. Finger 1 is lifted first, so the page closes while the second press is still held.
    for (const char* button : {"m_close_but", "m_pauMoeny_but"}) {
        auto node = Node::FindInWorld(button);
        engine::Touch::Down(engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre()),
                            ++finger);
    }
    Run(0.1);
    engine::Touch::Up(1);
    engine::Touch::Up(2);
    Run(0.2);
    ASSERT_FALSE(Shows("FirstCharge"));
    open();
    // A press whose page closed beneath it must not count as a purchase under way, which would
    // leave the button blocked on the next visit.
    EXPECT_FALSE(Node::FindInWorld("m_pauMoeny_but")->Get<engine::Button>()->IsBusy());
}

// The user has seen the offer, and then bought some diamonds.
TEST_F(PresentsTest, WhoPaysForSomethingElseFirstIsPromisedNoPresents) {
    AppSettings::Set("unasked", "FirstChargeView");
    Watcher::On(MessageTypes::Open_CommonGet_Reward,
                [&](const Shared<RewardData>&, const Callback<>&) { ADD_FAILURE(); });
    SendMessage(GameCustomEvent::FirstChargeHomePage, 1);
    AwaitPage("FirstCharge");
    // The news of a first payment comes although nothing was bought on this page. It has to close
    // the offer without a reward, or the handler above fails the test.
    Watcher::Dispatch(MessageTypes::Charge_First_Rward);
    Run(0.1);
    EXPECT_FALSE(Shows("FirstCharge"));
}

TEST_F(PresentsTest, WhoHasTheThingBuysNoOffer) {
    auto offer = Create<MainHomeActivitySubExtend>();
    offer->goods = {Text("hat003"), Text("1")};
    offer->one = "560";
    // The client gets the server's count, so that the purchase isn't stopped by a number that was
    // never loaded.
    MainAccountData::Instance()->userBase->jb = Coins();
    const int before = Coins();
    for (bool isOwned : {false, true}) {
        SendMessage(GameCustomEvent::Open_TimeActivityView,
                    OfferOpening{std::chrono::seconds(9000), offer});
        AwaitPage("UITimeActivity");
        Tap("buyBtn");
        // In the first round the purchase closes the page. In the second the user has the hat
        // already, so a hint appears and the page stays.
        Await([&] { return isOwned ? Shows("UniversalHnit") : !Shows("UITimeActivity"); });
        EXPECT_EQ(Shows("UITimeActivity"), isOwned);
        Watcher::Dispatch(MessageTypes::Close_CommonGet);
        // The same sum is expected in both rounds: whoever had 1000 coins has 440 after the first
        // and still 440 after the second.
        EXPECT_EQ(Coins(), before - 560);
        Run(1); // a quick next tap would be the second of two
    }
}

TEST_F(PresentsTest, AnOfferWithoutAnEndIsntOver) {
    auto offer = Create<MainHomeActivitySubExtend>();
    offer->goods = {Text("hat003"), Text("1")};
    MainAccountData::Instance()->userBase->jb = Coins();
    const int before = Coins();
    for (int left : {-60, 0}) { // the latter says that there is none
        SendMessage(GameCustomEvent::Open_TimeActivityView,
                    OfferOpening{std::chrono::seconds(left), offer});
        AwaitPage("UITimeActivity");
        EXPECT_EQ(Shows("timeText"), left != 0);
        Tap("buyBtn");
        Await([] { return !Shows("UITimeActivity"); });
        // With -60 the time ran out a minute ago, so the tap closes the page and costs nothing.
        // With 0 there is no countdown to show, and the tap buys.
        EXPECT_EQ(Coins() < before, left == 0);
        Run(1); // a quick next tap would be the second of two
    }
}

TEST_F(PresentsTest, AnOfferSaysWhatItIsAboutAlsoAfterARefusal) {
    auto offer = Create<MainHomeActivitySubExtend>();
    offer->goods = {Text("hat003"), Text("1")};
    AllowErrors("500");
    server_.Make("shop/shopGoodsListByGoodsids", "refuse=500&times=1");
    SendMessage(GameCustomEvent::Open_TimeActivityView,
                OfferOpening{std::chrono::seconds(9000), offer});
    AwaitPage("UITimeActivity");
    // The first question for the goods is refused, so the names can't be there at once. Waiting
    // for the full text proves that the page got them later.
    Await([] {
        return Node::FindInWorld("Names")->Get<engine::Label>()->Text() ==
               "Straw hat and 2 × Window lantern";
    });
}

TEST_F(PresentsTest, AnOfferForDiamondsIsNothingForWhoHasOnlyCoins) {
    auto offer = Create<MainHomeActivitySubExtend>();
    offer->goods = {Text("hat003"), Text("1")};
    offer->type = "zs";
    offer->one = "30";
    // The price is 30 in "zs" and the user has 10 of them but plenty of "jb". The tap must neither
    // close the page nor take the price from the other currency.
    MainAccountData::Instance()->userBase->jb = Coins();
    MainAccountData::Instance()->userBase->zs = 10;
    const int before = Coins();
    SendMessage(GameCustomEvent::Open_TimeActivityView,
                OfferOpening{std::chrono::seconds(9000), offer});
    AwaitPage("UITimeActivity");
    Tap("buyBtn");
    Run(0.5);
    EXPECT_TRUE(Shows("UITimeActivity"));
    EXPECT_EQ(Coins(), before);
}

TEST_F(PresentsTest, WhoHasRatedTheAppIsNotAskedAgain) {
    AppSettings::Set("unasked", "CommentView");
    // 0 stands for a page that comes by itself and 1 for one that the user tapped for. The pause
    // after a showing stops the first kind and not the second, but once the app is rated neither
    // comes.
    auto ask = [](int isTapped) {
        SendMessage(GameCustomEvent::Open_CommentView, isTapped);
        Run(0.2);
        return Shows("UIComment");
    };
    EXPECT_TRUE(ask(0));
    SendMessage(GameCustomEvent::Close_CommentView);
    EXPECT_FALSE(ask(0)) << "so soon";
    EXPECT_TRUE(ask(1)) << "by a tap";
    Tap("JoinBtn");
    Run(0.2);
    EXPECT_FALSE(Shows("UIComment"));
    EXPECT_FALSE(ask(1));
}

TEST_F(PresentsTest, ABubbleGoesWithWhatItIsAbout) {
    auto bubble = engine::BuildTemplate("UI/PageDescription/UIPageDescription",
                                        Node::FindInWorld("UGUI/UILayerPop"));
    auto present = Create<Node>("Present", Node::FindInWorld("UGUI/UGUIRoot"));
    present->AddRectangle();
    PageDescriptionData about;
    about.moushRect = present;
    // The bubble has to go when its subject moves and also when it is hidden. Each round first
    // shows it for a second untouched, so its end can't be put down to a time of its own.
    for (const Callback<>& go :
         {Callback<>([&] { present->Rectangle().SetAnchoredPosition({0, 300}); }),
          Callback<>([&] { present->SetActive(false); })}) {
        bubble->SetActive(true);
        bubble->Get<UIPageDescription>()->ShowAllList(about);
        Run(1);
        EXPECT_TRUE(bubble->IsActive());
        go();
        Run(0.1);
        EXPECT_FALSE(bubble->IsActive());
    }
}

TEST(PresentsTexts, PlacesAndTimes) {
    using namespace std::chrono;
    const DateTime day(sys_days(2024y / 3 / 5).time_since_epoch());
    // There are 29.6 seconds left and 30 are shown, so the fraction isn't simply cut off.
    EXPECT_EQ(UISignIn::UntilMidnight(day + 23h + 59min + 30s + 400ms), "00:00:30");
    EXPECT_EQ(UISignIn::UntilMidnight(day + 10h), "14:00:00");
    // Exactly at midnight the count is zero and not a new 24 hours.
    EXPECT_EQ(UISignIn::UntilMidnight(day + 24h), "00:00:00");

    struct {
        const char* where;
        Vector2 element, at, bubble;
    } cases[] = {{"right", {100, 100}, {300, 50}, {100, 50}},
                 {"left", {100, 100}, {-300, 50}, {-100, 50}},
                 {"wide, above", {1000, 100}, {0, 900}, {0, 775}},
                 {"wide, below", {1000, 100}, {0, -900}, {0, -775}},
                 {"all of it", {1000, 2300}, {0, 0}, {0, 0}},
                 {"top", {100, 100}, {300, 1190}, {100, 1125}}};
    // The origin is the middle of the screen and the bubble is 300 by 150. It goes beside the
    // element, towards the middle: 300 - 50 - 150 = 100. An element 1000 wide leaves 40 at each
    // side, so the bubble goes above or below it: 900 - 50 - 75 = 775. If neither has room, it
    // lies in the middle. Near the top it is kept on the screen: 1200 - 75 = 1125.
    for (const auto& [where, element, at, bubble] : cases) {
        Vector2 place = UIPageDescription::PlaneWidthHeight({1080, 2400}, element, {300, 150}, at);
        EXPECT_EQ(place, bubble) << where;
    }
}
