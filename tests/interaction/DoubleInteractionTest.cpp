// What two people do together, as it goes between the clients: whatever the other one does, the user is free
// again in the end.
#include "interaction/DoubleInteraction.h"

#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "interaction/DoubleActionInviteUI.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/net/NetworkTest.h"

namespace {

// Sets up the user and one other person, uid1, three metres ahead. A test plays the other clients
// through Hear(), lets time pass with Run(), and then compares what the user's client sent, from
// Told(), and whether the avatar can move again, from IsFree().
class DoubleInteractionTest : public NetworkTest {
protected:
    DoubleInteractionTest() {
        auto node = Create<Node>("Player");
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        node->Add<engine::CharacterController>()->SetSize(0.26f, 1.6f);
        user = node->Add<Player>();
        // No floor is laid here, so gravity would pull the avatar down and spoil the positions
        // that tests compare.
        user->useGravity = false;
        PlayerController::GetInstance()->SetRole(user);
        other = Come("uid1");
        other->ThisNode().SetPosition({0, 0, 3});
        Connect();
    }
    // Only announces somebody to the room. Come() also fetches the avatar at once and gives it an
    // animator graph, which the clips need; a test that wants avatars to be built in their own
    // time calls this alone.
    static void Arrive(const std::string& id) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        Protos::UserInfoExt ext; // with a name and no picture
        ext.Values["userData"] = Protos::UserDataBase().Serialize();
        record->UserInfo->Ext = ext.Serialize();
        AiController::GetInstance()->CreateRoomUser(record, false);
    }
    static Ref<Ai> Come(const std::string& id) {
        Arrive(id);
        auto ai = AiController::GetInstance()->GetAi(id);
        ai->Get<engine::Animator>()->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        return ai;
    }

    // The order is part of the protocol: Hear() sends these as numbers and Told() prints them.
    // "0>uid1 2>uid1" is an invitation to uid1 that was then closed.
    enum Step { Invite, Accept, Close, Refuse, Acknowledge, Cancel };
    // Delivers a step as if it came from another client. By default uid1 speaks to the user, whose
    // id is 7001; with both ids given, it can be between two strangers. isInitial marks what a
    // newcomer is told about the time before.
    void Hear(Step step, DoubleAction kind, const std::string& to = "7001",
              const std::string& from = "uid1", bool isInitial = false) {
        Protos::SendPlayerInter message;
        message.SendUserID = from;
        message.BeinterUserID = to;
        message.ActionType = int(kind);
        message.Type = step;
        SharedKeys::Tell("PushDoublePersonAction", message.Serialize(), {from, isInitial});
    }
    // The steps that the user's client has told: "0>uid1 2>567 ".
    std::string Told() {
        // Gives the client time to send, so each call also moves the scene on by a tenth of a
        // second.
        Run(0.1);
        std::string told;
        // Goes through everything received since the test last cleared the list, and passes over
        // messages that don't carry this key.
        for (const auto& info : server->received)
            if (auto request = Protos::SyncRequest::Parse(info.Message);
                request && request->UserState)
                if (const auto* bytes = request->UserState->Values.Get("PushDoublePersonAction"))
                    if (auto step = Protos::SendPlayerInter::Parse(*bytes))
                        told += Format("{0}>{1} ", step->Type, std::string(step->BeinterUserID));
        return told;
    }
    // Being free takes both: the controls are back, and the avatar has no parent and its own
    // collision again. A carried avatar would fail the second even if the first were restored.
    testing::AssertionResult IsFree() const {
        if (!PlayerController::GetInstance()->IsContorl)
            return testing::AssertionFailure() << "nobody steers the avatar";
        if (user->ThisNode().Parent() || !user->Get<engine::CharacterController>()->IsEnabled())
            return testing::AssertionFailure() << "it hangs on somebody";
        return testing::AssertionSuccess();
    }
    void Answer(bool yes) {
        auto card = Node::FindBehaviours<DoubleActionInviteUI>();
        // Exactly one card may be open. A failure here leaves only this function, and the test
        // itself goes on.
        ASSERT_EQ(card.size(), 1u);
        yes ? card.front()->OnYes() : card.front()->OnNotToday();
    }

