// The frame of the model builder: its scene with all panels, its modes, and the ways out.
#include "config/tables/CfgManager.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCMoveHandle.h"
#include "editor/modelbuilder/RTCTip.h"
#include "engine/draw/Camera.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/ui/UiRoots.h"
#include "util/GameTool.h"

using engine::Editor, engine::MeshMode, engine::MeshParts, engine::MeshTool, engine::Touch;

// Drives the model builder as a user would: the scene RTCEditor is loaded with its panels, touched
// by node path, and then read back through shared singletons such as Editor, MeshTool and
// RTCEditorMono. Open comes before a test touches anything, because the panels and singletons
// belong to the loaded scene. What the scene is to find, such as an element, a guide row or a
// saved setting, has to be in place before Open. Time passes only through Run, so a wait in a test
// is part of what it checks.
class ModelBuilderTest : public UiRoots {
protected:
    ModelBuilderTest() {
        engine::Window::SetSize(2400, 1080);
        AllowErrors("element/elementModel"); // there is no server
        // With this key set the guide doesn't open by itself over the panels.
        // TheGuideComesOnceByItself deletes it again to see the guide come.
        GameTool::SetInt("Carousel", 1);
    }
    // The element is handed over through a static that has to be set before the scene loads.
    // Without an argument it is emptied, so nothing from an earlier test is opened.
    void Open(const Shared<RTCElementSegment>& element = {}) {
        *RTCEditorMono::RtcElement = element;
        engine::LoadScene("RTCEditor");
        Run(0.1);
    }
    static void TapPanel(const std::string& path) { Tap("RTCEditor/UI/Panels/" + path); }
    static Ref<Node> AddCube() {
        TapPanel("modelView/Shapes/Viewport/Content/Cube");
        return Editor::Inst()->Active();
    }
    // Counts active children only, since a deleted model stays under its parent, switched off.
    static std::size_t Models() {
        return std::ranges::count_if(At("Model_Parent")->Children(), &Node::IsActive);
    }
};

TEST_F(ModelBuilderTest, EachModeBeginsWithTheFirstPartAndObjectWithTheModel) {
    Open();
    auto cube = AddCube();
    ASSERT_TRUE(cube);
    auto tool = MeshTool::Inst();
    // The edge is taken from the mesh itself, as the expected part is whatever edge the mesh lists
    // first.
    auto edge = (*RTCMobileSceneExtension::Instance)->m_currenPbMesh->Edges()[0];
    auto footer = RTCFooterToolUI::Instance->Get()->Get<engine::CanvasGroup>();
    const std::tuple<const char*, MeshMode, MeshParts> modes[] = {
        {"Points", MeshMode::Vertex, {.vertices = {0}}},
        {"Edges", MeshMode::Edge, {.edges = {edge}}},
        {"Faces", MeshMode::Face, {.faces = {0}}}};
    for (const auto& [name, mode, parts] : modes) {
        TapPanel(std::string("MeshTool/Modes/") + name);
        EXPECT_EQ(tool->Mode(), mode);
        EXPECT_EQ(tool->Parts(), parts) << name;
        // The footer gets 0.3 seconds to let touches through before it is asked.
        Run(0.3);
        EXPECT_FALSE(footer->BlocksPointers()) << name;
        TapPanel(std::string("MeshTool/Modes/") + name); // once more changes nothing
        EXPECT_EQ(tool->Parts(), parts) << name;
    }
    // Leaving the part modes has to empty the parts, make the cube active again and let the footer
    // take touches.
    TapPanel("MeshTool/Modes/Object");
    EXPECT_TRUE(tool->Parts().IsEmpty());
    EXPECT_EQ(Editor::Inst()->Active(), cube);
    EXPECT_TRUE(footer->BlocksPointers());
}

