/*
 * Checks how PictureLoader fetches pictures by name from a server and puts them into Picture
 * nodes. Local servers answer at cdn_url with a tiny PNG or with an error, so a test decides when
 * a picture can be had. The outcome comes later, so the tests wait for it with Await. The last two
 * place rows in a list to check that those far from view wait until they come near.
 */
#include "ui/widgets/PictureLoader.h"

#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/ScrollView.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/ui/Picture.h"
#include "engine/web/WebRequest.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"

namespace {

// OwnData is the first base, so it is set up before Screen and outlasts it.
class PictureLoaderTest : protected OwnData, public Screen {
protected:
    PictureLoaderTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        // kind_ is a member and so already exists when this body asks for its address. Tests that
        // need failures put their own server here instead.
        MainAccountData::Instance()->cdn_url = kind_.Address("");
    }
    // Runs before the members and bases go, so writes still under way end while those exist.
    ~PictureLoaderTest() override { AwaitWrites(); }

private:
    TestServer kind_{
        [](const TestServer::Question&) { return TestServer::Ok(*engine::Image(4, 1).ToPng()); }};
};

} // namespace

TEST_F(PictureLoaderTest, WhatAnOutageKeptAwayComesAfterIt) {
    AllowErrors("500");
    std::atomic<bool> isAway = true;
    TestServer server([&](const TestServer::Question&) {
        return isAway ? "HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n"
                      : TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    MainAccountData::Instance()->cdn_url = server.Address("");
    auto head = Make<engine::Picture>("head", top, {0, 0, 200, 200});
    auto cover = Make<engine::Picture>("cover", top, {0, 0, 200, 200});
    PictureLoader::ShowHead(head, "juno.png");
    PictureLoader::Show(cover, "rose", DownType::Texture);
    // Lets five seconds of failures pass, so that AskAgain has to revive what has already been
    // refused.
    Await([end = Clock::SinceStart() + 5] { return Clock::SinceStart() > end; }, 8);
    isAway = false;
    PictureLoader::AskAgain();
    Await([&] { return head->Texture() && cover->Texture(); });
}

TEST_F(PictureLoaderTest, WhatTheServerLacksAtFirstComesWhileThePageStaysOpen) {
    AllowErrors("404");
    std::atomic<int> asked = 0;
    TestServer server([&](const TestServer::Question&) {
        // Refuses the first two requests. The third has to come from the loader by itself, as the
        // test calls Show once.
        return ++asked <= 2 ? "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n"
                            : TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    MainAccountData::Instance()->cdn_url = server.Address("");
    auto photo = Make<engine::Picture>("photo", top, {0, 0, 200, 200});
    PictureLoader::Show(photo, "just-now", DownType::Texture);
    Await([&] { return asked == 1; });
    Await([&] { return bool(photo->Texture()); }, 30);
}

TEST_F(PictureLoaderTest, WhatAPageInFrontGetsShowsAlsoWhereItWasMissing) {
    AllowErrors("404");
    std::atomic<int> asked = 0;
    TestServer server([&](const TestServer::Question&) {
        return ++asked == 1 ? "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n"
                            : TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    MainAccountData::Instance()->cdn_url = server.Address("");
    auto behind = Make<engine::Picture>("behind", top, {0, 0, 200, 200});
    auto inFront = Make<engine::Picture>("in front", top, {0, 0, 200, 200});
    PictureLoader::Show(behind, "rose", DownType::Texture);
    // The count rises before the answer is back, so this also waits until the refusal has arrived.
    Await([&] { return asked == 1 && !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    PictureLoader::ShowHead(inFront, "rose"); // asks the server although it was refused before
    Await([&] { return bool(inFront->Texture()); });
    // Show isn't called again for this one: the picture fetched for the other must reach it too.
    EXPECT_TRUE(behind->Texture());
}

TEST_F(PictureLoaderTest, AnswersOnceForEachTimeThatItIsAsked) {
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
        // Waiting for tulip as well gives its overtaken request the time to call back wrongly.
        return photo->Texture() && ResourceManager::GetInstance()->ContainsTexture("tulip");
    });
    EXPECT_EQ(heard, "d");
    show("rose", "e");
    // There is no wait here: the picture is already shown, so the callback runs within Show.
    EXPECT_EQ(heard, "de");

    photo->SetTexture({}); // somebody else took the picture away
    show("rose", "f");
    EXPECT_EQ(heard, "def");
    EXPECT_TRUE(photo->Texture());
}

TEST_F(PictureLoaderTest, AListFetchesWhatIsNearWhatOneSeesOfIt) {
    auto list = Make("list", top, {0, 0, 1000, 1000});
    // The content's top edge meets the list's at 1000. Row 0 lies at 4500 - 4000 = 500 and is
    // seen, row 1 at -500 is near, and row 2 at -1500 is too far.
    auto content = Make("content", Ref<Node>(&list->ThisNode()), {0, -4000, 1000, 5000});
    auto scroll = list->ThisNode().Add<engine::ScrollView>();
    std::vector<Ref<engine::Picture>> pictures;
    for (int row = 0; row < 5; ++row) {
        const std::string name = "row" + ToText(row);
        pictures.push_back(Make<engine::Picture>(name.c_str(), Ref<Node>(&content->ThisNode()),
                                                 {0, 4500 - 1000.f * float(row), 1000, 100}));
        PictureLoader::Show(pictures.back(), name, DownType::Texture);
    }
    auto shown = [&] {
        std::string all;
        for (const auto& picture : pictures)
            all += picture->Texture() ? "x" : "-";
        return all;
    };
    Await([&] { return shown().starts_with("xx"); });
    Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
    EXPECT_EQ(shown(), "xx---");

    // A badge that shows itself once it has its picture.
    auto badge = Make<engine::Picture>("badge", Ref<Node>(&content->ThisNode()), {0, 0, 50, 50});
    badge->ThisNode().SetActive(false);
    // The badge lies far down and is switched off. It must be fetched all the same, or the
    // callback that switches it on would never run.
    PictureLoader::Show(badge, "badge", DownType::Texture,
                        [=] { badge->ThisNode().SetActive(true); });
    Await([&] { return badge->ThisNode().IsActive(); });

    // This brings row 3 to 500 and row 4 to -500. Row 2 comes to 1500, which is 500 above the
    // upper edge and near enough.
    scroll->SetOffset({0, 3000});
    Await([&] { return pictures[3]->Texture() && pictures[4]->Texture(); });
    EXPECT_EQ(shown(), "xxxxx") << "the third is near again";
}

// Each way in which a row far down comes to be seen.
TEST_F(PictureLoaderTest, WhatWaitsIsFetchedHoweverItComesNear) {
    struct Way {
        const char* name;
        std::function<void(Node& list, const Ref<engine::Picture>& row)> come;
    };
    for (const Way& way :
         {Way{"grows", [](Node& list, const auto&) { Place(list, {0, 0, 1000, 3000}); }},
          Way{"moves",
              [](Node&, const auto& row) { Place(row->ThisNode(), {0, 4000, 1000, 100}); }},
          Way{"shows", [](Node& list, const auto& row) {
                  // The row moves while its list is hidden, so showing the list has to set off the
                  // fetching.
                  list.SetActive(false);
                  Run(0.1);
                  Place(row->ThisNode(), {0, 4000, 1000, 100});
                  list.SetActive(true);
              }}}) {
        SCOPED_TRACE(way.name);
        auto list = Make("list", top, {0, 0, 1000, 1000});
        auto content = Make("content", Ref<Node>(&list->ThisNode()), {0, -4000, 1000, 5000});
        list->ThisNode().Add<engine::ScrollView>();
        // At 2600 - 4000 = -1400 the row starts out too far below to be fetched.
        auto row =
            Make<engine::Picture>("row", Ref<Node>(&content->ThisNode()), {0, 2600, 1000, 100});
        const std::string before = std::string("before it ") + way.name;
        PictureLoader::Show(row, before, DownType::Texture);
        Run(0.1);
        // Replaces a request that still waits; the old name must not be fetched later.
        PictureLoader::Show(row, way.name, DownType::Texture); // the row is used again
        Run(0.1);
        way.come(list->ThisNode(), row);
        Await([&] { return bool(row->Texture()); });
        EXPECT_EQ(row->Texture()->Name(), way.name);
        EXPECT_FALSE(ResourceManager::GetInstance()->ContainsTexture(before));
        DestroyNow(&list->ThisNode());
    }
}
