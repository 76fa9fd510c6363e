// Signing in where servers are silent, refuse or talk nonsense: there is always a way out.
#include "account/SignInWatch.h"
#include "app/BGK.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/scene/Scene.h"
#include "tests/Await.h"
#include "tests/net/GameServer.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"
#include "util/GameTool.h"

using engine::Files;
using engine::Touch;

namespace {

// Lets the client sign in by itself against a local web server and a game server, whose answers
// the tests spoil and mend. Start() stores a user and loads the first scene; the client's
// questions then reach the handler of web_, which looks at silent, launch_ and login_ anew each
// time, and the game connection reaches rooms. A test can therefore change a reply between two
// attempts. Waiting goes through Await() of this class, which keeps rooms working. Tests with
// several cases destroy everything after each, so that the next begins in an empty world.
class SignInTroubleTest : protected OwnData, public World {
protected:
    void Start() {
        engine::Device::Pretend().language = "en";
        AppSettings::Set("gateways", web_.Address("/config/launch"));
        // A stored user, who is signed in without being asked.
        GameTool::SetString("local_phone", "13800000000");
        GameTool::SetString("local_token", "old");
        engine::LoadScene("preload");
    }
    // IsOfficialLogin is set on the object itself, so the scene must have made it first, and the
    // attempt must be under way before the flag changes.
    void StartOfPlatform() {
        Start();
        Await([] { // then nobody waits for the platform itself
            return brask::BGK::Instance() && SignInWatch::GetInstance()->IsUnderWay();
        });
        brask::BGK::Instance()->IsOfficialLogin = true;
    }
    // Calls rooms.Update() before each check, so that the game server works while the test waits.
    // The :: is needed, since this method hides the free function of the same name.
    void Await(const std::function<bool()>& done) {
        ::Await(
            [&] {
                rooms.Update();
                return done();
            },
            10);
    }
    void AwaitNode(const char* path) {
        Await([=] { return bool(Node::FindInWorld(path)); });
    }
    // Waits twice, since a node may exist while something still keeps a touch from reaching it.
    // The short run afterwards gives the tap time to take effect.
    void Tap(const char* path) {
        AwaitNode(path);
        Await([=] { return Touch::CanReach(Node::FindInWorld(path)).has_value(); });
        auto tapped = Touch::Tap(path);
        EXPECT_TRUE(tapped) << tapped.error();
        Run(0.04);
    }
    // Gives an empty text if the node is missing, so an absent question fails the comparison
    // instead of ending the whole run.
    static std::string Says(const char* path) {
        auto node = Node::FindInWorld(path);
        return node ? node->GetBelow<engine::Label>()->Text() : "";
    }

    // What stands in the local server's files, for a user who has his avatar.
    std::string File(const std::string& name) {
        std::string text =
            Files::Read(Files::ContentFolder() + "/../localserver/replies/" + name + ".json")
                .value();
        text = engine::Replace(text, "$web", web_.Address(""));
        text = engine::Replace(text, "$rooms", rooms.Address());
        text = engine::Replace(text, R"("mould_id": "")", R"("mould_id": "9")");
        text = engine::Replace(text, R"("user_id": "")", R"("user_id": "7")");
        text = engine::Replace(text, R"("table_version": "1.0.74")", R"("table_version": "2.0")");
        // The fields go right behind the first brace and end with a comma, so the file must hold
        // an object with at least one field: {"a": 1} becomes {"code": "0", "t": 1766462400,
        // "token": "new","a": 1}.
        return text.insert(text.find('{') + 1, R"("code": "0", "t": 1766462400, "token": "new",)");
    }

    std::atomic<const char*> silent = "nobody"; // the path that gets no answer
    // Counts only logins that get a reply, as a silent path returns before this is raised.
    std::atomic<int> logins = 0;
    GameServer rooms;

    TestServer web_{[this](const TestServer::Question& question) -> std::string {
        // The first match wins, so silence is checked before all replies, and the plain success
        // for /api/ comes after the special ones.
        if (question.path.contains(silent.load()))
            return "";
        if (question.path.contains("launch"))
            return TestServer::Ok(launch_);
        if (question.path.contains("user/login")) {
            ++logins;
            return TestServer::Ok(login_);
        }
        if (question.path.contains("updates"))
            return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
        if (question.path.contains("/api/"))
            return TestServer::Ok(R"({"code": "0"})");
        return ""; // the rest of the content never comes
    }};
    // Must stay below web_ and rooms: members are made in the order of their declaration, and
    // File() asks both for their addresses.
    std::string launch_ = File("config/launch"), login_ = File("user/login");
};

} // namespace

TEST_F(SignInTroubleTest, WhoeverIsSilentTheUserIsAskedAndCanTryAgain) {
    for (const char* path : {"launch", "user/login"}) {
        silent = path;
        Start();
        AwaitNode("SignInQuestion");
        EXPECT_EQ(Says("SignInQuestion"), "This takes longer than usual") << path;
        // The path must answer again before the tap, or the second attempt would end in the same
        // question.
        silent = "nobody";
        Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
        AwaitNode("HomeView");
        EXPECT_FALSE(Node::FindInWorld("SignInQuestion"));
        EXPECT_FALSE(Node::FindInWorld("LoadView"));
        engine::DestroyEverything();
    }
}

