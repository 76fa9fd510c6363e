// What goes to the publisher's platform in the host activity, and what becomes of its answers.
#include "platform/PalluPlatformSDK.h"
#include "assets/download/DownLoadController.h"
#include "engine/base/MainThread.h"
#include "platform/SharedContent.h"
#include "platform/TolvaSdk.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "tests/Await.h"
#include "tests/ui/UiRoots.h"
#include "util/GameTool.h"

using engine::Device;
using tolvasdk::TolvaSdk;

namespace {

// Stands in for the host activity: handlers note what the game calls there, and Answer plays the
// activity's replies. Nothing starts the platform by itself, so a test either calls StartPlatform
// or looks at what happens before the start.
class PalluPlatformSDKTest : public UiRoots {
protected:
    PalluPlatformSDKTest() {
        for (const char* method : {"taEvent", "requestUpdateRole", "requestPay", "logMulti",
                                   "requestLogin", "sharedPictureLocal"})
            Device::OnCall(method, [=, this](const std::vector<Json>& arguments) {
                std::string line = method;
                // One line for each call, such as "requestLogin|3". A null argument reads "none",
                // which keeps it apart from an empty text.
                for (const Json& argument : arguments)
                    line += "|" + (argument.IsNull() ? "none" : argument.AsText());
                calls.push_back(line);
                return Json();
            });
    }
    // Drains the main thread after the message, so that a test can check the outcome on its next
    // line.
    static void Answer(const std::string& message, const std::string& text = "") {
        Device::Tell("PalluPlatformSDK", message, text);
        engine::MainThread::Drain();
    }
    void StartPlatform() {
        platform->SDKInit({}, {}, true);
        engine::MainThread::Drain();
    }
    // Takes the lines away as it returns them, so each use sees only what came since the last. A
    // bare Calls() throws away what doesn't matter to the test.
    std::vector<std::string> Calls() { return std::exchange(calls, {}); }

    Ref<PalluPlatformSDK> platform = PalluPlatformSDK::GetInstance();

private:
    std::vector<std::string> calls;
};

using Lines = std::vector<std::string>;

} // namespace

// What waited comes out grouped by name: both A's go before B, though B was told between them. The
// event sent from the callback of the start goes ahead of them all.
TEST_F(PalluPlatformSDKTest, EventsWaitForThePlatform) {
    platform->TaEvent("A", Json::Object({{"n", 1}}));
    // Text is passed on as it is, with its space, while the object above is written without any.
    // An event without data goes out as {}.
    platform->TaEvent("B", R"({"as": "text"})");
    platform->TaEvent("A");
    EXPECT_EQ(Calls(), Lines());
    platform->SDKInit([&] { platform->TaEvent("first"); }, {}, true);
    engine::MainThread::Drain();
    Lines sent = Calls();
    // The start may send events of its own after these, so only the first four are compared.
    ASSERT_GE(sent.size(), 4u);
    EXPECT_EQ(Lines(sent.begin(), sent.begin() + 4),
              (Lines{"taEvent|first|{}", R"(taEvent|A|{"n":1})", "taEvent|A|{}",
                     R"(taEvent|B|{"as": "text"})"}));

    // After the exit events are held back again, as they were before the start.
    platform->SDKExit({}, {});
    platform->TaEvent("late");
    EXPECT_EQ(Calls(), Lines());
    platform->TaEvent_af(AppsFlyerEvent::create_role_complete); // never waits
    // Only the first time does the name end in _first; the second call sends the plain one.
    platform->TaEvent_af(AppsFlyerEvent::create_role_complete);
    EXPECT_EQ(
        Calls(),
        (Lines{R"(taEvent|ad_af_create_role_complete_first|{"appsflyer":"create_role_complete"})",
               R"(taEvent|ad_af_create_role_complete|{"appsflyer":"create_role_complete"})"}));
}

