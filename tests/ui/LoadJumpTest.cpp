// The pages around a change of scenes, as scripts and doors open them.
#include "engine/animation/Timeline.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "scene/loading/LoadJumpView.h"
#include "scene/loading/LoadSceneCont.h"
#include "scene/loading/OpenPagController.h"
#include "scene/loading/OpenPagView.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using brask::uikit::UIManager;

class LoadJumpTest : public UiRoots {};

TEST_F(LoadJumpTest, AHoleClosesAndOpens) {
    std::string story;
    auto view = UIManager::Inst()->PushView(EnumUIView::LoadJumpView).As<LoadJumpView>();
    auto hole = view->Frame()->Find("scale");
    // With false the hole shrinks to nothing, with true it grows to its full size. The callback
    // has run by 1.4 s in both cases.
    view->Srart(false, [&] { story += "dark "; });
    Run(1.4);
    EXPECT_EQ(hole->Rectangle().Size(), Vector2());
    // Replaced before a frame has passed, so neither its movement nor its callback may come
    // through.
    view->Srart(false, [&] { story += "never "; });
    view->Srart(true, [&] { story += "light "; }); // takes the place of the one before
    Run(1.4);
    EXPECT_EQ(hole->Rectangle().Size(), Vector2(4800, 4200));
    EXPECT_EQ(story, "dark light ");
}

TEST_F(LoadJumpTest, TheFirstPageOpensTheLoginOnce) {
    int logins = 0;
    auto bus = Emvc::Inst()->EventBus();
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::OpenPagController,
                                                 "OpenPagController");
    bus->AddListener(GameCustomEvent::OPEN_LOGIN_VIEW, {[&] { ++logins; }});
    bus->Broadcast(GameCustomEvent::OPEN_OpenPag_VIEW);
    // The second broadcast must find the page that is open and not put another one above it.
    bus->Broadcast(GameCustomEvent::OPEN_OpenPag_VIEW);
    EXPECT_EQ(At("UGUI/UILayerPop")->ChildCount(), 1);
    auto view = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::OpenPagView).As<OpenPagView>();
    // Two calls, 0.4 s apart, must lead to one login. A second after the later one the page has
    // left its layer.
    view->GifCall();
    Run(0.4);
    view->GifCall(); // the scene is there too
    Run(1);
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(At("UGUI/UILayerPop")->ChildCount(), 0);
}

TEST_F(LoadJumpTest, TheRoadEndsWhenLoadingIsDone) {
    // The loop's length, and where the end begins when the loop is 1 s old.
    for (auto [loop, from] : {std::pair{0.7f, 0.3f}, {0.6f, 0.f}}) {
        auto scene = BuildText(engine::Replace(R"(
LoadSceneCont: {mloadroad: Road, mloadloop: Loop, mloadend: End}
/Road: {show: false, Timeline: {length: 1}}
/Loop: {show: false, Timeline: {length: HERE, end: Loop}}
/End: {Timeline: {length: 2}}
)",
                                               "HERE", ToText(loop)));
        auto end = scene->Find("End")->Get<engine::Timeline>();
        auto camera = CameraController::GetInstance()->GetCamera();
        EXPECT_FALSE(camera->IsEnabled());
        int ends = 0;
        Run(0.5);
        // Loading is done halfway along the road, which takes 1 s. The end may start only when the
        // road is over, so it isn't playing yet.
        LoadSceneCont::GetInstance()->SetLoadOk([&] { ++ends; });
        EXPECT_TRUE(scene->Find("Road")->IsActive()) << "it goes on to its end";
        EXPECT_FALSE(end->IsPlaying());
        // This leads to 1.04 s, just past the road. The end has then played for about 0.04 s,
        // which the tolerance of 0.06 below allows for.
        Run(0.54);
        EXPECT_NEAR(end->Time(), from, 0.06f);
        EXPECT_TRUE(end->IsPlaying());
        EXPECT_FALSE(scene->Find("Road")->IsActive());
        // The end takes 2 s at most, even when it starts from 0, so it is over by now and the
        // callback must have run once.
        Run(2.1);
        EXPECT_EQ(ends, 1);
        // The scene has to go at once: it keeps the camera off as long as it lives, and the next
        // round builds another one and asks GetInstance() for it.
        DestroyNow(scene);
        EXPECT_TRUE(camera->IsEnabled()) << "the next scene is seen";
    }
}
