// Signing in with the whole client, from its start, against the local server.
#include "account/channel/UIChangeAccountControl.h"
#include "app/BGK.h"
#include "avatar/record/ElementModule.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/HomeTab.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "platform/PalluPlatformSDK.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/MakeTrouble.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

using brask::BGK;
using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using engine::Touch;

namespace {

// Runs the client from its first scene up to the game, with a local server in place of the real
// ones, and uses it by touch and typing. Start leads to a sign-in screen or, with a stored login,
// straight on; StartAgain ends everything in memory and keeps what is stored on the phone.
// UsePlatform has to follow either of them when a test wants the official way. The helpers wait
// until what they need is there, so the tests can be written as plain steps.
class SignInTest : protected OwnData, public World {
protected:
    void Start() {
        // The tests look for English messages.
        engine::Device::Pretend().language = "en";
        // Set before the scene loads, so that the client finds its way to the local server.
        AppSettings::Set("gateways", server->Web() + "/config/launch");
        engine::LoadScene("preload");
    }
    void StartAgain() {
        // As in the fixture's constructor, the classes have to be registered again after
        // everything was destroyed.
        engine::DestroyEverything();
        RegisterClasses();
        Start();
    }
    // Hides the free function of the same name and gives it the limit 5. The leading :: is needed,
    // as the plain name would find this one.
    static void Await(const std::function<bool()>& done) { ::Await(done, 5); }
    static void AwaitNode(const char* path) {
        Await([=] { return bool(Node::FindInWorld(path)); });
    }
    static void Tap(const char* path) {
        Await([=] { // until nothing lies over it
            auto node = Node::FindInWorld(path);
            return node && Touch::CanReach(node);
        });
        // Touches the place as a finger would, and fails with the reason if that doesn't work. The
        // two frames that follow let the tap take effect.
        auto tapped = Touch::Tap(path);
        EXPECT_TRUE(tapped) << tapped.error();
        Run(0.04);
    }
    static void Type(const char* text) {
        auto typed = Touch::Type(text);
        EXPECT_TRUE(typed) << typed.error();
    }
    // Waits for the main scene. Gives the user's id.
    static std::string AwaitWorld() {
        Await([] { return engine::Scene::Current().Name() == "Game"; });
        // An empty id when the scene is reached without an account.
        return MainAccountData::Instance() ? MainAccountData::Instance()->userBase->user_id : "";
    }
    // As in an official build.
    static void UsePlatform() {
        // The instance comes up during the start, and the switch has to be set before the client
        // chooses its sign-in screen. A new start needs it again.
        Await([] { return bool(BGK::Instance()); });
        BGK::Instance()->IsOfficialLogin = true;
    }
    void EnterNumber(const char* number = "13800000000") {
        Tap("phoneInput");
        Type(number);
        // The Enter key confirms the number, with no button tapped. The server must have taken it
        // before VerifyCode appears.
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Enter});
        AwaitNode("VerifyCode");
    }

    static void Tell(const std::string& path, const Map<std::string, std::string>& form) {
        bool isStored = false;
        WebManager::GetInstance()->HttpPostRequest_Send(path, form,
                                                        [&](const Json&) { isStored = true; }, {});
        // isStored lives on this stack, so the wait has to last until the answer has come.
        Await([&] { return isStored; });
    }

    static constexpr const char* Loading = "UGUI/UILayerGuide/LoadView";
    // Held by a pointer so that a test can end the server in the middle of a sign-in.
    std::unique_ptr<LocalServer> server = std::make_unique<LocalServer>();
};

} // namespace

TEST_F(SignInTest, ByPhoneAndFromThenOnByItself) {
    Start();
    EnterNumber();
    // Said before the wrong code is typed, since the log is checked at the moment a line comes.
    ExpectError("This is not the code");
    Type("4321");
    AwaitNode("wrongCode");
    Run(0.5);
    auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
    EXPECT_EQ(toast->Get<engine::CanvasGroup>()->Alpha(), 0) << "one message is enough";
    // A new code can't be asked for at once. The button becomes free after a while, and the tap
    // must lock it again.
    Await([] { return Node::FindInWorld("resendBtn")->Get<engine::Button>()->IsInteractable(); });
    Tap("resendBtn");
    Await([] { return !Node::FindInWorld("resendBtn")->Get<engine::Button>()->IsInteractable(); });
    EXPECT_FALSE(Node::FindInWorld("wrongCode")) << "that was the last one";
    Type("1234");
    std::string user = AwaitWorld();
    EXPECT_EQ(user, "1001");
    std::string token = MainAccountData::Instance()->token;

    // Nothing is typed this time: the stored login has to lead to the same user without the login
    // screen.
    StartAgain();
    EXPECT_EQ(AwaitWorld(), user);
    EXPECT_FALSE(Node::FindInWorld("UILogin"));
    // The log covers both starts, and the token may not stand in any line of it.
    for (const std::string& line : log)
        EXPECT_FALSE(line.contains(token)) << line;
}

