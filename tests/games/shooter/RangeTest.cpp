// The shooting range, with its server: the gun that one chose comes into the hand, and stays there whenever one leaves.
#include "account/link/ReconnectController.h"
#include "chat/heads/VoiceUISet.h"
#include "components/courses/ObstructObjComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/physics/Collider.h"
#include "engine/ui/CanvasGroup.h"
#include "games/shooter/range/FPSGameForm.h"
#include "games/shooter/range/FPSGameMain.h"
#include "games/shooter/range/FPSWeaponView.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/guns/FPSGameWeapon.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "tests/SignedIn.h"

using engine::Touch, FPSGame::FPSGameWeapon;

namespace {

// Plays the shooting range through its own buttons, from walking in over choosing and firing a gun
// to leaving it in several ways. The helpers keep no state: they look everything up in the world
// on each call, so they can serve as conditions for Await and also answer while the button, the
// name or the avatar is absent.
class RangeTest : public SignedIn {
protected:
    static void WalkIn() {
        Enter("shooting-range", "", MSceneType::FPS);
        Await([] { return bool(FPSGameMain::Instance()); });
    }
    static bool IsOffered() {
        auto button = Node::FindInWorld("getweaponbtn");
        return button && Touch::CanReach(button);
    }
    // Waits for the button first, so it can follow directly on WalkIn or on the loss of a gun. It
    // only confirms the choice; the gun may reach the hand later, and a test that needs it has to
    // await InHand.
    static void Choose(const char* gun) {
        Await(&IsOffered);
        Touch::Tap(Node::FindInWorld("getweaponbtn"));
        Run(0.5);
        Touch::Tap(Node::FindInWorld(gun));
        Run(0.2);
        Touch::Tap(Node::FindInWorld("takegun"));
        Run(0.2);
    }
    static bool IsNamed() { // whether the user shows, who is alone there
        auto name = VoiceUISet::Layer()->GetBelow<VoiceUISet>();
        return name && engine::CanvasGroup::At(name->ThisNode()).alpha > 0;
    }
    // Gives the prefab named in the weapon's data, and "" both for an empty hand and for a missing
    // avatar.
    static std::string InHand() {
        auto avatar = OwnPlayer();
        auto gun = avatar ? avatar->ThisNode().GetBelow<FPSGameWeapon>() : nullptr;
        return gun ? std::string(gun->weapondata->prefab) : "";
    }
};

} // namespace

TEST_F(RangeTest, TheChosenGunComesOnceTheRangeIsOpen) {
    WalkIn();
    Choose("gun2");
    Choose("gun1"); // no, this one
    // A confirmed choice puts nothing in the hand yet. What comes later must be the gun of the
    // second choice: gun1 is the "blaster", while gun2 is the "party_popper" of the next test.
    EXPECT_EQ(InHand(), "");
    // The name has to be seen once before the camera turns, or its absence afterwards would prove
    // nothing.
    Await(&IsNamed);
    Await([] { return !InHand().empty(); });
    EXPECT_EQ(InHand(), "blaster");
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 600.f);
    Run(0.5);
    EXPECT_FALSE(IsNamed()) << "it hangs in the sky over their eyes";
    EXPECT_TRUE(FPSGameMain::Instance()->IsPlaying());
    EXPECT_FALSE(IsOffered());
    // Opening the weapon view and cancelling it with a gun in the hand must not bring the button
    // back.
    Node::FindBehaviour<FPSGameForm>()->OnShowWeaponView(); // just before it came
    Run(0.5);
    Node::FindBehaviour<FPSGame::FPSWeaponView>()->Cancel();
    Run(0.5);
    EXPECT_FALSE(IsOffered());
    auto targets = Node::FindBehaviours<ObstructObjComponent>();
    // The count keeps the loop below from passing with no targets at all.
    EXPECT_EQ(targets.size(), 5u);
    for (const auto& target : targets)
        EXPECT_TRUE(target->ThisNode().GetBelow<engine::Collider>())
            << "darts fly through the " << target->ThisNode().Name();

    // The trigger is pressed once and not let go; the test then waits until the hand is empty.
    Watcher::Dispatch(MessageTypes::FireDown, true);
    Await([] { return InHand().empty(); }); // the gun has no darts left
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    // This also shows that the button is offered again, since Choose waits for it.
    Choose("gun3");
    Await([] { return InHand() == "watering_can"; });
    Watcher::Dispatch(MessageTypes::OnClickExitProp);
    Run(0.2);
    EXPECT_EQ(InHand(), "");
}