TEST_F(PalluPlatformSDKTest, StartsUntilItWorks) {
    int starts = 0;
    // Replies from inside the call itself: the first two starts fail and the third works.
    Device::OnCall("requestInit", [&](const auto&) {
        Device::Tell("PalluPlatformSDK", ++starts < 3 ? "onInitFailed" : "onInitSuccess", "busy");
        return Json();
    });
    bool isLoggedIn = false;
    // Nothing here calls SDKInit, so the login has to bring on the start and wait for it.
    platform->Login(3, [&](const auto&) { isLoggedIn = true; }, {});
    EXPECT_FALSE(platform->mSDKIsInit);
    Run(0.5);
    EXPECT_EQ(starts, 1) << "a phone without a network has time";
    // The first new try comes later than half a second after the failure, and both tries fit into
    // these three seconds.
    Run(3);
    EXPECT_EQ(starts, 3);
    EXPECT_TRUE(platform->mSDKIsInit);
    Lines sent = Calls();
    // However many starts it took, the login that waited is sent once.
    EXPECT_EQ(std::ranges::count(sent, "requestLogin|3"), 1);
    Answer("onLoginSuccess", R"({"uid": 7})");
    EXPECT_TRUE(isLoggedIn);
}

TEST_F(PalluPlatformSDKTest, ALinkIsHeardOfWhateverElseThePlatformTells) {
    StartPlatform();
    std::string link;
    // Kept in a variable so that the very same callback can be taken off again below; it writes to
    // a local that ends with the test.
    Callback<std::string> hear = [&](const std::string& json) { link = json; };
    Watcher::On(PalluPlatformSDK::DeepLink, hear);
    // Both messages come by the same route and differ only in mod_name. The listener gets the
    // inner msg as text, not the envelope around it.
    for (const char* name : {"Survey", "DeepLink"})
        Answer("onExtendNativeSuccess",
               Json::Object({{"mod_name", name}, {"msg", R"({"inviter": "3"})"}}).Write());
    EXPECT_EQ(link, R"({"inviter": "3"})");
    Watcher::Off(PalluPlatformSDK::DeepLink, hear);
}

TEST_F(PalluPlatformSDKTest, AnswersReachWhoeverAskedLastOnce) {
    StartPlatform();
    std::string heard;
    platform->Login(1, [&](const auto&) { heard += "first "; }, {});
    // Replaces the login before it, so "first" is never heard, though that one had a callback for
    // success and this one has none.
    platform->Login(1, {}, [&](const auto& error) {
        heard += error->errMsg + " ";
        // The login asked for in here must survive the end of the answer that is just being
        // handled; callbacks cleared only after the call would take it along. The length stops the
        // tries should failures go on: "no " has 3 characters, so there is one more.
        if (heard.size() < 20) // tries again from inside the answer
            platform->Login(
                3, [&](const auto& user) { heard += user->open_id + ToText(user->is_guest); }, {});
    });
    Answer("onLoginFailed", "no");
    // The new login gets this answer and adds "ab" and "1" to "no ".
    Answer("onLoginSuccess", R"({"uid": 7, "open_id": "ab", "is_guest": 1})");
    EXPECT_EQ(heard, "no ab1");

    // Drops the lines of the logins above, so that only the next one is counted.
    Calls();
    platform->Login(1, [](const auto&) {}, {});
    // The uid is text here and a number in the answer before; both forms are read.
    Answer("onLoginSuccess", R"({"uid": "8", "open_id": "cd"})");
    Lines sent = Calls();
    EXPECT_EQ(std::ranges::count_if(
                  sent, [](auto& line) { return line.starts_with("requestUpdateRole|1||8|"); }),
              2)
        << "the platform hears who plays now";
}

TEST_F(PalluPlatformSDKTest, SendsRolesOrdersAndSharedThings) {
    auto role = Create<tolvasdk::RoleInfo>();
    role->serverId = "1";
    role->roleCreateTime = "then";
    role->appServerId = "app";
    TolvaSdk::getInstance()->updateRole(role);
    // Fields of the role that aren't set go out as empty text, hence the row of bars.
    EXPECT_EQ(Calls(), Lines{"requestUpdateRole|1||||||||||||||||app|then|3"});

    auto order = Create<tolvasdk::OrderInfo>();
    order->itemId = "gold";
    order->money = 600;
    order->num = 1;
    TolvaSdk::getInstance()->pay(order, role);
    // Here a text that isn't set goes out as null and reads "none", unlike in the line for the
    // role.
    EXPECT_EQ(Calls(), Lines{"requestPay|gold|none|none|none|none|none|0|600|1|none|0|1|none|none|"
                             "none|none|none|none|none"});

    auto picture = [](const char* path) {
        auto content = Create<PictureLocalContent>();
        content->path = path;
        return content;
    };
    // Content with nothing in it makes no call at all; the one line expected below belongs to the
    // second share.
    TolvaSdk::getInstance()->shared(SharedContent::newBuilder()->build());
    // Of several pictures only the first is sent, with the text, and an empty entry among them
    // does no harm.
    TolvaSdk::getInstance()->shared(SharedContent::newBuilder()
                                        ->setText("Look!")
                                        ->addPictureLocal(picture("1.png"))
                                        ->addPictureLocal(picture("2.png"))
                                        ->addPictureLocal({})
                                        ->build());
    EXPECT_EQ(Calls(), Lines{"sharedPictureLocal|Look!|1.png"});
}

