/*
 * Puts requests through WebManager, directly or by way of SharedCall, to a scripted server, and
 * checks what arrives there and what callers and the user get to hear. A test sets answers first,
 * since the server gives them in turn and repeats the last; "-" is an answer that breaks off.
 * Errors that will be logged are announced with AllowErrors() or ExpectError() before the request.
 * Then the test waits until the client is idle or a callback has come, and looks at questions, at
 * the toast and at the dialog that appears when no answer comes.
 */
#include "net/http/WebManager.h"

#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "server/NetworkController.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using engine::WebForm;

namespace {

class WebManagerTest : public Api {
protected:
    // Both start as null, so a success that is still null shows that its callback was not called
    // with a reply.
    struct Outcome {
        Json success, failure;
    };
    Outcome Ask(const std::string& path = "room/roomList") {
        Outcome outcome;
        WebManager::GetInstance()->HttpPostRequest_Send(
            path, {{"page", "2"}}, [&](const Json& reply) { outcome.success = reply; },
            [&](const Json& reply) { outcome.failure = reply; });
        EXPECT_TRUE(IsBusy());
        // The callbacks write into a local of this function, so the request has to be over before
        // it returns.
        Await([] { return !IsBusy(); }, 10); // the pauses between attempts are short here
        return outcome;
    }
    // A part of the dialog that asks what to do without an answer.
    static Ref<Node> Question(const std::string& part = "Behind") {
        // Null while the dialog is not up, which is how the tests tell that nobody is being asked.
        return Node::FindInWorld("UGUI/UILayerGuide/NoAnswer/" + part);
    }
};

} // namespace

TEST_F(WebManagerTest, SaysWhoAsksAndHandsOnTheReply) {
    // The code is a number here and a string in most other replies; both forms of 0 are a success.
    answers = {R"({"code": 0, "name": "Lin"})"};
    EXPECT_EQ(Ask().success["name"].AsText(), "Lin");
    EXPECT_EQ(questions.at(0).path, "/api/room/roomList");
    EXPECT_EQ(questions.at(0).body, "token=secret&page=2&device_id=0");
    // The token went out in the body just checked, but no line of the log may show it.
    for (const std::string& line : log)
        EXPECT_FALSE(line.contains("secret")) << line;
}

TEST_F(WebManagerTest, PutsMoneyOnTheAccountBeforeAnybodyHears) {
    std::vector<std::vector<int>> totals;
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::CalculateMoneyEvent,
        [&](const Any& data) { totals.push_back(data.As<std::vector<int>>()); });
    // Amounts come as numbers, as strings or as null. The listener hears of two steps: the second
    // purse at 5 while jb is still 50, then jb at 150 with the 100 of ajb added.
    answers = {R"({"code": "0", "ajb": 100, "czs": "5", "azs": null})"};
    Ask();
    EXPECT_EQ(totals, (std::vector<std::vector<int>>{{50, 5}, {150, 5}}));

    // The same answer comes again, but without callbacks its 100 is not added: jb stays at 150 and
    // does not become 250.
    WebManager::GetInstance()->HttpPostRequest_Send("x", {}, {}, {});
    Await([] { return !IsBusy(); });
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 150) << "nobody wanted that reply";

    // Both sums leave the range of an int: azs is added to 5, and cjb is taken away, so its
    // negative amount raises the 150. Each purse stops at INT_MAX and does not wrap around to a
    // debt.
    answers = {R"({"code": "0", "azs": 2147483647, "cjb": -2147483648})"};
    Ask();
    EXPECT_EQ(totals.back(), (std::vector{INT_MAX, INT_MAX})) << "as much as there can be";
}

// The server is there, so there is nothing to ask the user.
TEST_F(WebManagerTest, APathThatTheServerLacksIsARefusal) {
    answers = {"HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"};
    AllowErrors("room/roomList");
    // The status takes the place of the code that an empty body cannot give. The path is asked for
    // twice before the request fails, and no dialog comes up.
    EXPECT_EQ(Ask().failure["code"].AsText(), "404");
    EXPECT_FALSE(Question());
    EXPECT_EQ(questions.size(), 2);
}

