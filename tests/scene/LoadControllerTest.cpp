// The loading view as its controller drives it.
#include "scene/LoadController.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/timers/TimeManager.h"
#include "engine/controls/Progress.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/ui/Picture.h"
#include "scene/loading/LoadView.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/PictureLoader.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// The fixture registers the controller and opens its view by event, as the program does. The tests
// then send progress through LoadWatcher, Watcher or the controller itself, and read the outcome
// from the labels and the bar in the view.
class LoadControllerTest : public UiRoots {
protected:
    LoadControllerTest() {
        Create<Node>("Timers")->Add<brask::TimeManager>();
        // Comes before Open(), whose broadcast needs the controller to be listening.
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::LoadController,
                                                     "LoadController");
        loading = LoadController::GetInstance();
        Open();
    }

    static void Open() {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_LOAD_VIEW, false);
    }
    // Looked up anew at each call, so it is null as soon as the view has gone. Says() and Bar()
    // need the view to be there.
    static Ref<Node> View() { return Node::FindInWorld("UGUI/UILayerGuide/LoadView"); }
    static std::string Says(const char* node) {
        return View()->FindDeep(node)->Get<engine::Label>()->Text();
    }
    static float Bar() { return View()->GetBelow<engine::Progress>()->Value(); }
    // Sends the progress of a download of `size` bytes, half of which are there.
    std::string HalfOf(int size) {
        auto scene = Create<CustomScenesData>();
        scene->element_data.push_back(Create<ElementData>());
        scene->scene_hp_size = size;
        // Without this a second call would keep the size "lake" had in the first, since a size
        // that is already known isn't replaced.
        loading->ClearSize();
        loading->AddSize(scene);
        loading->AddSceneSize("lake", size);
        loading->AddSceneSize("lake", 1); // the first size counts
        // "other" was given no size above. Its event must not add to the sums, or the text would
        // tell more than `size`.
        LoadWatcher::Dispatch(LoadWatcher::LoadSizeEvent, "other", size, false, true);
        LoadWatcher::Dispatch(LoadWatcher::LoadSizeEvent, "lake", size / 2, false, false);
        return Says("downloadtext");
    }
    // A download that tells in each frame how far it is.
    static Routine Download() {
        // The target moves by 0.01 a frame and stops just under 0.5.
        for (float part = 0; part < 0.5f; part += 0.01f) {
            LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, part);
            co_await NextFrame();
        }
    }
    Ref<LoadController> loading;
};

} // namespace

TEST_F(LoadControllerTest, TheBarFollowsEventsButNeverGoesBack) {
    // The rows build on each other, as the bar stays where the row before left it. So 0.2 after
    // 0.5 changes nothing, and 1.5 is cut to 1. The text stays below the round number: 49% for
    // half and 99% for a full bar.
    struct {
        float told, shown;
        const char* percent;
    } cases[] = {
        {0.005f, 0.005f, "0%"}, {0.5f, 0.5f, "49%"}, {0.2f, 0.5f, "49%"}, {1.5f, 1, "99%"}};
    for (const auto& c : cases) {
        LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, c.told);
        Run(0.7);
        EXPECT_FLOAT_EQ(Bar(), c.shown);
        EXPECT_EQ(Says("protext"), c.percent);
    }
    // This event may take the bar back, and does so at once: no frame runs before the check.
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressTo0);
    EXPECT_EQ(Bar(), 0);
    Watcher::Dispatch(MessageTypes::loadprogressvalue, 0.8f);
    // While the bar is on its way there: it doesn't go back.
    Watcher::Dispatch(MessageTypes::loadprogressvalue, 0.3f);
    // No frame ran between the two events, so the bar still stood at 0 when 0.3 came. It has to be
    // compared with the 0.8 the bar is heading for, not with what the bar shows.
    Run(0.7);
    EXPECT_FLOAT_EQ(Bar(), 0.8f);

    LoadWatcher::Dispatch(LoadWatcher::LoadProgressTo0);
    View()->GetBelow<engine::Progress>()->StartRoutine(Download());
    // A new target comes with each frame meanwhile. The bar has to move on all the same, and not
    // begin its way again at each event.
    Run(0.96);
    EXPECT_GT(Bar(), 0.3f);
}

