// Chairs on which one gets ready for the ship: asked for by a tap, left with the stick, as the server allows.
#include "core/events/MessageTypes.h"
#include "editor/bars/ChairBar.h"
#include "games/spacewolf/chairs/SpaceRoomChair.h"
#include "games/spacewolf/chairs/SpaceRoomMain.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

using Network::Opcode;

// Lets a player sit down on a chair and get up again while the test gives the server's answers. A
// tap on the bar or a push of the stick sends a request, and the player moves only when Answer
// grants it. While a request is open, further taps and pushes send nothing. Asked lists the
// requests since the start of the test, so its text grows from check to check.
class ShipChairs : public NetworkTest {
protected:
    ShipChairs() {
        Connect();
        CameraController::GetInstance()->Init();
        player = MakePlayer();
        PlayerController::GetInstance()->SetRole(player);
        auto node = Create<Node>("Chair");
        // Well away from where the player begins, so that Sits can tell by x alone whether they
        // are on it.
        node->SetPosition({3, 0, 0});
        Create<Node>("Seat", node)->SetLocalPosition({0, 0.5f, 0});
        chair = node->Add<SpaceRoomChair>();
        // The chair counts from 0 and the server from 1, so 4 here is asked for as seat 5.
        chair->SetBar(bar, 4);
    }
    // Seat and whether one wants it, of all requests so far.
    std::string Asked() {
        // Requests need a moment to arrive at the server before they can be listed.
        Run(0.1);
        std::string asked;
        for (const auto& info : server->received)
            if (info.Opcode == int(Opcode::SPrepareRequest)) {
                auto request = *Protos::SPrepareRequest::Parse(info.Message);
                asked += Format("{0}{1} ", request.Sit, request.Ready ? "+" : "-");
            }
        return asked;
    }
    // Code 0 grants what was asked for last, sitting down or getting up, and 1 refuses it.
    static void Answer(int code) {
        Protos::Result result;
        result.Code = code;
        SpaceRoomMain::Instance()->PrepareResponse(result);
    }
    static void Push(float y) { Watcher::Dispatch(MessageTypes::movehandle, 0.f, y); }
    bool Sits() const { return player->ThisNode().Position().x > 2; }

    Ref<Player> player;
    Ref<ChairBar> bar = Create<Node>("Bar", At("UGUI/UILayerPop"))->Add<ChairBar>();
    Ref<SpaceRoomChair> chair;
};

TEST_F(ShipChairs, AreTakenAndLeftAsTheServerAllows) {
    EXPECT_FALSE(bar->IsVisible());
    chair->TriggerGObj(&player->ThisNode(), nullptr);
    EXPECT_TRUE(bar->IsVisible());
    bar->OnClickSit();
    bar->OnClickSit(); // both taps before the answer
    EXPECT_EQ(Asked(), "5+ ");
    Answer(1);
    EXPECT_FALSE(Sits());
    // The refusal has closed the first request, so the same chair can be asked for again.
    bar->OnClickSit();
    Answer(0);
    EXPECT_TRUE(Sits());
    EXPECT_FALSE(bar->IsVisible());

    // A stick at rest is no wish to get up, so no request follows.
    Push(0);
    EXPECT_EQ(Asked(), "5+ 5+ ");
    Push(1);
    // Still the same wish without an answer, so the two pushes make one "5-".
    Push(1);
    Answer(1); // they must stay, and try again
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    Push(1);
    Answer(0);
    // They are up already, so the stick moves them and asks for nothing.
    Push(1); // walks
    EXPECT_EQ(Asked(), "5+ 5+ 5- 5- ");
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
}

TEST_F(ShipChairs, KeepNobodyForALostAnswerNorWhenTheyAreGone) {
    bar->OnClickSit();
    // Longer than an answer is waited for, after which a tap counts again.
    Run(11);
    bar->OnClickSit();
    EXPECT_EQ(Asked(), "5+ 5+ ");
    Answer(0);
    // Whoever sits has no body that could bump into the chair. It has to come back even if the
    // chair is gone, or they would stay without one.
    EXPECT_FALSE(player->HasBody());
    Destroy(&chair->ThisNode());
    Run(0.1);
    EXPECT_TRUE(player->HasBody());
}