    Ref<Player> user;
    Ref<Ai> other;
    // Fetched before the constructor's body runs, so it is there before the user and uid1 are
    // created.
    Ref<DoubleInteraction> together = DoubleInteraction::GetInstance();
};

} // namespace

// Each case starts from an invitation that waits for its answer. The cases share one peer, so
// their leaving has to come last: after it there is nobody left to invite.
TEST_F(DoubleInteractionTest, EndsHoweverTheOtherAnswers) {
    struct Case {
        const char* name;
        std::function<void()> happens;
        const char* told;
    } cases[] = {
        {"a refusal", [&] { Hear(Refuse, DoubleAction::Hug1); }, "0>uid1 2>uid1 "},
        {"the user's own second thought", [&] { together->CancelDoubleAction(); },
         "0>uid1 5>uid1 "},
        {"a hug up to its end",
         [&] {
             // On a yes the two close the gap of three metres to half a metre, and each plays
             // their own half of the hug. When it has run out, the end is addressed to 567 and no
             // longer to uid1.
             Hear(Accept, DoubleAction::Hug1);
             Run(0.3);
             EXPECT_EQ(user->curClipname, "invertFront_Hug1");
             EXPECT_EQ(other->curClipname, "invertBack_Hug1");
             EXPECT_NEAR((user->ThisNode().Position() - other->ThisNode().Position()).Length(),
                         0.5f, 0.03f);
             Run(3);
         },
         "0>uid1 2>567 "},
        {"the loss of their link",
         [&] { Watcher::Dispatch(MessageTypes::roomoffline, std::string("uid1"), 1); },
         "0>uid1 2>uid1 "},
        {"their leaving", [&] { AiController::GetInstance()->GoOut("uid1"); }, "0>uid1 2>uid1 "},
    };
    for (const Case& one : cases) {
        server->received.clear();
        together->SendAction(DoubleAction::Hug1, other);
        EXPECT_EQ(user->curClipname, "main_Hug1");
        EXPECT_FALSE(IsFree());
        one.happens();
        EXPECT_EQ(Told(), one.told) << one.name;
        EXPECT_TRUE(IsFree()) << one.name;
        // Lets the last ending settle, so that it can't reach into the next case.
        Run(0.5);
    }
}

// Also the one who hears it from the other first: newcomers hear everybody's last word, and it was "yes".
TEST_F(DoubleInteractionTest, BothTellTheRoomThatItIsOver) {
    // Stops at four fifths of the clip, while the two are still busy. The end must then come from
    // the other's message and not from the clip running out.
    constexpr float nearlyAll = 0.8f;
    together->SendAction(DoubleAction::ClapHand, other);
    Hear(Accept, DoubleAction::ClapHand);
    Run(nearlyAll * other->GetAnimationClipLength("invertFront_ClapHand"));
    Hear(Refuse, DoubleAction(0), DoubleInteraction::Nobody);
    EXPECT_EQ(Told(), "0>uid1 2>567 ");
    EXPECT_TRUE(IsFree());
    server->received.clear();

    // Now the user is the one who was asked, and so ends with 3 where the one who asked ended with
    // 2.
    Hear(Invite, DoubleAction::ClapHand);
    Answer(true);
    Run(nearlyAll * other->GetAnimationClipLength("invertFront_ClapHand"));
    Hear(Close, DoubleAction(0), DoubleInteraction::Nobody);
    EXPECT_EQ(Told(), "1>uid1 3>567 ");
    EXPECT_TRUE(IsFree());
}

TEST_F(DoubleInteractionTest, StrangersAreBothFreeAsSoonAsOneOfThemSaysSo) {
    auto second = Come("uid2");
    Hear(Accept, DoubleAction::ClapHand, "uid1", "uid2");
    Run(0.5);
    Hear(Refuse, DoubleAction(0), DoubleInteraction::Nobody, "uid2");
    // Both ids have to be empty for the sum to be, though only uid2 has said that it is over.
    EXPECT_EQ(second->uiddouble + other->uiddouble, "");
}

