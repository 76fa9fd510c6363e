// Things that hang from ropes: who gets on hangs there too, and comes off again whatever happens.
#include "components/motion/RopeCorpComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "tests/components/Thing.h"
#include "tests/ui/UiRoots.h"

namespace {

class RopeTest : public UiRoots {
protected:
    RopeTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->userBase->user_id = "7";
        CameraController::GetInstance()->Init();
        auto node = Create<Node>("Player");
        node->SetPosition({0, 0, -5});
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        node->Add<engine::CharacterController>();
        player = node->Add<Player>();
        player->useGravity = false;
        PlayerController::GetInstance()->SetRole(player);
    }
    static Ref<RopeCorpComponent> Tyre(int triggerType) {
        auto node = Create<Node>("tyre");
        PlaceThing(node, "tyre",
                   Format(R"({"componentkey": "OBIRopeSave", "triggerType": {0},
                              "datas": [{"size": 0.1}]})",
                          triggerType),
                   R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 3, "y": 3, "z": 3}})");
        return node->Get<RopeCorpComponent>();
    }
    bool IsFree() const {
        return !player->ThisNode().Parent() && player->characterController()->IsEnabled();
    }
    void Walk(float z) {
        float way = z - player->ThisNode().Position().z;
        for (int i = 0; i < 50; ++i) {
            player->characterController()->Move({0, 0, way / 50});
            Run(0.02);
        }
    }
    Ref<Player> player;
};

} // namespace

TEST_F(RopeTest, OneStaysOnUntilOneWalksOn) {
    for (int triggerType : {0, 1}) {
        auto tyre = Tyre(triggerType);
        Run(0.1);
        Walk(-1);
        if (triggerType == 0)
            tyre->ClickEventHandler(true);
        for (int i = 0; i < 10; ++i) {
            Run(0.1);
            EXPECT_FALSE(IsFree()) << triggerType << " after " << i;
        }
        PlayerController::GetInstance()->SetInput(0, -1);
        Run(0.1);
        PlayerController::GetInstance()->SetInput(0, 0);
        Run(1);
        EXPECT_TRUE(IsFree()) << triggerType;
        if (triggerType == 1) {
            Walk(-4);
            Walk(-1);
            EXPECT_FALSE(IsFree()) << "who comes back gets on again";
            tyre->Stop();
        }

        tyre->Play();
        EXPECT_FALSE(IsFree()) << "a second time";
        SceneElement::ForgetAll();
        DestroyNow(tyre->ThisNode().Parent()->Parent());
        Run(0.02);
        ASSERT_TRUE(player);
        EXPECT_TRUE(IsFree()) << "the scene was left";
        player->ThisNode().SetPosition({0, 0, -5});
    }
}

// The others would see them stand where people arrive.
TEST_F(RopeTest, ALostLinkGetsOneOff) {
    auto tyre = Tyre(0);
    Run(0.1);
    tyre->Play();
    EXPECT_FALSE(IsFree());
    Watcher::Dispatch("TakeRideReconnect");
    EXPECT_TRUE(IsFree());
}

// One walks onto a swing that takes whoever comes, with the thumb still on the stick.
TEST_F(RopeTest, AThumbThatTremblesGetsNobodyOff) {
    auto controls = PlayerController::GetInstance();
    Tyre(1);
    Run(0.1);
    int changes = 0;
    bool was = IsFree();
    for (int i = 0; i < 200; ++i) {
        controls->SetInput(0.01f * float(i % 2), 1);
        changes += std::exchange(was, IsFree()) != was;
        Run(0.02);
        changes += std::exchange(was, IsFree()) != was;
    }
    EXPECT_EQ(changes, 1) << "on and off";
    controls->SetInput(0, 0);
    controls->SetInput(0, 1);
    EXPECT_TRUE(IsFree()) << "a step gets one off";
    controls->SetInput(0, 0);
}