TEST_F(ModelBuilderTest, PartsAndStepsOfOtherModesStayApart) {
    Open();
    auto cube = AddCube();
    TapPanel("MeshTool/Modes/Points");
    auto tool = MeshTool::Inst();
    // Begin and End enclose the move, so that it is one step to undo, made on the first point.
    tool->Begin();
    tool->Move(Vector3::Up);
    tool->End();
    TapPanel("MeshTool/Modes/Faces");
    // The step undone was made on a point while faces are now being chosen. Undoing it must not
    // bring the point back as the chosen part.
    TapPanel("HeadViewTool/Undo");
    EXPECT_EQ(tool->Parts(), (MeshParts{.faces = {0}}));

    // Added while the mode is still Faces. Going back to Object must keep this cube and not return
    // to the one whose parts were edited before.
    auto second = AddCube();
    EXPECT_NE(second, cube);
    TapPanel("MeshTool/Modes/Object");
    EXPECT_EQ(Editor::Inst()->Active(), second);
}

TEST_F(ModelBuilderTest, NewModelsStandWhereTheyAreSeen) {
    Open();
    auto camera = Node::FindBehaviour<engine::SceneView>()->camera;
    std::vector<Vector3> places;
    for (int i = 0; i < 20; ++i) {
        // Viewport coordinates run from 0 to 1 across the view, so a place strictly between them
        // on both axes is on the screen.
        const Vector3 place = AddCube()->Position(), seen = camera->WorldToViewport(place);
        EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1) << ToText(place);
        // Compared with all the earlier places, which makes 190 pairs for 20 cubes. None may stand
        // inside another.
        for (Vector3 other : places)
            EXPECT_GT(Vector3::Distance(place, other), 0.9f) << ToText(place);
        places.push_back(place);
    }
}

// Also that of a ring, through which one sees the ground.
TEST_F(ModelBuilderTest, ACopyStandsElsewhere) {
    Open();
    // Goes through the shapes by number and relies on Torus being the last one to be tested.
    for (int kind = 0; kind <= int(engine::ShapeKind::Torus); ++kind) {
        (*IRTCStartMono::Inst)->rTCBuilderModel()->CreateShapeModel(kind);
        auto model = Editor::Inst()->Active();
        TapPanel("FooterTool/Foot/m_copyButton");
        auto copy = Editor::Inst()->Active();
        // Any visible shift will do here; a copy in exactly the same place would look as if
        // nothing had happened.
        EXPECT_GT(Vector3::Distance(copy->Position(), model->Position()), 0.01f)
            << EnumName(engine::ShapeKind(kind));
        // Both are put away, so that neither is an active model when the next kind is built.
        model->SetActive(false);
        copy->SetActive(false);
    }
}

TEST_F(ModelBuilderTest, WhatIsCollectedStaysChosenUntilJoiningEnds) {
    Open();
    const auto first = AddCube(), second = AddCube();
    auto editor = Editor::Inst();
    const std::string join = "FooterTool/Head/m_combineButton";
    // Joining begins with the second cube active, as it was added last, so it is already
    // collected.
    TapPanel(join);
    // The first tap adds the first cube. Tapping empty ground and then the second cube, which is
    // already collected, must neither clear nor shorten the selection.
    for (const auto& tapped : {first, Ref<Node>(), second}) {
        editor->Select(tapped);
        EXPECT_EQ(editor->Selected(), (std::vector{second, first}));
    }
    // Both collected models vanish in the middle of joining, so the next tap on the button ends it
    // with nothing left to join.
    for (const auto& model : {first, second})
        model->SetActive(false);
    Run(0.1);
    TapPanel(join);
    Run(0.3);
    EXPECT_FALSE(RTCFooterToolUI::Instance->Get()->Get<engine::CanvasGroup>()->BlocksPointers());
}