// The thumb is still on the joystick, and would find nobody there when it lets go.
TEST_F(DoubleInteractionTest, WhoAsksStandsStill) {
    auto controller = PlayerController::GetInstance();
    // Ties the joystick's event to the controller by hand. One push follows and no release, so the
    // input would go on moving the avatar if the invitation didn't stop it.
    Watcher::On(MessageTypes::movehandle, {controller, &PlayerController::SetInput});
    Watcher::Dispatch(MessageTypes::movehandle, 1.f, 0.f);
    Run(0.2);
    together->SendAction(DoubleAction::Hug1, other);
    Run(0.5);
    Vector3 place = user->ThisNode().Position();
    // The first half second lets the avatar come to rest. Over the second it may not move at all,
    // nor change from the waiting clip to a walk.
    Run(0.5);
    EXPECT_EQ(user->ThisNode().Position(), place);
    EXPECT_EQ(user->curClipname, "main_Hug1");
}

TEST_F(DoubleInteractionTest, WhoIsCarriedComesBack) {
    // Every way in which being carried can end. Their leaving is last here too, since each round
    // needs uid1 to invite the user again.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the user lets go", [&] { together->CancelDoubleAction(); }},
        {"they let go", [&] { Hear(Cancel, DoubleAction::BackHuman); }},
        {"the room is left", [&] { together->ExitScene(); }},
        {"they lose the link",
         [&] { Watcher::Dispatch(MessageTypes::roomoffline, std::string("uid1"), 1); }},
        {"the user loses it", [&] { Watcher::Dispatch("TakeRideReconnect"); }},
        {"the user blocks them",
         [&] { Watcher::Dispatch(MessageTypes::BlockThisUser, std::string("uid1")); }},
        {"they leave", [&] { AiController::GetInstance()->GoOut("uid1"); }},
    };
    for (const auto& [name, end] : ends) {
        Hear(Invite, DoubleAction::BackHuman);
        Answer(true);
        Run(0.1);
        // Whoever asks does the carrying, so after a yes the user's node hangs below the other's.
        EXPECT_EQ(user->ThisNode().Parent(), &other->ThisNode()) << name;
        EXPECT_FALSE(RoomButtons::Shows(RoomButtons::Stick)) << "it moves nobody";
        end();
        Run(0.5);
        EXPECT_TRUE(RoomButtons::Shows(RoomButtons::Stick)) << name;
        // The avatar was a child of the other's node and would be destroyed along with it if it
        // weren't taken off in time.
        ASSERT_TRUE(user) << name;
        EXPECT_TRUE(IsFree()) << name;
    }
}

// Others are switched off in the room's settings. In some rooms nobody looks again who is drawn.
TEST_F(DoubleInteractionTest, NobodyHugsTheAirOrGoesWithWhoIsHidden) {
    auto others = AiController::GetInstance();
    auto stranger = Come("uid2");
    others->PhotoHideOther(true);
    Protos::SyncUserPosition place;
    place.TrafficID = "0";
    for (auto kind : {DoubleAction::Hug1, DoubleAction::BackHuman}) {
        // Moves the hidden peer to z = 9 in the first round and to 18 in the second, so the user
        // can only arrive there if the peer's latest position is used and not the one last seen.
        place.Z += 9; // they walk on unseen
        other->AddSyncState(place);
        Hear(Invite, kind);
        Answer(true);
        Run(0.5);
        // Leaves room for the half metre between two who hug.
        EXPECT_NEAR(user->ThisNode().Position().z, place.Z, 0.6f) << int(kind);
        EXPECT_TRUE(user->ThisNode().IsActive() && other->ThisNode().IsActive()) << int(kind);
        // Only the partner is shown for the time they are together; the setting still holds for
        // everybody else, and for the partner again afterwards.
        EXPECT_FALSE(stranger->ThisNode().IsActive());
        together->CancelDoubleAction();
        EXPECT_FALSE(other->ThisNode().IsActive()) << int(kind);
        EXPECT_TRUE(user->ThisNode().IsActive()) << int(kind);
    }
}

