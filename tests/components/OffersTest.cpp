// What becomes free is offered to who stands there already. Its icon would else come only after a step away and back.
#include "components/CLoadComponent.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"

namespace {

class OffersTest : public OwnAvatar {
protected:
    OffersTest() {
        CLoadComponent::GetInstance()->Init();
        player->ThisNode().SetPosition({0, 0.02f, 1.4f});
        cloud = Create<Node>("cloud");
        PlaceThing(cloud, "cloud",
                   R"({"componentkey": "TweenBinderSave", "tweenSets": [
                       {"Ease": 1, "RunTimes": 0.5, "Position": {"y": 1}, "Scale": {"x": 1, "y": 1, "z": 1}}]})",
                   R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 6, "y": 6, "z": 6}})");
        Run(0.3);
    }
    static Ref<Node> Icon() { return Node::FindInWorld("UGUI/UILayerPop/ScreenIcon/cloud"); }
    Ref<Node> cloud;
};

} // namespace

TEST_F(OffersTest, ACloudCanBeSentOffAgain) {
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(CanTap(Icon())) << i;
        Tap(Icon());
        Run(0.3);
        EXPECT_FALSE(CanTap(Icon()));
        EXPECT_GT(cloud->Position().y, 0.3f) << "it stands still";
        Run(0.5);
    }
}

TEST_F(OffersTest, WhoHasHandsAgainIsOfferedWhatStandsThere) {
    using M = MessageTypes;
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::FireWork);
    Watcher::Dispatch(M::TriggerICONCLOSE);
    Run(0.1);
    EXPECT_FALSE(CanTap(Icon()));
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    Run(0.1);
    EXPECT_TRUE(CanTap(Icon()));
    player->ThisNode().SetPosition({9, 0.02f, 9}); // but nobody who has gone
    Run(0.1);
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    Run(0.1);
    EXPECT_FALSE(CanTap(Icon()));
}
