// A new user's character, from the first look to the hub, at the local server.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "account/SignInWatch.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/create/RoleCreateController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "config/AppSettings.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ItemStops.h"
#include "engine/device/Device.h"
#include "engine/image/Image.h"
#include "net/http/WebManager.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

class RoleCreateTest : public NetworkTest {
protected:
    RoleCreateTest() {
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        // Starts with no account, so nothing is left of a user from an earlier test.
        MainAccountData::Instance() = nullptr;
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "somebody new";
        bool isIn = false;
        // Login is started from MainLogin's callback because the two have to happen in this order;
        // the wait below covers both.
        SignIn::GetInstance()->MainLogin(
            [&] { SignIn::GetInstance()->Login([&] { isIn = true; }, data, {}); }, {});
        Await([&] { return isIn; });
        for (auto id : {EnumUIController::RoleCreateController, EnumUIController::AniController,
                        EnumUIController::LoadController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // Returns when a look has been chosen, which is the first sign that the view has its data.
    // Tests can then read Chosen.
    static void Open(const Shared<RoleCreateData>& request) {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Open_RoleCreateView, request);
        Await([] { return !Chosen().mould_id.empty(); });
    }
    void Next() {
        Run(0.4); // the second of two quick taps doesn't count
        Tap("NextBtn");
    }
    // The people who are seen on the stage.
    static std::vector<Ref<VantaClient::CustomRoleController>> Shown() {
        return At("CustomRoleScenePrefab")->GetAllBelow<VantaClient::CustomRoleController>();
    }
    static RoleCreateDataModel& Chosen() { return *RoleCreateDataModel::Instance(); }
    static bool IsOpen() { return bool(Node::FindInWorld("UIRoleCreate")); }

    LocalServer local;
};

} // namespace

TEST_F(RoleCreateTest, KeepsWhatWasChosenUntilTheServerTakesIt) {
    Open(Create<RoleCreateData>());
    std::string look = Chosen().mould_id;
    Next();
    auto name = At("NameInput")->Get<engine::InputField>();
    // Blanks alone don't count as a name, so Next has to stay on this page.
    name->SetText("  ");
    Next();
    EXPECT_TRUE(Node::FindInWorld("NameInput")) << "nobody is called nothing";
    name->SetText("Mia"); // somebody of that name lives here already
    Next();
    Tap("2");
    Tap("6");

    bool isHome = false;
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_HOME_VIEW_FIRST,
                                          Callback<Any>([&](const Any&) { isHome = true; }));
    // The errors have to be announced before the tap that causes them. The result tells whether
    // the view has closed, which means that the server took everything.
    auto tryToEnd = [&](int errors) {
        for (int i = 0; i < errors; ++i)
            ExpectError("Http request complete error");
        Next();
        Await([] { return !SignInWatch::GetInstance()->IsUnderWay(); });
        return !IsOpen();
    };
    EXPECT_FALSE(tryToEnd(1));
    EXPECT_EQ(TextAt("NameWrong"), "Somebody else has this name");
    // A refused name leads back to the page with the name, while the look and the interests stay
    // chosen.
    EXPECT_TRUE(CanTap(At("NameInput"))) << "it is to be mended where it isn't seen";
    EXPECT_EQ(Chosen().interest, "2,6");
    EXPECT_EQ(Chosen().mould_id, look);
    // Goes on to the interests with the name unchanged. The note about the name has to disappear
    // there, and the second try fails for the same reason.
    Next();
    EXPECT_FALSE(Node::FindInWorld("NameWrong")) << "here it would be about what they like";
    EXPECT_FALSE(tryToEnd(1));

    Run(0.4);
    // Changing the text takes the note away at once. The new name looks like markup, and it has to
    // reach the account unchanged.
    name->SetText("Lin <size=500>");
    EXPECT_FALSE(Node::FindInWorld("NameWrong"));
    Next();
    EXPECT_EQ(Chosen().interest, "2,6") << "they are asked for anew";
    Next();
    Await([&] { return isHome; });
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(MainAccountData::Instance()->userBase->nickname, "Lin <size=500>");
    EXPECT_EQ(MainAccountData::Instance()->userMould->mould_gender, Chosen().mould_gender);
}