TEST_F(PalluPlatformSDKTest, AnErrorTakesTheLinesBeforeItAlong) {
    // One more than is kept. Mere information isn't sent, it waits for an error.
    for (int i = 1; i <= 31; ++i)
        platform->LogReport("info", ToText(i));
    EXPECT_EQ(Calls(), Lines());
    platform->LogReport("error", "broken");
    platform->LogReport("error", "again");
    Lines sent = Calls();
    ASSERT_EQ(sent.size(), 2u);
    Json lines = Json::Parse(sent[0].substr(std::string("logMulti|").size())).value();
    // Thirty kept lines and the error itself. The list begins with "2", because "1" had to make
    // room for "31".
    EXPECT_EQ(lines.Size(), 31u);
    EXPECT_EQ(lines[0], Json::Object({{"log_level", "info"}, {"log_message", "2"}}));
    // The first error emptied the store, so the second goes alone.
    EXPECT_EQ(sent[1], R"(logMulti|[{"log_level":"error","log_message":"again"}])");
}

TEST_F(PalluPlatformSDKTest, PaymentsAndSharesTellWhatBecameOfThem) {
    StartPlatform();
    Calls();
    auto order = Create<tolvasdk::OrderInfo>();
    order->cpOrderId = "17";
    std::string result;
    platform->Play(order, Create<tolvasdk::RoleInfo>(), {},
                   [&](const auto& payment) { result = payment->orderId; }, {});
    // The order's number comes as a number and is handed on as text. The answer has no extra and
    // no message, and the event below carries both as empty text.
    Answer("onPayCancel", R"({"orderId": 9, "cpOrderId": "17"})");
    EXPECT_EQ(result, "9");
    EXPECT_EQ(Calls().back(), R"(taEvent|PayEvent|{"source":"17","type":"cacel","zf_orderId":"9",)"
                              R"("zf_cpOrderId":"17","zf_extra":"","zf_message":""})");

    std::string ended;
    // Two payments are open at once, and the same order object is changed for the second. The
    // first is still found by "17", so its id has to be noted when Play is called, not read from
    // the order later.
    for (const char* id : {"17", "18"}) {
        order->cpOrderId = id;
        // Given for every outcome, so it records which payment ended, not how.
        auto end = [&ended, id](const auto&) { ended += id; };
        platform->Play(order, Create<tolvasdk::RoleInfo>(), end, end, end);
    }
    // Ends only the payment whose cpOrderId it names, although "18" was asked for last.
    Answer("onPaySuccess", R"({"cpOrderId": "17"})"); // later than expected
    EXPECT_EQ(ended, "17");
    Answer("onPayFailed", R"({"cpOrderId": "18"})");
    EXPECT_EQ(ended, "1718");

    bool isShared = false;
    platform->sharedApp("Home", [&] { isShared = true; }, {}, {});
    Answer("onSharedSuccess");
    EXPECT_TRUE(isShared);
    Run(5);
    int code = 0;
    platform->sharedLink("DongTai", "Look!", "http://x/", {}, {},
                         [&](int failure, const std::string&) { code = failure; });
    // The code reaches the callback, and the player reads the message and the code, joined by a
    // colon.
    Answer("onSharedNativeFail", R"({"code": -2, "msg": "no app"})");
    EXPECT_EQ(code, -2);
    Run(0.3);
    EXPECT_EQ(TextAt("UGUI/UILayerGuide/Custom/Box/Text"), "Sharing didn't work\nno app:-2");
}

TEST_F(PalluPlatformSDKTest, WhoHasNotSignedInThroughItHearsOfAShare) {
    bool isShared = false;
    // Nothing was started and no Answer follows: for this kind of share, success is told without a
    // reply from the host.
    platform->sharedLink("Post", "", "https://world.example", [&] { isShared = true; }, {}, {});
    for (int i = 0; i < 2; ++i) // the platform starts first
        engine::MainThread::Drain();
    EXPECT_TRUE(isShared);
    Run(0.3);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Link copied"); // says where the link is now
}

