// Updates at the start of the whole client, against the local server.
#include "assets/cache/ResourceManager.h"
#include "assets/update/Updater.h"
#include "config/AppSettings.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "engine/files/Content.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/web/WebRequest.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"

using engine::Content;
using engine::Files;

namespace {

// Runs the client's start against a server on this machine and checks which content it ends up
// with. The constructor puts changed files into the folder that the server offers. Trouble tells
// the server how to misbehave, Start tears the client down and loads it anew, and AwaitLogin waits
// until it has got through. The tests then judge by Content, by the log lines of the latest start
// and by shown, the progress text that came last. What Trouble sets up must come before Start if
// the first downloads are to meet it.
class UpdateTest : protected OwnData, public World {
protected:
    UpdateTest() {
        (void)Files::Write(served / "languages/test.json", "new");
        (void)Files::Write(served / "models/new/lamp.yaml", "");
        // The client's own list with one entry more, put right behind the first brace. It ends in
        // a comma because the old entries follow.
        std::string english = Content::Read("languages/en.json").value();
        english.insert(english.find('{') + 1, "\"一句新话\": \"brand new\",");
        (void)Files::Write(served / "languages/en.json", english);
        (void)Files::Write(served / "pictures/test/large.png", std::string(400'000, 'x'));
        server =
            std::make_unique<LocalServer>(std::vector<std::string>{"--content", served.Path()});
    }

    void Start() {
        engine::DestroyEverything();
        PackageUpdate::OpenAll(); // as the client does before all else
        // Otherwise Logged would still find lines of the start before and the second start could
        // not be told from the first.
        log.clear();
        engine::Device::Pretend().language = "en";
        AppSettings::Set("gateways", server->Web() + "/config/launch");
        engine::LoadScene("preload");
        Watcher::On(MessageTypes::loadprogressdesdownload,
                    [this](const std::string&, const std::string& text) { shown = text; });
    }
    void AwaitLogin() {
        Await([] { return bool(Node::FindInWorld("UILogin")); }, 5);
    }
    void Trouble(const char* what) {
        // The text goes into the query as it stands, and an empty one ends the trouble. The call
        // blocks, so what follows meets the new behaviour.
        auto request = engine::WebRequest::Get(server->Web() + "/trouble/updates?" + what);
        request->SendAndWait();
        EXPECT_TRUE(request->Succeeded()) << request->Error();
    }
    bool Logged(std::string_view part) const {
        return std::ranges::any_of(log, [&](const auto& line) { return line.contains(part); });
    }

    TemporaryFolder served;
    // Declared after the folder, so it is destroyed before the folder that it serves.
    std::unique_ptr<LocalServer> server;
    std::string shown;
};

} // namespace

TEST_F(UpdateTest, BringsWhatTheServerChangedOnce) {
    Trouble("rate=400000&damage=1"); // what comes damaged is asked for again
    Start();
    AwaitLogin();
    EXPECT_EQ(Content::Read("languages/test.json"), "new");
    EXPECT_TRUE(Content::Has("templates/UI/Login/UILogin.yaml")) << "the rest is there";
    // stoi stops at the unit behind the number. The rate asked for above is 400,000, and 400,000 /
    // 1024 is 390.6, rounded 391.
    EXPECT_TRUE(shown.ends_with("B/s") && std::stoi(shown) >= 391) << shown;
    auto language = MultipleLanguage::MultipleLanguageManager::GetInstance();
    EXPECT_EQ(language->MultipleLanguageText_Get("一句新话"), "brand new");

    shown.clear();
    Start();
    AwaitLogin();
    // The first text proves that the comparison took place; without it the absence of the second
    // would prove nothing.
    EXPECT_TRUE(Logged("NeedUpdate:") && !Logged("需要更新")) << "it is up to date";
    EXPECT_EQ(shown, "");
    EXPECT_EQ(Content::Read("languages/test.json"), "new");

    // Keeps the first 50 bytes, so the package is there but can't be opened.
    std::string bundle = Files::DataFolder() + "/Main/languages.ab";
    (void)Files::Write(bundle, Files::Read(bundle)->substr(0, 50));
    ExpectError("languages.ab is passed over");
    Start();
    // Right after Start nothing has been fetched again, so this sees the gap that the broken
    // package leaves.
    EXPECT_FALSE(Content::Has("languages/test.json"));
    AwaitLogin();
    EXPECT_EQ(Content::Read("languages/test.json"), "new") << "in this run already";
    EXPECT_TRUE(ResourceManager::GetInstance()->IsAtHand("lamp")) << "in a folder of its own";

    Updater::Instance()->ClearPackage("Main");
    Run(0.5); // until the question stands still
    auto sure = engine::Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    EXPECT_TRUE(sure) << sure.error();
    EXPECT_FALSE(Content::Has("languages/test.json"));
}

TEST_F(UpdateTest, AsksWhenItBreaksOffAndGoesOnWithTheOldState) {
    Trouble("break=1");
    ExpectError("breaks off");
    Start();
    auto dialog = [] { return Node::FindInWorld("hintbillboard"); };
    Await([&] { return bool(dialog()); }, 5);
    EXPECT_FALSE(Node::FindInWorld("UILogin"));
    EXPECT_FALSE(Content::Has("languages/test.json"));

    // Before the tap, because the tap makes the client try again.
    Trouble("");
    Run(0.5); // until it stands still
    auto tapped = engine::Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    EXPECT_TRUE(tapped) << tapped.error();
    AwaitLogin();
    EXPECT_EQ(Content::Read("languages/test.json"), "new");
}

TEST_F(UpdateTest, GoesOnWithWhatTheServerHasByThen) {
    Trouble("break=1");
    Start();
    // These two lines show that the list has been compared and the package has been tried. Only a
    // file that grows after that contradicts the list.
    Await([&] { return Logged("NeedUpdate:"); }, 5);
    Await([&] { return Logged("languages.ab: "); }, 5);
    (void)Files::Write(served / "languages/test.json", std::string(100'000, 'x'));
    Trouble("");
    // Nobody taps here: the client tries again by itself.
    AwaitLogin();
    EXPECT_TRUE(Logged("the answer is too large")) << "than the list says that it had";
    EXPECT_EQ(Content::Read("languages/test.json").value().size(), 100'000);
}