// The answer to the first attempt got lost, or nobody heard that one.
TEST_F(WebManagerTest, ARefusalAfterwardsMayMeanThatItIsGone) {
    const std::string server = *PROTOCOLS::URL;
    AllowErrors("user/mouldDelete");
    AllowErrors("code:7");
    // If the first attempt reached the server and only its answer got lost, the refusal of the
    // second means that the deed is done, and the caller hears a success. If the first found
    // nobody at its address, nothing can have been done, and the same refusal is a failure.
    for (bool wasHeard : {true, false}) {
        SCOPED_TRACE(wasHeard);
        answers = {R"({"code": "7"})"};
        if (wasHeard)
            answers.insert(answers.begin(), "-");
        else
            *PROTOCOLS::URL = "http://127.0.0.1:1/api/";
        questions.clear();
        std::optional<bool> isGone;
        SharedCall::Ask(
            "user/mouldDelete", {}, [&](const Json&) { isGone = true; },
            [&](const Json&) { isGone = false; });
        // Lets the first attempt fail at the dead address before the real one is back; otherwise
        // the server would hear that attempt after all.
        Run(0.3);
        *PROTOCOLS::URL = server;
        Await([&] { return isGone.has_value(); });
        EXPECT_EQ(isGone, wasHeard);
    }
}

// A server that is in trouble may send anything.
TEST_F(WebManagerTest, OtherRepliesAreFailures) {
    // Whether the message is read out depends on code and path: 17 is silent for "a" but not for
    // the login, 999985 reads its message, and 888888 has words of its own in place of "Poor". The
    // later replies have no code, are cut short or are no object at all.
    struct {
        const char *path, *reply, *toast;
    } cases[] = {
        {"a", R"({"code": "17", "message": "No such gift"})", ""},
        {"a", R"({"code": "999985", "message": "Too often"})", "Too often"},
        {"user/login", R"({"code": "17", "message": "Wrong code"})", "Wrong code"},
        {"a", R"({"code": "888888", "message": "Poor"})", "Not enough money"},
        {"a", R"({"name": "Lin", "ajb": 1000})", ""},
        {"a", "<html>Sorry</html>", ""},
        {"a", R"({"code": "0", "ajb")", ""},
        {"a", "[]", ""},
        {"a", "", ""},
    };
    AllowErrors(
        "Http request complete error"); // after a refusal for lack of money, the purse is asked for
    for (const auto& c : cases) {
        answers = {c.reply};
        Outcome outcome = Ask(c.path);
        EXPECT_TRUE(outcome.success.IsNull()) << c.reply;
        const Json reply = Json::Parse(c.reply).value_or(Json());
        // The caller gets the reply itself if it is an object, even one without a code. For
        // anything else, such as "[]" or a page of HTML, it gets an empty object.
        EXPECT_EQ(outcome.failure, reply.IsObject() ? reply : Json::Object()) << c.reply;
        auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
        EXPECT_EQ(toast ? TextAt("UGUI/UILayerSys/UniversalHnit") : "", c.toast) << c.reply;
        // Otherwise the next case, which may expect none, would find this toast.
        if (toast)
            DestroyNow(toast);
    }
    // One of the replies held an ajb of 1000 but no code; a failure leaves the purse alone.
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 50);
}

