// What a placed thing can do, as its builder sets it.
#include "building/HGObject.h"
#include "components/framework/SceneElement.h"
#include "components/lighting/UniversityModelData.h"
#include "components/motion/SpringComponent.h"
#include "components/music/MusicBinderComponent.h"
#include "editor/components/DECAddComponentView.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/FlodUiBase.h"
#include "editor/components/OperationHandleUI.h"
#include "editor/components/RTCGizmoController.h"
#include "editor/screen/EditorScreenManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "player/HeldCamera.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

#include <algorithm>

using namespace ObjComponentConfig;
using engine::Touch;

namespace {

// Opens the component editor on a sofa with three saved components, one of a kind from no known
// version. Tests then act through the panels and look at the records in ComDataTotal or at what
// GetSaveComponent would write.
class ComponentEditorTest : public OwnAvatar {
protected:
    ComponentEditorTest() {
        // The handle test works in pixels, so the window has a fixed size.
        engine::Window::SetSize(2400, 1080);
        held.Hold();
        auto node = Create<Node>("sofa");
        auto build = node->Add<HGObject>();
        thing = node->Add<SceneElement>();
        auto saved = Create<BuildsData>();
        // Spring is saved first, but the tests find music at index 0 and spring at 1, because
        // priorityLoad 1 brings music forward.
        saved->objcomponents = {
            R"({"componentkey": "SpringComponent", "isInstance": true, "springpower": "3"})",
            R"({"componentkey": "MusicBinderSave", "priorityLoad": 1, "volume": 0.25})",
            R"({"componentkey": "FromTomorrow"})"};
        thing->SetInfo(saved, Create<ElementData>(), true, false);
        *EditorScreenManager::currentHGObject = build;
        constexpr auto id = EnumUIController::DECAddComponentController;
        // The controller has to be there before the message, or nobody would open the view.
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        SendMessage(GameCustomEvent::DECAddComponentViewOpen);
        Run(0.1);
    }
    static DecComponentTotal& Hub() { return *DecComponentTotal::Instance(); }
    static Node& Panel(const char* name) { return *Hub().ThisNode().FindDeep(name); }
    // Lists the componentkey of each saved text in saving order, so comparing two lists shows a
    // lost, added or moved component.
    std::vector<std::string> Kinds() const {
        std::vector<std::string> kinds;
        for (const std::string& text : thing->GetSaveComponent())
            kinds.push_back(Json::Parse(text).value()["componentkey"].AsText());
        return kinds;
    }

    HeldCamera held;
    Ref<SceneElement> thing;
};

using Names = std::vector<std::string>;

} // namespace

TEST_F(ComponentEditorTest, AResetComponentKeepsItsPlaceAndIsSaved) {
    const Names before = Kinds();
    // Looked up anew at each use, as a reset may put another record in this place.
    auto music = [this] { return thing->ComDataTotal[0].As<MusicBinderSaveData>(); };
    ASSERT_TRUE(music()) << "it is loaded before the others";
    Panel("MusicComponent").Find("Top/reset")->Get<engine::Button>()->Click();
    EXPECT_EQ(Kinds(), before);
    EXPECT_NE(music()->volume, 0.25f);
    // A reset clears the settings but must keep the loading order, or music would no longer come
    // before the others.
    EXPECT_EQ(music()->priorityLoad, 1);
}

TEST_F(ComponentEditorTest, WhatIsChangedInAGroupIsSaved) {
    auto group = Hub().content->Child(0);
    group->FindDeep("topClick")->Get<engine::Button>()->Click();
    auto spring = thing->ComDataTotal[1].As<SpringComponentData>();
    auto field = group->GetBelow<engine::InputField>();
    // A lone minus sign and an empty field come up while typing but are no numbers, so the record
    // keeps the last good text, 7.5.
    for (auto [typed, kept] : {std::pair("7.5", "7.5"), {"-", "7.5"}, {"", "7.5"}}) {
        field->SetText(typed);
        EXPECT_EQ(std::string(spring->springpower), kept) << typed;
    }
    group->GetBelow<engine::Toggle>()->SetOn(false);
    EXPECT_EQ(spring->enabled, 0);
    SendMessage(GameCustomEvent::DECAddComponentViewHide);
    // Hiding and opening again must build the list of groups afresh and not add to it.
    SendMessage(GameCustomEvent::DECAddComponentViewOpen);
    Run(0.1);
    EXPECT_EQ(Hub().content->ChildCount(), 1) << "not one more each time";
}

