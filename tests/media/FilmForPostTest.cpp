// A film on its way from the camera into a post: it gets a part of a song, which whoever sees the post hears.
#include "components/music/MusicBinderComponent.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/video/VideoReader.h"
#include "engine/video/VideoWriter.h"
#include "media/RecordSaveVideoView.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/recording/RecordMusicBar.h"
#include "media/recording/RecordMusicView.h"
#include "net/http/SharedCall.h"
#include "tasks/NewbieGuideController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"
#include "ui/mvc/EnumgGameProxy.h"

using brask::uikit::Emvc;
using engine::Touch;

namespace {

// Takes a film or photo through SaveScenePhotoView and RelasePhotoForm to a local server and looks
// at what arrives there. Film() writes a silent film, a message opens a page, ShowVideoRelase() or
// ShowRelase() hands the material over, and taps do the rest. Posts() then asks the server for the
// user's posts, and Loudness() tells whether a film has got sound. The pages are singletons whose
// Instance() is empty once they are closed, which is how the tests see that a page has gone.
class FilmForPostTest : public NetworkTest {
protected:
    FilmForPostTest() {
        *PROTOCOLS::URL = local.Api();
        // The pages are looked up below these roots, as in the path that page holds.
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
        MainAccountData::Instance()->token = Create<Guest>(local.Api(), "Anna")->token;
        for (auto [id, name] :
             {std::pair{EnumUIController::SaveScenePhotoController, "SaveScenePhotoController"},
              {EnumUIController::RelasePhotoController, "RelasePhotoController"},
              {EnumUIController::PromptController, "PromptController"}})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
    }
    // The orientation belongs to the device and would outlast the test.
    ~FilmForPostTest() override { engine::Device::SetOrientation(engine::Orientation::Portrait); }

