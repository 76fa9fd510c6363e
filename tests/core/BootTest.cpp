// The start of the whole client against the local server.
#include "account/channel/UIChangeAccountControl.h"
#include "app/BGK.h"
#include "assets/filesystem/FileUtils.h"
#include "config/AppSettings.h"
#include "config/GameDefine.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/older/UIManager.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/UIColorlessMask.h"
#include "util/CustomUtils.h"

using brask::BGK;
using brask::GameWorld;
using brask::events::GameCustomEvent;
using brask::filesystem::FileUtils;
using brask::uikit::Emvc;
using brask::uikit::Listener;
using engine::Touch;

namespace {

// Holds one start of the client. OwnData is the first base, so it is set up before World and taken
// down after it. The count of logins tells a test whether the login view was asked for, and how
// often.
class BootTest : protected OwnData, public World {
protected:
    void Boot() {
        // Set before the scene is loaded, so that the start already finds the local server as its
        // gateway.
        AppSettings::Set("gateways", server.Web() + "/config/launch");
        Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_LOGIN_VIEW,
                                              Listener([&] { ++logins; }));
        engine::LoadScene("preload");
        // A few frames are enough for the loading view to show, but the login must not have been
        // asked for yet.
        Run(0.04);
        EXPECT_TRUE(Node::FindInWorld(Loading));
        EXPECT_EQ(logins, 0);
        // How long the rest takes depends on the answers of the server, so this waits for the
        // event and not for a fixed time.
        Await([&] { return logins > 0; });
    }

    static constexpr const char* Loading = "UGUI/UILayerGuide/LoadView";
    LocalServer server;
    int logins = 0;
};

} // namespace

TEST_F(BootTest, LeadsToTheLogin) {
    // The file has to be there before the start; afterwards it is read by its bare name, without
    // the download folder.
    ASSERT_TRUE(engine::Files::Write(data / "download/version.txt", "downloaded"));
    Boot();
    EXPECT_EQ(FileUtils::Instance()->getEncodeStringFromFile("version.txt"), "downloaded");
    EXPECT_TRUE(GameDefine::IsNewDevice);
    auto controllers = Emvc::Inst()->ControllerMgr();
    EXPECT_EQ(controllers->GetController(EnumUIController::LoadController),
              LoadController::GetInstance())
        << "it is registered once";
    EXPECT_TRUE(controllers->GetController(EnumUIController::ChannelLoginController));

    CustomUtils::SetESetting(ESystemSetting::ZhenLink, 0);
    UIChangeAccountControl::Inst()->EndAccount(); // the phone is the same at the next start
    // The second start happens in the same process: the nodes are gone, but what was stored stays,
    // so the device is no longer new.
    engine::DestroyEverything();
    // Without this, Boot() would fail its check for zero logins and its wait would end at once.
    logins = 0;
    Boot();
    EXPECT_FALSE(GameDefine::IsNewDevice);
    EXPECT_EQ(Clock::TargetRate(), 30) << "as the user chose";
}

TEST_F(BootTest, ARestartKeepsWhatLivesForTheWholeRun) {
    Boot();
    auto boot = BGK::Instance();
    auto ui = GameWorld::UGUI();
    // One node below the persistent one and one of the scene itself: both have to go, while the
    // persistent parent stays.
    auto parked = Create<Node>("Parked", GameWorld::GameInstNode());
    auto ofScene = Create<Node>("Of the scene");

    // No frame runs between the two calls, so they have to act as a single restart.
    boot->OnGameRestartHandler();
    boot->OnGameRestartHandler();
    Run(0.2);
    EXPECT_EQ(BGK::Instance(), boot);
    // Comparing the whole list shows both that the root survived and that no second one was made
    // beside it.
    EXPECT_EQ(Node::FindAllWithTag("UGUI"), std::vector{ui});
    EXPECT_FALSE(Node::FindInWorld(Loading));
    EXPECT_FALSE(*UILoading::isshowloadui);
    // A Ref turns false once its node is destroyed.
    EXPECT_FALSE(parked);
    EXPECT_FALSE(ofScene);
    EXPECT_TRUE(GameWorld::GameInstNode());
    EXPECT_EQ(logins, 1);
    // Bundles are looked for at the start and once more: two requests in a frame are one.
    EXPECT_EQ(std::ranges::count_if(log, [](auto& line) { return line.contains("ABMainfest"); }),
              2);
}

TEST_F(BootTest, AFeatureThatFailsKeepsNobodyOut) {
    // A listener with other argument types makes the controllers of scenes, of their tasks and of lessons fail.
    Watcher::On<int>(RefreshSceneController::Refreshscene_viewloadok.name, [](int) {});
    ExpectError("RefreshSceneController");
    ExpectError("NewbieSceneTaskController");
    ExpectError("StartLearnGuiderController");
    Boot();
    // A controller besides the three that fail is registered all the same, and Boot() has
    // returned, so the login was reached.
    EXPECT_TRUE(
        Emvc::Inst()->ControllerMgr()->GetController(EnumUIController::SceneDetailsController));
}

