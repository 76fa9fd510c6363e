// The album from which users choose: what is handed over, to whom, and how often.
#include "chat/messages/JsonChatDataList.h"
#include "engine/controls/Button.h"
#include "engine/files/Content.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "media/album/AlbumController.h"
#include "media/album/FilmScreen.h"
#include "media/album/PhotoVideoController.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// Plays the user's album against canned replies: a test fills `answers`, opens a page by message
// or through AlbumController, taps nodes by name, and reads from `questions` how many requests
// went out. Choices come back through the call that Wait() registers, which adds them to `heard`,
// so that string shows both what was handed over and how often. Requests take time, so tests wait
// for a request count or a visible node before they check anything.
class OwnAlbumTest : public Api {
protected:
    OwnAlbumTest() {
        for (auto id :
             {EnumUIController::PhotoVideoController, EnumUIController::PhotoVideoShowController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        // The purpose is kept in the controller's data model, outside the fixture, and one test
        // changes it; setting it here gives every test the same start.
        SetPurpose(PhotoVideoType::ChatPhotoAlbum);
    }
    // Both ends are included. `total` is what the server claims and may differ from what the page
    // carries: Page(1, 4, 7) has four items of seven, and Page(1, 0, 0) an empty list.
    static std::string Page(int first, int last, int total) {
        Json list = Json::Array();
        for (int i = first; i <= last; ++i)
            list.Append(Json::Object({{"album_id", ToText(i)}, {"album_url", ToText(i) + ".png"}}));
        return Json::Object(
                   {{"code", "0"}, {"album", Json::Object({{"total", total}, {"list", list}})}})
            .Write();
    }
    // False for a node that doesn't exist as well as for one that can't be tapped.
    static bool Shows(const char* name) {
        auto node = Node::FindInWorld(name);
        return node && CanTap(node);
    }
    void Open() {
        SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
        Await([] { return Shows("Photo1"); });
    }
    // The type is written relative to ChatType::photo, so "1:9.png " means one past photo, with
    // 9.png as the first item.
    void Wait() {
        PhotoVideoController::GetInstance()->SetPhotoVideoCall(
            [this](int type, const List<Shared<JsonPhotoVideoDataList>>& items) {
                heard += ToText(type - int(ChatType::photo)) + ":" + items.front()->album_url + " ";
                // The flag is cleared before anything else, so the page is reopened once and not
                // at the next choice too. Call and page are renewed from inside the running call:
                // a controller that dropped its call or closed its page afterwards would undo
                // both.
                if (std::exchange(opensAgain, false)) {
                    Wait();
                    SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
                }
            });
    }
    static void SetPurpose(PhotoVideoType purpose) {
        PhotoVideoController::GetInstance()->mDataModel->SetPhotoVideoType(purpose);
    }
    static bool IsOpen() { return bool(Node::FindInWorld("UIPhotoVideo")); }

    const std::string page = "UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Page/";
    std::string heard;
    bool opensAgain = false;
};

} // namespace

TEST_F(OwnAlbumTest, OneChoiceOfTheTabThatShowsIsHandedOverOnce) {
    // In order: the photos at the opening, the films when their tab is tapped, the photos again at
    // the reopening.
    answers = {Page(1, 5, 5), Page(8, 9, 2), Page(1, 5, 5)};
    Wait();
    Open();
    EXPECT_FALSE(At("Done")->Get<engine::Button>()->IsInteractable());
    Tap("Photo1");
    Tap("Photo2");
    Tap("Photo2");
    Tap(page + "Kinds/Films");
    // Both tabs name their nodes alike, so a visible Photo2 alone could still be a photo; the
    // second request tells that the films were asked for.
    Await([&] { return questions.size() == 2 && Shows("Photo2"); });
    Tap("Done"); // what was chosen can't be seen any more
    EXPECT_EQ(heard, "");
    Tap("Photo2");
    opensAgain = true;
    Tap("Done");
    Run(0.1);
    // The films are 8 and 9, so Photo2 is 9.png. A single entry means a single call.
    EXPECT_EQ(heard, "1:9.png ");
    EXPECT_TRUE(IsOpen()) << "it was opened again";

    Await([] { return Shows("Photo1"); });
    Tap("Photo1");
    Tap("Back");
    Run(0.1);
    EXPECT_FALSE(IsOpen());
    SetPurpose(PhotoVideoType::PhotoAlbum);
    Open(); // opened by somebody who waits for nothing
    EXPECT_FALSE(Shows((page + "Kinds/Films").c_str())) << "a film can't be one's head";
    Tap("Photo1");
    // The call registered during the reopening got no choice, because Back ended that visit. Had
    // it outlived Back, this tap would add a second entry.
    Tap("Done");
    EXPECT_EQ(heard, "1:9.png ");
}

TEST_F(OwnAlbumTest, ARefusedPageComesAtTheNextTap) {
    // A refusal, then photos 1 to 4 and 4 to 7. That makes eight items with number 4 in both
    // pages, hence seven different ones.
    answers = {R"({"code": "1"})", Page(1, 4, 7), Page(4, 7, 7)};
    ExpectError("code:1");
    // Open() won't do here, since it waits for a photo and the first answer brings none.
    SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
    Await([] { return Shows("Failed"); });
    Tap("Failed");
    // One tap leads to two requests: the refused page again, and the next one because four of
    // seven are there.
    Await([&] { return questions.size() == 3; });
    Await([] { return !Node::FindInWorld("Waiting"); });
    int photos = 0;
    // A row holds cells of these names; those that are inactive are left out of the count.
    for (const char* name : {"Photo1", "Photo2", "Photo3"})
        for (const auto& row : At(page + "Lists/Photos/List/Viewport/Content")->Children())
            if (auto photo = row->Find(name); photo && photo->IsActive())
                ++photos;
    EXPECT_EQ(photos, 7) << "the fourth came twice";
}

TEST_F(OwnAlbumTest, TheNewestFilmShowsLarge) {
    answers = {Page(1, 0, 0), Page(8, 9, 2)};
    AlbumController::GetInstance()->OpenAlbum();
    Await([&] { return questions.size() == 1; });
    // The request has been counted, but its answer still needs a moment to take effect.
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UIPhotoVideoShow")) << "there is none";
    AlbumController::GetInstance()->OpenAlbum();
    Await([] { return Shows("Play"); });
    EXPECT_EQ(PhotoVideoShowController::GetInstance()->mDataModel->mJsonDataList->album_url,
              "8.png");
    AlbumController::GetInstance()->CloseAlbum();
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UIPhotoVideoShow"));

    // Opening and closing both happen before the answer is let through, so it arrives for an album
    // that is closed already.
    holds = true;
    AlbumController::GetInstance()->OpenAlbum();
    AlbumController::GetInstance()->CloseAlbum();
    holds = false;
    Await([&] { return questions.size() == 3; });
    // Gives a late viewer time to appear; checked at once, this would pass too early.
    Run(0.3);
    EXPECT_FALSE(Node::FindInWorld("UIPhotoVideoShow")) << "it was closed before the answer";
}

TEST_F(OwnAlbumTest, AShowThatNobodyFilmedIsNoFilm) {
    Json list = Json::Array();
    // Both entries have a cover, so a picture to show isn't enough: the viewer has to pass over
    // the first and take 8.mp4.
    for (const char* film : {"", "8.mp4"})
        list.Append(Json::Object(
            {{"album_id", film}, {"album_url", film}, {"album_url_show", "cover.png"}}));
    answers = {
        Json::Object({{"code", "0"}, {"album", Json::Object({{"total", 2}, {"list", list}})}})
            .Write()};
    AlbumController::GetInstance()->OpenAlbum();
    Await([] { return Shows("Play"); });
    auto viewer = PhotoVideoShowController::GetInstance();
    EXPECT_EQ(viewer->mDataModel->mJsonDataList->album_url, "8.mp4");

    viewer->Show(int(ChatType::video), Create<JsonPhotoVideoDataList>()); // in an older message
    Run(0.1);
    EXPECT_FALSE(Shows("Loading")) << "nothing comes";
}

TEST_F(OwnAlbumTest, PagesOfSuchShowsHideNoFilm) {
    answers = {Page(1, 1, 1),
               R"({"code": "0", "album": {"total": 2, "list": [{"album_id": "show"}]}})",
               Page(2, 2, 2)};
    Open();
    Tap(page + "Kinds/Films");
    // The first page of films claims two but has none to show, so the next must be asked for
    // without a tap or a scroll. The third request rules out the Photo1 of the other tab.
    Await([&] { return questions.size() == 3 && Shows("Photo1"); });
}

TEST_F(OwnAlbumTest, AStillThatComesLateDoesNotCoverTheFilm) {
    MainAccountData::Instance()->cdn_url = *PROTOCOLS::URL;
    answers = {engine::Content::Read("pictures/films/lanterns.png").value(),
               engine::Content::Read("films/lanterns.mp4").value()};
    auto item = Create<JsonPhotoVideoDataList>();
    item->album_url = "lanterns.mp4";
    item->album_url_show = "late.png";
    // The still is asked for under this delay, which is lifted before Play, so the film overtakes
    // it.
    delay = std::chrono::seconds(1);
    PhotoVideoShowController::GetInstance()->Show(int(ChatType::video), item);
    Await([&] { return questions.size() == 1; });
    delay = {};
    Tap("Play");
    const auto film = Node::FindBehaviour<engine::VideoPlayer>();
    Await([&] { return film->IsPlaying(); });
    // Without this wait the check could run before the still has come, and would prove nothing.
    AwaitAnswers();
    EXPECT_EQ(film->Get<engine::Picture>()->Texture(), film->Picture());
}

TEST(FilmTime, HasMinutesAndSeconds) {
    // Cutting to whole seconds would turn 59.96 into 00:59, and rounding to them would turn 59.94
    // into 01:00. Rounding to tenths and then cutting fits: 59.9 gives 00:59, 60.0 gives 01:00.
    for (const auto& [seconds, text] :
         {std::pair{0.0, "00:00"}, {65.2, "01:05"}, {59.94, "00:59"}, {59.96, "01:00"}})
        EXPECT_EQ(FilmScreen::TimeText(seconds), text);
}