TEST_F(PalluPlatformSDKTest, APaymentAndAShareThatAreAskedWhileItStartsAreDoneOnce) {
    auto role = Create<tolvasdk::RoleInfo>();
    for (const char* id : {"17", "18"}) { // somebody impatient orders twice
        auto order = Create<tolvasdk::OrderInfo>();
        order->cpOrderId = id;
        // None of these can go out before the start, and of those that wait only the latest is
        // kept: order 18 and, further down, 2.png.
        platform->Play(order, role, {}, {}, {});
    }
    for (const char* path : {"1.png", "2.png"}) // a double tap
        platform->sharedPicuterLocal("Post", "", path, {}, {}, {});
    engine::MainThread::Drain();
    std::string asked;
    // Boils the calls down to payments, named by their id between bars, and whole lines for
    // shares. Whatever else the start sends is passed over.
    for (const std::string& line : Calls())
        if (line.starts_with("requestPay") || line.starts_with("shared"))
            asked += line.starts_with("shared") ? line : line.contains("|17|") ? "17 " : "18 ";
    EXPECT_EQ(asked, "18 sharedPictureLocal||2.png");
}

TEST_F(PalluPlatformSDKTest, ADownloadThatFailsIsToldWithTheRoom) {
    StartPlatform();
    auto room = Create<RoomData>();
    room->room_name = "Moon garden";
    // Once inside a room and once without any, when a fixed name takes the place of the room's.
    for (const auto& [here, name] : {std::pair(room, "Moon garden"), {nullptr, "非场景"}}) {
        // Clears the round before, so that the name has to come from this download.
        Calls();
        LightSceneController::GetInstance()->roomData = here;
        ExpectError("nobody.zip");
        DownLoadController::GetInstance()->DownLoadBytes("nobody.zip", {}, false);
        // Each look takes the lines away and so sees only those that came since the look before.
        Await([&] { return engine::Join(Calls(), "").contains(name); });
    }
}

TEST_F(PalluPlatformSDKTest, AsksForNotificationsOnceOnADevice) {
    // Refused from the start, as there would be nothing to ask for otherwise.
    Device::Pretend().permissions["android.permission.POST_NOTIFICATIONS"] = false;
    int asked = 0;
    for (int i = 0; i < 2; ++i) {
        // Counts how often the callback runs; the second call goes by without it.
        platform->PermissionNotificationsEnabled([&] { ++asked; });
        engine::MainThread::Drain();
    }
    EXPECT_EQ(asked, 1);
}

TEST_F(PalluPlatformSDKTest, ReadsTheDevice) {
    // Before the platform has started there is no id to be had, and "0" stands for it.
    EXPECT_EQ(GameTool::GetAndroidPhoneUnid(), "0");
    StartPlatform();
    EXPECT_EQ(GameTool::GetAndroidPhoneUnid(), Device::Id());
    Device::OnCall("getQXPresetProperties", [](const auto&) { return Json(R"({"os": "x"})"); });
    // Lacks the fields that are needed, which is an error and not a set of zeros.
    EXPECT_THROW(platform->getQXPresetProperties(), Error);
    // Numbers may come as text. "1080" is read as a whole number and "10.5" is refused, while
    // refresh_rate may have a fraction, since the first round passes with 59.5.
    for (const char* width : {"1080", "10.5"}) {
        Json properties = Json::Object({{"screen_width", width}, {"refresh_rate", "59.5"}});
        // Valid in both rounds, so only the width decides.
        for (const char* number :
             {"screen_height", "total_memory", "total_space", "device_level", "is_simulator"})
            properties.Set(number, 1);
        // Takes the place of the handler before it. The properties are copied in, as they end with
        // this round of the loop, and go out as JSON text, not as an object.
        Device::OnCall("getQXPresetProperties",
                       [=](const auto&) { return Json(properties.Write()); });
        // Made a string so that the texts are compared; two bare pointers would compare addresses.
        if (width == std::string("1080"))
            EXPECT_EQ(platform->getQXPresetProperties()->screen_width, 1080);
        else
            EXPECT_THROW(platform->getQXPresetProperties(), Error);
    }
}
