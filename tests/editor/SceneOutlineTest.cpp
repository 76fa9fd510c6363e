// The pass "outline" is drawn for as long as anything asks for it.
#include "editor/tools/SceneOutlineControl.h"
#include "engine/draw/Camera.h"
#include "social/plaza/CameraPersonUI.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

// Two things ask the camera for the same drawing pass and stop asking one after the other.
class SceneOutlineTest : protected OwnData, public World {};

} // namespace

TEST_F(SceneOutlineTest, TheLastOneSwitchesItOff) {
    auto node = Create<Node>("QbCamera", Create<Node>("UGUI"));
    auto passes = node->Add<engine::Camera>()->passes = Create<engine::DrawPasses>();
    // The second pass has a similar name and must stay off, so the name has to match as a whole.
    passes->passes = {{"outline", false, {}}, {"urpoutline", false, {}}};
    node->Add<CameraPersonUI>();
    auto first = Create<Node>("first"), second = Create<Node>("second");
    for (const auto& thing : {first, second})
        thing->Add<SceneOutlineControl>();
    Run(0.04);
    EXPECT_TRUE(passes->passes[0].active);
    EXPECT_FALSE(passes->passes[1].active);
    first->SetActive(false);
    EXPECT_TRUE(passes->passes[0].active);
    // Being destroyed has to count as no longer asking, just as being hidden did for the first.
    DestroyNow(second);
    EXPECT_FALSE(passes->passes[0].active);
}