// It is read once, and only by who waits for it.
TEST_F(WebManagerTest, ARefusalThatNobodyHearsIsReadByWhoeverWaits) {
    // An empty lambda still counts as somebody who hears the failure, so no general toast follows.
    // Only SharedCall::Ignore itself, or no callback at all, stands for nobody; replacing one by
    // the other changes what the user sees.
    auto own = [](const Json&) {};
    auto says = [](const Json&) { Toast("操作失败"); };
    const Callback<Json> nobody(&SharedCall::Ignore);
    // A reply with code 0 whose "rooms" is no list is a failure like the others. A caller with a
    // toast of its own is overruled by 999985, whose message is shown instead, and Quiet keeps
    // even the general toast away.
    struct {
        const char* reply;
        Callback<Json> failed;
        Asking how;
        const char* toast;
    } cases[] = {
        {R"({"code": "17", "message": "No such room"})", nobody, Asking::Busy,
         "That didn't work. Try again."},
        {R"({"code": "0", "rooms": 7})", nobody, Asking::Busy, "That didn't work. Try again."},
        {R"({"code": "17"})", {}, Asking::Busy, "That didn't work. Try again."},
        {R"({"code": "17"})", nobody, Asking::Quiet, ""},
        {R"({"code": "17"})", own, Asking::Busy, ""},
        {R"({"code": "17"})", says, Asking::Busy, "That didn't work"},
        {R"({"code": "999985", "message": "Name taken"})", says, Asking::Busy, "Name taken"},
        {R"({"code": "999985", "message": "Too often"})", nobody, Asking::Busy, "Too often"},
        {R"({"code": "888888"})", nobody, Asking::Busy, "Not enough money"},
        {"<html>Sign in to this network</html>", nobody, Asking::Busy,
         "That didn't work. Try again."},
    };
    AllowErrors(""); // each reply is a failure of its own kind
    for (const auto& c : cases) {
        answers = {c.reply};
        SharedCall::Ask("a", {}, SharedCall::Read("rooms", Callback<List<Shared<RoomData>>>()),
                        c.failed, c.how);
        AwaitAnswers();
        auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
        EXPECT_EQ(toast ? TextAt("UGUI/UILayerSys/UniversalHnit") : "", c.toast) << c.reply;
        if (toast)
            DestroyNow(toast);
    }
}

// The first answer gets lost, and the user has changed their mind meanwhile.
TEST_F(WebManagerTest, WhatUsersSetLastStays) {
    AllowErrors(""); // the first answer is lost
    for (const char* path : {PROTOCOLS::sceneStar, "room/roomNameChange"}) {
        questions.clear();
        // The "-" meets the request with type 1, which is then still unsettled when type 2 is
        // wanted. A late repetition of the first must not arrive after the second and undo it.
        answers = {"-", R"({"code": "0"})"};
        int set = 0;
        auto done = Callback<Json>([&](const Json&) { ++set; });
        for (const char* type : {"1", "2"})
            SharedCall::Ask(path, {{"type", std::string(type)}}, done, &SharedCall::Ignore,
                            Asking::Quiet);
        // Both callers hear of a success, also the one whose setting was replaced.
        Await([&] { return set == 2; }, 10);
        EXPECT_TRUE(questions.back().body.contains("type=2")) << path << questions.back().body;
    }
}

// Requests go one after the other, but the user's no is for all that wait.
TEST_F(WebManagerTest, WhoGivesUpIsAskedOnce) {
    answers = {"-"};
    AllowErrors(""); // no answer comes
    int refused = 0;
    for (const char* type : {"1", "2", "1"})
        SharedCall::Ask(PROTOCOLS::sceneStar, {{"type", std::string(type)}}, &SharedCall::Ignore,
                        Callback<Json>([&](const Json&) { ++refused; }), Asking::Quiet);
    Await([] { return bool(Question()); }, 10);
    // Taken before the pause and compared at the end, so it covers both: no attempt goes out while
    // the dialog is up, and none for the two requests behind it after GiveUp().
    const auto asked = questions.size();
    Run(0.2);
    WebManager::GetInstance()->GiveUp();
    Await([&] { return refused == 3; }, 2);
    EXPECT_EQ(questions.size(), asked);
}

// Some servers leave out what is empty.
TEST_F(WebManagerTest, AListThatIsLeftOutIsEmpty) {
    // A missing list and a parent that is null both give no rows. A list that is something else,
    // here a text, is a failure, and the only case that logs the expected error.
    const std::pair<const char*, const char*> replies[] = {
        {R"({"code": "0", "data": {"list": [{"room_id": "7"}]}})", "1 rows"},
        {R"({"code": "0", "data": {"list": []}})", "0 rows"},
        {R"({"code": "0", "data": {}})", "0 rows"},
        {R"({"code": "0", "data": null})", "0 rows"},
        {R"({"code": "0", "data": {"list": "none"}})", "failed"}};
    ExpectError("the reply has no such \"data.list\"");
    for (const auto& [reply, expected] : replies) {
        answers = {reply};
        std::string heard;
        Callback<List<Shared<RoomData>>> came = [&](const auto& rows) {
            heard = ToText(int(rows.size())) + " rows";
        };
        SharedCall::Ask("user/list", {}, SharedCall::Read("data.list", came),
                        [&](const Json&) { heard = "failed"; });
        Await([&] { return !heard.empty(); });
        EXPECT_EQ(heard, expected) << reply;
    }
}

