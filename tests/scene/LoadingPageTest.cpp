// The page that covers the way into rooms and home.
#include "core/events/MessageTypes.h"
#include "core/timers/TimeManager.h"
#include "scene/LoadController.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

namespace {

// Each test begins with a page that is about to go: it was opened, started without a time and told
// at once that the loading is done. No frame has run since, so the page still stands.
class LoadingPageTest : public UiRoots {
protected:
    LoadingPageTest() {
        Create<Node>("Timers")->Add<brask::TimeManager>();
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::LoadController,
                                                     "LoadController");
        Open();
        // The empty braces are a callback that does nothing.
        LoadController::GetInstance()->PreStart({}); // home
        LoadController::GetInstance()->PreLoadOk(false);
    }
    static void Open() {
        Emvc::Inst()->EventBus()->Broadcast(brask::events::GameCustomEvent::OPEN_LOAD_VIEW, false);
    }
    static Ref<Node> Page() { return Node::FindInWorld("UGUI/UILayerGuide/LoadView"); }
};

} // namespace

// The way home is nearly over when the team takes the user into a room.
TEST_F(LoadingPageTest, TheNextWayIsntUncoveredByTheLast) {
    // Leaves a text on the page which the next opening has to clear.
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressDes, "2.0 MB / 3.0 MB");
    Run(0.5);
    Open();
    EXPECT_EQ(Page()->FindDeep("downloadtext")->Get<engine::Label>()->Text(), "");
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressTo0);
    // Far longer than the first way needs to its end, which is under 0.4 as the next test shows.
    // An end still pending from it would have closed the page by now.
    Run(1.5);
    EXPECT_TRUE(Page()) << "the room is still loading, behind an empty sky";
}

TEST_F(LoadingPageTest, TheBarIsFullAtTheEnd) {
    std::string last;
    double start = Clock::SinceStart();
    // The text is read before each frame, so `last` holds what the page said just before it went.
    for (; Page(); Run(0.02))
        last = Page()->FindDeep("protext")->Get<engine::Label>()->Text();
    EXPECT_EQ(last, "99%");
    EXPECT_LT(Clock::SinceStart() - start, 0.4) << "everything was there";
}
