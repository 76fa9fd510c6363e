// The avatar editor, after any steps.
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterView.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Renderer.h"
#include "engine/web/WebRequest.h"
#include "tests/AnySteps.h"
#include "tests/avatar/OnStage.h"
#include "ui/mvc/EnumUIController.h"

using engine::Touch;

// Sends AnySteps wandering through the avatar editor, with the functions it needs for that. Step
// changes the look, Look only turns pages, and SaveAndOpenAnew stores the look and comes back to
// it. Now writes down the saved record and what stands on the stage as lines of text, so that two
// moments can be compared. Taps and drags end in Settle, because a state that is read while
// clothes are still on their way would soon be out of date. The controllers have to be registered
// before Open sends its message.
class AnyLooksTest : public OnStage {
protected:
    AnyLooksTest() {
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::HomeController, "HomeController");
        controllers->RegistAndInit(EnumUIController::UICharacterController,
                                   "UICharacterController");
        Open();
    }
    void Open() {
        SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, false);
        Await([] { return Manager().testPlayer && Node::FindInWorld("OldElementList"); });
        Settle();
    }
    // Downloads may be over while the avatar is still being dressed, so both are waited for. The
    // time after that is for what shows only some frames later.
    void Settle() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !Manager().IsDressing(); });
        Run(0.3);
    }

    // What is saved of it, and what one sees.
    static AnySteps::State Now() {
        AnySteps::State all;
        const auto& role = *Manager().testPlayer;
        const Json saved = engine::ToJson(CustomManager::ToSave(*role.bodyData));
        // A list gives one line for each item, so two garments become two lines that both begin
        // with the field's name, and their order in the list doesn't count.
        for (auto [field, value] : saved.Members())
            if (value.IsArray())
                for (const Json& part : value.Items())
                    all.insert(Format("{0} {1}", field, part.Write()));
            else
                all.insert(Format("{0} {1}", field, value.Write()));
        for (const auto& renderer : role.ThisNode().GetAllBelow<engine::Renderer>()) {
            std::string text = renderer->ThisNode().Name();
            if (text == "contact shadow") // follows the feet
                continue;
            for (const auto& material : renderer->Materials())
                text += " " + material->GetColour("_BaseColor").ToHex();
            all.insert(text);
        }
        // A std::function, because the lambda calls itself by name for the children. Sizes are
        // told in rounded hundredths and only where they differ from 1: a scale of (1.05, 1, 1)
        // gives "105 100 100", one of (1.004, 1, 1) gives nothing.
        std::function<void(const Node&)> tellSizes = [&](const Node& node) {
            const Vector3 size = node.LocalScale() * 100;
            if (Vector3::Distance(size, Vector3::One * 100) > 0.5f)
                all.insert(Format("{0} {1} {2} {3}", node.Name(), std::lround(size.x),
                                  std::lround(size.y), std::lround(size.z)));
            for (const Node* child : node.Children())
                tellSizes(*child);
        };
        tellSizes(role.ThisNode());
        return all;
    }

    // Chooses among what a finger could reach now. Null if the list is missing or nothing in it
    // can be reached, which Tap accepts.
    template <class T>
    static Ref<Node> OneOf(const char* list, const AnySteps::Any& any) {
        std::vector<Ref<Node>> all;
        if (auto there = Node::FindInWorld(list))
            for (const auto& one : there->GetAllBelow<T>())
                if (Touch::CanReach(&one->ThisNode()))
                    all.push_back(&one->ThisNode());
        return all.empty() ? nullptr : all[std::size_t(any(int(all.size())))];
    }
    // A missing node or a failed tap is no error: that step then changes nothing.
    void Tap(const Ref<Node>& node) {
        if (node)
            (void)Touch::Tap(node);
        Settle();
    }
    std::string Look(const AnySteps::Any& any) {
        switch (any(4)) {
        case 0:
            // Of the first three: the others take a whole character off.
            if (auto pages = Node::FindInWorld("TopFunctionListContent"))
                Tap(&pages->GetAllBelow<engine::Toggle>()[std::size_t(any(3))]->ThisNode());
            return "page";
        case 1: Tap(Node::FindInWorld("zidingyiToggle")); return "shapes";
        case 2: Tap(Node::FindInWorld("zidingyiBack")); return "back";
        default: Tap(OneOf<engine::Toggle>("ElementTypeList", any)); return "kind";
        }
    }
    std::string Step(const AnySteps::Any& any) {
        // Sliders come first: as long as one can be reached, each step is a slide, by -200 to 199.
        if (auto slider = OneOf<engine::Slider>("ZidingyiList", any)) {
            (void)Touch::Drag(slider->FindDeep("Knob"), Vector2{float(any(400) - 200), 0});
            Settle();
            return "slide";
        }
        // Three times out of four a piece is chosen, otherwise the hair gets a colour.
        if (any(4) > 0) {
            Tap(OneOf<engine::Toggle>("OldElementList", any));
            return "choose";
        }
        // Opens the hair, so that the colour panel belongs to something that can be dyed.
        UICharacterController::GetInstance()->mView->ShowKind(ECharacterTopFuntionType::Face,
                                                              VantaClient::ECustomStyple::NieLian,
                                                              int(VantaClient::FaceType::Hair));
        Settle();
        if (any(2)) {
            Tap(OneOf<engine::Toggle>("ColorPanel", any));
            return "dye";
        }
        Tap(Node::FindInWorld("customColorBtn"));
        Tap(OneOf<engine::Toggle>("TiaoSeBan", any));
        // Giving up a mixed colour is tried as often as keeping it.
        Tap(Node::FindInWorld(any(2) ? "confirmBtn" : "cancelBtn"));
        return "mix a colour";
    }
    void SaveAndOpenAnew() {
        auto editor = UICharacterController::GetInstance();
        for (const auto& [id, piece] : VantaClient::ElementModule::Instance()->ClothDic)
            piece->haved = 1; // owned, so that saving asks nothing
        Tap(Node::FindInWorld("saveBtn"));
        // Saving has ended once no change is left. Leaving earlier would leave with the change
        // unsaved.
        Await([=] { return !editor->haveChange; });
        editor->Leave({});
        // Open is content with any list and avatar it finds, so the old page needs time to go
        // first.
        Run(0.3);
        Open();
    }
};

TEST_F(AnyLooksTest, InTheEditor) {
    // Makes a function that looks the button up when it is called, not now.
    auto tap = [this](const char* button) { return [=, this] { Tap(Node::FindInWorld(button)); }; };
    AnySteps({.now = &Now,
              .step = [this](const auto& any) { return Step(any); },
              .undo = tap("Undo"),
              .redo = tap("Redo"),
              .look = [this](const auto& any) { return Look(any); },
              .openAnew = [this] { SaveAndOpenAnew(); }})
        .Take(25);
}
