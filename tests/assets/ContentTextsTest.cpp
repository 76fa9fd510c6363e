/*
 * Checks how LoadJsonCDN shares requests, treats failures and keeps texts in memory, using a
 * server whose answer depends on how many requests came before. Callers write their text or
 * "failed" into one string, and the number of requests shows what was shared.
 */
#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "tests/Await.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

namespace {
class ContentTextsTest : public World {};
} // namespace

TEST_F(ContentTextsTest, AsksOnceForAll) {
    int asked = 0;
    TestServer server([&](const TestServer::Question& question) {
        ++asked;
        // The first request finds nothing, the second gets a page instead of JSON, and later ones
        // get their own path as a JSON string.
        return asked == 1   ? "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"
               : asked == 2 ? TestServer::Ok("<html>Sorry</html>")
                            : TestServer::Ok('"' + question.path + '"');
    });
    std::string heard;
    auto ask = [&](const std::string& url) {
        ResourceManager::GetInstance()->LoadJsonCDN(
            "en.json", [&](const std::string& text) { heard += text + " "; }, "language",
            [&] { heard += "failed "; }, url);
    };
    ExpectError("404 Not Found");
    ask(server.Address(""));
    ask(server.Address(""));
    // Both callers hear of the one failed request.
    Await([&] { return heard == "failed failed "; });
    ExpectError("language/en.json: ");
    // The failure wasn't kept, so this asks again. The page comes with status 200 but isn't JSON,
    // so it fails too.
    ask(server.Address(""));
    Await([&] { return heard == "failed failed failed "; });

    heard.clear();
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = server.Address("");
    ask("");
    ask(server.Address(""));
    Await([&] { return heard == R"("/language/en.json" "/language/en.json" )"; });
    ask("");
    // Each answer has 20 letters: 17 of the path, two quotes and a space. The third is there
    // without waiting.
    EXPECT_EQ(heard.size(), 3 * 20u) << "from memory, at once";
    // The 404, the page and the good text, though there were six calls.
    EXPECT_EQ(asked, 3);
}
