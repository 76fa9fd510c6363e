// Bubbles over things of the world follow them, and go with them.
#include "chat/heads/DDTMessage.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/ui/UiRoots.h"

TEST_F(UiRoots, BubblesGoWithWhatTheyHangOver) {
    auto layer = engine::BuildTemplate("UI/Voice/DDTMessage", At("UGUI/UGUIRoot"));
    auto bubbles = layer->Get<DDTMessage>();
    auto camera = Create<Node>("camera");
    camera->SetTag("MainCamera");
    camera->Add<engine::Camera>();
    auto chair = Create<Node>("chair");
    chair->SetPosition({0, 0, 5});
    auto count = [&] { return layer->ChildCount() - 2; }; // without the samples
    bubbles->ShowFun(true, chair, "A chair has no head");
    bubbles->ShowFun(true, {}, "Nobody");
    EXPECT_EQ(count(), 0);

    bubbles->ShowFun(false, chair, "First");
    bubbles->ShowFun(false, chair, "Second");
    Run(0.5);
    ASSERT_EQ(count(), 1);
    auto group = layer->Find("bubbles")->Get<engine::CanvasGroup>();
    EXPECT_EQ(group->Alpha(), 1);
    chair->SetPosition({0, 0, -5});
    Run(0.1);
    EXPECT_EQ(group->Alpha(), 0);
    Destroy(chair);
    Run(0.1);
    EXPECT_EQ(count(), 0);
}