TEST_F(DoubleInteractionTest, WhoIsPutDownStaysInTheRoom) {
    // Four walls close in on the peer. Each is 0.1 thick with its centre 0.9 away, so its inner
    // face is at 0.85, and whoever is within 0.7 is still inside.
    for (Vector3 side :
         {Vector3::Right, Vector3::Right * -1, Vector3::Forward, Vector3::Forward * -1}) {
        auto wall = Create<Node>("Wall");
        wall->SetPosition(other->ThisNode().Position() + Vector3::Up + side * 0.9f);
        wall->SetRotation(Quaternion::LookAlong(side));
        wall->Add<engine::BoxCollider>()->SetSize({1, 4, 0.1f});
    }
    for (auto kind :
         {DoubleAction::PrincessEmbrace, DoubleAction::BackHuman, DoubleAction::HoldHand}) {
        Hear(Invite, kind);
        Answer(true);
        Run(0.1);
        together->CancelDoubleAction();
        Run(0.5);
        // The walls form a square, so each axis is checked by itself and not the distance.
        Vector3 way = user->ThisNode().Position() - other->ThisNode().Position();
        EXPECT_LT(std::max(std::abs(way.x), std::abs(way.z)), 0.7f);
    }
}

// A game begins, for instance, and puts its people at the start.
TEST_F(DoubleInteractionTest, WhoIsPutDownToBeElsewhereStaysThere) {
    Hear(Invite, DoubleAction::HoldHand);
    Answer(true);
    Run(0.1);
    const Vector3 start(20, 0, 0);
    // The order matters: being put down first frees the avatar, and the new place is set right
    // after. Nothing left over from the carrying may pull it back to uid1 in the half second that
    // follows.
    PlayerController::GetInstance()->EndUse();
    PlayerController::GetInstance()->SetRolePosition(start);
    Run(0.5);
    EXPECT_LT(Vector3::Distance(user->ThisNode().Position(), start), 0.1f);
}

TEST_F(DoubleInteractionTest, WhoSaysNoFromAHorseStaysOnIt) {
    // The last place the network told is (0, 0, 3), while the horse has them at (8, 1, 8). A
    // refusal that restored the told place would pull them out of the saddle.
    Protos::SyncUserPosition stood;
    stood.Z = 3;
    other->SyncState(stood);
    other->IsStopUpdata = true; // a horse has taken them
    other->ThisNode().SetPosition({8, 1, 8});
    together->SendAction(DoubleAction::Hug1, other);
    Hear(Refuse, DoubleAction::Hug1);
    Run(0.3);
    EXPECT_NEAR(other->ThisNode().Position().x, 8, 0.01f);
}

TEST_F(DoubleInteractionTest, NobodyNeedsToAnswer) {
    Hear(Invite, DoubleAction::HoldHand);
    Run(5.1); // too late
    EXPECT_TRUE(IsFree());
    // Silence counts as a refusal, and the one who asked is told.
    EXPECT_EQ(Told(), "3>uid1 ");

    server->received.clear();
    Hear(Invite, DoubleAction::HoldHand);
    Answer(false); // not today
    // The asker closes the first invitation and tries again. The second is refused without a card,
    // which gives the second 3.
    Hear(Close, DoubleAction::HoldHand);
    Hear(Invite, DoubleAction::HoldHand);
    EXPECT_EQ(Told(), "3>uid1 3>uid1 ") << "no second question";
    EXPECT_TRUE(DoubleActionInviteUI::NoTadayHint("uid1"));
    // "uid" is the beginning of "uid1", so a search for part of the text would wrongly find it.
    EXPECT_FALSE(DoubleActionInviteUI::NoTadayHint("uid")) << "somebody else";
}

TEST_F(DoubleInteractionTest, NobodyHugsUnderWater) {
    auto surface = Create<Node>("Surface");
    surface->SetLayer(engine::Layers::Number("Water"));
    // At 1.3 the surface is below the head of an avatar 1.6 tall, and it reaches 10 metres to each
    // side, over both people. As a trigger it pushes nobody.
    surface->SetPosition({0, 1.3f, 0});
    auto box = surface->Add<engine::BoxCollider>();
    box->SetSize({20, 0.02f, 20});
    box->SetTrigger(true);
    // The water has to be noticed before the invitation comes. Even a yes is then sent as a
    // refusal.
    Run(0.1);
    Hear(Invite, DoubleAction::Hug1);
    Answer(true);
    EXPECT_EQ(Told(), "3>uid1 ");
    EXPECT_TRUE(IsFree());
}

