// Several brushes at once.
#include "assets/cache/ResourceUtility.h"
#include "engine/image/Image.h"
#include "tests/ui/UiRoots.h"
#include "ugc/cloth/PaintHitController.h"
#include "ugc/cloth/PaintLayerManager.h"
#include "ugc/cloth/PaintObject.h"

class PaintLayerTest : public UiRoots {
protected:
    static Ref<PaintObject> Shirt() {
        Ref<PaintObject> shirt;
        // The shirt is read as soon as GetCloth returns, so the callback has to have run by then.
        // Otherwise null comes back, and the tests stop at their ASSERT_TRUE.
        VantaClient::ResourceUtility::GetCloth("fe_top023",
                                               [&](const std::string&, const Ref<Node>& cloth) {
                                                   shirt = cloth->GetOrAdd<PaintObject>();
                                               });
        return shirt && shirt->MakePaintable() ? shirt : nullptr;
    }
};

TEST_F(PaintLayerTest, OneOfThemIsChosenUntilItGoes) {
    auto layers = PaintLayerManager::Instance();
    layers->Scene = Create<Node>("scene");
    int told = 0;
    Watcher::On(PaintLayerEvent::UpdateLayer, {layers, [&] { ++told; }});
    layers->AddLayer();
    auto second = layers->AddLayer();
    // A new layer is chosen at once: the second one has index 1.
    EXPECT_EQ(layers->CurLayerIndex(), 1);
    // Choosing what is chosen already tells nobody, so told stays at 2, one for each AddLayer.
    layers->SelectLayer(1); // as before
    EXPECT_EQ(told, 2);

    auto pen = layers->AddDynamicLayer();
    EXPECT_EQ(layers->AddDynamicLayer(), pen);
    EXPECT_EQ(layers->Layers().size(), 2u) << "the pen is on its own";
    EXPECT_EQ(pen->ThisNode().Parent(), layers->Scene);

    // Layer 0 has to be chosen first, since RemoveLayer takes the chosen one. Afterwards none is
    // chosen, index -1, although the second layer is still there.
    layers->SelectLayer(0);
    layers->RemoveLayer();
    Run(0.04);
    EXPECT_EQ(layers->CurLayerIndex(), -1);
    EXPECT_EQ(layers->Layers(), std::vector{second});
    EXPECT_EQ(told, 4);
    // The two that remain are the second layer and the pen.
    EXPECT_EQ(layers->Scene->Children().size(), 2u) << "the removed one still stands there";
}

// For instance a text whose last letter is erased.
TEST_F(PaintLayerTest, AnEmptyPictureTakesTheOneBeforeAway) {
    auto layers = PaintLayerManager::Instance();
    layers->Scene = Create<Node>("scene");
    auto brush = layers->AddLayer();
    const auto shirt = Shirt();
    ASSERT_TRUE(shirt);
    brush->Init(shirt);
    // One opaque black pixel is picture enough to leave the shirt with painting that waits.
    brush->ReplacePaintTex(engine::Stamp(engine::Image(1, 1, {0, 0, 0, 255})));
    Run(0.1);
    EXPECT_TRUE(shirt->Painting().IsPending());
    brush->ReplacePaintTex({});
    Run(0.1);
    EXPECT_FALSE(shirt->Painting().IsPending());
}

TEST_F(PaintLayerTest, ThePenIsAsThinOnceItsGarmentComes) {
    auto layers = PaintLayerManager::Instance();
    layers->Scene = Create<Node>("scene");
    auto pen = layers->AddDynamicLayer();
    constexpr float thin = 0.003f;
    // The width is set while the pen has no garment. Init must hand it on as it is, which is why
    // the floats are compared exactly.
    pen->SetDecalScale(thin);
    const auto shirt = Shirt();
    ASSERT_TRUE(shirt);
    pen->Init(shirt);
    EXPECT_EQ(pen->MyDecal().radius, thin);
}