TEST_F(SignInTest, LeadsKnownUsersOverTheGameServerToTheHub) {
    Start();
    EnterNumber();
    Type("1234");
    AwaitWorld();
    // With a look stored on the server, the next start finds a user who already has one and goes
    // on to the hub.
    Tell(PROTOCOLS::mouldSave, {{"mould_wear", "{}"}});

    StartAgain();
    std::optional<HomeTab> tab;
    // Added after the second start began, so tab can't hold anything from the first.
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::OPEN_HOME_VIEW,
        brask::uikit::DataListener([&](const Any& data) { tab = data.As<HomeTab>(); }));
    Await([&] { return tab.has_value(); });
    EXPECT_EQ(tab, HomeTab::home);
    EXPECT_EQ(VantaClient::ElementModule::Instance()->CurMouldId, "1001");
    EXPECT_FALSE(Node::FindInWorld(Loading));

    UIChangeAccountControl::Inst()->Logout();
    // Emptied, so that the wait below ends with a new opening of the hub and not with the one
    // before.
    tab.reset();
    EnterNumber();
    Type("1234");
    Await([&] { return tab.has_value(); });
}

TEST_F(SignInTest, AskForTheNumberWhenTheStoredAccountIsRefused) {
    GameTool::SetString("local_phone", "13800000000");
    GameTool::SetString("local_token", "of last year");
    // Expected before the start, because the client tries the stored token by itself.
    ExpectError("Please sign in again");
    Start();
    AwaitNode("LoginErrorPop");
    EXPECT_FALSE(Node::FindInWorld(Loading));
    EnterNumber();
    Type("1234");
    EXPECT_EQ(AwaitWorld(), "1001");
}

TEST_F(SignInTest, WhoSignsInAfterAnEndedLoginFindsNothingOfTheOther) {
    std::string last;
    const std::string phone = MainAccountData::LocalCode();
    // The same user twice, then another, then the first again. The hat is found in the second
    // round alone: in the fourth, the user in between has already cleared it away.
    for (const char* number : {"13770000001", "13770000001", "13770000002", "13770000001"}) {
        // Ends the login without signing out, so nothing is cleaned up on the way. The check for
        // another user has to happen at the next sign-in.
        for (const char* key : {"local_token", "Login_Read_PhoneNumber"})
            GameTool::DeleteTheKey(key);
        StartAgain();
        EnterNumber(number);
        Type("1234");
        const std::string user = AwaitWorld();
        EXPECT_EQ(GameTool::GetString("ShopCart"), user == last ? "a hat" : "");
        EXPECT_TRUE(GameTool::HasKey("local_token")) << "or they would have to sign in each time";
        EXPECT_EQ(MainAccountData::LocalCode(), phone) << "the server knows it by this one";
        GameTool::SetString("ShopCart", "a hat");
        last = user;
    }
}

TEST_F(SignInTest, AsAGuestThroughThePlatform) {
    Start();
    UsePlatform();
    EXPECT_EQ(AwaitWorld(), "1001");
    Await([] { return !Node::FindInWorld(Loading); });
    EXPECT_FALSE(Node::FindInWorld("UIChannelLogin"));
    EXPECT_EQ(GameTool::GetString("token"), "") << "guests are not remembered";
    SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
    AwaitNode("OptionView");
    // FindDeep is followed by IsActive because being there isn't enough: the entry for guests must
    // be switched on.
    EXPECT_TRUE(Node::FindInWorld("OptionView")->FindDeep("Guest")->IsActive())
        << "they can sign up";
}

TEST_F(SignInTest, OnAPageOfThePlatformThatNobodyAskedFor) {
    Start();
    AwaitNode("UILogin");
    PalluPlatformSDK::GetInstance()->SDKInit({}, {}, true);
    Run(0.1);
    // No way was asked for before this answer, and the client must sign in with it nevertheless.
    engine::Device::Tell("PalluPlatformSDK", "onLoginSuccess",
                         R"({"uid": "Mia", "open_id": "Mia"})");
    EXPECT_EQ(AwaitWorld(), "1001");
}

