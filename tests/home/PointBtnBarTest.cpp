// Buttons on the screen over placed things: for who stands near, where the thing is seen.
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "home/musicbox/MusicBoxBar.h"
#include "home/musicbox/MusicBoxObject.h"
#include "tests/player/OwnAvatar.h"

using Mox_HL::PointBtnBar;

// Needs nothing beyond the avatar of its base. Most tests get a bar, tie it to a node with
// PointInit, choose an offset with SetFollow, move the player close and run some frames before
// looking at the bar.
class PointBtnBarTest : public OwnAvatar {};

TEST_F(PointBtnBarTest, ShowsNearItsThing) {
    auto board = Create<Node>("board");
    std::string heard;
    auto bar = PointBtnBar::GetBar("PointBar");
    // The bar keeps its own state and passes the new one with each tap, starting with on. The
    // lambda writes to a local, so heard has to outlive the bar.
    bar->PointInit(board, "", [&](bool state) { heard += state ? "on " : "off "; });
    bar->SetFollow(0);
    player->ThisNode().SetPosition({0, 0.02f, 2.8f});
    Run(0.3);
    for (int i = 0; i < 3; ++i)
        Tap(&bar->ThisNode());
    EXPECT_EQ(heard, "on off on ");

    Vector3 low = bar->ThisNode().LocalPosition();
    bar->SetFollow(0, 0.5f, 0);
    EXPECT_EQ(bar->ThisNode().LocalPosition(), low) << "from the next frame on";
    Run(0.02);
    EXPECT_GT(bar->ThisNode().LocalPosition().y, low.y + 10);

    // At 2.8 from the board the button could be tapped; at 3.4 it can't, so the limit lies between
    // the two.
    player->ThisNode().SetPosition({0, 0.02f, 3.4f});
    Run(0.3);
    EXPECT_FALSE(CanTap(&bar->ThisNode()));
    // The board goes first and frames run without it, so the bar has to bear losing what it
    // follows until Clear takes it away.
    DestroyNow(board);
    Run(0.1);
    bar->Clear();
    Run(0.02);
    EXPECT_FALSE(bar);
}

// The camera may turn, or whoever carries the thing may move.
TEST_F(PointBtnBarTest, StaysUnderTheFinger) {
    auto board = Create<Node>("board");
    bool isTapped = false;
    auto bar = PointBtnBar::GetBar("PointBar");
    bar->PointInit(board, "", [&](bool) { isTapped = true; });
    bar->SetFollow(0);
    player->ThisNode().SetPosition({0, 0.02f, 2.8f});
    Run(0.3);
    const Node& icon = bar->ThisNode();
    // The pixel is worked out once, before the board moves. The finger then stays there, and
    // letting go must still count as a tap.
    engine::Touch::Down(engine::Canvas::ToPixel(icon, icon.Rectangle().Area().Centre()));
    board->SetPosition({0.6f, 0, 0});
    Run(0.3);
    engine::Touch::Up();
    Run(0.1);
    EXPECT_TRUE(isTapped);
}

TEST_F(PointBtnBarTest, LeavesTheRoomsButtonsAlone) {
    auto bar = PointBtnBar::GetBar("PointBar");
    bar->PointInit(Create<Node>("board"), "", {});
    bar->SetFollow(0, -6, 0); // as of a thing right before the camera
    player->ThisNode().SetPosition({0, 0.02f, 2.8f});
    struct Held {
        int width, height;
        float buttons; // above the screen's lower edge
    };
    for (const Held& phone : {Held{2400, 1080, 200}, Held{1080, 2400, 590}}) {
        engine::Window::SetSize(phone.width, phone.height);
        Run(0.3);
        // Read after the resize, as the parent's area changes with the window. If its lower edge
        // were at -540, the wide phone would need the bar above -340.
        const float low = bar->ThisNode().Parent()->Rectangle().Area().y;
        EXPECT_GT(bar->ThisNode().LocalPosition().y, low + phone.buttons) << phone.width;
    }
}

TEST_F(PointBtnBarTest, OnlyMusicBoxesHaveKeys) {
    auto bar = PointBtnBar::GetBar("MusicBoxBar");
    // A plain node is refused with an Error, and the bar can still be cleared afterwards.
    EXPECT_THROW(bar->Init(Create<Node>("table")), Error);
    bar->Clear();
}