    // Two silent seconds, as the recorder leaves them.
    static std::string Film() {
        auto writer = Create<engine::VideoWriter>(
            engine::VideoFormat{.width = 64, .height = 128, .rate = 25});
        // 50 pictures, 0.04 seconds apart: the last one starts at 1.96 and the film lasts two
        // seconds.
        for (int i = 0; i < 50; ++i)
            writer->AddPicture(engine::Image(64, 128), i * 0.04);
        std::string film;
        // A failure has to put something into the path as well, as the wait below ends only when
        // it is no longer empty.
        writer->Finish([&](const Result<std::string>& path) { film = path.value_or("-"); });
        Await([&] { return !film.empty(); });
        return film;
    }
    // The largest distance of a sample from zero, whichever its sign. A film without sound gives
    // 0.
    static float Loudness(const std::string& address) {
        std::atomic<bool> isStopped = false;
        auto film = engine::VideoReader::Open(address, isStopped);
        EXPECT_TRUE(film) << film.error();
        float loudest = 0;
        for (engine::VideoSound sound; (*film)->Read(sound);)
            for (float sample : sound.samples)
                loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
    Json Posts() {
        Json posts;
        SharedCall::Ask(PROTOCOLS::circlecircleMine, {{"page", 1}, {"pageSize", 20}},
                        Callback<Json>([&](const Json& reply) { posts = reply["post_list"]; }), {});
        // The list may well be empty, so the wait is for the reply itself and not for posts in it.
        Await([&] { return !posts.IsNull(); });
        return posts["list"];
    }

    LocalServer local;
    const std::string page = "UGUI/UILayerPop/SaveScenePhotoView/SaveScenePhotoView/";
};

} // namespace

TEST_F(FilmForPostTest, IsPostedOnceWithItsSong) {
    const std::string film = Film();
    // Silent to begin with, so what is heard at the end can only be the song.
    EXPECT_EQ(Loudness(film), 0);
    // The page is there as soon as the message is sent: Instance() is used without a wait in
    // between.
    SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
    auto cover = engine::Image(64, 128).ToJpeg();
    RecordSaveVideoView::Instance()->ShowVideoRelase(*cover, *engine::Files::Read(film), film, 64,
                                                     128);
    Run(0.1);
    Tap(page + "Do/Song");
    Tap(page + "musicview/Close"); // closed before the kinds of songs are there
    Tap(page + "Do/Song");
    auto songs = At(page + "musicview/Rest/Songs/rectmain")->Get<engine::ListView>();
    Await([&] { return songs->Count() > 0; });
    // The song page has been opened twice by now, and the first time it was closed while the kinds
    // were still on their way. If both replies filled the list, insert() would meet a text that it
    // already holds.
    std::set<std::string> kinds;
    for (const auto& kind : At(page + "musicview/Kinds")->GetAllBelow<engine::Label>())
        EXPECT_TRUE(kinds.insert(kind->Text()).second) << kind->Text() << " stands there twice";
    Run(0.1);
    Tap(&songs->Row(0)->ThisNode());
    Run(0.1);
    auto part = Node::FindBehaviour<RecordMusicEditor>();
    // Dragging the right end to the left shortens the part. Start and end are shares of the song,
    // so anything below 1 has been cut.
    ASSERT_TRUE(Touch::Drag(part->ThisNode().FindDeep("rightbar"), Vector2{-200, 0}));
    const float cut = part->End();
    EXPECT_LT(cut, 1);
    Tap(&songs->Row(0)->ThisNode());
    EXPECT_EQ(part->End(), cut) << "to hear it again costs what was cut";
    Await([] { return TextAt("durationtext") == "00:01"; });
    // The server holds this song back for half a second. That leaves time to choose another one
    // while the first is still being fetched for the film.
    local.Make("content/music/Confetti.mp3", "delay=0.5");
    Tap(page + "musicview/Rest/Foot/Use");
    Tap(&songs->Row(1)->ThisNode()); // chooses the other one after all
    // Twice as long as the server's delay, by the real clock, so that the late song has surely
    // arrived before the next line looks.
    const auto soon = std::chrono::steady_clock::now() + std::chrono::seconds(1);
    Await([&] { return std::chrono::steady_clock::now() > soon; });
    // The page would have closed if the song that was given up had still gone into the film.
    EXPECT_TRUE(Node::FindInWorld(page + "musicview/Rest")) << "it goes into the film unasked";
    Tap(page + "musicview/Rest/Foot/Use");
    // Now the choice stands, and the page closes by itself once the song is used.
    Await([&] { return !Node::FindInWorld(page + "musicview/Rest"); });
    Tap(page + "Do/Post");
    Await([&] { return bool(RelasePhotoForm::Instance()); });
    Run(0.1);

    At("photodesc")->Get<engine::InputField>()->SetText("Sing along");
    // Only the first upload is refused with code 7; the second one gets through.
    local.Make("upload/uploadAlbum", "refuse=7&times=1");
    ExpectError("code:7");
    Tap("Post");
    // A busy button means that the upload is still under way. Without this wait the form would be
    // found there in any case, and the check would say nothing.
    Await([&] { return !At("Post")->Get<engine::Button>()->IsBusy(); });
    ASSERT_TRUE(RelasePhotoForm::Instance()) << "it is lost";
    Tap("Post");
    Await([&] { return !RelasePhotoForm::Instance(); });
    const Json posts = Posts();
    // Post was tapped twice, but the refused upload must not leave a post behind.
    ASSERT_EQ(posts.Size(), 1u);
    // Listens to the film as the server hands it out, not to the local file, which shows that the
    // song went up with it.
    EXPECT_GT(Loudness(local.Web() + "/content/album/" + posts[0]["album_url"].AsText()), 0.05f);
}

using SongPartTest = UiRoots;
TEST_F(SongPartTest, AShortOneCanBeMoved) {
    auto songs = engine::BuildTemplate("Media/FilmSongs", At("UGUI/UILayerPop"));
    songs->FindDeep("musicvbar")->SetActive(true);
    auto part = songs->GetBelow<RecordMusicEditor>();
    part->Open(60);
    Run(0.1);
    // Drags far beyond the left end, so that the part shrinks to the shortest that the bars allow.
    ASSERT_TRUE(Touch::Drag(part->ThisNode().Find("rightbar"), Vector2{-2000, 0}));
    // The start is still 0 here, so the end is also the length.
    const float length = part->End();
    EXPECT_LT(length, 0.1f);
    ASSERT_TRUE(Touch::Drag(part->ThisNode().Find("mbar"), Vector2{300, 0}));
    EXPECT_GT(part->Start(), 0.1f);
    // Moving the middle bar takes both ends along. If only one of them moved, the part would
    // change its length.
    EXPECT_NEAR(part->End() - part->Start(), length, 0.001f);
}

// Whoever is called away is asked on both pages, also before they have written a word.
TEST_F(FilmForPostTest, IsntThrownAwayUnasked) {
    const std::string film = Film(), answer = "UGUI/UILayerPop/hintbillboard/GB/";
    SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
    RecordSaveVideoView::Instance()->ShowVideoRelase(*engine::Image(64, 128).ToJpeg(),
                                                     *engine::Files::Read(film), film, 64, 128);
    Run(0.1);
    bool isAway = false;
    // The callback runs once the user may be led away. Until the question is answered, isAway has
    // to stay false.
    Whereabouts::LeaveFirst([&] { isAway = true; });
    Run(0.5);
    Tap(answer + "Cancel");
    Run(0.5);
    // Cancel keeps the user on the page, and the film with it: the next step goes on to post it.
    EXPECT_FALSE(isAway);
    Tap(page + "Do/Post");
    Await([&] { return bool(RelasePhotoForm::Instance()); });
    // Asks anew on the second page, where nothing has been written yet.
    Whereabouts::LeaveFirst([&] { isAway = true; });
    Run(0.5);
    EXPECT_FALSE(isAway);
    Tap(answer + "Sure");
    Run(0.5);
    EXPECT_TRUE(isAway);
    // Agreeing closes the form as well as letting the user go.
    EXPECT_FALSE(RelasePhotoForm::Instance());
}

TEST_F(FilmForPostTest, TheRoomIsSilentBesideItAndOnlyThen) {
    const std::string film = Film();
    SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
    RecordSaveVideoView::Instance()->ShowVideoRelase(*engine::Image(64, 128).ToJpeg(),
                                                     *engine::Files::Read(film), film, 64, 128);
    Run(0.1);
    EXPECT_TRUE(MusicBinderComponent::IsMuted());
    Tap(page + "Do/Post");
    Await([&] { return bool(RelasePhotoForm::Instance()); });
    // The second page takes over from the first one, and the room must not be heard again in
    // between.
    EXPECT_TRUE(MusicBinderComponent::IsMuted());
    SendMessage(GameCustomEvent::CLOSE_RELASEPHOTO_VIEW);
    // No frame runs after the message: closing the page gives the sound back at once.
    EXPECT_FALSE(MusicBinderComponent::IsMuted());
}

// The film's shape doesn't come from whoever hands it over, either.
TEST_F(FilmForPostTest, WithoutACoverItsFirstPictureIsIt) {
    const std::string film = Film();
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    // Hands over an empty cover and a wrong size, 512 by 512, while the film measures 64 by 128.
    RelasePhotoForm::Instance()->ShowVideoRelase("", *engine::Files::Read(film), film, 512, 512);
    // The play button is missing until there is a cover, so it tells when the first picture has
    // been read from the film.
    auto canPlay = [] { return bool(Node::FindInWorld("playbtn")); };
    EXPECT_FALSE(canPlay()) << "it would be without a cover";
    Await(canPlay);
    EXPECT_EQ(At("showphoto")->Get<engine::Picture>()->Texture()->Size(), Vector2(64, 128));
    At("photodesc")->Get<engine::InputField>()->SetText("Hello\n");
    Tap("Post");
    Await([&] { return !RelasePhotoForm::Instance(); });
    const Json posts = Posts();
    ASSERT_EQ(posts.Size(), 1u);
    // The line break at the end is cut off before the text is sent.
    EXPECT_EQ(posts[0]["content"], "Hello");
}

// They neither write a word nor see another page.
TEST_F(FilmForPostTest, NewUsersPostTheirFirstPhotoAtOnce) {
    Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::NewbieGuideProxy, "NewbieGuideProxy");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::NewbieGuideController,
                                                 "NewbieGuideController");
    MainAccountData::Instance()->is_new = true;
    SendMessage(
        GameCustomEvent::NewbieGuide_InitNewbieGuide,
        *Json::Parse(R"({"guide_id": "1001", "guide_stage": "1", "guide_stage_max": "2"})"));
    auto guide = NewbieGuideController::GetInstance()->mDataModel->Entry(GuideType::NewbieGuide);
    // Puts the guide into the middle of its course by hand, so that the page takes the user for
    // somebody who is being guided.
    guide->mGuideIsUse = guide->mGuideIsStart = true;
    int ends = 0;
    Watcher::On(RecordSaveVideoView::GuideEndRelease, Callback<>([&] { ++ends; }));

    SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
    RecordSaveVideoView::Instance()->ShowRelase(*engine::Image(64, 64).ToJpeg(), 64, 64);
    Run(0.1);
    local.Make("circle/circlePublish", "refuse=7&times=1");
    ExpectError("code:7");
    Tap(page + "Do/Post");
    Await([&] { return !At(page + "Do/Post")->Get<engine::Button>()->IsBusy(); });
    // A refused photo doesn't end the guide, and the same button has to work again.
    EXPECT_EQ(ends, 0);
    Tap(page + "Do/Post");
    Await([&] { return !RecordSaveVideoView::Instance(); });
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(RelasePhotoForm::Instance());
    const Json posts = Posts();
    ASSERT_EQ(posts.Size(), 1u);
    // Nobody has typed anything, so the page has to supply words of its own.
    EXPECT_FALSE(posts[0]["content"].AsText().empty());
}