TEST_F(SignInTroubleTest, WithoutANetworkTheUserTriesAgainOrLeaves) {
    for (int i = 0; i < 15; ++i)
        ExpectError("connect to server");
    Start();
    // Start() has just set the working address, so the dead one has to come after it.
    AppSettings::Set("gateways", "http://127.0.0.1:1/");
    AwaitNode("SignInQuestion");
    EXPECT_EQ(Says("SignInQuestion"), "No connection");
    EXPECT_EQ(Says("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Back"), "Quit");
    AppSettings::Set("gateways", web_.Address("/config/launch"));
    Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
    AwaitNode("HomeView");
}

// Nonsense may be the page of a public network, for instance, until the user has signed in there.
TEST_F(SignInTroubleTest, AfterNonsenseTheStoredAccountIsStillGood) {
    const std::string good = login_;
    const struct {
        const char* reply;
        bool isOfPlatform;
    } cases[] = {{"<html>Sorry</html>", false},
                 {"<html>Sorry</html>", true},
                 {"[]", false},
                 {R"({"code": "0"})", true}};
    for (const auto& [reply, isOfPlatform] : cases) {
        login_ = reply;
        // A reply that starts with a brace is an object and fails for want of its fields; the page
        // and the list already fail as a request.
        ExpectError(reply[0] == '{' ? "the login's reply has no" : "request");
        GameTool::SetString("token", "Mia");
        GameTool::SetString("userInfo", "{}");
        isOfPlatform ? StartOfPlatform() : Start();
        AwaitNode("SignInQuestion");
        EXPECT_FALSE(Node::FindInWorld("phoneInput")) << reply;
        login_ = good;
        Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
        AwaitNode("HomeView");
        EXPECT_EQ(GameTool::GetString("token"), "Mia");
        engine::DestroyEverything();
    }
}

TEST_F(SignInTroubleTest, OnlyARefusedTokenIsForgotten) {
    // Both refusals lead to the login page, but of the two only 999998 also empties the stored
    // token.
    const struct {
        const char *code, *token;
    } cases[] = {{"500", "Mia"}, {"999998", ""}};
    for (const auto& [code, token] : cases) {
        login_ = Json::Object({{"code", code}, {"message", "Not now"}}).Write();
        ExpectError("Not now");
        GameTool::SetString("token", "Mia");
        GameTool::SetString("userInfo", "{}");
        StartOfPlatform();
        AwaitNode("UIChannelLogin");
        // The token is looked at once the attempt is over, so that nothing of it can still change
        // the token.
        Await([] { return !SignInWatch::GetInstance()->IsUnderWay(); });
        EXPECT_EQ(GameTool::GetString("token"), token) << code;
        engine::DestroyEverything();
    }
}

TEST_F(SignInTroubleTest, AGameServerThatNeverAnswersTheLoginIsLeft) {
    rooms.answersLogins = false;
    Start();
    AwaitNode("SignInQuestion");
    Await([&] { return rooms.connections >= 2; }); // the client goes on trying meanwhile
    EXPECT_FALSE(Node::FindInWorld("ReconnetView")) << "one question is enough";
    Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Back");
    AwaitNode("phoneInput");
    // Counted once the phone page is there. The loop keeps rooms updated for 1000 runs of 0.02, 20
    // in all, so a further connection would be noticed.
    int connections = rooms.connections;
    for (int i = 0; i < 1000; ++i, rooms.Update())
        Run(0.02);
    EXPECT_EQ(rooms.connections, connections) << "nothing of the attempt goes on";
    EXPECT_FALSE(Node::FindInWorld("SignInQuestion"));
    EXPECT_FALSE(Node::FindInWorld("LoadView"));
}

TEST_F(SignInTroubleTest, TheUserLearnsWhyTheGameServerRefuses) {
    rooms.loginCode = 5;
    rooms.loginMessage = "Closed for an hour";
    Start();
    AwaitNode("SignInQuestion");
    EXPECT_EQ(Says("UGUI/UILayerGuide/SignInQuestion/Box/More"), "Closed for an hour");
    Run(10);
    // A refusal is an answer: unlike silence, it isn't followed by new connections.
    EXPECT_EQ(rooms.connections, 1);
    rooms.loginCode = 0;
    Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
    AwaitNode("HomeView");
    // Again starts with the web login, not just with the game server, which makes one login for
    // each of the two attempts.
    EXPECT_EQ(logins, 2);
}

TEST_F(SignInTroubleTest, TheCloseButtonLeadsBackAtAnyTime) {
    silent = "user/login";
    Start();
    Tap("closeBtn");
    AwaitNode("phoneInput");
    // The login is still silent, so the request that was given up stays unanswered during this run
    // and mustn't raise the question.
    Run(100);
    EXPECT_FALSE(Node::FindInWorld("SignInQuestion"));
    EXPECT_FALSE(Node::FindInWorld("Custom")) << "nobody speaks of the attempt any more";
}
