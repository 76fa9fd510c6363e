// The views that play the film of a show, and those that explain a scene.
#include "components/music/MusicBinderComponent.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/gfx/Texture.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "media/VideoPlayData.h"
#include "media/YoutuBeController.h"
#include "media/video/GuideVideoForm.h"
#include "media/video/VideoPlayerManager.h"
#include "tasks/carousel/CarouselChartView.h"
#include "tests/net/Api.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ugc/details/ShowVideoImagePlane.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;

namespace {

// Opens films by message, both as the film of a show and as the explanation of a scene, and
// answers their requests from the fixture's answers. Open() names a film, while the Explain
// functions first set up a scene called attic and then open its guide. What is looked at is shared
// by all views: the one video player, its render texture, and whether the room's music is muted. A
// view therefore has to give back what it took, also when it is destroyed or its film never comes.
class FilmViewTest : public Api {
protected:
    FilmViewTest() {
        for (auto id :
             {EnumUIController::UICreateVideoController, EnumUIController::GuideVideoController})
            brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        // Films given by name alone are fetched from below this address, so it has to be the
        // test's server.
        MainAccountData::Instance()->cdn_url = *PROTOCOLS::URL;
    }
    static void Open(const char* name) {
        auto film = Create<VideoPlayData>();
        film->url = name;
        SendMessage(GameCustomEvent::OPEN_VIDEO_VIEW, film);
    }
    static void Explain(const char* name) { ExplainBy("2", name); }
    // Type 3 gets the whole address, whereas type 2 gets just a name.
    static void ExplainByPage(const char* name) { ExplainBy("3", *PROTOCOLS::URL + name); }
    // Type and address go into the JSON as they are, so they must not contain quotes or
    // backslashes.
    static void ExplainBy(const std::string& type, const std::string& address) {
        UGCGuideVideoConfig::Init(Json::Object(
            {{"vantor_manual_scene", *Json::Parse(R"([{"scene_id": "attic", "type": ")" + type +
                                                  R"(", "url": ")" + address + "\"}]")}}));
        SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, std::string("attic"));
    }
    static Ref<Node> View() { return Node::FindInWorld("UGUI/UILayerPop/VideoPlayView"); }
    // Needs an open view, as View() is empty without one.
    static bool Loads() { return View()->FindDeep("Loading")->IsActive(); }
};

TEST_F(FilmViewTest, WhoseFilmDoesNotComeReadsSo) {
    AllowErrors("404");
    // Two ways to fail, a missing film and bytes that are no film, each met by three ways to open
    // one: six rounds.
    for (const char* answer : {"HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n", "damaged"})
        for (auto open : {&Open, &Explain, &ExplainByPage}) {
            answers = {answer};
            open("away.mp4");
            const char* toast = "UGUI/UILayerSys/UniversalHnit";
            Await([&] { return bool(Node::FindInWorld(toast)); });
            EXPECT_EQ(TextAt(toast), "This doesn't play right now") << answer;
            EXPECT_FALSE(Loads());
            // Removed at once, or the next round would find this toast and pass without one of its
            // own.
            DestroyNow(At(toast));
        }
    // The same address again: an earlier failure must not be remembered against it.
    answers = {engine::Content::Read("films/lanterns.mp4").value()};
    Open("away.mp4"); // by now the server has the film
    Await([] { return VideoPlayerManager::GetInstance()->isplaying(); });
}

TEST_F(FilmViewTest, NothingStandsBeforeAFilmThatPlays) {
    answers = {engine::Content::Read("films/lanterns.mp4").value()};
    Open("lanterns.mp4");
    // Looked at before a frame has run, so the sign has to be there from the start.
    EXPECT_TRUE(Loads());
    Await([] { return VideoPlayerManager::GetInstance()->isplaying(); });
    EXPECT_FALSE(Loads());
}

