#include "ui/widgets/PictureLoader.h"

#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/ui/Picture.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"

namespace {

class PictureLoaderTest : protected OwnData, public Screen {
protected:
    ~PictureLoaderTest() override { AwaitWrites(); }
};

} // namespace

TEST_F(PictureLoaderTest, WhatAnOutageKeptAwayComesAfterIt) {
    AllowErrors("500");
    std::atomic<bool> isAway = true;
    TestServer server([&](const TestServer::Question&) {
        return isAway ? "HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n"
                      : TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = server.Address("");
    auto head = Make<engine::Picture>("head", top, {0, 0, 200, 200});
    auto cover = Make<engine::Picture>("cover", top, {0, 0, 200, 200});
    PictureLoader::ShowHead(head, "juno.png");
    PictureLoader::Show(cover, "rose", DownType::Texture);
    Await([end = Clock::SinceStart() + 5] { return Clock::SinceStart() > end; }, 8);
    isAway = false;
    PictureLoader::AskAgain();
    Await([&] { return head->Texture() && cover->Texture(); });
}

TEST_F(PictureLoaderTest, AnswersOnceForEachTimeThatItIsAsked) {
    TestServer server(
        [](const TestServer::Question&) { return TestServer::Ok(*engine::Image(4, 1).ToPng()); });
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = server.Address("");
    auto photo = Make<engine::Picture>("photo", top, {0, 0, 200, 200});
    std::string heard;
    auto show = [&](const char* name, const char* who) {
        PictureLoader::Show(photo, name, DownType::Texture, [&heard, who] { heard += who; });
    };
    show("rose", "a");
    show("tulip", "b");
    show("rose", "c");
    show("rose", "d");
    Await([&] {
        return photo->Texture() && ResourceManager::GetInstance()->ContainsTexture("tulip");
    });
    EXPECT_EQ(heard, "d");
    show("rose", "e");
    EXPECT_EQ(heard, "de");

    photo->SetTexture({}); // somebody else did
    show("rose", "f");
    EXPECT_EQ(heard, "def");
    EXPECT_TRUE(photo->Texture());
}
