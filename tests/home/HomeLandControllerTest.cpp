// Photos and films of one's land, on their way into the album.
#include "home/HomeLandController.h"

#include "config/GameDefine.h"
#include "engine/controls/Button.h"
#include "engine/draw/Look.h"
#include "engine/draw/Volume.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/ui/Label.h"
#include "media/PersonViewConfig.h"
#include "media/photo/PhotoGraphItem.h"
#include "player/CameraController.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Runs the land's camera on a small off-screen picture and looks at what is sent to the server and
// what lies in the album.
class HomeLandControllerTest : public Api {
protected:
    HomeLandControllerTest() {
        // Photos and films are taken from what is drawn, so graphics must run before a test asks
        // for one.
        EXPECT_TRUE(engine::Graphics::Start({engine::Graphics::Kind::OffScreen, 64, 48, ""}));
        CameraController::GetInstance()->Init();
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::RefreshSceneController, "RefreshSceneController");
    }
    ~HomeLandControllerTest() override { engine::Graphics::Stop(); }

    // Steps of 0.02 seconds, so 20 frames make a film of 0.4 seconds.
    static void Show(int frames) {
        for (int i = 0; i < frames; ++i) {
            engine::Graphics::BeginFrame();
            engine::RunFrame(0.02);
        }
    }
    // Goes on beginning frames while it waits, as pictures are read back from the graphics. It
    // empties the list of questions, so the next call waits for a new one.
    std::string AwaitUpload() {
        Await([&] {
            engine::Graphics::BeginFrame();
            return !questions.empty();
        });
        std::string body = questions.front().body;
        questions.clear();
        return body;
    }
    Ref<HomeLandController> land = HomeLandController::GetInstance();
};

} // namespace

TEST_F(HomeLandControllerTest, PhotosAndFilmsGoIntoTheAlbum) {
    answers = {R"({"code": "0", "upload_info": {}})"};
    land->TakeScreenshot();
    EXPECT_TRUE(AwaitUpload().contains(".png\""));
    land->ScreenRecording(true);
    Show(20);
    land->ScreenRecording(false);
    std::string sent = AwaitUpload();
    // A film is announced with a still picture too, along with its own name.
    EXPECT_TRUE(sent.contains(".jpg\""));
    auto films = engine::Files::List(GameDefine::SetDataPath() + "album");
    // Exactly one file: the film is in the album's folder and the photo isn't.
    ASSERT_EQ(films.size(), 1u);
    // With the quotes, so that the whole name has to match and not just a part of it.
    EXPECT_TRUE(sent.contains("\"" + films[0] + "\"")) << films[0];
}

// Two films one right after the other.
TEST_F(HomeLandControllerTest, TwoFilmsBothReachTheAlbum) {
    auto live = [](double seconds) {
        // The end is worked out once, when the condition is made. Films need real time here, not a
        // number of frames.
        Await([end = Clock::SinceStart() + seconds] {
            engine::Graphics::BeginFrame();
            return Clock::SinceStart() > end;
        });
    };
    answers = {R"({"code": "0", "upload_info": {}})"};
    land->ScreenRecording(true);
    live(0.4);
    land->ScreenRecording(false);
    land->ScreenRecording(true); // while the first one is being finished
    live(1);
    land->ScreenRecording(false);
    // The questions aren't emptied in this test, so both uploads are counted together.
    Await([&] {
        engine::Graphics::BeginFrame();
        return questions.size() == 2;
    });
    // Two files, so the second film hasn't taken the name of the first.
    EXPECT_EQ(engine::Files::List(GameDefine::SetDataPath() + "album").size(), 2u);
}

// The room has a look of its own, which a filter neither loses nor needs.
TEST_F(HomeLandControllerTest, AFilterEndsWithItsPanel) {
    // Blends all volumes of the world as drawing would, and gives the colour table that comes out
    // and how strongly it counts.
    auto now = [] {
        std::vector<engine::Volume*> volumes;
        for (const auto& volume : Node::FindBehaviours<engine::Volume>())
            volumes.push_back(&*volume);
        engine::Look look(volumes);
        return std::pair(look.lookup, look.lookupPart);
    };
    AllowErrors("photo/filters"); // the panel's pictures, without a content server
    auto own = Create<engine::Texture>(), filter = Create<engine::Texture>();
    auto volume = Create<Node>("Volume")->Add<engine::Volume>();
    // First a room without a colour table, then the same volume with one at half strength.
    for (const bool hasOwn : {false, true}) {
        if (hasOwn) {
            auto lookup = volume->effects.colourLookup = Create<engine::ColourLookup>();
            lookup->picture.Set(own);
            lookup->contribution.Set(0.5f);
        }
        const auto before = now();
        land->ScreenShot();
        // Opening the panel alone changes nothing.
        EXPECT_EQ(now(), before);
        land->SetMaterial(filter);
        // The filter replaces the room's table at full strength instead of being mixed with it at
        // 0.5.
        EXPECT_EQ(now(), std::pair(filter, 1.f));
        land->CloseFilter();
        // The look is compared after one more frame, when closing has taken effect.
        Show(1);
        EXPECT_EQ(now(), before);
    }
}

TEST_F(HomeLandControllerTest, AFilterThatDoesntComeIsntMarked) {
    AllowErrors("photo/"); // without a content server
    // The table must be there before the panel opens, as the panel takes its filters from it.
    // Nothing can deliver this one's prefab.
    PersonViewConfig::Init(*Json::Parse(R"({"vantor_resource_photo": [
        {"id": "1", "type": "4", "type_name": "Warm", "icon": "a.png", "prefab": "dusk"}],
        "vantor_action_type": [], "vantor_resource_photo_effect": []})"));
    land->ScreenShot();
    auto filter = Node::FindInWorld("PhotoUi")->GetBelow<PhotoGraphItem>();
    filter->Choose->clicked();
    // The mark has to go once loading has failed, and the user is told why.
    Await([&] { return !filter->IsChosen(); });
    EXPECT_EQ(Node::FindBehaviour<UniversalHnit>()->ThisNode().GetBelow<engine::Label>()->Text(),
              "This didn't load");
}
