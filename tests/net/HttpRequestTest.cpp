/*
 * Sends requests to servers on this machine and checks what the caller and the user get to know.
 * The first test has a server of its own and runs requests as coroutines with a time limit; the
 * second uses the one of the Api fixture, which records the questions. The last needs no server
 * and looks at the hint on the screen.
 */
#include "net/http/HttpRequest.h"

#include "core/world/CommonCoroutine.h"
#include "net/http/ErrorCallback.h"
#include "net/http/HttpClientPost.h"
#include "proto/result.pb.h"
#include "tests/net/Api.h"

namespace {
class HttpRequestTest : public Api {};
} // namespace

TEST_F(HttpRequestTest, GivesUpInTime) {
    TestServer server([](const TestServer::Question& question) {
        return question.path == "/never" ? std::string() : TestServer::Ok("bytes");
    });
    struct {
        std::string address;
        float seconds;
        std::optional<std::string> bytes;
    } cases[] = {{server.Address("/file"), 20, "bytes"},
                 {server.Address("/never"), 0, std::nullopt},
                 {server.Address("/never"), 0.3f, std::nullopt},
                 {"http://127.0.0.1:1/", 20, std::nullopt}};
    brask::utils::CommonCoroutine::Init();
    ExpectError("url: http://127.0.0.1:1/|error: ");
    for (const auto& c : cases) {
        bool isAnswered = false;
        // The callback holds references to isAnswered and c, so the Await below has to see it
        // through before the round ends.
        brask::utils::CommonCoroutine::StartCoroutine(brask::network::HttpRequest::Request(
            c.address,
            [&](const std::optional<std::string>& bytes) {
                EXPECT_EQ(bytes, c.bytes) << c.address;
                isAnswered = true;
            },
            c.seconds));
        Await([&] { return isAnswered; });
    }
}

TEST_F(HttpRequestTest, ATokenOfTheCallersOwnStays) {
    WebByHttpManager::GetInstance()->SendMessage("a", {{"x", "1"}});
    // Waiting for the first question before sending the second makes sure of their order in
    // `questions`.
    Await([&] { return questions.size() == 1; });
    WebByHttpManager::GetInstance()->SendMessage("a", {{"token", "own"}});
    Await([&] { return questions.size() == 2; });
    EXPECT_EQ(questions[0].body, "x=1&token=secret");
    EXPECT_EQ(questions[1].body, "token=own");
}

TEST_F(HttpRequestTest, TheUserHearsWhatTheGameServerRefuses) {
    Protos::Result result;
    result.Msg = "Too late";
    ErrorCallback::Error(result);
    // Code hasn't been set yet, and without one the result is no refusal, whatever its message
    // says.
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit"));
    result.Code = 3;
    ErrorCallback::Error(result);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Too late");
    // Code is still 3, so this is shown as a refusal, with a general text in place of the empty
    // one.
    result.Msg.clear(); // a refusal without a reason
    ErrorCallback::Error(result);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work");
}
