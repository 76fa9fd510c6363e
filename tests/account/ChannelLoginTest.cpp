// The screen of official builds: signing in through the platform, and choosing another way.
#include "account/SignInWatch.h"
#include "account/channel/UIChangeAccountControl.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "core/timers/TimeManager.h"
#include "engine/base/MainThread.h"
#include "engine/templates/Template.h"
#include "net/http/PROTOCOLS.h"
#include "platform/PalluPlatformSDK.h"
#include "tests/Await.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/GameTool.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using engine::Device;

namespace {

// Plays the platform to the screens where users choose how to sign in. A call of requestLogin
// leaves its way in asked and gets no answer by itself, so a test decides when one comes and what
// it says: Device::Tell hands it over, MainThread::Drain lets it be handled, and the checks
// follow. The controllers are registered in the constructor, before a test broadcasts the events
// that open or close their screens.
class ChannelLoginTest : public UiRoots {
protected:
    ChannelLoginTest() {
        // Notes the way and a space, so asked reads as a history: "3 1 " is the guest's way and
        // then Google's. The empty Json isn't an answer to the login, so the request stays open
        // until a test tells otherwise.
        Device::OnCall("requestLogin", [this](const std::vector<Json>& arguments) {
            asked += arguments[0].AsText() + " ";
            return Json();
        });
        Create<Node>("Timers")->Add<brask::TimeManager>();
        for (auto id :
             {EnumUIController::LoadController, EnumUIController::LoginInController,
              EnumUIController::ChannelLoginController, EnumUIController::UIChangeAccountControl,
              EnumUIController::PrivacyPolicyController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        PalluPlatformSDK::GetInstance()->SDKInit({}, {}, true);
        engine::MainThread::Drain();
    }
    template <class... A>
    static void Send(GameCustomEvent id, const A&... data) {
        Emvc::Inst()->EventBus()->Broadcast(id, data...);
        // Five frames of 0.02 seconds, in which the screen is built or goes.
        Run(0.1);
    }
    // Ends the request under way, after which the screen may ask the platform again.
    static void Refuse() {
        Device::Tell("PalluPlatformSDK", "onLoginFailed", "no");
        engine::MainThread::Drain();
    }

    std::string asked; // the ways that the platform was asked for
};

// Holds the switches of an official build for one scope. Tests declare it before anything else, so
// the switches are in force when the first screen opens, and Reset gives them back even when an
// assertion leaves the test early.
struct Official : StartSwitches {
    Official() {
        IsOfficialLogin = true;
        Rule();
    }
    ~Official() { Reset(); }
};

} // namespace

TEST_F(ChannelLoginTest, AsksThePlatformForWhatTheUserTaps) {
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    EXPECT_EQ(asked, "3 ") << "as a guest, by itself";
    Tap("Guest");
    EXPECT_EQ(asked, "3 ") << "one after the other";
    Refuse();
    Tap("Google");
    EXPECT_EQ(asked, "3 ") << "the user hasn't agreed";
    Run(3);
    GameTool::SetString("QUIB_YINSI", "1");
    // Opening it again asks for a guest again by itself, which is the second 3 in the history
    // below.
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW); // the screen is there already
    Refuse();
    Tap("Google");
    Refuse();
    Tap("Guest");
    // In order: the first opening, the second opening, Google, and the guest by a tap. The taps
    // that came during a request or without agreement left nothing.
    EXPECT_EQ(asked, "3 3 1 3 ");
    // With "1" stored, the tap takes the agreement back and stores "0".
    Tap("Agreement");
    EXPECT_EQ(GameTool::GetString("QUIB_YINSI"), "0");
}

// The screen had asked for a guest by itself, over a slow link.
TEST_F(ChannelLoginTest, TheWayThatWasChosenLastCounts) {
    AllowErrors(""); // there is no server
    GameTool::SetString("QUIB_YINSI", "1");
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    // The guest's request is still unanswered, but after these three seconds a tap counts. In the
    // next test the tap comes about 0.1 seconds after the opening and is passed over.
    Run(3.1);
    Tap("Google");
    EXPECT_EQ(asked, "3 1 ");
    // The late answer for the guest comes first and must store no token. The one for Google
    // follows and stores its open_id, "Mia".
    for (const auto& [user, stored] :
         {std::pair(R"({"uid": "7", "open_id": "guest", "is_guest": 1})", ""),
          {R"({"uid": "8", "open_id": "Mia"})", "Mia"}}) {
        Device::Tell("PalluPlatformSDK", "onLoginSuccess", user);
        engine::MainThread::Drain();
        EXPECT_EQ(GameTool::GetString("token"), stored);
    }
}

TEST_F(ChannelLoginTest, AGuestIsntRememberedForATapThatCameTooEarly) {
    AllowErrors(""); // there is no server
    GameTool::SetString("QUIB_YINSI", "1");
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    Tap("Google");
    EXPECT_EQ(asked, "3 ");
    Device::Tell("PalluPlatformSDK", "onLoginSuccess",
                 R"({"uid": "7", "open_id": "guest", "is_guest": 1})");
    engine::MainThread::Drain();
    EXPECT_EQ(GameTool::GetString("token"), "");
}

TEST_F(ChannelLoginTest, WhoGoesBackChoosesAnotherWayAtOnce) {
    const Official official;
    AllowErrors(""); // there is no server
    GameTool::SetString("QUIB_YINSI", "1");
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    Device::Tell("PalluPlatformSDK", "onLoginSuccess", R"({"uid": "7", "open_id": "guest"})");
    engine::MainThread::Drain();
    // Leaves the sign-in that the platform's answer had begun. Google is then asked without the
    // wait of three seconds that an unanswered request would need.
    SignInWatch::GetInstance()->GoBack();
    Await([] { return !Node::FindInWorld("LoadView"); });
    Tap("Google");
    EXPECT_EQ(asked, "3 1 ");
}

// The platform answers while the user still reads the agreement.
TEST_F(ChannelLoginTest, TheAgreementGoesWithItsScreen) {
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    Refuse();
    Tap("Agreement");
    EXPECT_TRUE(Node::FindInWorld("UIPrivacyPolicy"));
    // Closing the login screen must take the agreement along, though that was opened as a screen
    // of its own.
    Send(GameCustomEvent::CLOSE_ChannelLogin_VIEW);
    EXPECT_FALSE(Node::FindInWorld("UIPrivacyPolicy"));
}

TEST_F(ChannelLoginTest, UsersChooseAnotherWay) {
    // An account that the server was too busy to let in.
    for (const char* stored : {"token", "userInfo"})
        GameTool::SetString(stored, "Mia");
    // Opened for login, the view has no part for logging out. Opened for logout, further down, it
    // can be left by backBtn.
    Send(GameCustomEvent::Open_ChangeAccountView, LoginFun::login);
    EXPECT_FALSE(Node::FindInWorld("centerLogout"));
    Tap("emailLoginBtn");
    EXPECT_EQ(asked, "4 ");
    Send(GameCustomEvent::Open_ChangeAccountView, LoginFun::logout);
    Tap("backBtn");
    EXPECT_FALSE(Node::FindInWorld("UIChangeAccount"));
}

TEST_F(ChannelLoginTest, UsersReadWhatWentWrongInTheirLanguage) {
    constexpr auto toast = "UGUI/UILayerSys/UniversalHnit";
    // Whatever is asked, this server refuses with the same code and a Chinese message. The toast
    // must show the English text for it, followed by the code.
    TestServer server([](const TestServer::Question&) {
        return TestServer::Ok(R"({"code": "999998", "message": "登陆失效,请重新登陆"})");
    });
    *PROTOCOLS::URL = server.Address("/api/");
    // Allowed rather than expected, as the number of log lines with this code doesn't matter here.
    AllowErrors("999998");
    Send(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    Device::Tell("PalluPlatformSDK", "onLoginSuccess", R"({"uid": "7", "open_id": "guest"})");
    Await([=] { return bool(Node::FindInWorld(toast)); });
    EXPECT_EQ(TextAt(toast), "That didn't work\nPlease sign in again:999998");

    UIChangeAccountControl::Inst()->Bind();
    Device::Tell("PalluPlatformSDK", "onGuestUpgradeFailed", "no");
    engine::MainThread::Drain();
    // The platform's own word, "no", isn't shown to the user.
    EXPECT_EQ(TextAt(toast), "That didn't work. Try again.");
}

TEST_F(ChannelLoginTest, AGuestSignsUpOnce) {
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->userBase->user_id = "7";
    UIChangeAccountControl::Inst()->Bind();
    Device::Tell("PalluPlatformSDK", "onGuestUpgradeSuccess", "");
    engine::MainThread::Drain();
    // Registering the controller anew must not lose the upgrade: IsBound has to come out true
    // after a fresh Init as well.
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIChangeAccountControl,
                                                 "UIChangeAccountControl"); // at the next start
    EXPECT_TRUE(UIChangeAccountControl::Inst()->IsBound());
}

// Who has asked to leave or bind an account neither asks again nor goes on elsewhere, but a silent platform holds
// nobody for ever.
TEST_F(ChannelLoginTest, AnAccountIsLeftOrBoundOnceAtATime) {
    const Official official;
    for (const char* request : {"requestLogout", "requestGuestUpgrade"})
        Device::OnCall(request, [](const auto&) { return Json(); }); // the answer takes its time
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    MainAccountData::Instance() = Create<MainAccountData>();
    // Each button goes with the refusal that the platform sends for its request.
    for (auto [button, refusal] :
         {std::pair{"googleBtn", "onGuestUpgradeFailed"}, {"logoutBtn", "onLogoutFailed"}}) {
        Send(GameCustomEvent::Open_ChangeAccountView, LoginFun::logout);
        Tap(button);
        // The check fails if either of the two can be tapped, so both must be blocked while the
        // request is open.
        EXPECT_FALSE(CanTap(At(button)) || CanTap(At("backBtn"))) << button;
        // No answer comes in these eleven seconds, and the button must be free again after them.
        Run(11);
        EXPECT_TRUE(CanTap(At(button))) << button;
        // The second request does get an answer, a refusal. That has to free the button as well,
        // without the long wait.
        Tap(button);
        Device::Tell("PalluPlatformSDK", refusal, "no");
        engine::MainThread::Drain();
        Send(GameCustomEvent::Open_ChangeAccountView, LoginFun::logout);
        EXPECT_TRUE(CanTap(At(button))) << button;
    }
}