TEST_F(RangeTest, ALostLinkLeavesTheGunAndAKickTakesIt) {
    WalkIn();
    Choose("gun1");
    Await([] { return !InHand().empty(); });
    const std::string me = MainAccountData::Instance()->userBase->user_id;
    // The setting stays until it is overwritten with an empty text, so the client is surely seen
    // reconnecting before it may come back.
    server->Make("rooms/" + me, "break=1");
    Await([] { return ReconnectController::GetInstance()->InReconnect(); });
    server->Make("rooms/" + me, "");
    Await([] { return !ReconnectController::GetInstance()->InReconnect(); });
    AwaitRoom("shooting-range");
    Run(1);
    EXPECT_EQ(InHand(), "blaster");
    EXPECT_FALSE(IsOffered());
    EXPECT_TRUE(Touch::CanReach(Node::FindInWorld("gunfire")));
    // The gun is put away by hand, since the button isn't offered while one is held.
    Watcher::Dispatch(MessageTypes::OnClickExitProp);
    Run(0.2);
    Choose("gun2");
    Await([] { return InHand() == "party_popper"; });

    Protos::UserBlackSync kick;
    // UserName carries the user's id here.
    kick.UserName = me;
    SharedKeys::Tell("Black", kick.Serialize(), {});
    AwaitNode("UIMain");
    EXPECT_FALSE(FPSGameMain::Instance());
    // In another room nothing of the range may linger: no gun, no blocked walking, no camera apart
    // from the player's.
    Enter("greenhouse");
    Run(3);
    EXPECT_EQ(InHand(), "");
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_TRUE(CameraController::GetInstance()->GetCamera()->ThisNode().GetAbove<PlayerCamera>());
    EXPECT_TRUE(Node::FindInWorld("jumpBtn"));
}

TEST_F(RangeTest, OneCanLeaveAtAnyTime) {
    // The seconds count from the moment WalkIn returns. Only the last one is above 20 and chooses
    // a gun, and the taps add at least 0.9 seconds (0.5 + 0.2 + 0.2) to its 24.
    const std::pair<const char*, double> moments[] = {{"while it begins", 0.2},
                                                      {"waiting", 4},
                                                      {"behind the loading page", 10.1},
                                                      {"counted in", 14},
                                                      {"with a gun", 24}};
    for (const auto& [moment, seconds] : moments) {
        SCOPED_TRACE(moment);
        WalkIn();
        if (seconds > 20)
            Choose("gun1");
        Run(seconds);
        EXPECT_EQ(InHand(), seconds > 20 ? "blaster" : "");
        HomeController::GetInstance()->BackHome1( // the user's team goes on
            [] { HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse")); });
        AwaitRoom("greenhouse");
        Run(3);
        // The next round relies on this too: with an old instance left, WalkIn would return at
        // once.
        EXPECT_FALSE(FPSGameMain::Instance());
        EXPECT_EQ(InHand(), "");
        EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
        EXPECT_TRUE(
            CameraController::GetInstance()->GetCamera()->ThisNode().GetAbove<PlayerCamera>());
        // CanReach asks for more than existence, so a leftover page that covers the buttons fails
        // here.
        for (const char* button : {"backBtn", "jumpBtn", "btn_ActionWheel"})
            EXPECT_TRUE(Touch::CanReach(Node::FindInWorld(button))) << button;
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}