TEST_F(ModelBuilderTest, NothingIsLostOnTheWayOut) {
    Open();
    AddCube();
    const std::string question = "RTCEditor/UI/LeaveQuestion";
    // Two ways to say no: the button, and a touch beside the box.
    for (const char* no : {"Box/Buttons/Stay", "Behind"}) {
        TapPanel("HeadViewTool/Back");
        ASSERT_TRUE(Node::FindInWorld(question));
        if (std::string_view(no) == "Behind") {
            // A touch at a point of the screen instead of on a named node, so it lands on whatever
            // covers the panels there.
            Touch::Down({60, 500});
            Touch::Up();
            Run(0.04);
        } else {
            Tap(question + "/" + no);
        }
        EXPECT_FALSE(Node::FindInWorld(question)) << no;
        EXPECT_EQ(Models(), 1u) << no;
    }
}

TEST_F(ModelBuilderTest, ADamagedModelIsNeverOverwritten) {
    auto draft = Create<RTCElementSegment>();
    draft->element_id = "7";
    draft->is_draft = 1;
    // Starts as a packed draft does, with 31/139/, but has a word where the next number belongs.
    draft->model_prefab_json = "31/139/oops";
    Open(draft);
    // Neither the id nor the element may remain, or the next save would go out under id 7 and
    // replace the draft that couldn't be read.
    EXPECT_EQ(*RTCEditorMono::element_id, "");
    EXPECT_FALSE(*RTCEditorMono::RtcElement);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "This model can't be opened");
}

TEST_F(ModelBuilderTest, ASecondTipTakesThePlaceOfTheFirst) {
    Open();
    std::string heard;
    RTCTip::Show(1, "物体不相交", [&] { heard += "first"; });
    // The first tip is to last 1 second and is replaced halfway. At 1.3 seconds it would have been
    // over, yet nothing is heard; the second ends at 1.5, so by 1.7 its callback alone has run.
    Run(0.5);
    RTCTip::Show(1, "模型合并成功", [&] { heard += "second"; });
    Run(0.8);
    EXPECT_EQ(heard, "");
    Run(0.4);
    EXPECT_EQ(heard, "second");
}

TEST_F(ModelBuilderTest, TheStickMovesTheViewAsFarAtAnyRate) {
    Open();
    auto view = Node::FindBehaviour<engine::SceneView>();
    std::vector<float> ways;
    // Half a second is 30 frames at the first rate and 10 at the second. A step per frame that
    // ignored the frame's length would go three times as far at 60.
    for (double frame : {1 / 60.0, 1 / 20.0}) {
        const Vector3 before = view->middle;
        const Vector2 knob = engine::Canvas::ToPixel(*At("RTCEditor/UI/Panels/MoveHandle/dot"), {});
        Touch::Down(knob);
        Touch::Move(knob + Vector2{168, 0});
        Run(0.5, frame);
        Touch::Up();
        ways.push_back(Vector3::Distance(before, view->middle));
        Run(0.1);
    }
    // Makes sure that the view moved at all, since two ways of zero would pass the comparison
    // below.
    EXPECT_GT(ways[0], 0.3f);
    EXPECT_NEAR(ways[0], ways[1], ways[0] * 0.05f);
}

TEST_F(ModelBuilderTest, TheGuideComesOnceByItself) {
    GameTool::DeleteTheKey("Carousel");
    auto row = Create<CFG_Vantor_guide_scene>();
    // The second picture has no text, so the guide has to cope with a missing `str`.
    row->guide_content = R"([{"pic": "guide/a.png", "str": "a"}, {"pic": "guide/b.png"}])";
    row->guide_type = "0";
    // Put into the table before Open, because the scene looks for the guide while it starts.
    CfgManager::Instance().dic_vantor_guide_scene["RTCGuide123456"] = row;
    Open();
    const std::string guide = "RTCEditor/UI/Guide/CarouselChart";
    AllowErrors("guide/");
    ASSERT_TRUE(Node::FindInWorld(guide));
    Tap(guide + "/Box/tran_close");
    EXPECT_FALSE(Node::FindInWorld(guide));
    // The scene is loaded anew with the same settings. Having been shown once is remembered, so
    // the guide stays away until Help asks for it.
    Open();
    EXPECT_FALSE(Node::FindInWorld(guide));
    TapPanel("HeadViewTool/Help");
    EXPECT_TRUE(Node::FindInWorld(guide));
}