TEST_F(ComponentEditorTest, OnlyWhatFitsIsAdded) {
    struct {
        ComponentClass kind;
        bool fits;
    } cases[] = {
        {ComponentClass::VideoBinderSave, false}, {ComponentClass::NpcBinderSave, false},
        {ComponentClass::LightBinderSave, false}, {ComponentClass::MaterialBinderSave, false},
        {ComponentClass::MusicBinderSave, false}, // this thing has music already
        {ComponentClass::EffectBinderSave, true}};
    for (auto [kind, fits] : cases) {
        auto count = thing->ComDataTotal.size();
        Hub().AddComponent(kind, true);
        // The bool counts as 0 or 1: a kind that fits makes the list one longer, the others leave
        // it alone. The count is read in each round, so every kind is judged by itself.
        EXPECT_EQ(thing->ComDataTotal.size(), count + fits) << EnumName(kind);
    }
    // The same kind was refused above; a child named pm is what video was lacking.
    Create<Node>("pm", &thing->ThisNode());
    Hub().AddComponent(ComponentClass::VideoBinderSave, true);
    EXPECT_TRUE(List(Kinds()).Contains("VideoBinderSave"));
}

TEST_F(ComponentEditorTest, TheHandleWritesDownWhereAThingComesToStand) {
    auto& camera = engine::Camera::Main()->ThisNode();
    // Freed from its parent, the camera stays where it is put, looking at the height where the
    // mark will be.
    camera.SetParent({});
    camera.SetPosition({0, 4, -6});
    camera.LookAt({0, 0.5f, 0});
    auto mark = Create<Node>("mark", &thing->ThisNode());
    mark->SetLocalPosition({0, 0.5f, 0});
    Vector3 place, way, size;
    // These three receive what the handle writes down, so the test can compare them with the node
    // itself.
    mark->Add<UniversityModelData>()->EnterLocalEvent([&](Vector3 to) { place = to; },
                                                      [&](Vector3 to) { way = to; },
                                                      [&](Vector3 to) { size = to; });
    RTCGizmoController::GetInstance()->OnTargetObjectChanged(mark);
    Run(0.1);
    const Node& handle = Hub().operationHandleUI->ThisNode();
    auto middle = [&](const char* part) { return engine::Canvas::ToPixel(*handle.Find(part), {}); };
    // Projects the mark at the time of each call, so it follows the drag.
    auto seen = [&] { return Vector2(engine::Camera::Main()->WorldToScreen(mark->Position())); };

    const Vector2 from = middle("MoveIcon"), at = seen(), by{160, 60};
    Touch::Down(from);
    // The finger moves in three parts with time between, as a drag is followed over frames.
    for (float part : {0.3f, 0.7f, 1.f}) {
        Touch::Move(from + by * part);
        Run(0.02);
    }
    // On the screen the mark has to travel as far as the finger, 160 by 60 pixels, give or take
    // 20.
    EXPECT_LT((seen() - at - by).Length(), 20) << "it goes with the finger";
    Touch::Up();
    Run(0.1);
    EXPECT_EQ(place, mark->LocalPosition());
    // Dragging the icon moves the mark sideways only; its height stays 0.5.
    EXPECT_NEAR(place.y, 0.5f, 0.001f);

    // Held for two seconds the button adds about 1, so 0.5 becomes 1.5.
    Touch::Down(middle("Up"));
    Run(2);
    Touch::Up();
    Run(0.1);
    EXPECT_NEAR(place.y, 1.5f, 0.1f) << "half a unit a second, written down too";

    for (int i = 0; i < 8; ++i)
        Hub().operationHandleUI->AddAngle(45);
    // Eight turns of 45 make 360, and the remainder accepts that as well as 0.
    EXPECT_NEAR(std::remainder(way.y, 360.f), 0, 0.01f);
    Hub().operationHandleUI->AddScale(0.75f);
    Hub().operationHandleUI->AddScale(1.25f);
    // Scales are multiplied, not added: 1 × 0.75 × 1.25 = 0.9375.
    EXPECT_NEAR(size.x, 0.9375f, 0.001f);

    auto other = Create<Node>("other", &thing->ThisNode());
    other->Add<UniversityModelData>();
    // Asked for again, since the handle has followed the mark.
    const Vector2 start = middle("MoveIcon");
    Touch::Down(start);
    for (float part : {0.3f, 0.6f, 1.f}) {
        Touch::Move(start - by * part);
        Run(0.02);
        // Comparing floats exactly works here because both come from the same literal. One more
        // move follows the change of target.
        if (part == 0.6f) // chosen with the other thumb
            RTCGizmoController::GetInstance()->OnTargetObjectChanged(other);
    }
    Touch::Up();
    Run(0.1);
    // What the drag did up to the change is written down for the mark, and the rest of it must not
    // carry the other thing along.
    EXPECT_EQ(place, mark->LocalPosition());
    EXPECT_EQ(other->LocalPosition(), Vector3());

    DestroyNow(other); // as happens when its panel closes
    Run(0.1);
    // With its target gone the handle has to vanish by itself, without being told of a new target.
    EXPECT_EQ(handle.Get<engine::CanvasGroup>()->Alpha(), 0);
}
