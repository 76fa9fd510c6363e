// Furniture that people use: the button leads there and back, and whatever ends it gives everything back.
#include "components/framework/SceneElement.h"
#include "scene/document/BuildsData.h"
#include "tests/player/OwnAvatar.h"

namespace {

class FurnitureTest : public OwnAvatar {
protected:
    FurnitureTest() { player->ThisNode().SetPosition({0, 0.02f, 1.5f}); }
    static Ref<Node> Place(const char* model) {
        auto node = engine::BuildTemplate(std::string("Model/") + model);
        auto record = Create<BuildsData>();
        record->guid = model;
        node->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
        Run(0.3);
        return node;
    }
    static Ref<Node> Button(const std::string& guid) { return Node::FindInWorld(guid + "_use"); }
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
    EXPECT_NEAR(player->ThisNode().Position().z, 0.85f, 0.05f) << "one stands before the chair";
    Tap(Button("reading_chair")); // and again
    Run(1.5);
    EXPECT_EQ(player->curClipname, "sitdown");
}

TEST_F(FurnitureTest, WhateverEndsItGivesTheUserBack) {
    for (bool isSeated : {false, true})
        for (const char* end : {"stick", "scene"}) {
            player->ThisNode().SetPosition({0, 0.02f, 1.6f});
            auto chair = Place("reading_chair");
            Tap(Button("reading_chair"));
            Run(isSeated ? 1.8 : 0.3);
            EXPECT_FALSE(IsFree());
            if (std::string(end) == "stick")
                PlayerController::GetInstance()->SetInput(0, 1);
            else
                SceneElement::ForgetAll();
            DestroyNow(chair);
            Run(0.1);
            PlayerController::GetInstance()->SetInput(0, 0);
            Vector3 place = player->ThisNode().Position();
            Run(0.5);
            ASSERT_TRUE(player);
            EXPECT_TRUE(IsFree()) << end << isSeated;
            EXPECT_LT((player->ThisNode().Position() - place).Length(), 0.3f) << "it walks on";
            EXPECT_FALSE(Button("reading_chair"));
            SceneElement::ForgetAll();
        }
}
