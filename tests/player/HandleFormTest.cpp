// The pages of scenes that are no rooms, and the way through a door.
#include "player/hud/HandleForm.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Joystick.h"
#include "engine/ui/Rectangle.h"
#include "player/hud/HandleFormView.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/older/UIManager.h"
#include "ui/stack/UIManager.h"

namespace {

// Opens two pages by the managers that own them and plays with them through messages and touches.
// The first shows a head count, a jump button and a stick; the second is a door whose sides close
// and open and which calls back whoever waits for it. Timing matters in the door test, as it cuts
// movements short on purpose.
class HandleFormTest : public UiRoots {};

} // namespace

TEST_F(HandleFormTest, CountsThePeopleAndLetsGoOfTheStick) {
    using brask::events::GameCustomEvent;
    auto view = brask::uikit::UIManager::Inst()->PushView(EnumUIView::HandleFormView);
    Run(0.1);
    EXPECT_EQ(TextAt("c1"), "1");
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::ChangeRoomRoleCount, 11);
    // The message counts the others, 11 of them, and the page adds the user.
    EXPECT_EQ(TextAt("c1"), "12");

    Vector2 told;
    int jumps = 0;
    Watcher::On(MessageTypes::movehandle,
                Callback<float, float>([&](float x, float y) { told = {x, y}; }));
    Watcher::On(MessageTypes::jumphandle, Callback<>([&] { ++jumps; }));
    Tap("_jumpbtn");
    EXPECT_EQ(jumps, 1);
    Vector2 thumb = engine::Canvas::ToPixel(*At("sensing"), {});
    engine::Touch::Down(thumb);
    engine::Touch::Move(thumb + Vector2(0, 60));
    EXPECT_GT(told.y, 0);
    brask::uikit::UIManager::Inst()->CloseView(view);
    // The thumb is still down as the page closes, so the page itself must tell that the walk is
    // over.
    EXPECT_EQ(told, Vector2());
    engine::Touch::Up();
}

TEST_F(HandleFormTest, ADoorClosesAndOpens) {
    auto pages = UIManager::GetInstance();
    pages->ShowUI(EUiId::InDoorLoad, EUIRootType::TopUIRoot, true);
    Run(0.1);
    // How wide the hole is between the two sides.
    auto hole = [] {
        return At("tweens")->Find("right")->Rectangle().AnchoredPosition().x -
               At("tweens")->Find("left")->Rectangle().AnchoredPosition().x + 30;
    };
    EXPECT_GT(hole(), At("InDoorLoad")->Rectangle().Size().y) << "beyond the longer side";
    std::string heard;
    auto say = [&](const char* what) { return Callback<>([&heard, what] { heard += what; }); };
    Watcher::Dispatch(MessageTypes::closeloadui, say("closed "));
    // After half a second the door is still closing. At 1.1 seconds it is closed and the callback
    // has come.
    Run(0.5);
    EXPECT_EQ(heard, "");
    Run(0.6);
    EXPECT_EQ(heard, "closed ");
    // A hole of 1 means that the right side's position is 29 less than the left one's.
    EXPECT_NEAR(hole(), 1, 0.1f);
    EXPECT_TRUE(Node::FindInWorld("loading"));
    Watcher::Dispatch(MessageTypes::openloadui, say("open "));
    EXPECT_FALSE(Node::FindInWorld("loading"));
    Run(0.3);
    // Only 0.3 seconds into the opening. Closing again calls the one who waited for it at once.
    Watcher::Dispatch(MessageTypes::closeloadui, say("closed again "));
    EXPECT_EQ(heard, "closed open ") << "who waits is told, also when it is cut short";
    // Hiding the page drops the closing that had begun, and an opening asked for afterwards is not
    // answered either.
    pages->HideUI(EUiId::InDoorLoad);
    Watcher::Dispatch(MessageTypes::openloadui, say("nobody "));
    Run(1.2);
    EXPECT_EQ(heard, "closed open ");
}