TEST_F(DoubleInteractionTest, StrangersAreSeenTogether) {
    auto third = Come("uid2");
    // uid2 accepts what uid1 asked, so uid2 becomes the child of uid1. The user has no part in it
    // and must stay free.
    Hear(Accept, DoubleAction::HoldHand, "uid1", "uid2");
    Run(0.1);
    EXPECT_EQ(other->Child, third);
    EXPECT_TRUE(IsFree());
    Hear(Cancel, DoubleAction::HoldHand, "uid2", "uid1");
    EXPECT_FALSE(third->ThisNode().Parent());
}

// Others see the two as these see it themselves.
TEST_F(DoubleInteractionTest, StrangersHugWhereTheOneStandsWhoAsked) {
    auto third = Come("uid2");
    third->ThisNode().SetPosition({0, 0, 7});
    Hear(Accept, DoubleAction::Hug1, "uid1", "uid2");
    Run(0.3);
    // uid1 asked and stays at 3, while uid2 comes over from 7 and stops half a metre away, at 3.5.
    EXPECT_NEAR(other->ThisNode().Position().z, 3, 0.01f);
    EXPECT_NEAR(third->ThisNode().Position().z, 3.5f, 0.03f);
}

TEST_F(DoubleInteractionTest, WhomTheUserHasBlockedAsksInVain) {
    Hear(Invite, DoubleAction::Hug1);
    EXPECT_TRUE(Node::FindInWorld("DoubleActionInvitePop"));
    // The list is changed before the event goes out, so whoever hears the event finds uid1 already
    // on it. The open card then closes and counts as a refusal.
    MainAccountData::blockUser->push_back("uid1");
    Watcher::Dispatch(MessageTypes::BlockThisUser, std::string("uid1"));
    EXPECT_FALSE(Node::FindInWorld("DoubleActionInvitePop"));
    EXPECT_EQ(Told(), "3>uid1 ");
    Hear(Invite, DoubleAction::Hug1);
    EXPECT_FALSE(Node::FindInWorld("DoubleActionInvitePop"));
    EXPECT_TRUE(IsFree());
}

TEST_F(DoubleInteractionTest, EachPairHasItsOwnEnd) {
    Come("uid2");
    auto third = Come("uid3");
    Come("uid4");
    Hear(Accept, DoubleAction::ClapHand, "uid1", "uid2");
    Run(0.5);
    Hear(Accept, DoubleAction::ClapHand, "uid3", "uid4");
    // The second pair began half a second later. At this point it has 0.15 seconds left, while the
    // first has been over for 0.35, so one shared timer would fail one of the two checks.
    Run(third->GetAnimationClipLength("invertFront_ClapHand") - 0.15);
    EXPECT_EQ(other->uiddouble, "");
    EXPECT_EQ(third->uiddouble, "uid4") << "ends with the others";
    Run(0.5);
    EXPECT_EQ(third->uiddouble, "");
}

// A question goes with whoever asked it.
TEST_F(DoubleInteractionTest, NobodyAnswersWhoHasGivenUp) {
    for (Step end : {Cancel, Close}) {
        Hear(Invite, DoubleAction::HoldHand);
        EXPECT_TRUE(Node::FindInWorld("DoubleActionInvitePop"));
        Hear(end, DoubleAction::HoldHand);
        EXPECT_FALSE(Node::FindInWorld("DoubleActionInvitePop"));
    }
    Hear(Invite, DoubleAction::HoldHand);
    // Leaving comes after the loop, since uid1 is needed there to ask once more.
    AiController::GetInstance()->GoOut("uid1");
    EXPECT_FALSE(Node::FindInWorld("DoubleActionInvitePop"));
    EXPECT_TRUE(IsFree());
}

// Otherwise everybody but the user would see the two together.
TEST_F(DoubleInteractionTest, WhoWasntAskedCantSayYes) {
    Hear(Accept, DoubleAction::BackHuman);
    // The unexpected yes is answered with a close, which releases the person who believes they
    // were accepted.
    EXPECT_EQ(Told(), "2>uid1 ");
    EXPECT_EQ(other->uiddouble, "");
    EXPECT_TRUE(IsFree());
}

