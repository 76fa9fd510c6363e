// The model builder, after any steps.
#include "editor/modelbuilder/ModelDratfDataS.h"
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/editing/Editor.h"
#include "engine/input/Touch.h"
#include "engine/modelling/MeshTool.h"
#include "tests/AnySteps.h"
#include "tests/SignedIn.h"
#include "util/GameTool.h"

using engine::Touch;

// Takes random steps in the model builder and has AnySteps undo them, redo them and open the model
// anew. For this it hands over five functions: Now describes the present model as text, Step does
// something at random and names it, two taps undo and redo, and OpenAnew saves, closes and
// reopens. They are static because they find the builder through its singletons and the world, and
// OpenAnew replaces that builder midway.
class AnyBuildingTest : public SignedIn {
protected:
    AnyBuildingTest() {
        engine::Window::SetSize(2400, 1080);
        GameTool::SetInt("Carousel", 1);
        Open({});
    }
    static void Open(const Shared<RTCElementSegment>& draft) {
        *RTCEditorMono::RtcElement = draft;
        // The draft has to lie in RtcElement before the scene loads. An empty one opens the
        // builder without a model.
        engine::LoadScene("RTCEditor");
        Await([] { return bool(engine::Editor::Inst()); });
        Run(1);
    }
    static void OpenAnew() {
        const auto& builder = *RTCBuilderModelCreaat::Instance;
        auto draft = Create<RTCElementSegment>();
        draft->is_draft = 1;
        draft->model_prefab_json = ModelDratfDataS::Pack(builder->SaveModelData(builder->m_parent));
        // Comes after the packing, which needs the old builder, and before Open, whose wait would
        // otherwise be content with the old editor.
        DestroyNow(Node::FindInWorld("RTCEditor"));
        Open(draft);
    }
    static AnySteps::State Now() { // all that is saved, but for the normals, which follow the faces
        const auto& builder = *RTCBuilderModelCreaat::Instance;
        const Json saved = *Json::Parse(builder->SaveModelData(builder->m_parent));
        AnySteps::State all;
        for (Json model : saved["modelDratfSegments"].Items()) {
            model.Remove("normals");
            std::string text = model.Write();
            // Minus zero equals zero but is written differently, so the same model could give two
            // texts: ":-0," becomes ":0,".
            for (const char* end : {",", "}"})
                text = engine::Replace(text, std::string(":-0") + end, std::string(":0") + end);
            all.insert(text);
        }
        return all;
    }
    // Any button that doesn't lead away.
    static std::string Step(const AnySteps::Any& any) {
        auto tool = engine::MeshTool::Inst();
        // A pull needs selected parts; without them, and in two of three cases with them, a button
        // is tapped instead.
        if (any(3) == 0 && engine::Editor::Inst()->Active() && !tool->Parts().IsEmpty()) {
            tool->Begin();
            // The last part is 0.1 to 0.5 and never 0, so a pull always moves something and makes
            // a step.
            tool->Move(Vector3{float(any(5)), float(any(5)), float(1 + any(5))} * 0.1f);
            tool->End();
            return "pull";
        }
        std::vector<Ref<Node>> all;
        auto panels = Node::FindInWorld("RTCEditor/UI/Panels");
        for (const auto& button : panels->GetAllBelow<engine::Button>())
            all.push_back(&button->ThisNode());
        for (const auto& toggle : panels->GetAllBelow<engine::Toggle>())
            all.push_back(&toggle->ThisNode());
        // HeadViewTool holds Undo and Redo, which the test taps itself. What can't be reached
        // would make a step that does nothing.
        std::erase_if(all, [](const auto& node) {
            return Touch::PathOf(*node).contains("HeadViewTool") || !Touch::CanReach(node);
        });
        const auto& node = all[std::size_t(any(int(all.size())))];
        // Taken before the tap, which may remove the button from the panel.
        const std::string name = Touch::PathOf(*node);
        (void)Touch::Tap(node);
        Run(0.8); // colours that follow each other sooner are one step
        return name.substr(name.find_last_of('/') + 1);
    }
};

TEST_F(AnyBuildingTest, EachStepCanBeTakenBackAndIsSaved) {
    // Makes a function for a button. The button is looked up at each call, since OpenAnew puts a
    // new one in its place.
    auto tap = [](const char* button) {
        return [=] {
            ASSERT_TRUE(Touch::Tap(
                Node::FindInWorld(std::string("RTCEditor/UI/Panels/HeadViewTool/") + button)));
            Run(0.2);
        };
    };
    AnySteps({.now = &Now,
              .step = &Step,
              .undo = tap("Undo"),
              .redo = tap("Redo"),
              .openAnew = &OpenAnew})
        .Take(60);
}
