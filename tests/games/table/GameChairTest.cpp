// Who sits at a table for a game stays there, whatever others ask and thumbs do, and sees everybody else round it.
#include "chat/panel/CommonChatMono.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/whoisspy/WISGame.h"
#include "interaction/DoubleActionInviteUI.h"
#include "net/http/SharedCall.h"
#include "player/hud/MoveHandle.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/werewolf.pb.h"
#include "tests/games/NextRoom.h"

using engine::Touch;

namespace {

// A guest, a second client on the same server, acts on the user from outside while the user sits
// or is about to. The guest's deeds reach the user over the server, so the helpers wait for their
// effect.
class GameChairTest : public NextRoom {
protected:
    // No round may begin by itself, since sitting down would otherwise lead into a game that moves
    // the avatars.
    GameChairTest() { server->Make("games", "break=1"); }

    static Ref<Guest> Mia(const std::string& room) {
        auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
        mia->Enter(room);
        // The guest's avatar has to exist in the user's client before a test can look at it or be
        // led by it.
        Await([&] { return bool(AiController::GetInstance()->GetAi(mia->id)); });
        return mia;
    }
    static void OfferHand(Guest& mia) {
        Protos::SendPlayerInter message;
        message.SendUserID = mia.id;
        message.BeinterUserID = OwnId();
        message.ActionType = 9; // hand in hand
        mia.Share("PushDoublePersonAction", message);
        Run(2);
    }
    static void TakeSeat(int sit) {
        LRSChairCtr::Instance()->ClickReadyByUi(sit);
        // The seat counts once the user appears in the table's data. The second after it leaves
        // the avatar time to settle before its place is read.
        Await([] { return bool(LRSDataCtr::Instance()->selfUser); });
        Run(1);
    }
};

} // namespace

TEST_F(GameChairTest, NobodyIsLedAwayFromAGame) {
    Enter("wolf-camp", "WolfCamp", MSceneType::LRS12);
    AwaitNode("UILRS");
    auto mia = Mia("wolf-camp");
    Run(1);
    OfferHand(*mia);
    // The hand is taken before the seat, so the first check is about a bond that existed already.
    // The offer further down comes to somebody seated and mustn't even show the question.
    Node::FindBehaviour<DoubleActionInviteUI>()->OnYes();
    Run(2);
    TakeSeat(3);
    const Vector3 seat = OwnPlayer()->ThisNode().Position();
    auto expectSits = [&](const char* when) {
        // The guest walks off, so an avatar still tied to them would be drawn away from the seat.
        // Clip and place are both checked, because one could slide along while sitting.
        mia->Walk({6, 0, 6});
        Run(3);
        EXPECT_EQ(OwnPlayer()->curClipname, "wolf_sit") << when;
        EXPECT_LT(Vector3::Distance(OwnPlayer()->ThisNode().Position(), seat), 0.3f) << when;
    };
    expectSits("who came hand in hand");
    OfferHand(*mia);
    EXPECT_FALSE(Node::FindBehaviour<DoubleActionInviteUI>());
    expectSits("who is asked");
    LRSChairCtr::Instance()->LevelOk();
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    Enter("moon-garden");
    ExpectUsual("afterwards");
}

// Neither game has the drawer in which others are switched off and on.
TEST_F(GameChairTest, NobodyPlaysWithEmptyChairs) {
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    Run(1);
    (*CommonChatMono::Instance)->OnPeople(false);
    // The others were switched off in the garden. The game has to show the guest all the same,
    // while the garden afterwards still hides them, so the choice is passed over in the game and
    // not forgotten.
    for (auto [room, scene, type, shows] :
         {std::tuple("wolf-camp", "WolfCamp", MSceneType::LRS12, true),
          {"moon-garden", "", MSceneType::NOR, false}}) {
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
        Enter(room, scene, type);
        auto mia = Mia(room);
        Run(1);
        EXPECT_EQ(AiController::GetInstance()->GetAi(mia->id)->ThisNode().IsActive(), shows)
            << room;
    }
}

// Their avatar stays for a while.
TEST_F(GameChairTest, NobodySitsInsideSomebodyWhoseLinkIsGone) {
    Enter("wolf-camp", "WolfCamp", MSceneType::LRS12);
    AwaitNode("UILRS");
    auto mia = Mia("wolf-camp");
    // The avatar is kept from here on, as the guest may no longer be found by id once their link
    // is gone.
    auto avatar = AiController::GetInstance()->GetAi(mia->id);
    Protos::PrepareRequest request;
    request.Sit = 3;
    request.Ready = true;
    mia->Send(Network::Opcode::WolfPrepareRequest, request);
    Await([&] { return avatar->curClipname == "wolf_sit"; });
    Run(1);
    const Vector3 seat = avatar->ThisNode().Position();
    server->Make("rooms/" + mia->id, "break=1");
    // The seat has to be free before the user asks for it, and the leftover avatar is still on it
    // at that moment.
    Await([&] { return LRSDataCtr::Instance()->GetRoleCount() == 0; });
    TakeSeat(3);
    ASSERT_TRUE(avatar);
    const Vector3 way = avatar->ThisNode().Position() - seat;
    // The way is measured on the ground alone. An avatar lifted straight up by 1 m would have a
    // length of 0 here and fail.
    EXPECT_GT(Vector2(way.x, way.z).Length(), 0.5f);
    EXPECT_LT(std::abs(avatar->ThisNode().Position().y), 0.05f) << "on the ground";
}

TEST_F(GameChairTest, WhoWalksToASeatIsntAskedToLeaveIt) {
    SharedCall::Ask("room/roomData/", {{"room_id", "spy-library"}},
                    SharedCall::Read("room_data", Callback<Shared<RoomData>>([](auto& room) {
                                         HomeController::GetInstance()->JumpToRefreshScene(room);
                                     })),
                    {&SharedCall::Ignore});
    AwaitNode("UIWIS");
    Run(2);
    auto middle = [](const Ref<Node>& node) {
        return engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre());
    };
    const Vector2 stick = middle(Node::FindBehaviour<MoveHandle>()->ThisNode().FindDeep("sensing"));
    auto walk = [&](int steps) {
        for (int i = 0; i < steps; ++i) {
            // The finger changes its place by a pixel or two from step to step, so each step is a
            // real movement. Forty steps of 0.05 s push the stick for 2 s after the tap.
            Touch::Move(stick + Vector2(float(i % 3), 60), 1);
            Run(0.05);
        }
    };
    Touch::Down(stick, 1);
    walk(6);
    // The second finger taps the seat while the first still holds the stick, and the pushing goes
    // on during the walk to the chair. It must neither cancel the seat nor bring up the question
    // about leaving.
    Touch::Down(middle(Node::FindInWorld("Seat3")), 2);
    walk(1);
    Touch::Up(2);
    walk(40);
    EXPECT_TRUE(WhoIsSpy::WISGame::Running()->GameInfo()->Self());
    EXPECT_FALSE(Node::FindInWorld("surelevelBtn"));
    Touch::Up(1);
}
