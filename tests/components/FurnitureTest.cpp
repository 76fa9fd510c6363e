// Furniture that people use: the button leads there and back, and whatever ends it gives everything back.
#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "scene/document/BuildsData.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Puts furniture before a real avatar, presses its use button and checks that the avatar gets
// there, sits and is given back. Place() builds the thing and registers it under its model name,
// and Button() finds the button by that same name. A button exists only after some simulated time,
// which Place() lets pass. IsFree() is the measure of being given back, whatever ended the use.
class FurnitureTest : public OwnAvatar {
protected:
    FurnitureTest() { player->ThisNode().SetPosition({0, 0.02f, 1.5f}); }
    // The guid is the model name, so a test can't tell two things of the same model apart. The
    // last Run() gives the button time to appear.
    static Ref<Node> Place(const char* model, Vector3 at = {}, bool isHome = false) {
        auto node = engine::BuildTemplate(std::string("Model/") + model);
        if (isHome)
            Run(0.1); // as if carried there
        auto record = Create<BuildsData>();
        record->guid = model;
        node->Add<SceneElement>()->SetInfo(record, nullptr, isHome, false);
        node->SetPosition(at);
        Run(0.3);
        return node;
    }
    static Ref<Node> Button(const std::string& guid) { return Node::FindInWorld(guid + "_use"); }
    // Sitting can take away three things: the controller, a place of one's own in the world, and
    // the control by stick. All three have to be back.
    bool IsFree() const {
        return player->characterController()->IsEnabled() && !player->ThisNode().Parent() &&
               PlayerController::GetInstance()->IsContorl;
    }
};

} // namespace

TEST_F(FurnitureTest, TheButtonLeadsThereAndBack) {
    Place("reading_chair");
    ASSERT_TRUE(Button("reading_chair"));
    Tap(Button("reading_chair"));
    Run(0.3);
    EXPECT_EQ(player->curClipname, "walk");
    Run(1.5);
    EXPECT_EQ(player->curClipname, "sitdown");
    EXPECT_NEAR(player->ThisNode().Position().z, 0.12f, 0.01f);
    EXPECT_FALSE(player->characterController()->IsEnabled());
    Tap(Button("reading_chair"));
    Run(0.3);
    EXPECT_TRUE(IsFree());
    // The user isn't returned to z = 1.5, where the walk began, but stands up just before the seat
    // at 0.12.
    EXPECT_NEAR(player->ThisNode().Position().z, 0.85f, 0.05f) << "one stands before the chair";
    Tap(Button("reading_chair")); // and again
    Run(1.5);
    EXPECT_EQ(player->curClipname, "sitdown");
}

TEST_F(FurnitureTest, AtHomeOneSitsDownToo) { // where things can be moved at any time
    Place("reading_chair", {}, true);
    Tap(Button("reading_chair"));
    Run(2);
    EXPECT_EQ(player->curClipname, "sitdown");
    Tap(Button("reading_chair"));
    Run(0.3);
    // Nobody is there to sit down while the avatar is hidden, so the button must go although the
    // chair stays.
    player->ThisNode().SetActive(false); // the user decorates, and their avatar is hidden
    Run(0.3);
    EXPECT_FALSE(CanTap(Button("reading_chair")));
}

TEST_F(FurnitureTest, OneGoesFromSeatToSeat) {
    CLoadComponent::GetInstance(); // knows that the user is busy
    Place("reading_chair");
    Place("foot_spa", {0.7f, 0, 0});
    Tap(Button("foot_spa"));
    Run(2);
    EXPECT_NEAR(player->ThisNode().Position().x, 0.7f, 0.01f);
    // Clicked directly, as the icon has no room on this narrow screen.
    Button("reading_chair")->Get<engine::Button>()->clicked();
    Run(3);
    EXPECT_NEAR(player->ThisNode().Position().x, 0, 0.01f);
    EXPECT_EQ(player->curClipname, "sitdown");
}

TEST_F(FurnitureTest, IsOfferedToFreeHandsOnly) {
    CLoadComponent::GetInstance(); // knows that the user is busy
    Place("reading_chair");
    // Busy comes first, so that the second round also proves that the button returns.
    for (bool fishes : {true, false}) {
        Watcher::Dispatch(MessageTypes::ComponentInteractionState, fishes,
                          fishes ? UseInteractionState::Fishing : UseInteractionState::None);
        Run(0.5);
        EXPECT_NE(CanTap(Button("reading_chair")), fishes);
    }
}

TEST_F(FurnitureTest, WhateverEndsItGivesTheUserBack) {
    // After 0.3 seconds the user is still on the way, after 1.8 they sit. "thing" has no branch
    // below, as the DestroyNow() that follows every case is its ending.
    for (bool isSeated : {false, true})
        for (const std::string end : {"stick", "scene", "thing", "sight"}) {
            player->ThisNode().SetPosition({0, 0.02f, 1.6f});
            auto chair = Place("reading_chair");
            Tap(Button("reading_chair"));
            Run(isSeated ? 1.8 : 0.3);
            EXPECT_FALSE(IsFree());
            if (end == "stick")
                PlayerController::GetInstance()->SetInput(0, 1);
            else if (end == "scene")
                SceneElement::ForgetAll();
            else if (end == "sight")
                chair->SetActive(false);
            DestroyNow(chair);
            // Whoever sits may hang under the chair, and would be destroyed with it unless
            // released first.
            ASSERT_TRUE(player) << "it went with the " << end;
            Run(0.1);
            PlayerController::GetInstance()->SetInput(0, 0);
            // Measured after the stick is let go. A walk to the chair that was not cancelled would
            // carry the avatar on during the next half second.
            Vector3 place = player->ThisNode().Position();
            Run(0.5);
            EXPECT_TRUE(IsFree()) << end << isSeated;
            EXPECT_LT((player->ThisNode().Position() - place).Length(), 0.3f) << "it walks on";
            EXPECT_FALSE(Button("reading_chair"));
            // The next round places a chair under the same guid, so the old one must be forgotten.
            SceneElement::ForgetAll();
        }
}