TEST_F(WebManagerTest, RowsThatWereTakenOutAreNone) {
    // Nulls vanish from lists that hold objects, also from one inside a row, so nobody who walks
    // through rows meets one. The list of numbers keeps its null, and so does a plain field such
    // as "master".
    answers = {R"({"code": "0", "list": [null, {"name": "Den", "users": [{"id": 7}, null]}],
        "places": [3, null], "master": null})"};
    EXPECT_EQ(
        Ask().success.Write(),
        R"({"code":"0","list":[{"name":"Den","users":[{"id":7}]}],"places":[3,null],"master":null})");
}

TEST_F(WebManagerTest, AShowOfSomeMinutesComesWhole) {
    const std::string poses(17 << 20, '7');
    answers = {R"({"code": "0", "show": ")" + poses + R"("})"};
    // Compared inside EXPECT_TRUE, as EXPECT_EQ would print both texts of 17 MB if they differed.
    EXPECT_TRUE(Ask(PROTOCOLS::showData).success["show"].AsText() == poses);
}

TEST_F(WebManagerTest, TriesTheSecondAddressAfterAFailure) {
    *PROTOCOLS::URL_IP = *PROTOCOLS::URL + "second/";
    // The second address leads to the same server under a longer path, so the path of each
    // question tells which address was used. Two answers get lost at most before the third attempt
    // goes there with the same body.
    answers = {"-", "-", R"({"code": "0", "name": "Lin"})"};
    for (int i = 0; i < 2; ++i)
        ExpectError("Transferred a partial file  room/roomList");
    EXPECT_EQ(Ask().success["name"].AsText(), "Lin");
    ASSERT_EQ(questions.size(), 3u);
    EXPECT_EQ(questions[0].path, "/api/room/roomList");
    EXPECT_EQ(questions[2].path, "/api/second/room/roomList");
    EXPECT_EQ(questions[2].body, questions[0].body);
}

// Two pages wait for a server that is away: one question for both, and each hears of the end once.
TEST_F(WebManagerTest, TheUserDecidesWhatBecomesOfQuestionsWithoutAnAnswer) {
    // Each request makes five attempts before the user is asked, which gives 10 questions for two.
    // "Again" sends both once more and both are answered, hence 12; the other choices send
    // nothing, and each caller hears a failure with a null reply.
    struct {
        const char* tap;
        std::vector<std::string> heard;
        std::size_t asked;
    } cases[] = {{"Box/Buttons/Again", {"Lin", "Lin"}, 12},
                 {"", {"null", "null"}, 10}, // a tap beside the dialog
                 {"Box/Buttons/Quit", {"null", "null"}, 10}};
    for (const auto& c : cases) {
        answers = {"-"};
        questions.clear();
        for (int i = 0; i < 10; ++i)
            ExpectError("Transferred a partial file");
        std::vector<std::string> heard;
        for (int i = 0; i < 2; ++i)
            WebManager::GetInstance()->HttpPostRequest_Send(
                "rooms", {}, [&](const Json& reply) { heard.push_back(reply["name"].AsText()); },
                [&](const Json& reply) { heard.push_back(reply.Write()); });
        Await([] { return !IsBusy(); }, 10);
        EXPECT_EQ(questions.size(), 10u);
        // While the dialog is open the requests are neither done nor failed.
        EXPECT_EQ(heard.size(), 0u);
        answers = {R"({"code": "0", "name": "Lin"})"};
        if (*c.tap) {
            Tap(Question(c.tap));
        } else {
            engine::Touch::Down({40, 40});
            // Lets the client see the finger down before it goes up again.
            Run(0.04);
            engine::Touch::Up();
        }
        Await([&] { return heard.size() == 2; });
        // Time for a second call of a callback or a further question, neither of which may come.
        Run(0.2);
        EXPECT_EQ(heard, c.heard) << c.tap;
        EXPECT_EQ(questions.size(), c.asked) << c.tap;
        EXPECT_FALSE(Question()) << "one is enough";
    }
    // The last case tapped "Quit", which closes the game besides failing the requests.
    EXPECT_TRUE(engine::Window::WasClosed());
}

