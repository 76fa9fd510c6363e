/*
 * Checks how the match page of DrawGuess opens and closes through broadcast messages. Asking for
 * it twice must leave the same view in place, and it must go away both by its Back button and by
 * the closing message. The controller has to be registered before the first message is sent.
 */
#include "games/drawguess/DrawGuessMatchController.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

using DrawGuess = UiRoots;

TEST_F(DrawGuess, OpensOncePerTapAndClosesEitherWay) {
    AllowErrors("DrawGuessMatchView On"); // the page notes its steps as warnings
    AllowErrors("DrawGuessMatchView Parse");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DrawGuessMatchController,
                                                 "DrawGuessMatchController");
    auto match = DrawGuessMatchController::GetInstance();
    auto send = [](GameCustomEvent message) { Emvc::Inst()->EventBus()->Broadcast(message); };
    for (bool isTapped : {true, false}) {
        send(GameCustomEvent::OPEN_DrawGuessMatch_VIEW);
        auto view = match->mView;
        send(GameCustomEvent::OPEN_DrawGuessMatch_VIEW);
        ASSERT_TRUE(view && match->mView == view);
        Run(0.1);
        if (isTapped)
            Tap(At("UGUI/UILayerPop")->FindDeep("Back"));
        else
            send(GameCustomEvent::CLOSE_DrawGuessMatch_VIEW);
        Run(0.1);
        // The controller must let go of the view, and the view itself must be gone too.
        EXPECT_TRUE(!match->mView && !view);
    }
    int called = 0;
    match->mShanChuCall = [&] { ++called; };
    match->ShanChuCallInvoke();
    // The first call uses the callback up, so a second one does nothing.
    match->ShanChuCallInvoke();
    EXPECT_EQ(called, 1);
}
