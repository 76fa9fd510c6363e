// Things that hang from ropes: who gets on hangs there too, and comes off again whatever happens.
#include "components/CLoadComponent.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/motion/RopeCorpComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/components/Thing.h"
#include "tests/ui/UiRoots.h"

namespace {

// Sets a player in front of a tyre at the origin and watches whether they hang on it. `Walk` moves
// the player into and out of the tyre's box, `SetInput` is the thumb on the stick, and
// `SomebodySits` brings news of the room's other person. Being on the tyre shows in two ways that
// have to change together: the player has a parent, and their character controller is off.
class RopeTest : public UiRoots {
protected:
    RopeTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->userBase->user_id = "7";
        CameraController::GetInstance()->Init();
        auto node = Create<Node>("Player");
        // The boxes in these tests are 3 wide, so they reach to z -1.5. The player starts outside,
        // and `Walk(-1)` takes them in.
        node->SetPosition({0, 0, -5});
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        node->Add<engine::CharacterController>();
        player = node->Add<Player>();
        // Without gravity the player keeps the height that a test gives them, whatever is under
        // their feet.
        player->useGravity = false;
        PlayerController::GetInstance()->SetRole(player);
    }
    // With `triggerType` 0 the tyre waits for a click; with 1 it takes whoever enters its box.
    static Ref<RopeCorpComponent> Tyre(int triggerType) {
        auto node = Create<Node>("tyre");
        PlaceThing(node, "tyre",
                   Format(R"({"componentkey": "OBIRopeSave", "triggerType": {0},
                              "datas": [{"size": 0.1}]})",
                          triggerType),
                   R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 3, "y": 3, "z": 3}})");
        return node->Get<RopeCorpComponent>();
    }
    // `seats` is what the thing's record says of them. Somebody else is in the room, too.
    static Ref<RopeCorpComponent> TyreWithSeats(const std::string& seats) {
        auto node = Create<Node>("tyre");
        auto record = Create<BuildsData>();
        record->guid = "tyre";
        record->objcomponents = {
            R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 3, "y": 3, "z": 3}})",
            R"({"componentkey": "IconPositonSave"})", R"({"componentkey": "OBIRopeSave"})",
            R"({"componentkey": "SingPersonActionSave", )" + seats + "}"};
        node->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
        // The messages of `SomebodySits` come from this person, who has to be in the room before
        // them.
        auto somebody = Create<Protos::RoomUserInfo>();
        somebody->UserInfo.Make().UserId = "1";
        AiController::GetInstance()->CreateRoomUser(somebody, false);
        return node->Get<RopeCorpComponent>();
    }
    // Reports that person "1" took or left a seat of the thing "tyre", then waits half a second
    // for icons and seats to follow.
    static void SomebodySits(bool sits) {
        Protos::SinglePersonActionSync message;
        message.Guid = "tyre";
        message.Userid = "1";
        message.Isexecute = sits;
        SharedKeys::Tell("SinglePersonActionSync_1", message.Serialize(), {"1"});
        Run(0.5);
    }
    bool IsFree() const {
        return !player->ThisNode().Parent() && player->characterController()->IsEnabled();
    }
    // Covers the way in 50 steps of 0.02 s, so one second in all: from -5 to -1 that is 0.08 a
    // step. Small steps let the box notice the player on the way, and as the stick isn't used,
    // this doesn't count as a wish to get off.
    void Walk(float z) {
        float way = z - player->ThisNode().Position().z;
        for (int i = 0; i < 50; ++i) {
            player->characterController()->Move({0, 0, way / 50});
            Run(0.02);
        }
    }
    static constexpr const char* OneSeat =
        R"("personLimits": 1, "BinderActionLists": [{"actionDesc": "sitdown"}])";
    Ref<Player> player;
};

} // namespace

TEST_F(RopeTest, OneStaysOnUntilOneWalksOn) {
    for (int triggerType : {0, 1}) {
        auto tyre = Tyre(triggerType);
        Run(0.1);
        // For type 1 this step alone gets the player on; type 0 needs the click that follows.
        Walk(-1);
        if (triggerType == 0)
            tyre->ClickEventHandler(true);
        for (int i = 0; i < 10; ++i) {
            Run(0.1);
            EXPECT_FALSE(IsFree()) << triggerType << " after " << i;
        }
        // A push of the stick is what gets one off, while a second of merely hanging there must
        // not.
        PlayerController::GetInstance()->SetInput(0, -1);
        Run(0.1);
        PlayerController::GetInstance()->SetInput(0, 0);
        Run(1);
        EXPECT_TRUE(IsFree()) << triggerType;
        if (triggerType == 1) {
            // The player has to leave the box, past -1.5, before walking in can get them on again.
            Walk(-4);
            Walk(-1);
            EXPECT_FALSE(IsFree()) << "who comes back gets on again";
            tyre->Stop();
        }

        tyre->Play();
        EXPECT_FALSE(IsFree()) << "a second time";
        SceneElement::ForgetAll();
        // The tyre's node hangs two levels below the top of what was built for it, so the top is
        // destroyed. The player was attached in there and has to be released in time, or the
        // ASSERT below finds no player.
        DestroyNow(tyre->ThisNode().Parent()->Parent());
        Run(0.02);
        ASSERT_TRUE(player);
        EXPECT_TRUE(IsFree()) << "the scene was left";
        // Back outside the box, so that the next type starts from the same place.
        player->ThisNode().SetPosition({0, 0, -5});
    }
}