TEST_F(DoubleInteractionTest, WhoIsCarriedRefusesOthersAndIsCarriedOn) {
    Come("uid2");
    // The user asked, so here it is uid1 who is carried, below the user's node.
    together->SendAction(DoubleAction::BackHuman, other);
    for (int i = 0; i < 2; ++i) { // a message may come twice
        Hear(Accept, DoubleAction::BackHuman);
        Run(0.1);
    }
    // uid2 asks uid1, is refused and gives up, then asks the user. None of these steps may part
    // the pair, although they name uid1 as well.
    Hear(Invite, DoubleAction::Hug1, "uid1", "uid2");
    Hear(Refuse, DoubleAction::Hug1, "uid2", "uid1");
    Hear(Close, DoubleAction::Hug1, "uid1", "uid2");
    Hear(Invite, DoubleAction::Hug1, "7001", "uid2"); // the user is as busy
    EXPECT_EQ(other->ThisNode().Parent(), &user->ThisNode());
    // One invitation and one refusal: the repeated yes has caused no message of its own.
    EXPECT_EQ(Told(), "0>uid1 3>uid2 ");

    together->CancelDoubleAction(); // this isn't told to anybody
    EXPECT_FALSE(other->ThisNode().Parent());
    EXPECT_TRUE(IsFree());
    // A new invitation that starts its clip shows that nothing of the old pair is left to block
    // it.
    together->SendAction(DoubleAction::ClapHand, other);
    EXPECT_EQ(user->curClipname, "main_ClapHand");
}

TEST_F(DoubleInteractionTest, TwoWhoAskEachOtherAreBothFree) {
    together->SendAction(DoubleAction::Hug1, other);
    // The invitations cross. The user is busy with their own and refuses uid1's with 3; when uid1
    // refuses in turn, the user closes with 2. The close that follows changes nothing more.
    Hear(Invite, DoubleAction::Hug1);
    Hear(Refuse, DoubleAction::Hug1);
    Hear(Close, DoubleAction::Hug1);
    EXPECT_EQ(Told(), "0>uid1 3>uid1 2>uid1 ");
    EXPECT_TRUE(IsFree());
}

TEST_F(DoubleInteractionTest, WhoComesLateSeesOnlyThoseWhoAreStillTogether) {
    for (bool isOver : {false, true}) {
        // This word arrives before either person is there, so the pair has to be remembered until
        // both are. If a cancel comes first, it must be forgotten again.
        Hear(Accept, DoubleAction::HoldHand, "uid2", "uid3", true);
        if (isOver)
            Hear(Cancel, DoubleAction::HoldHand, "uid2", "uid3");
        auto front = Come("uid2"), back = Come("uid3");
        for (const auto& ai : {front, back})
            Watcher::Dispatch(MessageTypes::AiCreatSure, ai);
        Run(0.1);
        EXPECT_EQ(front->Child == back, !isOver);
        // Both leave, so that the second round also begins with nobody there.
        for (const char* id : {"uid2", "uid3"})
            AiController::GetInstance()->GoOut(id);
        Run(0.1);
    }
}

// One of the two is built first, and has looked for the other in vain.
TEST_F(DoubleInteractionTest, APairInAFullRoomIsSeenTogether) {
    Hear(Accept, DoubleAction::HoldHand, "uid2", "uid3", true);
    for (const char* id : {"uid2", "uid3"})
        Arrive(id);
    // Time for both avatars to be built and for the pair to be joined, which is why they are
    // looked up only afterwards.
    Run(0.1);
    auto front = AiController::GetInstance()->GetAi("uid2");
    ASSERT_TRUE(front);
    EXPECT_EQ(front->Child, AiController::GetInstance()->GetAi("uid3"));
}

TEST_F(DoubleInteractionTest, APeerWhoTellsNoLayerStillMoves) {
    // Fields left out of a message read as 0. The base layer must keep its full weight all the
    // same, or the avatar would glide without moving its limbs.
    other->OpenWalkLayer(0, 0);
    EXPECT_EQ(other->Get<engine::Animator>()->LayerWeight(0), 1);
}