TEST_F(RoleCreateTest, AnOwnNameReplacesTheProposedOne) {
    Open(Create<RoleCreateData>());
    Next();
    auto name = At("NameInput")->Get<engine::InputField>();
    // First the name that is proposed on opening, then one that was rolled.
    for (bool isRolled : {false, true}) {
        Run(0.4);
        if (isRolled)
            Tap("RandomName");
        Run(0.4);
        // In the second round the field still held "Bea", which is 3 letters long. More than 3
        // shows that a new proposal has taken its place.
        EXPECT_GT(name->Text().size(), 3u) << "nothing is proposed";
        Tap("NameInput");
        Run(0.1);
        ASSERT_TRUE(engine::Touch::Type("Bea"));
        // Typing has to replace the proposal: if the letters were added to it, the text would be
        // longer than "Bea".
        EXPECT_EQ(name->Text(), "Bea");
    }
}

TEST_F(RoleCreateTest, GoesOnWhenTheLinkIsBack) {
    Open(Create<RoleCreateData>());
    // Two taps with no pause between them, unlike Next. The second one must not carry the user
    // past the page with the name.
    for (int i = 0; i < 2; ++i)
        ASSERT_TRUE(engine::Touch::Tap("NextBtn"));
    Run(0.4);
    EXPECT_TRUE(Node::FindInWorld("SetName")) << "nobody's name is passed over";

    // The upload fails, but not before 0.3 seconds have passed, which leaves time to see the
    // user's picture on the screen first.
    local.Make("upload/uploadAvatar", "break=1&delay=0.3");
    ExpectError("upload/uploadAvatar");
    auto& picked = engine::Device::Pretend().pickedPicture;
    picked = engine::Files::ContentFolder() + "/pictures/heads/02.png";
    std::string drawn = Chosen().avatar;
    auto shown = At("Avatar")->Get<engine::Picture>();
    Await([&] { return bool(shown->Texture()); });
    Ref<engine::Texture> before = shown->Texture();
    Tap("UploadImg");
    // The picture changes twice: to the user's own while it is being sent, and away from it once
    // the sending has failed. NextBtn has to be usable again by then.
    Await([&] { return shown->Texture() != before; });
    Ref<engine::Texture> own = shown->Texture();
    Await([&] { return shown->Texture() != own && CanTap(At("NextBtn")); });
    picked.reset();
    // A picture that never reached the server may not be kept as the chosen one.
    EXPECT_EQ(Chosen().avatar, drawn);
    Next();

    local.Make("user/userInfoSet", "break=1");
    // The request is tried several times before the user is asked, and each failure is reported,
    // so as many errors are announced.
    for (int i = 0; i < WebManager::reconnectionTime; ++i)
        ExpectError("user/userInfoSet");
    const char* again = "UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again";
    // The test server for the rooms moves on just when Update is called, so the wait does that on
    // each look.
    auto asksAgain = [&] {
        server->Update();
        return Node::FindInWorld(again) && CanTap(At(again));
    };
    Next();
    Await(asksAgain);

    // The web requests work again from here on, but the address now leads to a room server that
    // takes connections and doesn't answer logins. So the next failure comes at a later step.
    local.Make("user/userInfoSet", "");
    auto rooms = std::exchange(*Networker::address, server->Address());
    server->answersLogins = false;
    Tap(again);
    // The comma runs Update first and then gives the number of connections as the condition.
    Await([&] { return server->Update(), server->connections > 0; });
    Await(asksAgain, 10);
    EXPECT_TRUE(IsOpen());

    *Networker::address = rooms;
    // With the old address back, one more tap on the same question finishes what was begun;
    // nothing is entered again.
    Tap(again);
    Await([] { return !IsOpen(); });
    Await([] { return !SignInWatch::GetInstance()->IsUnderWay(); });
    EXPECT_EQ(MainAccountData::Instance()->userBase->nickname, Chosen().nick_name);
    EXPECT_FALSE(Node::FindInWorld("LoadView"));
}

