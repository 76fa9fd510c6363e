// The panels of the model builder about a chosen model.
#include "editor/modelbuilder/SurfaceSteps.h"
#include "editor/modelbuilder/TransFrom.h"
#include "engine/controls/InputField.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "tests/ui/UiRoots.h"

using engine::Editor, engine::InputField, engine::Material, engine::MeshRenderer;

namespace {
// Tests two helpers behind the panels without loading the builder's scene. TransFrom joins three
// number fields to one vector and reports a change when typing ends; SurfaceSteps hands out the
// materials to change and records the changes as steps of the Editor. Time matters for the second,
// as changes that follow each other closely are one step.
class ModelPanelsTest : public UiRoots {};
} // namespace

TEST_F(ModelPanelsTest, ARowOfNumbersChangesOnlyWhatWasTyped) {
    auto row = Create<Node>("row", At("UGUI/UGUIRoot"));
    for (const char* axis : {"x", "y", "z"})
        engine::BuildTemplate("components/number", row)->SetName(axis);
    std::vector<Vector3> told;
    Callback<GameTransformType, Vector3> tell = [&](GameTransformType, Vector3 value) {
        told.push_back(value);
    };
    TransFrom size(row, tell, GameTransformType::Scale);
    // The field shows two decimals, while the row has to remember all of 1.23456.
    size.SetValue({1.23456f, 2, 3});
    EXPECT_EQ(row->Find("x")->Get<InputField>()->Text(), "1.23");
    auto type = [&](const char* axis, const char* text) {
        auto field = row->Find(axis)->Get<InputField>();
        field->SetText(text);
        // Setting the text alone doesn't end the typing, so the field's callback is called by
        // hand.
        field->ended(text);
        return field->Text();
    };
    // Equal to what was shown, so it counts as no change and the hidden digits stay.
    EXPECT_EQ(type("x", "1.23"), "1.23");
    EXPECT_EQ(type("z", ""), "3.00");
    EXPECT_EQ(type("z", "0"), "3.00") << "nobody would find it again";
    EXPECT_TRUE(told.empty());
    type("y", "4.5");
    // Only y was typed. The x reported is the full 1.23456, not the 1.23 of its field.
    EXPECT_EQ(told, std::vector{Vector3(1.23456f, 4.5f, 3)});
}

TEST_F(ModelPanelsTest, AColourIsOneStepHoweverLongAFingerLooksForIt) {
    auto editor = Create<Node>()->Add<Editor>();
    auto renderer = Create<Node>("model")->Add<MeshRenderer>();
    auto shared = Create<Material>("stylised");
    renderer->SetMaterials({shared});
    SurfaceSteps surfaces;
    // ToChange is asked before each change, since it supplies the materials to write to and notes
    // the state for undoing.
    auto paint = [&](const char* value, float red) {
        for (const auto& material : surfaces.ToChange(&renderer->ThisNode(), value))
            material->SetColour(value, {red, 0, 0});
        Run(0.1);
    };
    auto red = [&](const char* value) { return renderer->GetMaterial()->GetColour(value).r; };
    const float before = red("_BaseColor");
    // Three changes of one property, 0.1 seconds apart, become one step.
    for (float way : {0.1f, 0.2f, 0.3f})
        paint("_BaseColor", way);
    // Another property starts a step of its own even without a pause. The second that follows
    // closes it, so 0.6 becomes a third step.
    paint("_FlatRimColor", 0.5f);
    Run(1);
    paint("_FlatRimColor", 0.6f);
    EXPECT_EQ(shared->GetColour("_BaseColor").r, before) << "others show it too";
    // The three steps go back one by one: the rim from 0.6 to 0.5, then to its first value, which
    // leaves the base at 0.3, then the base to where it began.
    editor->steps.Undo();
    EXPECT_EQ(red("_FlatRimColor"), 0.5f);
    editor->steps.Undo();
    EXPECT_EQ(red("_BaseColor"), 0.3f);
    editor->steps.Undo();
    EXPECT_EQ(red("_BaseColor"), before);
    EXPECT_FALSE(editor->steps.CanUndo());
    editor->steps.Redo();
    EXPECT_EQ(red("_BaseColor"), 0.3f);
}
