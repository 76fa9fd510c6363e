// Who walks in a fashion show, and what films them.
#include "avatar/show/TSCamera.h"
#include "avatar/show/TShowAi.h"
#include "avatar/show/TShowController.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListRow.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "tests/SignedIn.h"
#include "tests/World.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

// Checks a fashion show in parts and as a whole: a look walking between points, a camera following
// rows of shots, the user's place before and after watching, and the list that marks who is out.
// This setting puts all points on a line along z, with the door at 0, the front at 3 and the back
// at -1, so that times and directions can be worked out by hand. The first two tests need just
// nodes and Run; the last enters a room and awaits what the server answers.
static Shared<CFG_Vantor_Runway_Setting> Runway() {
    auto runway = Create<CFG_Vantor_Runway_Setting>();
    runway->point = {"door", "front", "back"};
    runway->pointpos = {{0, 1, 0}, {0, 1, 3}, {0, 1, -1}};
    runway->posspos = "front";
    runway->walkspeed = 2;
    return runway;
}

// Without clips for walking, the looks glide.
TEST_F(World, LooksWalkFromPointToPoint) {
    auto walker = Create<Node>("walker")->Add<TShowAi>();
    std::string way;
    walker->Arrived.Add([&](const std::string& point) { way += point + " "; });
    walker->Finished.Add([&] { way += "gone"; });
    walker->Born(Runway(), "no walk", "no pose");
    // Three units at walkspeed 2 take 1.5 s, so 1.7 s are enough for the front but not for the
    // back, which lies four units further on.
    Run(1.7);
    EXPECT_EQ(way, "front ");
    EXPECT_NEAR(walker->ThisNode().Forward().z, 1, 0.01);
    Run(0.4);
    EXPECT_LT(walker->ThisNode().Forward().z, 0) << "back to the door";
    Run(3);
    EXPECT_EQ(way, "front back gone");
    EXPECT_EQ(walker->ThisNode().Position().y, 1);
}

TEST_F(World, TheCameraGlidesToTheNextShotThatTakesTime) {
    auto camera = Create<Node>("camera")->Add<TSCamera>();
    auto at = [&] { return camera->ThisNode().Position().x; };
    camera->SetMovePosition({{1, 0, 0, 0, 0, 0, 40, 0},
                             {5, 0, 0, 0, 0, 0, 40, 0},
                             {2, 0, 0, 0, 0, 0, 20, 3},
                             {9, 0, 0, 0, 0, 0, 40, 1}});
    EXPECT_EQ(at(), 1);
    Run(4);
    // The last number of a row is its time. The first row places the camera at once, the second
    // has time 0 and is passed over, and the third takes 3 s to reach x 2 and a field of view of
    // 20.
    EXPECT_NEAR(at(), 2, 0.001);
    EXPECT_NEAR(camera->Get<engine::Camera>()->fieldOfView, 20, 0.001);
    camera->SetMovePosition({{7}}); // a damaged row
    EXPECT_EQ(at(), 7);
}

TEST_F(OwnAvatar, WhoWasTakenByTheHandWhileTheyWatchedStaysThere) {
    AllowErrors("resolve host"); // there is no server with a list of looks
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::TShowController,
                                                               "TShowController");
    CfgManager::Instance().dicRunway_Setting["1"] = Runway();
    auto show = TShowController::GetInstance();
    auto user = PlayerController::GetInstance();
    show->GoIn({});
    auto friend_ = Create<Node>("friend");
    friend_->SetPosition({5, 0, 5});
    player->ThisNode().SetParent(friend_, Keep::LocalPlace);
    player->SetEnableCharacterController(false);
    show->ToNor();
    // A player who hangs on another node has to stay there, bodiless, instead of being put back
    // where they stood before the show.
    EXPECT_EQ(user->GetRolePosition(), friend_->Position());
    EXPECT_FALSE(player->HasBody());

    player->ThisNode().SetParent(nullptr);
    player->SetEnableCharacterController(true);
    show->ToTshow();
    // This time nobody holds the player, so the show moves them Away, and ToNor has to bring back
    // the place that ToTshow found.
    EXPECT_EQ(user->GetRolePosition(), PlayerController::Away);
    show->ToNor();
    EXPECT_EQ(user->GetRolePosition(), friend_->Position());
    EXPECT_TRUE(player->HasBody());
}

using CatwalkRoomTest = SignedIn;

TEST_F(CatwalkRoomTest, TheShowBeginsAfterARefusalAndItsListMarksWhoIsOut) {
    AllowErrors("error code");
    // One refusal is all there is, so ShowAI can appear below only if the room is entered a second
    // time.
    server->Make("room/roomRunwayEnter", "refuse=7&times=1");
    CfgManager::Instance().GetRunwaySetting("1")->walkspeed = 20;
    Enter("catwalk");
    TShowController::GetInstance()->GoIn({});
    AwaitNode("ShowAI");
    Node::FindInWorld("goodsBtn")->Get<engine::Button>()->Click();
    auto marked = [] {
        std::string name;
        for (const auto& row : Node::FindInWorld("goodsPlane")->GetAllBelow<engine::ListRow>())
            if (row->ThisNode().FindDeep("curgood")->IsActive())
                name += row->ThisNode().FindDeep("n_ame")->Get<engine::Label>()->Text();
        return name;
    };
    const std::string first = marked();
    EXPECT_NE(first, "");
    Await([&] { return marked() != first; });
}