TEST_F(SignInTest, TheUserCanTryAgainAfterThePlatformOrTheServerRefuses) {
    Start();
    UsePlatform();
    std::string answer = "onLoginFailed", id;
    // Answers at once with whatever answer and id hold at that moment, so the test steers the
    // platform by changing the two. The first request, which the screen makes by itself, is
    // refused.
    engine::Device::OnCall("requestLogin", [&](const auto&) {
        engine::Device::Tell("PalluPlatformSDK", answer,
                             Json::Object({{"uid", id}, {"open_id", id}}).Write());
        return Json();
    });
    AwaitNode("UIChannelLogin");
    Run(0.1);

    ExpectError("The token is missing");
    answer = "onLoginSuccess"; // without an id, which the server doesn't take
    Tap("Guest");
    Await([&] {
        return std::ranges::any_of(
            log, [](auto& line) { return line.contains("The token is missing:999997"); });
    });
    EXPECT_FALSE(Node::FindInWorld(Loading));

    id = "Mia";
    // Takes the agreement back, so the tap on Google must start nothing until Agree is tapped.
    GameTool::SetString("QUIB_YINSI", "0");
    Tap("Google");
    EXPECT_FALSE(Node::FindInWorld(Loading)) << "she must agree first";
    Tap("Agreement");
    Tap("Agree");
    Tap("Google");
    EXPECT_EQ(AwaitWorld(), "1001");
    EXPECT_EQ(GameTool::GetString("token"), "Mia");

    StartAgain(); // with what is stored, and without the platform
    UsePlatform();
    // Replaces the earlier handler, and any request now fails the test: the stored token has to be
    // enough.
    engine::Device::OnCall("requestLogin", [](const auto&) {
        ADD_FAILURE() << "nobody has to ask";
        return Json();
    });
    EXPECT_EQ(AwaitWorld(), "1001");
}

TEST_F(SignInTest, SigningOutForgetsTheUserAndLeadsBack) {
    Start();
    EnterNumber();
    Type("1234");
    AwaitWorld();
    EXPECT_TRUE(GameTool::HasKey("local_token"));
    // Settings of the phone and of the user side by side. Signing out must keep the first kind and
    // delete the second, like the ShopCart.
    CustomUtils::SetESetting(ESystemSetting::Shadow, 0);
    GameTool::SetString("FireBaseToken_1.0.0", "this phone");
    GameTool::SetString("ShopCart", "a hat");
    PalluPlatformSDK::GetInstance()->PermissionNotificationsEnabled({});
    UIChangeAccountControl::Inst()->Logout();
    AwaitNode("UILogin");
    EXPECT_FALSE(GameTool::HasKey("local_token"));
    EXPECT_EQ(CustomUtils::GetESetting(ESystemSetting::Shadow), 0) << "that is the phone's";
    EXPECT_TRUE(GameTool::HasKey("FireBaseToken_1.0.0")) << "the next user would get no messages";
    EXPECT_TRUE(GameTool::HasKey("android.permission.POST_NOTIFICATIONS")) << "asked once a phone";
    EXPECT_FALSE(GameTool::HasKey("ShopCart"));
    EnterNumber();
    Type("1234");
    Await([] { return GameTool::HasKey("local_token"); });

    UsePlatform();
    PalluPlatformSDK::GetInstance()->SDKInit({}, {}, true);
    UIChangeAccountControl::Inst()->Logout();
    Tap("youkeLoginBtn");
    // The guest is a new user to the server, not the 1001 of the phone number.
    Await([] { return MainAccountData::Instance()->userBase->user_id == "1002"; });
    Await([] { return !Node::FindInWorld("UIChangeAccount"); });

    UIChangeAccountControl::Inst()->Bind();
    Await(&UIChangeAccountControl::IsBound);
    // Leaves a bound account. The binding has to outlast the sign-out.
    UIChangeAccountControl::Inst()->Logout();
    AwaitNode("centerLogin");
    EXPECT_TRUE(UIChangeAccountControl::IsBound()) << "they would have to sign up again";

    // The sign-out was done but no new way chosen. The new start must show the choice again and
    // not sign in a guest by itself.
    StartAgain(); // the phone has ended the client before they chose
    UsePlatform();
    AwaitNode("centerLogin");
    EXPECT_FALSE(MainAccountData::Instance()) << "nobody is a guest unasked";
}

TEST_F(SignInTest, ALostNetworkEndsInANotice) {
    Start();
    EnterNumber();
    // The number was taken while the server was there. From here on, the code can't be sent.
    server = nullptr;
    // One expectation covers exactly one line, so the client must report five failed tries: a
    // sixth would be unexpected, and a missing one would be reported at the end.
    for (int i = 0; i < 5; ++i)
        ExpectError("Couldn't connect to server");
    Type("1234");
    AwaitNode("SignInQuestion");
    EXPECT_FALSE(GameTool::HasKey("local_token"));
    // Leads back to where the code is typed, so the user can try again without entering the number
    // anew.
    Tap("Back");
    AwaitNode("VerifyCode");
}
