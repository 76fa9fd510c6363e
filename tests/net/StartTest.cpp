// From the launch gateway to the signed-in account, most of it against the local server.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "config/AppSettings.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "config/tables/DataController.h"
#include "engine/device/Device.h"
#include "net/http/PROTOCOLS.h"
#include "net/socket/Networker.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"

namespace {

class StartTest : public UiRoots {
protected:
    // Errors of the attempts that failed.
    std::vector<std::string> Launch() {
        // Ends in one of two ways: the launch succeeds, or the window that tells of no answer
        // opens. The errors are gathered until then, one for each failed attempt.
        std::vector<std::string> errors;
        bool isLaunched = false;
        SignIn::GetInstance()->MainLogin(
            [&] { isLaunched = true; }, [&](const std::string& error) { errors.push_back(error); });
        Await([&] { return isLaunched || Node::FindInWorld("UGUI/UILayerGuide/NoAnswer"); }, 10);
        return errors;
    }

    // "" when it worked, else the code of the reply.
    static std::string SignIn(int type, const std::string& token, const std::string& mobile = "",
                              const std::string& code = "") {
        auto data = Create<LoginInData>();
        data->loginType = type;
        data->token = token;
        data->mobile = mobile;
        data->mobile_code = code;
        // Stays empty until one of the callbacks comes, so success, which is "", differs from no
        // reply at all.
        std::optional<std::string> failure;
        // Before a :: only types and namespaces are looked up, so this is the class and not the
        // method we are in.
        SignIn::GetInstance()->Login([&] { failure = ""; }, data,
                                     [&](const Json& reply) { failure = reply["code"].AsText(); });
        Await([&] { return failure.has_value(); });
        return failure.value_or("no answer");
    }
};

} // namespace

TEST_F(StartTest, FindsItsServersAndSignsIn) {
    LocalServer server;
    AppSettings::Set("gateways", server.Web() + "/config/launch");
    EXPECT_TRUE(Launch().empty());
    EXPECT_EQ(*PROTOCOLS::URL, server.Web() + "/api/");
    EXPECT_EQ(GameDefine::TargetAppVersion, "1.0.0");

    // The wrong code comes first, to show that a failed login leaves no account behind.
    ExpectError("This is not the code");
    EXPECT_EQ(SignIn(2, "", "13800000000", "0000"), "999995");
    EXPECT_FALSE(MainAccountData::Instance());
    EXPECT_EQ(SignIn(2, "", "13800000000", "1234"), "");
    auto account = MainAccountData::Instance();
    EXPECT_EQ(account->userBase->user_id, "1001");
    EXPECT_GT(CfgManager::Instance().dic_vantor_tag.size(), 3u) << "the login waits for the tables";
    EXPECT_TRUE(Networker::address->starts_with("127.0.0.1:")) << *Networker::address;

    // The three kinds of login differ in whom they find: the phone number made 1001, its token
    // leads back to 1001, and the device is somebody new, 1002.
    EXPECT_EQ(SignIn(1, account->token), "") << "with the stored token";
    EXPECT_EQ(MainAccountData::Instance()->userBase->user_id, "1001");
    EXPECT_EQ(SignIn(6, "a device"), "");
    EXPECT_EQ(MainAccountData::Instance()->userBase->user_id, "1002");
    // Goes through all that was logged, the failed login included: neither the token nor the right
    // code may stand there.
    for (const std::string& line : log)
        EXPECT_FALSE(line.contains(account->token) || line.contains("1234")) << line;
}

TEST_F(StartTest, TellsWhereTheUserIs) {
    engine::Device::Pretend().location = {.latitude = 52.5, .longitude = 13.25};
    std::string asked;
    TestServer server([&](const TestServer::Question& question) {
        asked = question.body;
        // A refusal is enough, as only the question matters here. It also keeps the login from
        // going on to anything this server can't answer.
        return TestServer::Ok(R"({"code": "5"})");
    });
    *PROTOCOLS::URL = server.Address("/api/");
    ExpectError("code:5");
    EXPECT_EQ(SignIn(6, "a device"), "5");
    // The longitude comes first, though the location is set the other way round. %7C is the bar
    // between the two, escaped for the form.
    EXPECT_TRUE(asked.contains("gps=13.25%7C52.5")) << asked;
}

TEST_F(StartTest, TriesOneGatewayAfterTheOther) {
    std::string good = R"({"gateway": {"api_url_app": "http://a/", "api_url_pc": "", "cdn_url": "",
        "table_version": "1.0.74", "language_version": "1.0.74", "app_version": "", "app_download": ""}})";
    std::vector<std::string> asked;
    TestServer server([&](const TestServer::Question& question) {
        // Noted before the answer is chosen, so /flaky counts itself: its first visit makes 1 and
        // gets an empty reply, the second makes 2 and gets the good one.
        asked.push_back(question.path);
        EXPECT_EQ(question.body,
                  "channel=&version=1.0.0&imei=&device_id=0&sys=android&app_version=1");
        return TestServer::Ok(question.path == "/down"                  ? "<html>Sorry</html>"
                              : question.path == "/empty"               ? R"({"code": "0"})"
                              : std::ranges::count(asked, "/flaky") < 2 ? ""
                                                                        : good);
    });
    // The gateways stand in one setting with spaces between them, and after the last one it starts
    // again with the first.
    AppSettings::Set("gateways", server.Address("/down") + " " + server.Address("/empty") + " " +
                                     server.Address("/flaky"));
    // Five attempts fail, down, empty, flaky, down, empty, and the sixth succeeds. No JSON, JSON
    // without a gateway and no body at all give the same error.
    for (int i = 0; i < 5; ++i)
        ExpectError("the reply has no gateway");
    EXPECT_EQ(Launch().size(), 5u);
    EXPECT_EQ(asked,
              (std::vector<std::string>{"/down", "/empty", "/flaky", "/down", "/empty", "/flaky"}));
    // The reply leaves api_url_pc empty, so api_url_app is given even when asked with true.
    EXPECT_EQ(PROTOCOLS::GetURL(true), "http://a/") << "there is no second address";
}

TEST_F(StartTest, GivesUpAfterFifteenAttempts) {
    // Nobody is expected to listen on port 1, so each attempt fails at once. After the fifteenth
    // the window opens, which ends the wait in Launch.
    AppSettings::Set("gateways", "http://127.0.0.1:1/");
    for (int i = 0; i < 15; ++i)
        ExpectError("Couldn't connect to server");
    EXPECT_EQ(Launch().size(), 15u);
}