TEST_F(FilmViewTest, WhatAPageSilencedGoesOnAfterTheLastOfThem) {
    // One scene with two pages, first a film and then a picture.
    UGCGuideVideoConfig::Init(Json::Parse(R"({"vantor_manual_scene": [
        {"scene_id": "attic", "type": "3", "url": "film"}, {"scene_id": "attic", "type": "1"}]})")
                                  .value());
    bool mayGoOn = false;
    YoutuBeController::gaveBack->Add([&] { mayGoOn = true; });
    SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, std::string("attic"));
    auto form = Node::FindBehaviour<GuideVideoForm>();
    EXPECT_TRUE(MusicBinderComponent::IsMuted());
    form->RightPage();
    EXPECT_FALSE(MusicBinderComponent::IsMuted()) << "a picture has no sound";
    // The room's music may be heard again beside the picture, but what the guide had stopped waits
    // until the whole guide is closed.
    EXPECT_FALSE(mayGoOn);
    form->OnClickClose();
    Run(0.1);
    EXPECT_TRUE(mayGoOn);
}

TEST_F(FilmViewTest, WhatSlidesOrASceneSilencedGoesOnAfterThem) {
    // Counted rather than noted as a flag, since giving back twice would be as wrong as not at
    // all.
    int times = 0;
    YoutuBeController::gaveBack->Add([&] { ++times; });
    auto slides = engine::BuildTemplate("UI/CarouselChart/CarouselChart", At("UGUI/UILayerPop"));
    slides->Get<CarouselChartView>()->SetData(R"([{"pic": "film"}])", CarouselChartView::Videos);
    EXPECT_TRUE(MusicBinderComponent::IsMuted());
    // Destroyed without being closed first, so the slides have to give the sound back as they go.
    DestroyNow(slides);
    EXPECT_FALSE(MusicBinderComponent::IsMuted());
    EXPECT_EQ(times, 1);
    constexpr int Page = 3;
    auto scene =
        engine::BuildTemplate("UI/SceneModule/SceneDetail/UISceneDetail0", At("UGUI/UILayerPop"));
    // The same for a scene's details: the count goes from 1 to 2.
    scene->GetBelow<ShowVideoImagePlane>()->ShowVideo(Page, {"film"}, "");
    DestroyNow(scene);
    EXPECT_EQ(times, 2);
}

TEST_F(FilmViewTest, ASlideWhoseFilmDoesNotComeShowsNoOther) {
    AllowErrors("404");
    // Answers are used up in order: the first slide gets its film, the second one a 404.
    answers = {*engine::Files::Read(engine::Files::ContentFolder() + "/films/lanterns.mp4"),
               "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n"};
    auto slides = engine::BuildTemplate("UI/CarouselChart/CarouselChart", At("UGUI/UILayerPop"));
    auto page = slides->Get<CarouselChartView>();
    // The beginning of a slide's JSON; the name of the film and the closing bracket are added
    // below.
    const std::string film = R"({"pic": ")" + *PROTOCOLS::URL;
    page->SetData("[" + film + "1.mp4\"}, " + film + "2.mp4\"}]", CarouselChartView::Videos);
    // Counts the pictures that show the player's texture. There is one texture for all films, so a
    // slide that took it without a film of its own would show the film of the slide before.
    auto films = [&] {
        return std::ranges::count_if(slides->GetAllBelow<engine::Picture>(), [](const auto& one) {
            return one->Texture() == YoutuBeController::GetInstance()->GetRenderTexture();
        });
    };
    Await([&] { return films() == 1; });
    page->RightFun();
    // The second film has been asked for. The second of running after it gives the refusal time to
    // reach the slide.
    Await([&] { return questions.size() == 2; });
    Run(1);
    EXPECT_EQ(films(), 0);
    DestroyNow(slides);
}

// Over a slow link the film would take minutes.
TEST_F(FilmViewTest, ATapClosesItAlsoWhileItsFilmLoads) {
    // The server keeps its answers back, so the film goes on loading for as long as the test needs
    // it to.
    holds = true;
    Open("slow.mp4");
    Run(1);
    EXPECT_TRUE(Loads());
    auto tapped = engine::Touch::Tap(View()->FindDeep("videoTexture"));
    ASSERT_TRUE(tapped) << tapped.error();
    Run(1);
    EXPECT_FALSE(View());
    // Lets the answer go and waits for it, so that no request is left hanging when the test ends.
    holds = false;
    AwaitAnswers();
}

} // namespace
