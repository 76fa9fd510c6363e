// The panel for those who measure what a room's things cost.
#include "engine/draw/Renderer.h"
#include "tests/ui/UiRoots.h"

class PerformanceTest : public UiRoots {};

// Counts the places that hold a material, over all renderers of the thing and below it. Empty
// places are left out, so taking a material away lowers the count even if its place stays.
static int Surfaces(const Ref<Node>& thing) {
    int count = 0;
    for (const auto& model : thing->GetAllBelow<engine::Renderer>())
        count += int(std::ranges::count_if(model->Materials(), [](const auto& m) { return !!m; }));
    return count;
}

TEST_F(PerformanceTest, WaterGoesAndComesBack) {
    auto pond = engine::BuildTemplate("Model/fish_pond");
    engine::BuildTemplate("UI/Debug/PerformmanceTest", At("UGUI/UGUIRoot"));
    Run(0.1);
    const int all = Surfaces(pond);
    // The first tap takes one surface away, and the same button brings it back.
    Tap("UGUI/UGUIRoot/PerformmanceTest/Kinds/water");
    EXPECT_EQ(Surfaces(pond), all - 1);
    Tap("UGUI/UGUIRoot/PerformmanceTest/Kinds/water");
    EXPECT_EQ(Surfaces(pond), all);
}
