// Models of the builder that touch each other, and one that is made of them.
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/modelling/MeshTool.h"
#include "tests/World.h"

using engine::Material, engine::MeshRenderer;

namespace {

class RTCCombineTest : public World {
protected:
    // Members are initialised before this body runs, so models is there to take its parent. The
    // parent stands 5 away from the origin: a place mistaken for a local one would come out wrong
    // by that much in x.
    RTCCombineTest() {
        models->m_parent = Create<Node>("Model_Parent");
        models->m_parent->SetPosition({5, 0, 0});
    }
    // Gives the cube as many materials as it has parts: faces from 1 up to parts - 1 get one of
    // their own, beside the one that the shape comes with.
    Ref<Node> Cube(Vector3 place, int parts = 1) {
        auto cube = tool->CreateShape(engine::ShapeKind::Cube);
        for (int face = 1; face < parts; ++face)
            cube->SetMaterial({face}, Create<Material>("surface"));
        Node& node = cube->ThisNode();
        node.SetPosition(place);
        models->NewGuid(node);
        models->SetParent(&node);
        node.Add<RTCModelMeshIntersect>();
        // Forgets how the cube was made, so that Undo and CanUndo in the tests speak of the
        // joining alone.
        editor->steps.Clear();
        return &node;
    }
    static engine::Box BoxOf(const Ref<Node>& model) {
        return model->Get<MeshRenderer>()->Bounds();
    }

    Ref<engine::Editor> editor = Create<Node>("Editor")->Add<engine::Editor>();
    Ref<engine::MeshTool> tool = Create<Node>("Tool")->Add<engine::MeshTool>();
    Ref<RTCBuilderModelCreaat> models = Create<Node>("Models")->Add<RTCBuilderModelCreaat>();
};

} // namespace

TEST_F(RTCCombineTest, ModelsTouchWhenTheirBoxesDo) {
    // A cube is 1 wide around its place, so a ends at x = 0.5 where b begins, and c begins at 2.
    auto a = Cube({0, 0, 0}), b = Cube({1, 0, 0}), c = Cube({2.5f, 0, 0});
    auto marker = a->Get<RTCModelMeshIntersect>();
    EXPECT_TRUE(marker->Intersect(b)) << "side by side";
    EXPECT_FALSE(marker->Intersect(c));
    // An empty list counts as touching, while in a filled one a single model that touches is
    // enough.
    EXPECT_TRUE(marker->Intersect(std::vector<Ref<Node>>()));
    EXPECT_TRUE(marker->Intersect(std::vector{c, b}));
    EXPECT_FALSE(marker->Intersect(std::vector{c}));
    EXPECT_EQ(marker->Intersect(), std::vector{b});
    // A cube stands on its place: a reaches from y = 0 to 1, which leaves a gap of 0.00001 that
    // has to be forgiven.
    EXPECT_TRUE(marker->Intersect(Cube({0, 1.00001f, 0}))) << "it stands there, but for rounding";
}

TEST_F(RTCCombineTest, JoiningIsOneStepAndKeepsEveryPlace) {
    // From its foot a reaches up to y = 1, where b begins, doubled, and reaches up to 3. Together
    // they are 3 high, with the middle at 1.5.
    auto a = Cube({0, 0, 0}, 2), b = Cube({0, 1, 0});
    a->SetAngles({0, 90, 0});
    b->SetLocalScale({2, 2, 2});
    auto red = Create<Material>("surface");
    b->Get<MeshRenderer>()->SetMaterials({red});
    Ref<Node> joined;
    RTCFooterToolUI::Combine(
        {a, b},
        [&](bool isMade, const Ref<Node>& model) {
            EXPECT_TRUE(isMade);
            joined = model;
        },
        false);
    ASSERT_TRUE(joined);
    EXPECT_EQ(joined->Parent(), models->m_parent);
    EXPECT_EQ(joined->Name().size(), 36u);
    EXPECT_TRUE(joined->Get<RTCModelMeshIntersect>());
    EXPECT_EQ(joined->Position(), Vector3(0, 1.5f, 0)) << "its middle";
    EXPECT_EQ(BoxOf(joined).low, Vector3(-1, 0, -1));
    EXPECT_EQ(BoxOf(joined).high, Vector3(1, 3, 1));
    EXPECT_EQ(joined->Get<MeshRenderer>()->Materials().size(), 3u);
    EXPECT_FALSE(a->IsActive() || b->IsActive());

    // Materials follow the order of the parts: a has 0 and 1, b's red one is 2. Painting it must
    // not reach the original, which b needs again after Undo.
    joined->Get<MeshRenderer>()->GetMaterial(2)->SetColour("_BaseColor", Colour(0, 1, 0, 1));
    editor->steps.Undo();
    EXPECT_TRUE(a->IsActive() && b->IsActive() && !joined->IsActive());
    EXPECT_EQ(red->GetColour("_BaseColor"), Colour::White) << "what the parts look like is theirs";
    editor->steps.Redo();
    EXPECT_TRUE(!a->IsActive() && !b->IsActive() && joined->IsActive());
    EXPECT_FALSE(editor->steps.CanRedo());
}

TEST_F(RTCCombineTest, JoinsAtMostSixteenPieces) {
    // Pieces are counted by material: 6 + 6 + 4 = 16 just fits, and d would be the 17th. The
    // refusal answers with false and no model, hides nothing and leaves no step.
    auto a = Cube({0, 0, 0}, 6), b = Cube({1, 0, 0}, 6), c = Cube({2, 0, 0}, 4),
         d = Cube({3, 0, 0});
    std::vector<bool> answers;
    auto count = [&](bool isMade, const Ref<Node>& model) {
        EXPECT_EQ(isMade, bool(model));
        answers.push_back(isMade);
    };
    RTCFooterToolUI::Combine({a, b, c, d}, count, false);
    EXPECT_TRUE(a->IsActive() && d->IsActive());
    EXPECT_FALSE(editor->steps.CanUndo());
    RTCFooterToolUI::Combine({a, b, c}, count, false);
    EXPECT_EQ(answers, (std::vector{false, true}));
}

TEST_F(RTCCombineTest, WhatHangsTogetherIsPublished) {
    EXPECT_FALSE(models->CombineGame());
    auto b = Cube({0, 0, 0});
    EXPECT_EQ(models->CombineGame(), b);
    auto far = Cube({9, 0, 0});
    EXPECT_EQ(models->CombineGame(), b) << "alone, and as it was";
    // Only what touches the last one joins the chain.
    auto a = Cube({0.9f, 0, 0}), c = Cube({-0.9f, 0, 0});
    // The chain begins with b, from -0.5 to 0.5. far doesn't touch it, a does, from 0.4 to 1.4,
    // which makes 1.9 in all. c ends at -0.4: it overlaps b, but not a, which was the last to
    // join.
    auto joined = models->CombineGame();
    ASSERT_TRUE(joined);
    EXPECT_NEAR(BoxOf(joined).Size().x, 1.9f, 1e-4f);
    EXPECT_TRUE(c->IsActive() && far->IsActive() && !a->IsActive());
}
