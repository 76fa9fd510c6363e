// What avatars hold and turn into: asked for again, taken back before it came, and gone for everybody.
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "player/PlayerAudioMgr.h"
#include "player/PlayerController.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

// The text form of a place on a body is tested here, and what traps, bombs and revive points do to
// the user's avatar. The constructor builds a player with an animated body below it and makes it
// the controller's role, and the trap test counts the events that the avatar sends.
class RolePropsTest : protected OwnData, public World {
protected:
    RolePropsTest() {
        auto node = Create<Node>("Player");
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        player = node->Add<Player>();
        PlayerController::GetInstance()->SetRole(player);
        Run(0.1);
    }
    Ref<Player> player;
};

} // namespace

TEST_F(RolePropsTest, PlacesOnABodyAreReadAsTheyAreWritten) {
    auto place = HoldPlace::Read("Head|0,0.1,0|0,90,0|1,1,2");
    ASSERT_TRUE(place);
    EXPECT_EQ(place->node, "Head");
    // The last of the three triples is the scale, and writing gives back the same text that was
    // read.
    EXPECT_EQ(place->scale, Vector3(1, 1, 2));
    EXPECT_EQ(place->Write(), "Head|0,0.1,0|0,90,0|1,1,2");
    // Missing parts, a triple of two numbers and letters in place of numbers each make the whole
    // text fail, with no half-filled place.
    for (const char* damaged : {"", "Head", "Head|0,0|0,0,0|1,1,1", "Head|a,b,c|0,0,0|1,1,1"})
        EXPECT_FALSE(HoldPlace::Read(damaged)) << damaged;
}

TEST_F(RolePropsTest, ATrapSendsItBackToTheLastPlace) {
    int letGo = 0, revived = 0;
    Watcher::On(MessageTypes::movehandleholdup, Callback<>([&] { ++letGo; }));
    Mox_HL::HEventMain::EventOn(Mox_HL::EventType::OnPlayerRevive, Callback<>([&] { ++revived; }));
    auto mark = Create<Node>("mark");
    // The avatar is sent to the child of "pointnode", at (4, 0, 5), and not to the mark itself,
    // which was left where it was created.
    auto place = Create<Node>("there", Create<Node>("pointnode", mark));
    place->SetPosition({4, 0, 5});
    player->TriggerRevivePoint(mark->Add<PlayerAudioMgr>());
    player->ThisNode().SetPosition({0, -9, 0});
    player->TriggerGameComponent(Player::Trigger::TriggerTrap, nullptr);
    EXPECT_EQ(player->ThisNode().Position(), Vector3(4, 0, 5));
    EXPECT_EQ(letGo, 1);
    EXPECT_EQ(revived, 1);

    player->TriggerGameComponent(Player::Trigger::TriggerBomb, nullptr);
    // The count stays at 1, since a bomb, unlike a trap, revives nobody.
    EXPECT_EQ(revived, 1);
    DestroyNow(mark); // the room has no entrance here: the avatar stays, and goes on
    player->TriggerGameComponent(Player::Trigger::TriggerTrap, nullptr);
    EXPECT_EQ(revived, 2);
}
