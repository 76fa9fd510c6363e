/*
 * Checks how pictures reach widgets from memory, from files or from a server, and which one wins
 * when several are asked for at once. Requests go through the shared cache to a local server,
 * which can hold back answers or refuse them by words in the path. The tests then wait until a
 * widget shows a certain picture or the cache contains it.
 */
#include "assets/cache/ResourceManager.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"
#include "util/MyMessageTool.h"

using engine::Texture;
using engine::TexturePicture;

namespace {

class ResourceManagerTest : protected OwnData, public Screen {
protected:
    ResourceManagerTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        // The server is a member and already runs when this body starts, so its address is known
        // here.
        MainAccountData::Instance()->cdn_url = server.Address("");
    }
    // Writes still under way must end before the base class takes the test's data folder away.
    ~ResourceManagerTest() override { AwaitWrites(); }
    static Ref<ResourceManager> Cache() { return ResourceManager::GetInstance(); }
    static std::string Shown(const Ref<TexturePicture>& widget) {
        return widget->Texture() ? widget->Texture()->Name() : "";
    }

    // Both are declared before the server, whose handler uses them, so they are made earlier and
    // destroyed later than it.
    std::atomic<int> asked = 0;
    std::atomic<bool> isSlowOpen = false;
    TestServer server{[this](const TestServer::Question& question) {
        ++asked;
        // Paths with "slow" get no answer until the test opens the gate, which lets a later
        // request overtake them.
        while (question.path.contains("slow") && !isSlowOpen)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return question.path.contains("gone")
                   ? "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n"
                   : TestServer::Ok(*engine::Image(40, 10).ToPng());
    }};
};

} // namespace

TEST_F(ResourceManagerTest, WidgetsShowWhatTheyWereAskedForLast) {
    auto widget = Make<TexturePicture>("photo", top, {0, 0, 200, 200});
    std::string heard;
    auto ask = [&](const char* path) {
        // The path is captured by value because the callback may run after ask() has returned.
        Cache()->CreateImgage(widget, path, true, [&heard, path](bool isThere) {
            heard += std::string(path) + (isThere ? " " : " failed ");
        });
    };
    ask("slow.png");
    ask("quick.png");
    Await([&] { return Shown(widget) == "quick.png"; });
    // A picture of 40 by 10 in a widget of 200 by 200 keeps its shape of 4 to 1.
    EXPECT_EQ(widget->ThisNode().Rectangle().Size(), (Vector2{200, 50}));
    isSlowOpen = true;
    // The late picture still goes into the cache, but the widget has moved on and keeps the newer
    // one.
    Await([&] { return Cache()->ContainsTexture("slow.png"); });
    EXPECT_EQ(Shown(widget), "quick.png");

    ask("other.png");
    EXPECT_EQ(Shown(widget), "") << "the picture of another record";
    ask("slow.png");
    EXPECT_EQ(Shown(widget), "slow.png") << "it is in memory";
    ask("");
    EXPECT_EQ(Shown(widget), "");
    ExpectError("404");
    ask("gone.png");
    // A picture that can't be had is replaced by a default icon.
    Await([&] { return Shown(widget) == "DefendHeadIcon/DefendIcon0"; });
    // Requests that were overtaken, such as other.png and the first slow.png, are never reported,
    // nor is the empty path. The slow.png heard here is the second request, answered from memory.
    EXPECT_EQ(heard, "quick.png slow.png gone.png ");
}

// Rows of lists show heads and albums by turns.
TEST_F(ResourceManagerTest, WhoeverAsksForThemTheLastWishCounts) {
    auto widget = Make<TexturePicture>("photo", top, {0, 0, 200, 200});
    auto album = [&](const char* name) { MyMessageTool::AlbunTextureDown1(widget, name); };
    auto head = [&](const char* name) { MyMessageTool::GetLoaclIcon(widget, name); };
    album("slow-album.png");
    head("head.png");
    Await([&] { return Shown(widget) == "head.png"; });
    head("slow-head.png");
    album("album.png");
    Await([&] { return Shown(widget) == "album.png"; });
    isSlowOpen = true;
    Await([&] {
        // Once both late pictures are in the cache, neither may have replaced the album that was
        // asked for last, although one came as a head and the other as an album.
        return Cache()->ContainsTexture("slow-album.png") &&
               Cache()->ContainsTexture("slow-head.png");
    });
    EXPECT_EQ(Shown(widget), "album.png");
    album("next.png");
    DownLoadController::GetInstance()->TexTureRemoveAllDown(); // as when the room ends
    // The first request was dropped with all the others, so asking for the same name must start a
    // new one and not wait for the old.
    album("next.png");
    Await([&] { return Shown(widget) != "album.png"; });
    EXPECT_EQ(Shown(widget), "next.png");
}

TEST_F(ResourceManagerTest, PicturesAreKeptForLaterRuns) {
    int got = 0;
    auto ask = [&](const char* path) {
        Cache()->CreateImgage({}, path, false, {},
                              [&](const Ref<Texture>& texture) { got += texture->Width(); });
    };
    ask("rose.png");
    ask("rose.png");
    // Two answers of width 40 add up to 80, though the server was asked only once.
    Await([&] { return got == 80; });
    EXPECT_EQ(asked, 1);
    // The file must be written before memory is cleared, or the second round would have to go to
    // the server again.
    AwaitWrites();
    Cache()->CleraTexture();
    Run(0.1);
    const int before = engine::Object::Count();
    ask("rose.png");
    ask("rose.png");
    Await([&] { return got == 160; });
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(engine::Object::Count(), before + 1) << "they share it";
}

TEST_F(ResourceManagerTest, TexturesThatWereDestroyedComeAgain) {
    auto first = Create<Texture>(), second = Create<Texture>();
    Cache()->AddTexture("rose", first, DownType::Texture);
    // A living texture isn't replaced by another of the same name; only after it was destroyed can
    // the name be given anew.
    Cache()->AddTexture("rose", second, DownType::Texture);
    EXPECT_EQ(Cache()->LoadTexture2D("rose"), first);
    DestroyNow(first);
    EXPECT_FALSE(Cache()->ContainsTexture("rose"));
    Cache()->AddTexture("rose", second, DownType::Texture);
    EXPECT_EQ(Cache()->LoadTexture2D("rose"), second);
}
