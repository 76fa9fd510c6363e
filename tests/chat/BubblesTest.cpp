// Bubbles over things of the world follow them, and go with them; over people they can be read.
#include "avatar/body/CustomRoleController.h"
#include "chat/heads/DDTMessage.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "tests/ui/UiRoots.h"
#include "ui/widgets/ScreenPart.h"
#include "util/ConstantUtils.h"

// These tests hang bubbles from one DDTMessage layer over nodes of the world and judge them by
// what the layer then shows. A camera tagged MainCamera at the origin turns the places of the
// nodes into places on the screen, so moving a node moves its bubble or hides it. The first test
// counts bubbles over a thing; the others use HallWords to let people talk and then measure the
// rectangles of what they say. Time has to run after a change before anything is measured.
TEST_F(UiRoots, BubblesGoWithWhatTheyHangOver) {
    auto layer = engine::BuildTemplate("UI/Voice/DDTMessage", At("UGUI/UGUIRoot"));
    auto bubbles = layer->Get<DDTMessage>();
    auto camera = Create<Node>("camera");
    camera->SetTag("MainCamera");
    camera->Add<engine::Camera>();
    auto chair = Create<Node>("chair");
    chair->SetPosition({0, 0, 5});
    auto count = [&] { return layer->ChildCount() - 2; }; // without the two templates
    bubbles->ShowFun(true, chair, "A chair has no head");
    bubbles->ShowFun(true, {}, "Nobody");
    EXPECT_EQ(count(), 0);

    // The flag is false for things, which need no head. Two calls over the same chair leave one
    // bubble, not two.
    bubbles->ShowFun(false, chair, "First");
    bubbles->ShowFun(false, chair, "Second");
    Run(0.5);
    ASSERT_EQ(count(), 1);
    auto alpha = [&] { return engine::CanvasGroup::At(*layer->Find("bubbles")).alpha; };
    EXPECT_EQ(alpha(), 1);
    // Behind the camera the bubble is still there, but its alpha is 0.
    chair->SetPosition({0, 0, -5});
    Run(0.1);
    EXPECT_EQ(alpha(), 0);
    Destroy(chair);
    Run(0.1);
    EXPECT_EQ(count(), 0);
}

// A hall with a camera and one button beside the layer. The button has a rank, and bubbles have to
// keep clear of it.
struct HallWords : UiRoots {
    Ref<Node> layer, button;

    void SetUp() override {
        UiRoots::SetUp();
        layer = engine::BuildTemplate("UI/Voice/DDTMessage", At("UGUI/UGUIRoot"));
        auto camera = Create<Node>("camera");
        camera->SetTag("MainCamera");
        camera->Add<engine::Camera>();
        button = Create<Node>("button", layer->Parent());
        button->AddRectangle().SetSize({100, 300});
        button->Add<ScreenPart>()->rank = ScreenRank::Button;
    }
    // The controller and the head node are what the chair above lacks. At most 0.3 seconds pass
    // between two speakers, so their bubbles are up together.
    Ref<Node> Talk(float x, const char* words = "Theo counts out loud. You can see it.") {
        auto somebody = Create<Node>("somebody");
        somebody->SetPosition({x, 0, 5});
        somebody->Add<VantaClient::CustomRoleController>();
        Create<Node>("Bip001 HeadNub", somebody);
        layer->Get<DDTMessage>()->ShowFun(true, somebody, words);
        Run(0.3);
        return somebody;
    }
    // Everything is measured in the coordinates of the layer, so that bubbles and the button can
    // be compared.
    void ExpectReadable(std::size_t count) {
        std::vector<engine::Rect> said;
        for (Node* list : layer->Children())
            if (list->Name() == "bubbles")
                said.push_back(list->Rectangle().AreaIn(*layer));
        ASSERT_EQ(said.size(), count);
        for (std::size_t i = 0; i < said.size(); ++i) {
            EXPECT_GE(said[i].x, layer->Rectangle().Area().x) << i;
            // Shrunk by one unit, rectangles that merely touch don't count as overlapping.
            EXPECT_FALSE(said[i].Grown(-1).Overlaps(button->Rectangle().AreaIn(*layer))) << i;
            // Each pair is compared once: with three bubbles 1-0, 2-0 and 2-1.
            for (std::size_t j = 0; j < i; ++j)
                EXPECT_FALSE(said[i].Grown(-1).Overlaps(said[j])) << i << " " << j;
        }
    }
};

TEST_F(HallWords, NeighboursWhoTalkAtOnceCanBeRead) {
    auto first = Talk(-1.2f); // at the edge of the screen
    Talk(-0.3f);
    Talk(0);
    first->SetPosition({-0.3f, 0, 5}); // the first one was still on the way to their seat
    Run(0.5);
    ExpectReadable(3);
}

TEST_F(HallWords, WhoMakesRoomUpwardsKeepsOffAButtonThere) {
    button->SetLocalPosition({0, 330, 0}); // just above what the first one says
    // Both stand at the same place, so one of the two bubbles has to give way.
    Talk(0);
    Talk(0);
    ExpectReadable(2);
}

// Elsewhere the tail of a bubble would make somebody else seem to say it.
TEST_F(HallWords, OnlyWhatIsOverTheHeadPointsAtIt) {
    auto isPointing = [&] { return layer->Find("bubbles/said/Tail")->IsActive(); };
    // So tall a button leaves no room over a head in the middle, but does over one at -0.8.
    button->Rectangle().SetSize({100, 2000});
    auto first = Talk(-0.8f);
    EXPECT_TRUE(isPointing());
    auto camera = Node::FindInWorld("camera")->Get<engine::Camera>();
    const Vector2 head =
        ConstantUtils::CalWorldPositionToLocalRect(layer, first->Position(), camera);
    auto tail = layer->Find("bubbles/said/Tail");
    EXPECT_NEAR(tail->Rectangle().AreaIn(*layer).Centre().x, head.x, 1);
    // The first bubble must be gone, since the path looked up by isPointing would find it before
    // the new one.
    Destroy(first);
    Run(0.1);
    Talk(0);
    EXPECT_FALSE(isPointing());

    button->SetActive(false);
    Talk(1, "!");
    // The speaker in the middle still has a bubble, so the newest is taken from the end of the
    // children.
    EXPECT_TRUE(layer->Children().back()->Find("said/Tail")->IsActive());
}
