// The panel for the sky and the light of a scene.
#include "editor/renderset/DECRenderSetMono.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Environment.h"
#include "scene/light/SceneVolume.h"
#include "tests/net/Api.h"
#include "ui/attributes/Rows.h"

namespace {
class RenderSetTest : public Api {};
} // namespace

TEST_F(RenderSetTest, FogOfOlderScenesCanBeSet) {
    answers = {R"({"code": "0", "scene_setting_list": []})"};
    SceneVolume::GetInstance()->CreateVolume( // nothing else is said of it
        R"({"envirDataSave": {"skyMatUrl": "None", "EnvirLightSource": 2, "FogToggle": true}})");
    auto page = engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
    Await([this] { return !questions.empty() && !IsBusy(); });
    Run(0.2);
    for (bool isOn : {false, true}) {
        auto fog = page->GetAllBelow<ToggleAttr>()[1];
        fog->ThisNode().GetBelow<engine::Toggle>()->SetOn(isOn);
        Run(0.2);
    }
    const auto& shown = engine::Environment::Now().fog;
    EXPECT_TRUE(shown.on);
    EXPECT_GT(shown.end, shown.start + 10) << "it is a wall";
    EXPECT_EQ(shown.mode, engine::FogMode::Linear);
    EXPECT_EQ(page->GetAllBelow<FloatAttr>().size(), 2u) << "where it begins and ends";
}
