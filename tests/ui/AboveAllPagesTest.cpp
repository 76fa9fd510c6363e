// What others ask the user, and what the server has to say, lies above the pages of the highest layer, too.
#include "engine/input/Touch.h"
#include "hub/team/PlayMatePopInvite.h"
#include "proto/room.pb.h"
#include "room/GameReconnectController.h"
#include "tests/SignedIn.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/stack/UILoading.h"

// Checks what a finger can reach while the page for buying diamonds is open. Invitations, notices
// and questions must lie above that page and above one another, and while something is awaited the
// page takes no taps but an invitation still does. Both tests first wait for the loading mask to
// go, as it would affect what can be reached.
class AboveAllPagesTest : public SignedIn {};

TEST_F(AboveAllPagesTest, WhoBuysDiamondsSeesWhatTheyAreAsked) {
    SendMessage(GameCustomEvent::PayMoneyView);
    Run(1);
    Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
    // The order matters: none of these is closed again, so each has to lie above all that came
    // before it.
    const struct {
        const char *page, *button;
        std::function<void()> ask;
    } questions[] = {
        // each above the one before
        {"InvitePlane(Clone)", "CloseBtn",
         [] { SendMessage(GameCustomEvent::OPEN_PlayMatePop_VIEW, Create<PlayMatePopInvite>()); }},
        {"UIGameReconnectView", "surelevelBtn",
         [] {
             Protos::RoomRestorePush push;
             push.RoomType = unsigned(MSceneType::LRS12);
             push.GameStatus = 1;
             GameReconnectController::GetInstance()->RoomRestorePush(push);
         }},
        {"ReLink", "Sure", [] { HintBillboard::Show_N("提示", "Mia asks you to come along", {}); }},
        {"Custom", "Sure", [] { RoomBlackList::RoomBlackSet("提示", "You were put out", {}); }},
    };
    for (const auto& [page, button, ask] : questions) {
        ask();
        Run(0.5);
        // Stops the test before the next line would use a node that isn't there.
        ASSERT_TRUE(Node::FindInWorld(page)) << page;
        auto can = engine::Touch::CanReach(Node::FindInWorld(page)->FindDeep(button));
        // The reason is read only when the check fails, since the message isn't evaluated
        // otherwise.
        EXPECT_TRUE(can) << page << ": " << can.error();
    }
}

TEST_F(AboveAllPagesTest, WhileSomethingIsAwaitedNoPageTakesATap) {
    SendMessage(GameCustomEvent::PayMoneyView);
    Run(1);
    Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
    auto coins = Node::FindInWorld("PayMoneyView")->FindDeep("Coins");
    // Shows that the button can be reached beforehand, so that the wait alone accounts for the
    // change below.
    ASSERT_TRUE(engine::Touch::CanReach(coins));
    Awaited answer;
    answer.Set(true);
    Run(0.1);
    EXPECT_FALSE(engine::Touch::CanReach(coins));
    // The invitation arrives during the wait, and its button must work nonetheless.
    SendMessage(GameCustomEvent::OPEN_PlayMatePop_VIEW, Create<PlayMatePopInvite>());
    Run(0.5);
    EXPECT_TRUE(
        engine::Touch::CanReach(Node::FindInWorld("InvitePlane(Clone)")->FindDeep("CloseBtn")));
}
