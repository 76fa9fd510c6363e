// What the others see of somebody who loses the link to the game server for a while.
#include "account/link/ReconnectController.h"
#include "config/account/MainAccountData.h"
#include "hub/team/PlayMateManager.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "inventory/pets/SimplePetMgr.h"
#include "net/socket/Networker.h"
#include "proto/clients.pb.h"
#include "proto/team.pb.h"
#include "server/NetworkController.h"
#include "tests/SignedIn.h"

namespace {

class OutageTest : public SignedIn {
protected:
    static bool IsLost() { return ReconnectController::GetInstance()->InReconnect(); }
    // In real time: on a busy machine a link can't keep up with a clock that runs faster.
    static void AwaitLost(bool isLost) {
        ::Await([=] { return IsLost() == isLost; });
    }
    // The link stays lost until Regain.
    void Lose() {
        server->Make("rooms/" + OwnId(), "break=1");
        AwaitLost(true);
    }
    void Regain() {
        server->Make("rooms/" + OwnId(), "");
        AwaitLost(false);
    }
    static Ref<Guest> Come(const std::string& name, const std::string& room) {
        auto guest = Create<Guest>(*PROTOCOLS::URL, name);
        guest->Enter(room);
        ::Await([=] { return guest->isIn; });
        return guest;
    }
    static void AwaitWords(const Ref<Guest>& guest, const std::string& words) {
        ::Await([=] { return guest->heard.contains(words); });
    }
};

} // namespace

TEST_F(OutageTest, WhoGoesHomeMeanwhileIsGone) {
    auto mia = Come("Mia", "playground");
    Enter("playground");
    Lose();
    ReconnectController::GetInstance()->GoHome();
    server->Make("rooms/" + OwnId(), "");
    AwaitWords(mia, "bye " + OwnId());
}

TEST_F(OutageTest, WhatIsSaidInOneRoomStaysThere) {
    auto ola = Come("Ola", "greenhouse");
    Enter("playground");
    Lose();
    Protos::UserChat line;
    line.Userid = line.Usermouldid = OwnId();
    line.Content = "only for the playground";
    NetworkController::GetInstance()->SyncPushChatContent(line);
    ReconnectController::GetInstance()->GoHome();
    AwaitNode("UIHome11");
    HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse"));
    server->Make("rooms/" + OwnId(), "");
    AwaitRoom("greenhouse");
    line.Content = "hello greenhouse";
    NetworkController::GetInstance()->SyncPushChatContent(line);
    AwaitWords(ola, "hello greenhouse");
    EXPECT_FALSE(ola->heard.contains("only for the playground")) << ola->heard;
}

// Who is sent out of a room while they have no link can only be told afterwards.
TEST_F(OutageTest, WhoIsSentOutMeanwhileGoes) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const std::string party =
        mia->Ask("room/roomPartyCreate", {{"party_name", "Stars only"},
                                          {"scene_id", "moon-garden"}})["room_info"]["room_id"]
            .AsText();
    mia->Enter(party);
    Enter(party);
    Lose();
    mia->Ask("room/roomBlackerSet", {{"room_id", party}, {"uid", OwnId()}});
    Regain();
    AwaitWords(mia, "bye " + OwnId());
    AwaitNode("UIHome11");
}

// The team's page closes at once, though the server can't hear of it yet.
TEST_F(OutageTest, WhoLeavesATeamMeanwhileIsNotTakenAlong) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Protos::TeamJoinRequest greenhouse;
    greenhouse.RoomId = greenhouse.SceneId = "greenhouse";
    mia->Send(Network::Opcode::TeamJoinRequest, greenhouse);
    Run(1);
    auto teams = PlayMateManager::GetInstance();
    teams->EnterTeamJoinRequest(1, "", 0, "", "", "");
    Await([=] { return teams->GetTeamInfo() && teams->GetTeamInfo()->Users.size() == 2; });
    Lose();
    teams->TeamLeaveRequest(OwnId());
    SendMessage(GameCustomEvent::CLOSE_PLAYMATE_VIEW);
    Regain();
    Await([=] { return !teams->GetTeamInfo(); });
    mia->Send(Network::Opcode::Team2RoomRequest, Protos::Team2RoomRequest());
    Run(2);
    EXPECT_FALSE(RoomSync::GetInstance()->GetRoomData());
}

// Who comes later hears of the pet from the server, which had forgotten everybody.
TEST_F(OutageTest, APetIsStillThereWhenTheServerComesBack) {
    Enter("playground");
    auto pets = SimplePet::SimplePetMgr::GetInstance();
    pets->UseFun(OwnId(), "2001");
    Await([=] { return pets->IsUsingPet(); });
    Await([] { return Networker::GetInstance()->IsSaid("PetsCreate"); });
    for (const char* lost : {"Couldn't connect to server", "Failure when receiving data"})
        AllowErrors(lost); // things of the room may still be on their way
    server->Make("server", "delay=2");
    AwaitLost(true);
    AwaitLost(false);
    AwaitRoom("playground");
    auto mia = Come("Mia", "playground");
    EXPECT_TRUE(mia->found.contains(OwnId() + " has PetsCreate")) << mia->found;
}

TEST_F(OutageTest, NothingOfTheRoomComesAlongHome) {
    Enter("playground");
    Await([] { return bool(Node::FindBehaviour<BagEnterView>()); });
    Lose();
    RoomSync::GetInstance()->Reconnection(); // this link breaks before the answer, too
    ReconnectController::GetInstance()->GoHome();
    AwaitNode("UIHome11");
    EXPECT_FALSE(Node::FindBehaviour<BagEnterView>());
}