TEST_F(WebManagerTest, ANetworkThatIsBackAnswersTheQuestion) {
    answers = {"-"};
    for (int i = 0; i < 5; ++i)
        ExpectError("Transferred a partial file");
    NetworkController::GetInstance(); // watches the network
    // Has to be None first, so that Mobile is a change later on; that change sends the request
    // again and takes the dialog away without a tap.
    engine::Device::Pretend().network = engine::Network::None;
    bool isThere = false;
    WebManager::GetInstance()->HttpPostRequest_Send("rooms", {},
                                                    [&](const Json&) { isThere = true; }, {});
    Await([] { return bool(Question()); }, 10);
    answers = {R"({"code": "0"})"};
    engine::Device::Pretend().network = engine::Network::Mobile;
    Await([&] { return isThere; });
    EXPECT_FALSE(Question());
}

TEST_F(WebManagerTest, NobodyWaitsForASilentServerForEver) {
    // The server takes 1 second and the client waits 0.4, so each attempt runs out of time. After
    // a silence the user is asked after two attempts, not after five as with answers that break
    // off.
    WebManager::GetInstance()->timeout = 0.4f;
    delay = std::chrono::seconds(1);
    AllowErrors("Timeout was reached");
    WebManager::GetInstance()->HttpPostRequest_Send("rooms", {}, {}, {});
    for (unsigned attempt = 1; attempt <= 2; ++attempt) {
        Await([&] { return questions.size() >= attempt; });
        Run(12); // of the client's clock, however busy the machine is
    }
    Await([] { return bool(Question()); });
    EXPECT_EQ(questions.size(), 2u);
}

// Nobody was there to lose patience.
TEST_F(WebManagerTest, ASleepingPhoneIsNoReasonToAskTheUser) {
    AllowErrors("Transferred a partial file");
    answers = {"-"};
    bool isThere = false;
    WebManager::GetInstance()->HttpPostRequest_Send("rooms", {},
                                                    [&](const Json&) { isThere = true; }, {});
    Await([&] { return questions.size() == 1; });
    // Two more answers get lost after the long gap and only then a good one comes. If the 30
    // seconds counted as waiting, the dialog would come up before it.
    answers = {"-", "-", R"({"code": "0"})"};
    Run(30, 30);
    // Ends with whichever comes first, so a dialog shows up as a failed check and not as a wait
    // without end.
    Await([&] { return isThere || Question(); });
    EXPECT_FALSE(Question());
}

// A lost answer may have been a yes. Only who would pay twice is asked before the next one, and only who waits is told.
TEST_F(WebManagerTest, WhatMustNotHappenTwiceIsAskedOnce) {
    const struct {
        const char *path, *answer, *error;
        Asking how;
        bool isPaid;
    } cases[] = {
        {PROTOCOLS::userComment, "-", "Transferred a partial file", Asking::Busy, false},
        {PROTOCOLS::userComment, "<html>Sorry</html>", "request complete", Asking::Busy, false},
        {PROTOCOLS::petStroke, "-", "Transferred a partial file", Asking::Quiet, false},
        {PROTOCOLS::giftsSend, "-", "Transferred a partial file", Asking::Busy, true},
    };
    std::vector<std::string> asked;
    // Stands in for the user and says no each time, so a request that asks here is not sent again.
    Watcher::On(WebManager::MayBeSecond, [&](const std::string& what, const Callback<bool>& again) {
        asked.push_back(what);
        again(false);
    });
    for (const auto& [path, answer, error, how, isPaid] : cases) {
        SCOPED_TRACE(path);
        answers = {answer, R"({"code": "0"})"}; // then the purse is asked for
        questions.clear();
        ExpectError(error);
        std::vector<Json> failures;
        auto ask = [&] {
            SharedCall::Ask(path, {}, &SharedCall::Ignore,
                            Callback<Json>([&](const Json& reply) { failures.push_back(reply); }),
                            how);
        };
        // Counts by path, as the question for the purse lands in questions too.
        auto arrived = [&] {
            return std::ranges::count_if(questions,
                                         [&](const auto& one) { return one.path.ends_with(path); });
        };
        ask();
        Await([&] { return !failures.empty(); });
        AwaitAnswers();
        // Unlike other requests, these are not repeated by themselves after a lost or unreadable
        // answer, as the server may have done its part already.
        EXPECT_EQ(arrived(), 1);
        EXPECT_EQ(failures, std::vector{Json()});
        auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
        EXPECT_EQ(bool(toast), how == Asking::Busy);
        if (toast)
            DestroyNow(toast);
        // The same request once more, now by the caller's own wish. An unpaid one simply goes out
        // and makes 2; the paid one asks first, hears no and stays at 1.
        ask();
        AwaitAnswers();
        EXPECT_EQ(arrived(), isPaid ? 1 : 2);
        // The list is not emptied between the cases, so the paid one has to be the last.
        EXPECT_EQ(asked.size(), isPaid ? 1u : 0u);
    }
}

