// What the model builder adds to its editor.
#include "editor/modelbuilder/RTCBuilderModelInit.h"

#include "engine/modelling/MeshTool.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

using engine::MeshMode, engine::MeshTool;

// Builds a small builder from text, with a tool and its panel, and checks that the panel shows in
// the custom mode only. It then opens the builder's window twice and expects the same one.
class BuilderModelInitTest : public UiRoots {};

TEST_F(BuilderModelInitTest, ToolsOfItsOwnShowTheirPanelInTheirMode) {
    auto builder = BuildText(R"(
RTCBuilderModelInit:
  Editor: Editor
  Panels: Panels
  m_builderWindow: components/card
  m_customTools: [{tool: components/progress, toolUI: components/button}]
/Editor: {Editor: }
/Panels: {size: [1000, 500]}
)",
                             At("UGUI/UGUIRoot"));
    // The tool and its panel aren't in the text as nodes; they are looked for after this run.
    Run(0.04);
    auto tool = MeshTool::Inst();
    ASSERT_TRUE(tool);
    auto panel = builder->Find("Panels/button");
    // Each is named after the last part of its template's path.
    ASSERT_TRUE(panel && builder->Find("Editor/progress"));
    EXPECT_FALSE(panel->IsActive());
    tool->SetMode(MeshMode::Custom);
    EXPECT_TRUE(panel->IsActive());
    tool->SetMode(MeshMode::Face);
    EXPECT_FALSE(panel->IsActive());

    auto init = builder->Get<RTCBuilderModelInit>();
    auto window = init->OpenBuilderWindow();
    ASSERT_TRUE(window);
    EXPECT_EQ(init->OpenBuilderWindow(), window);
    // Lets the layout settle before the width is measured.
    Run(0.04);
    EXPECT_NEAR(window->Rectangle().Width(), 300, 1);
}
