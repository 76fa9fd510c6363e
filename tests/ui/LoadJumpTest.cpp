// The pages around a change of scenes, as scripts and doors open them.
#include "engine/ui/Rectangle.h"
#include "tests/ui/UiRoots.h"
#include "ui/loading/LoadJumpView.h"
#include "ui/loading/OpenPagController.h"
#include "ui/loading/OpenPagView.h"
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
    view->Srart(false, [&] { story += "dark "; });
    Run(1.4);
    EXPECT_EQ(hole->Rectangle().Size(), Vector2());
    view->Srart(false, [&] { story += "never "; });
    view->Srart(true, [&] { story += "light "; }); // instead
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
    bus->Broadcast(GameCustomEvent::OPEN_OpenPag_VIEW);
    EXPECT_EQ(At("UGUI/UILayerPop")->ChildCount(), 1);
    auto view = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::OpenPagView).As<OpenPagView>();
    view->GifCall();
    Run(0.4);
    view->GifCall(); // the scene is there too
    Run(1);
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(At("UGUI/UILayerPop")->ChildCount(), 0);
}