// The look's picture may come later than the user's own.
TEST_F(RoleCreateTest, APictureOfTheUsersOwnStays) {
    // Declared before the server, whose handler waits for it: the look's picture is held back
    // until the test sets this.
    std::atomic<bool> mayAnswer = false;
    TestServer slow([&](const TestServer::Question&) {
        while (!mayAnswer)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    // Set before Open, so that the look's picture is asked for at the slow server.
    MainAccountData::Instance()->cdn_url = slow.Address("");
    Open(Create<RoleCreateData>());
    Next();
    auto& picked = engine::Device::Pretend().pickedPicture;
    picked = engine::Files::ContentFolder() + "/pictures/heads/02.png";
    auto shown = At("Avatar")->Get<engine::Picture>();
    // Proves that the look's picture is still on its way; otherwise the test would show nothing
    // about one that comes late.
    EXPECT_FALSE(shown->Texture());
    Run(0.1);
    Tap("UploadImg");
    Await([&] { return shown->Texture() && CanTap(At("NextBtn")); });
    picked.reset();
    const Ref<engine::Texture> own = shown->Texture();
    // Now the held-back picture may arrive, and there is a second in which it could wrongly
    // replace the user's own.
    mayAnswer = true;
    Run(1);
    EXPECT_EQ(shown->Texture(), own);
    AwaitWrites();
}

TEST_F(RoleCreateTest, ShowsWhoWasChosenLast) {
    Open(Create<RoleCreateData>());
    Await([] { return Shown().size() == 1; });
    Chosen().avatar = "mine.jpg"; // the user's own picture
    auto row = At("systemMouldList")->Get<engine::ItemStops>();
    // Each look gets just 0.04 seconds, so the next is chosen while earlier ones may still be
    // dressing. Look 1 comes twice and is the last.
    for (int look : {0, 1, 2, 3, 1}) {
        row->GoTo(look);
        Run(0.04);
        EXPECT_TRUE(CanTap(At("NextBtn"))) << "nobody waits for clothes";
    }
    Await([] { return Shown().size() == 1; });
    Run(1);
    ASSERT_EQ(Shown().size(), 1);
    // This is the hair of look 1. An earlier look that was finished late would show other hair, or
    // stand there as a second person.
    EXPECT_EQ(Shown()[0]->bodyData->hair, "fe_toufa06");
    // Going through the looks may not put their pictures in place of the user's own.
    EXPECT_EQ(Chosen().avatar, "mine.jpg");
}

// The clothes of the first one take a while, and somebody else is chosen meanwhile.
TEST_F(RoleCreateTest, WhoIsDressedTooLateStaysAway) {
    TestServer slow([](const TestServer::Question&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    AllowErrors("late_top");
    Open(Create<RoleCreateData>());
    Await([] { return Shown().size() == 1; });
    auto row = At("systemMouldList")->Get<engine::ItemStops>();
    // Gives back the gender because the test tells by it who stands on the stage.
    auto choose = [&](int look) {
        row->GoTo(look);
        Run(0.04);
        return Chosen().gender;
    };
    const int first = choose(0);
    const std::string id = Chosen().mould_id;
    int other = 1;
    // Looks for somebody of the other gender than look 0, since two of the same couldn't be told
    // apart at the end.
    while (choose(other) == first)
        ++other;
    Run(1);
    // The address changes after the earlier looks have had a second to settle, so the slow server
    // is for what is asked from now on.
    MainAccountData::Instance()->cdn_url = slow.Address("");
    // Gives look 0 a garment that isn't on the device, so that dressing has to wait for the
    // server's 300 milliseconds.
    VantaClient::ElementModule::Instance()->SystemMouldDict[id]->mould_data->mould_wear =
        R"({"clothSave": [{"id": 2, "strValue": "late_top"}]})";
    choose(0);
    choose(other);
    // Well past those 300 milliseconds, so the late one has had every chance to appear.
    Await([end = Clock::SinceStart() + 0.8] { return Clock::SinceStart() > end; });
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_NE(Shown()[0]->creater->Gender, first);
}

TEST_F(RoleCreateTest, AddsLooksForWhoHasOne) {
    // Three rounds, so the view is also opened again after it was closed by either button.
    for (std::string end : {"NextBtn", "backBtn", "NextBtn"}) {
        auto request = Create<RoleCreateData>();
        request->isFirst = false;
        // Empty until one of the two callbacks puts in the name of its button. The comparison
        // below then shows that the right one was called.
        std::string ended;
        request->OnCreateComplete = [&](const Shared<MouldSystemCopyData>&) { ended = "NextBtn"; };
        request->OnBack = [&] { ended = "backBtn"; };
        Open(request);
        Run(0.4);
        Tap(end);
        Await([&] { return !ended.empty(); });
        EXPECT_EQ(ended, end);
        EXPECT_FALSE(IsOpen());
        Run(0.04);
        EXPECT_FALSE(Node::FindInWorld("CustomRoleScenePrefab")) << "the stage goes too";
    }
}

TEST_F(RoleCreateTest, BuildsTheStageAgainWhenItWentWithItsScene) {
    Open(Create<RoleCreateData>());
    Await([] { return Shown().size() == 1; });
    // Takes away the stage alone, as happens when its scene is unloaded, while the view and its
    // data stay.
    DestroyNow(At("CustomRoleScenePrefab"));
    Open(Create<RoleCreateData>()); // signed in once more
    // Looks for the stage first, because Shown can't be asked without it.
    Await([] { return Node::FindInWorld("CustomRoleScenePrefab") && Shown().size() == 1; });
}