TEST_F(WebManagerTest, SendsFiles) {
    auto web = WebManager::GetInstance();
    int replies = 0;
    Callback<Json> count = [&](const Json&) { ++replies; };
    // Bytes become a file in the form, an empty Any a field without text, and the token is added
    // to what the caller gives.
    web->HttpPostRequest_SendByte("a",
                                  {{"text", "Hi"},
                                   {"number", 7},
                                   {"none", Any()},
                                   {"voice", std::vector<std::uint8_t>{0, 255}}},
                                  count, {});
    Await([] { return !IsBusy(); });
    // A form that brings its own token keeps it; only device_id is added.
    web->HttpPostRequest_SendByte("b", WebForm().Add("token", "own"), count, {});
    Await([] { return !IsBusy(); });
    web->UploadFileVideo("c", "7", "film", "cover", count, {});
    Await([&] { return replies == 3; });

    std::string form = questions.at(0).body;
    for (const char* part :
         {"name=\"token\"\r\n\r\nsecret\r\n", "name=\"text\"\r\n\r\nHi\r\n",
          "name=\"number\"\r\n\r\n7\r\n", "name=\"none\"\r\n\r\n\r\n", "name=\"voice\"; filename="})
        EXPECT_TRUE(form.contains(part)) << part << "\n" << form;
    EXPECT_EQ(questions.at(1).body, "token=own&device_id=0");
    std::string film = questions.at(2).body;
    auto cover =
        film.find("name=\"image\"; filename=\"7.jpg\"\r\nContent-Type: image/jpg\r\n\r\ncover");
    auto video =
        film.find("name=\"video\"; filename=\"7.mp4\"\r\nContent-Type: video/mp4\r\n\r\nfilm");
    // Also fails if the cover is missing, as npos is greater than any position; the film needs the
    // check after it.
    EXPECT_LT(cover, video) << film;
    EXPECT_NE(video, film.npos) << film;
}

TEST_F(WebManagerTest, AnUploadIsTriedOnceAndItsFailureIsTold) {
    answers = {"-"};
    ExpectError("Transferred a partial file");
    std::vector<Json> failures;
    WebManager::GetInstance()->UploadFileImage(
        "a", "7", "bytes", {}, [&](const Json& reply) { failures.push_back(reply); }, "image");
    Await([&] { return !failures.empty(); });
    // An ordinary request would be repeated after a lost answer; this is the time in which a
    // second upload would show up.
    Run(0.2);
    EXPECT_EQ(questions.size(), 1u);
    EXPECT_EQ(failures, std::vector{Json()});
}

TEST_F(WebManagerTest, UploadsTakeTheirTime) {
    // The answer takes 0.2 seconds, four times this limit, so the upload succeeds only because the
    // limit does not hold for it.
    WebManager::GetInstance()->timeout = 0.05f;
    delay = std::chrono::milliseconds(200);
    bool isStored = false;
    WebManager::GetInstance()->UploadFileImage(
        "a", "7", "bytes", [&](const Json&) { isStored = true; }, {}, "image");
    Await([&] { return isStored; });
}
