// Several brushes at once.
#include "tests/ui/UiRoots.h"
#include "ugc/cloth/PaintHitController.h"
#include "ugc/cloth/PaintLayerManager.h"

class PaintLayerTest : public UiRoots {};

TEST_F(PaintLayerTest, OneOfThemIsChosenUntilItGoes) {
    auto layers = PaintLayerManager::Instance();
    layers->Scene = Create<Node>("scene");
    int told = 0;
    Watcher::On(PaintLayerEvent::UpdateLayer, {layers, [&] { ++told; }});
    layers->AddLayer();
    auto second = layers->AddLayer();
    EXPECT_EQ(layers->CurLayerIndex(), 1);
    layers->SelectLayer(1); // as before
    EXPECT_EQ(told, 2);

    auto pen = layers->AddDynamicLayer();
    EXPECT_EQ(layers->AddDynamicLayer(), pen);
    EXPECT_EQ(layers->Layers().size(), 2u) << "the pen is on its own";
    EXPECT_EQ(pen->ThisNode().Parent(), layers->Scene);

    layers->SelectLayer(0);
    layers->RemoveLayer();
    Run(0.04);
    EXPECT_EQ(layers->CurLayerIndex(), -1);
    EXPECT_EQ(layers->Layers(), std::vector{second});
    EXPECT_EQ(told, 4);
    EXPECT_EQ(layers->Scene->Children().size(), 2u) << "the removed one still stands there";
}
