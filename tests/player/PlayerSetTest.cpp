// What an avatar leans on and holds, as seats and tools ask for it.
#include "player/PlayerSet.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TypedComponent.h"
#include "config/account/MainAccountData.h"
#include "tests/World.h"

// Checks what PlayerSet keeps for an avatar: targets that draw its hands, and things held by place
// number. Hand builds a left-hand target, AddHangPoint passes it on, and the result is read from
// the BodySolver effector. Hold makes a Torch with a guid and enters it with AddHold; the Torch's
// Stop gives its place up again through RemoveHold.
class Torch final : public TypedComponent {
    DESCRIBED(Torch)
    void Stop() override { set->RemoveHold(place); }
    void Lies(const char* guid) {
        m_selement = Create<Node>(guid)->Add<SceneElement>();
        m_selement->guid = guid;
    }
    Ref<PlayerSet> set;
    int place = 0;
};
DESCRIBE(Torch, Behaviour)

namespace {

class PlayerSetTest : public World {
protected:
    PlayerSetTest() { // others hear what the user holds, so there must be a user
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->userBase->user_id = "7";
    }
    static Shared<TargetBindNode> Hand(float x, float weight) {
        auto node = Create<TargetBindNode>();
        node->animatorNodeType = int(AnimatorNodeType::HandLeft);
        node->nodeStructInfo = Create<NodeStructInfo>();
        node->nodeStructInfo->Positon = {x, 1, 0};
        node->nodeStructInfo->positionWeigth = weight;
        return node;
    }
    Ref<Torch> Hold(int place, const char* guid, bool isAI = false) {
        auto torch = Create<Node>("torch")->Add<Torch>();
        // The set and place are filled in before AddHold, because Stop reads both.
        torch->set = set;
        torch->place = place;
        torch->Lies(guid);
        set->AddHold(place, torch, isAI);
        return torch;
    }
    engine::BodySolver::Effector& LeftHand() { return set->Get<engine::BodySolver>()->leftHand; }

    Ref<Node> piano = Create<Node>("piano");
    Ref<PlayerSet> set = Create<Node>("avatar")->Add<PlayerSet>();
};

} // namespace

TEST_F(PlayerSetTest, AHandGoesToItsTargetAndIsLetGo) {
    // The null entry and the target without nodeStructInfo must be passed over without harm to the
    // valid one.
    set->AddHangPoint(false, {Hand(1, 0.6f), nullptr, Create<TargetBindNode>()}, piano);
    Run(1.1);
    EXPECT_FLOAT_EQ(LeftHand().positionWeight, 0.6f);
    set->AddHangPoint(false, {Hand(2, 0.6f)}, piano); // the same target moves
    EXPECT_EQ(LeftHand().target->Position(), Vector3(2, 1, 0));
    set->AddHangPoint(true, {Hand(3, 0.6f)}, piano); // those of others are theirs
    // Three targets were given but only two children exist: the user's own was reused at its new
    // position, the other avatar's got its own.
    EXPECT_EQ(piano->ChildCount(), 2);
    Run(0.3);
    // Weight 0 lets the hand go, and no earlier fade towards 0.6 may raise it again.
    set->AddHangPoint(false, {Hand(1, 0)}, piano);
    Run(1);
    EXPECT_EQ(LeftHand().positionWeight, 0) << "the fade to the last target goes on";
    set->AddHangPoint(false, {Hand(1, 0.6f)}, piano);

    Run(0.3);
    // Called 0.3 s into a new fade, so ClearIk has to end that fade as well as drop the target.
    set->ClearIk();
    Run(1);
    EXPECT_EQ(LeftHand().positionWeight, 0) << "a fade goes on";
    EXPECT_FALSE(LeftHand().target);
}

TEST_F(PlayerSetTest, HoldsOneThingInEachPlace) {
    Hold(1, "torch");
    Hold(2, "flag");
    // The lamp takes the torch's place, so two things remain, not three.
    Hold(1, "lamp");
    EXPECT_EQ(set->GetHoldObjGuid(1), "lamp");
    EXPECT_EQ(set->RetHoldString().size(), 2u);
    set->ClearHold();
    EXPECT_EQ(set->RetHoldString(), List<std::string>());
}