TEST_F(LoadControllerTest, TellsWhatIsDone) {
    Watcher::Dispatch(MessageTypes::loadprogressdes, "Scene loading");
    EXPECT_EQ(Says("destext"), "Scene loading");
    std::vector<std::string> shown;
    // "Scene loading" has 13 letters, so what is left are the dots behind it. The text is read
    // before time runs on, which is why the first entry is empty; the next ones are 0.28 apart, in
    // frames of 0.07.
    for (int i = 0; i < 5; ++i, Run(0.28, 0.07))
        shown.push_back(Says("destext").substr(13));
    EXPECT_EQ(shown, (std::vector<std::string>{"", "..", "...", "....", "."}));
    // The first text is shown translated, the second as it is. Joining the two labels checks both
    // at once.
    Watcher::Dispatch(MessageTypes::loadprogressdesdownload, "提示", "2 of 3");
    EXPECT_EQ(Says("destext") + Says("downloadtext"), "One moment2 of 3");

    // 3,145,728 is 3 * 1,048,576, and half of it is 1.5 MB.
    EXPECT_EQ(HalfOf(3'145'728), "1.5 MB / 3.0 MB");
    Run(0.6);
    // Half of the download takes the bar to 0.15, not to 0.5.
    EXPECT_FLOAT_EQ(Bar(), 0.15f);
    // 524,288 is 512 * 1,024. Below one MB both numbers are told in KB.
    EXPECT_EQ(HalfOf(524'288), "256 KB / 512 KB");

    Open(); // opened for something else while it still shows
    EXPECT_EQ(Says("destext"), "Opening the door");
    LoadWatcher::Dispatch(LoadWatcher::LoadSizeEvent, "lake", 0, true, true);
    EXPECT_EQ(Says("downloadtext"), "") << "it came with the client";
}

TEST_F(LoadControllerTest, ClosesWhenTheBarIsFull) {
    std::string story;
    // With a time given, the bar fills by itself in 2 seconds. The callback needs both the full
    // bar and PreLoadOk().
    loading->PreStart(2, [&] { story += "full "; });
    Run(0.5);
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, 1.0f); // ignored: the bar runs by itself
    Run(0.5);
    // One of the two seconds has passed. Had the event counted, the bar would be full by now.
    EXPECT_LT(Bar(), 0.95f);
    loading->PreLoadOk(false);
    // The loading is done, but the view stays until the bar has arrived: 0.5 + 0.5 + 1.1 is just
    // over the 2 seconds.
    EXPECT_TRUE(*UILoading::isshowloadui);
    Run(1.1);
    EXPECT_EQ(story, "full ");
    EXPECT_FALSE(View());
    EXPECT_FALSE(*UILoading::isshowloadui);

    Open();
    // Without a time it is PreLoadOk() that ends it. After 1.1 seconds of waiting, one short frame
    // is enough for the callback and the closing.
    loading->PreStart([&] { story += "again "; });
    Run(1.1);
    EXPECT_EQ(story, "full ") << "it waits for the end of the loading";
    loading->PreLoadOk(false);
    Run(0.02);
    EXPECT_EQ(story, "full again ");
    EXPECT_FALSE(View());
    Watcher::Dispatch(MessageTypes::loadprogressvalue, 0.3f); // nobody listens any more
}

TEST_F(LoadControllerTest, TheMaskLiesOverEverythingOnce) {
    auto bus = Emvc::Inst()->EventBus();
    bus->Broadcast(GameCustomEvent::OPEN_LOADMASK_VIEW);
    bus->Broadcast(GameCustomEvent::OPEN_LOADMASK_VIEW);
    // Two requests make one mask, so the single close below is enough to take it away.
    EXPECT_EQ(At("UGUI/UILayerSys")->ChildCount(), 1);
    EXPECT_FALSE(CanTap(Behind()));
    bus->Broadcast(GameCustomEvent::CLOASE_LOADMASK_VIEW);
    // The view opened by the constructor lies over the button too, so taking away the mask alone
    // wouldn't let a tap through.
    loading->CloseView();
    Run(0.02);
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(LoadControllerTest, WhoIsntLetInFindsThePicturesOfThePageBelow) {
    // Whatever is asked for gets a picture, so the cover can stay empty only for want of a
    // request.
    TestServer content(
        [](const TestServer::Question&) { return TestServer::Ok(*engine::Image(4, 1).ToPng()); });
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = content.Address("");
    auto cover = Create<Node>("cover", At("UGUI/UGUIRoot"))->Add<engine::Picture>();
    PictureLoader::Show(cover, "rose", DownType::Texture);
    // Drops the request made in the line above before it is served. Nothing else asks for the
    // cover until the view closes.
    DownLoadController::GetInstance()->TexTureRemoveAllDown(); // as on the way to a room
    Run(0.1);
    EXPECT_FALSE(cover->Texture());
    loading->CloseView();
    // The time is taken after closing, as that is what has to bring the dropped request back.
    const double closed = Clock::SinceStart();
    Await([&] { return bool(cover->Texture()); });
    EXPECT_LT(Clock::SinceStart() - closed, 10) << "they come as late as what the server lacks";
    AwaitWrites();
}
