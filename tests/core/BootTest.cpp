// The start of the whole client against the local server.
#include "app/Classes.h"
#include "config/AppSettings.h"
#include "core/boot/BGK.h"
#include "engine/scene/Scene.h"
#include "scene/LoadController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::BGK;
using brask::GameWorld;
using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using brask::uikit::Listener;

namespace {

class BootTest : protected OwnData, public World {
protected:
    void Boot() {
        RegisterClasses();
        AppSettings::Set("gateways", server.Web() + "/config/launch");
        Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_LOGIN_VIEW,
                                              Listener([&] { ++logins; }));
        engine::LoadScene("preload");
        Run(0.04);
        EXPECT_TRUE(Node::FindInWorld(Loading));
        EXPECT_EQ(logins, 0);
        Await([&] { return logins > 0; });
    }

    static constexpr const char* Loading = "UGUI/UILayerGuide/LoadView";
    LocalServer server;
    int logins = 0;
};

} // namespace

TEST_F(BootTest, LeadsToTheLogin) {
    Boot();
    EXPECT_TRUE(BGK::Instance()->mIsNewDevice);
    auto controllers = Emvc::Inst()->ControllerMgr();
    EXPECT_EQ(controllers->GetController(EnumUIController::LoadController),
              LoadController::GetInstance())
        << "it is registered once";
    EXPECT_TRUE(controllers->GetController(EnumUIController::ChannelLoginController));

    engine::DestroyEverything();
    logins = 0;
    Boot();
    EXPECT_FALSE(BGK::Instance()->mIsNewDevice);
}

TEST_F(BootTest, ARestartKeepsWhatLivesForTheWholeRun) {
    Boot();
    auto boot = BGK::Instance();
    auto ui = GameWorld::UGUI();
    auto parked = Create<Node>("Parked", GameWorld::GameInstNode());
    auto ofScene = Create<Node>("Of the scene");

    boot->OnGameRestartHandler();
    boot->OnGameRestartHandler();
    Run(0.2);
    EXPECT_EQ(BGK::Instance(), boot);
    EXPECT_EQ(Node::FindAllWithTag("UGUI"), std::vector{ui});
    EXPECT_FALSE(Node::FindInWorld(Loading));
    EXPECT_FALSE(LoadController::isshowloadui);
    EXPECT_FALSE(parked);
    EXPECT_FALSE(ofScene);
    EXPECT_TRUE(GameWorld::GameInstNode());
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(
        std::ranges::count_if(log, [](auto& line) { return line.contains("DestroyDefault"); }), 1)
        << "two requests in a frame are one";
}

TEST_F(BootTest, FetchesTextsForFifteenSeconds) {
    Boot();
    TestServer web([](const TestServer::Question& question) {
        return question.path == "/silent" ? "" : TestServer::Ok(question.method + question.body);
    });
    std::string answer;
    Callback<std::string> good = [&](const std::string& text) { answer = "got " + text; };
    Callback<std::string> bad = [&](const std::string& text) { answer = text; };
    BGK::Instance()->GetHttpMessage(web.Address("/"), good, bad);
    Await([&] { return !answer.empty(); });
    EXPECT_EQ(std::exchange(answer, ""), "got GET");
    BGK::Instance()->StartRoutine(BGK::Instance()->GetWWW(web.Address("/"), " body", good, bad));
    Await([&] { return !answer.empty(); });
    EXPECT_EQ(std::exchange(answer, ""), "got POST body");

    BGK::Instance()->GetHttpMessage(web.Address("/silent"), good, bad);
    Run(14.9, 0.1);
    EXPECT_EQ(answer, "");
    Run(0.3, 0.1);
    EXPECT_EQ(answer, "Error! Http time out!");
}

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
