// The colours that tint what is edited.
#include "editor/textures/colorinput.h"
#include "building/BuildObject.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/templates/Template.h"
#include "tests/World.h"

using ColorInputTest = World;

TEST_F(ColorInputTest, TintsOnlyWhatIsEditedNow) {
    auto input = engine::BuildTemplate("UI/Editor/colorinput")->Get<colorinput>();
    // Each thing gets a mesh with a material of its own, so that there is something to tint.
    auto thing = [] {
        auto node = Create<Node>("thing");
        node->Add<engine::MeshRenderer>()->SetMaterials({Create<engine::Material>("surface")});
        return node->Add<BuildObject>();
    };
    auto sofa = thing(), lamp = thing();
    Run(0.04);
    input->ClickSwitch();
    auto yellow = input->ThisNode().Find("colours")->Child(9)->Get<engine::Toggle>();
    input->Init(sofa);
    yellow->SetOn(true);
    EXPECT_EQ(sofa->maincolor, Colour(1, 1, 0));
    // Init must also let go of the chosen colour, or setting the same toggle on again would change
    // nothing and the lamp would stay untinted.
    input->Init(lamp);
    EXPECT_FALSE(lamp->maincolor);
    yellow->SetOn(true);
    EXPECT_EQ(lamp->maincolor, Colour(1, 1, 0)) << "the same colour for the next one";
    // With nothing edited the choice must neither tint the last thing nor add a step. Otherwise
    // Revoke below would take that step back and leave the lamp yellow.
    input->Init(nullptr);
    yellow->SetOn(true);
    EXPECT_EQ(sofa->maincolor, Colour(1, 1, 0));
    OperatingStepManager::Revoke();
    EXPECT_FALSE(lamp->maincolor);
}