// After a lost link, others see everybody stand where people arrive.
TEST_F(RopeTest, ALostLinkGetsOneOff) {
    auto tyre = Tyre(0);
    Run(0.1);
    tyre->Play();
    EXPECT_FALSE(IsFree());
    // No time passes before the check: the player has to be off as soon as the message has been
    // handled.
    Watcher::Dispatch("TakeRideReconnect");
    EXPECT_TRUE(IsFree());
}

// The user walks onto a swing that takes whoever comes, with the thumb still on the stick.
TEST_F(RopeTest, AThumbThatTremblesGetsNobodyOff) {
    auto controls = PlayerController::GetInstance();
    Tyre(1);
    Run(0.1);
    int changes = 0;
    bool was = IsFree();
    for (int i = 0; i < 200; ++i) {
        // The stick stays fully forward while its sideways value flickers between 0 and 0.01, for
        // 200 rounds of 0.02 s. Such small changes mustn't be taken for a new step.
        controls->SetInput(0.01f * float(i % 2), 1);
        changes += std::exchange(was, IsFree()) != was;
        Run(0.02);
        changes += std::exchange(was, IsFree()) != was;
    }
    EXPECT_EQ(changes, 1) << "on and off";
    controls->SetInput(0, 0);
    // Letting go and pushing again is a new step, unlike the push that was held since before the
    // player got on.
    controls->SetInput(0, 1);
    EXPECT_TRUE(IsFree()) << "a step gets one off";
    controls->SetInput(0, 0);
}

TEST_F(RopeTest, WhoIsTooLateForItsOnlySeatCanTakeItAfterwards) {
    auto tyre = TyreWithSeats(OneSeat);
    Run(0.1);
    Walk(-1);
    auto icon = tyre->m_TriggerExtendComponent->ClickIconBoo;
    ASSERT_TRUE(icon && CanTap(&icon->ThisNode()));
    SomebodySits(true);
    EXPECT_FALSE(CanTap(&icon->ThisNode()));
    // The click arrives although the icon is hidden, so the seat has to be checked again at the
    // click and not only when the icon is shown.
    tyre->ClickEventHandler(true); // a finger was on its way to the icon
    EXPECT_FALSE(tyre->isPlay());
    SomebodySits(false);
    ASSERT_TRUE(CanTap(&icon->ThisNode()));
    Tap(&icon->ThisNode());
    EXPECT_TRUE(tyre->isPlay());
}

TEST_F(RopeTest, OfTwoWhoGetOnInTheSameMomentOneGetsOffAgain) {
    auto tyre = TyreWithSeats(OneSeat);
    Run(0.1);
    Walk(-1);
    auto icon = tyre->m_TriggerExtendComponent->ClickIconBoo;
    Tap(&icon->ThisNode());
    EXPECT_TRUE(tyre->isPlay());
    // The user is already on when the other person's claim to the same seat arrives. The user
    // gives way, and the icon stays hidden until that person leaves.
    SomebodySits(true);
    EXPECT_FALSE(tyre->isPlay());
    EXPECT_TRUE(IsFree());
    EXPECT_FALSE(CanTap(&icon->ThisNode()));
    SomebodySits(false);
    EXPECT_TRUE(CanTap(&icon->ThisNode()));
}

// Nobody gets off into the hole of the tyre, unless its builder says where else.
TEST_F(RopeTest, WhoGetsOffItsSeatStandsWhereTheyCameFrom) {
    // Each pair holds an extra setting for the seat and the z where the player should stand
    // afterwards. The first two lead back to -1, where the player was before; an end place of z 2
    // from the tyre at the origin leads to 2.
    for (const auto& [end, z] : {std::pair("", -1.f),
                                 {R"(, "isEndToDefault": true)", -1.f},
                                 {R"(, "endLocalPosition": {"z": 2})", 2.f}}) {
        auto tyre = TyreWithSeats(Format(
            R"("personLimits": 1, "BinderActionLists": [{"actionDesc": "sitdown"{0}}])", end));
        Run(0.1);
        // Put there directly, as this is the place that has to be remembered when `Play` begins.
        player->ThisNode().SetPosition({0, 0, -1});
        tyre->Play();
        Run(1);
        EXPECT_NEAR(player->ThisNode().Position().z, 0, 0.1f) << end;
        tyre->Stop();
        EXPECT_NEAR(player->ThisNode().Position().z, z, 0.1f) << end;
        DestroyNow(tyre->ThisNode().Parent()->Parent());
        SceneElement::ForgetAll();
    }
}

TEST_F(RopeTest, NobodyHangsThereWithoutASeat) {
    auto tyre = TyreWithSeats(R"("personLimits": 2, "isShareIcon": false,
        "BinderActionLists": [{"actionDesc": "sitdown"}, {"actionDesc": "sitdown"}])");
    Run(0.1);
    Walk(-1);
    SomebodySits(true);
    // The room has a free seat, but the user can't take it while another action is going on.
    // `Play` has to refuse altogether instead of hanging the player there without a seat.
    CLoadComponent::GetInstance()->currentInteractionStateEnum =
        UseInteractionState::SingleAction; // the user's hands are full
    tyre->Play();
    EXPECT_FALSE(tyre->isPlay());
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::None;
    tyre->Play();
    EXPECT_TRUE(tyre->isPlay());
    EXPECT_TRUE(player->Get<PlayerSet>()->seat) << "the second one is free";
}
