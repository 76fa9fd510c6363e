// Several people are put to the same place: at a checkpoint, at the end of a race.
#include "player/others/FreePlace.h"
#include "components/courses/RevivePointComponent.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/player/OwnAvatar.h"

namespace {

// One other person, made through AiController, stands in the world with the player; the tests move
// that node about and see which place is given beside it.
class FreePlaceTest : public OwnAvatar {
protected:
    FreePlaceTest() {
        auto somebody = Create<Protos::RoomUserInfo>();
        somebody->UserInfo.Make().UserId = "1";
        AiController::GetInstance()->CreateRoomUser(somebody, false);
        other = &AiController::GetInstance()->GetAi("1")->ThisNode();
    }
    Ref<Node> other;
};

} // namespace

TEST_F(FreePlaceTest, IsBesideOthersButNotOverAnEdge) {
    auto pillar = Create<Node>("Pillar");
    pillar->SetPosition({20, 1.5f, 0});
    // The top is at 1.5 + 3 / 2 = 3 and reaches only 0.4 to each side, so 0.7 from its middle
    // there is nothing to stand on.
    pillar->Add<engine::BoxCollider>()->SetSize({0.8f, 3, 0.8f});
    // In the third case somebody 1.5 below still makes the place count as taken. In the last one
    // the place comes back unchanged, although somebody stands on it.
    const struct {
        const char* what;
        Vector3 other, place;
        float aside;
    } cases[] = {{"nobody is there", {5, 0, 0}, {0, 0, 0}, 0},
                 {"somebody is", {0.1f, 0, 0}, {0, 0, 0}, 0.7f},
                 {"or below it", {0, 0, 0}, {0, 1.5f, 0}, 0.7f},
                 {"up there is no other place", {20, 3, 0}, {20, 3, 0}, 0}};
    for (const auto& one : cases) {
        other->SetPosition(one.other);
        EXPECT_NEAR(Vector3::Distance(FreePlace::At(one.place), one.place), one.aside, 0.01f)
            << one.what;
    }
}

// Both nodes share one place here, yet the player's own place comes back as it was.
TEST_F(FreePlaceTest, WhomOneLeadsTakesNoPlace) {
    other->SetParent(&player->ThisNode());
    other->SetLocalPosition({});
    EXPECT_EQ(FreePlace::At(player->ThisNode().Position()), player->ThisNode().Position());
}

// The checkpoint is triggered before the trap. Between 0.5 and 1 fits the step of 0.7 above:
// neither on the other's head nor still 9 away.
TEST_F(FreePlaceTest, WhoHasFallenDoesntComeBackOntoSomebodysHead) {
    auto settings = Create<ObjComponentConfig::RevivePointComponentData>();
    settings->points = {Create<ObjComponentConfig::RevivePoint>()};
    auto point = Create<Node>("checkpoint")->Add<RevivePointComponent>();
    point->Init(settings);
    player->TriggerRevivePoint(point);
    other->SetPosition({0, 0, 0});
    player->ThisNode().SetPosition({0, 0, 9});
    player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerTrap, nullptr);
    const float apart = Vector3::Distance(player->ThisNode().Position(), other->Position());
    EXPECT_GT(apart, 0.5f);
    EXPECT_LT(apart, 1);
}