// From below: pages of the older stack, views, toasts and dialogs, what keeps touches from all.
TEST_F(BootTest, EachRootOfTheUiHasItsPlace) {
    Boot();
    EXPECT_TRUE(GameWorld::UICamera());
    EXPECT_TRUE(Node::FindInWorld("UGUI/UILayerSys/DisConUILoading"));
    // Puts a button below the given root. Whether it can be reached then shows which roots lie
    // above it.
    auto cover = [](Ref<Node> root) { return engine::BuildTemplate("components/button", root); };
    // The result isn't used; the call comes before the first lookup below Canvas.
    UIManager::GetInstance();
    auto joystick = cover(Node::FindInWorld("Canvas/uiUIRoot"));
    auto button = cover(Node::FindInWorld("UGUI/UGUIRoot"));
    EXPECT_FALSE(Touch::CanReach(joystick));
    EXPECT_TRUE(Touch::CanReach(button));
    auto door = cover(Node::FindInWorld("Canvas/popUIRoot"));
    // The same button could be reached two lines earlier: the new one in the popup root now lies
    // over it.
    EXPECT_FALSE(Touch::CanReach(button));
    HintBillboard::Show("提示", "是否删除此作品", {});
    Run(0.5);
    auto sure = Node::FindInWorld("UGUI/UILayerPop/hintbillboard/GB/Sure");
    EXPECT_TRUE(Touch::CanReach(sure));
    // The mask takes touches at once, before another frame runs, and is gone by itself 1.6 seconds
    // later.
    UIColorlessMask::Instance()->Show(1);
    EXPECT_FALSE(Touch::CanReach(sure));
    Run(1.6);
    EXPECT_TRUE(Touch::CanReach(sure));
    engine::LoadScene("Game");
    Run(0.2);
    EXPECT_FALSE(Node::FindInWorld("Splash")) << "it would hide the room";
    // What was put below the popup root outlives the change of scene.
    EXPECT_TRUE(door);
}

TEST_F(BootTest, FetchesTextsForFifteenSeconds) {
    Boot();
    // Echoes method and body, so that the answer shows how the request was sent. The path /silent
    // gets no echo and serves the time limit below.
    TestServer web([](const TestServer::Question& question) {
        return question.path == "/silent" ? "" : TestServer::Ok(question.method + question.body);
    });
    std::string answer;
    // The prefix tells which of the two callbacks has answered.
    Callback<std::string> good = [&](const std::string& text) { answer = "got " + text; };
    Callback<std::string> bad = [&](const std::string& text) { answer = text; };
    BGK::Instance()->GetHttpMessage(web.Address("/"), good, bad);
    Await([&] { return !answer.empty(); });
    // The exchange also empties the answer; otherwise the next wait would end at once with the old
    // text.
    EXPECT_EQ(std::exchange(answer, ""), "got GET");
    // This one returns a routine that has to be started, and it sends its body as a POST.
    BGK::Instance()->StartRoutine(BGK::Instance()->GetWWW(web.Address("/"), " body", good, bad));
    Await([&] { return !answer.empty(); });
    EXPECT_EQ(std::exchange(answer, ""), "got POST body");

    BGK::Instance()->GetHttpMessage(web.Address("/silent"), good, bad);
    // Nothing may come at 14.9 seconds; 0.3 more make 15.2, past the limit, and the error arrives
    // without the prefix of the good callback.
    Run(14.9, 0.1);
    EXPECT_EQ(answer, "");
    Run(0.3, 0.1);
    EXPECT_EQ(answer, "Error! Http time out!");
}

// Parts are compared as numbers: 1.2.10 is ahead of 1.2.9, though as text it would sort before it.
// An update is also wanted for 2.0.0 against 1.5.0, where the local version is higher, and for
// targets with a missing part, a part that is no number, or no text.
TEST(VersionCheck, ComparesEachPartByItself) {
    struct {
        const char *local, *target;
        bool needsUpdate;
    } cases[] = {{"1.2.3", "1.2.3", false}, {"1.2.10", "1.2.9", false}, {"1.2.9", "1.2.10", true},
                 {"2.0.0", "1.5.0", true},  {"1.2.3", "1.2", true},     {"1.2.3", "1.2.x", true},
                 {"1.2.3", "", true}};
    for (const auto& c : cases)
        EXPECT_EQ(BGK::NeedsUpdate(c.local, c.target), c.needsUpdate) << c.local << " " << c.target;
}
