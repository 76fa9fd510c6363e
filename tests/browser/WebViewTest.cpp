#include "engine/browser/WebView.h"

#include "engine/gfx/Texture.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "tests/Await.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

#include <mutex>
#include <thread>

using namespace engine;

namespace {

// The whole page turns from red to green where a finger lies on its upper half.
constexpr const char* Game = R"(<body style="margin:0;background:#f00;height:100vh"><script>
addEventListener("touchstart", event => {
    const finger = event.changedTouches[0];
    document.body.style.background = finger.clientY < innerHeight / 2 ? "#0f0" : "#00f";
    location.href = `game://hit/it?across=${Math.round(finger.clientX / innerWidth * 100)}&who=a%20b`;
});
</script></body>)";

class WebViewTest : public World {
protected:
    // The server gives the same page for whatever is asked, so the path in an address doesn't
    // matter.
    WebViewTest()
        : server([](const auto&) { return TestServer::Ok(Game, "Content-Type: text/html\r\n"); }) {
        auto screen = Create<Node>("screen"), node = Create<Node>("page", screen);
        screen->Add<Canvas>();
        picture = node->Add<TexturePicture>();
        node->Rectangle().Stretch();
        view = node->Add<WebView>();
        view->pageFinished.Add([this](int status, const std::string& address) {
            finished.push_back(std::to_string(status) + " " + address);
        });
        view->messageReceived.Add([this](const PageMessage& message) { said.push_back(message); });
        view->failed.Add([this] { ++failures; });
    }

    // Reads the middle of the page as "red green blue", or gives "" while there is no texture, so
    // it can be polled from the start.
    std::string Pixel() const {
        auto texture = picture->Texture();
        if (!texture)
            return "";
        auto pixel = texture->Read(texture->Width() / 2, texture->Height() / 2, 1, 1);
        return Format("{0} {1} {2}", int(pixel[0]), int(pixel[1]), int(pixel[2]));
    }

    TestServer server;
    Ref<TexturePicture> picture;
    Ref<WebView> view;
    std::vector<std::string> finished;
    std::vector<PageMessage> said;
    int failures = 0;
};

} // namespace

TEST_F(WebViewTest, ShowsAPageThatAnswersFingersAndTalks) {
    // Set before loading, since the script below reads it back from navigator.language.
    view->language = "zh";
    view->Load(server.Address("/game"));
    Await([&] { return Pixel() == "255 0 0"; });
    Await([&] { return !finished.empty(); });
    EXPECT_EQ(finished, std::vector{"200 " + server.Address("/game")});
    Await([&] { return picture->Texture()->Size() == Vector2(1080, 2400); });

    // Touches count from the bottom: 1800 of 2400 is 600 from the top, in the half that turns
    // green. 270 of 1080 across is the 25 in the message.
    Touch::Down({270, 1800}); // from below: in the upper half
    Run(0.1);
    Touch::Up();
    Await([&] { return Pixel() == "0 255 0" && !said.empty(); });
    EXPECT_EQ(said[0].path, "hit/it");
    EXPECT_EQ(said[0].arguments,
              (std::map<std::string, std::string>{{"across", "25"}, {"who", "a b"}}));

    std::string sum;
    // The empty string means "no answer yet", so a failure has to write something as well or the
    // wait would go on.
    view->Run("6 * 7 + navigator.language.slice(0, 2)",
              [&](bool ok, const std::string& value) { sum = ok ? value : "failed"; });
    Await([&] { return !sum.empty(); });
    EXPECT_EQ(sum, "42zh");

    // This reference doesn't keep the texture alive: it reads as empty once the view is destroyed.
    const auto shown = picture->Texture();
    Destroy(&view->ThisNode());
    Run(0.1);
    EXPECT_FALSE(shown);
}

TEST_F(WebViewTest, ShowsNothingWhiteWhileAPageIsOnItsWay) {
    // The answer takes a second. The first texture to appear must already show the red page and
    // not a blank one.
    TestServer slow([](const auto&) {
        std::this_thread::sleep_for(std::chrono::seconds(1));
        return TestServer::Ok(Game, "Content-Type: text/html\r\n");
    });
    view->Load(slow.Address("/game"));
    Await([&] { return bool(picture->Texture()); });
    EXPECT_EQ(Pixel(), "255 0 0");
}

TEST_F(WebViewTest, ShowsOnlyPagesOfTheWeb) {
    for (const char* address : {"file:///etc/passwd", "javascript:1", "", "ftp://a.b/c"})
        view->Load(address);
    // Each refusal is reported within Load itself, so nothing is awaited here.
    EXPECT_EQ(failures, 4);
}
