// The tools over a chosen thing, as fingers use them.
#include "assets/cache/ResourceManager.h"
#include "building/BuildObject.h"
#include "building/BuildObjectType.h"
#include "building/OperatingStepManager.h"
#include "core/module/MoxEventType.h"
#include "editor/bars/DecorateFloorSwitch.h"
#include "editor/page/SceneDecorateView.h"
#include "editor/textures/componentitem.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "player/HeldCamera.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/document/ElementData.h"
#include "tests/TemplateText.h"
#include "tests/draw/Shapes.h"
#include "tests/player/OwnAvatar.h"

using engine::Camera, engine::Touch;

namespace {

// Puts simulated fingers on the tools of a decorating view and checks what becomes of the sofa
// they are opened for. The constructor fixes the camera, makes the sofa, builds the tools from a
// template and chooses the sofa, so a test begins with the bar for moving open. Tests find a tool
// by its path, touch it at its pixel, let some time run and then read the sofa or the tool again.
// Edits are also noted as steps in OperatingStepManager, which is static and so lies outside the
// fixture.
class EditToolsTest : public OwnAvatar {
protected:
    EditToolsTest() {
        // Tests give finger ways in pixels, such as {180, -90}, and compare distances in pixels,
        // so the window has to have one known size.
        engine::Window::SetSize(2400, 1080);
        held.Hold();
        auto& camera = Camera::Main()->ThisNode();
        // Without a parent the camera's place is a place in the world, and nothing that carried it
        // can shift the sofa on the screen during a test.
        camera.SetParent({});
        camera.SetPosition({0, 4, -6});
        camera.LookAt({0, 0.5f, 0});
        sofa = Thing();
        tools = BuildText("{use: Editor/Tools, SceneDecorateView: }", At("UGUI/UGUIRoot"));
        view = tools->Get<SceneDecorateView>();
        view->ShowForm();
        view->OnRayClickDownBuild(sofa);
        // The tools take their places beside the sofa as frames run. A test that read a handle's
        // pixel before that would touch the wrong spot.
        Run(0.1);
    }
    static Ref<BuildObject> Thing() {
        auto node = Create<Node>("sofa");
        // One material makes one part. The surface tests count on it: one saved name, and
        // "Material 1" as the title.
        node->Add<engine::MeshRenderer>()->SetMaterials({Create<engine::Material>("surface")});
        auto data = Create<ItemData>();
        data->elementData = Create<ElementData>();
        data->elementData->element_id = "sofa";
        data->elementData->model_mesh = "3*2";
        auto build = BuildObjectType::CheckObjType(node, data, true);
        build->Init(data);
        node->SetPosition({1, 0, 0}); // beside the avatar
        return build;
    }
    // Where the sofa's model stands in window pixels, the same unit that Middle() and Touch use,
    // so all three can be subtracted from each other.
    Vector2 Seen() const { return Vector2(Camera::Main()->WorldToScreen(sofa->modelpos())); }
    static Vector2 Middle(const Ref<Node>& node) { return engine::Canvas::ToPixel(*node, {}); }
    // Presses a tool, waits and lets go. The pixel is looked up once, before the press, so the
    // finger rests where the tool was even if the tool slides away meanwhile. The short run at the
    // end lets the release take effect before anything is read.
    void Hold(std::string_view part, double seconds) {
        Touch::Down(Middle(tools->Find(part)));
        Run(seconds);
        Touch::Up();
        Run(0.04);
    }

    HeldCamera held;
    Ref<BuildObject> sofa;
    Ref<Node> tools;
    Ref<SceneDecorateView> view;
};

} // namespace

TEST_F(EditToolsTest, AHandleStaysUnderTheFinger) {
    // The first handle is dragged across the screen and the second straight up, which is the case
    // that the test on way.x below picks out.
    struct {
        const char* handle;
        Vector2 way;
    } cases[] = {{"Room/baritemprfab/point", {180, -90}},
                 {"Room/baritemprfab/buildheightbar/Height/heightpoint", {0, 140}}};
    for (const auto& [name, way] : cases) {
        auto handle = tools->Find(name);
        Vector2 from = Middle(handle), seen = Seen();
        Vector3 place = sofa->modelpos();
        Touch::Down(from);
        // Each part is measured from the start and not from the last stop: for {180, -90} the
        // finger stands at (36, -18), (108, -54) and (180, -90) from where it went down. A small
        // lag would add up and show.
        for (float part : {0.2f, 0.6f, 1.f}) {
            Touch::Move(from + way * part);
            Touch::Down({20, 20}, 2); // another thumb changes nothing
            Run(0.02);
            // What is left of the movement once the finger's own way is taken off. If the sofa has
            // gone exactly as far as the finger, this is zero; the limits below are one pixel for
            // the sofa and two for the handle.
            Vector2 off = Seen() - seen - way * part,
                    handleOff = Middle(handle) - from - way * part;
            if (way.x == 0) // what rises leans outwards on the screen
                off.x = handleOff.x = 0;
            EXPECT_LT(off.Length(), 1) << name;
            EXPECT_LT(handleOff.Length(), 2) << name;
            Touch::Up(2);
        }
        Touch::Up();
        // Three moves with one press must make a single step. One Revoke therefore has to bring
        // the sofa all the way back and leave nothing more to undo.
        OperatingStepManager::Revoke();
        Run(0.02);
        EXPECT_LT((sofa->modelpos() - place).Length(), 0.001f) << "one step: " << name;
        EXPECT_FALSE(OperatingStepManager::CanRevoke());
    }
}

TEST_F(EditToolsTest, ATapOnAToolBringsItsBar) {
    // Joins the names of the open bars without a gap. Equality with one name thus also proves that
    // the other two bars are closed, and an empty text means that none is open.
    auto showing = [this] {
        std::string names;
        for (const char* bar :
             {"Room/baritemprfab", "Room/barrotitemprfab", "Room/barscaleitemprfab"})
            if (tools->Find(bar)->IsActive())
                names += bar;
        return names;
    };
    EXPECT_EQ(showing(), "Room/baritemprfab");
    Tap(tools->Find("barswitch/Turn"));
    EXPECT_EQ(showing(), "Room/barrotitemprfab");
    // From 0 one step of 45 degrees backwards reads as 315. Half a second of holding must not add
    // a second step.
    Hold("Room/barrotitemprfab/Axes/y", 0.5);
    EXPECT_NEAR(sofa->ThisNode().Angles().y, 315, 0.01f) << "an eighth, however long";
    // This switches the same button from steps to steady turning: 0.9 seconds give about 90
    // degrees, from 315 to 225. The tolerance of 4 degrees leaves room for the length of a frame.
    // The whole hold is one step again, so Revoke returns to 315.
    Tap(tools->Find("Room/barrotitemprfab/Axes/tilepan"));
    Hold("Room/barrotitemprfab/Axes/y", 0.9);
    EXPECT_NEAR(sofa->ThisNode().Angles().y, 315 - 90, 4);
    OperatingStepManager::Revoke();
    EXPECT_NEAR(sofa->ThisNode().Angles().y, 315, 0.01f);
    Tap(tools->Find("barswitch/Size"));
    // The scale starts at 1, and a second of holding brings it near 2.7.
    Hold("Room/barscaleitemprfab/Sizes/up", 1);
    EXPECT_NEAR(sofa->ThisNode().LocalScale().x, 2.7f, 0.1f);
    Tap(tools->Find("barswitch/Size"));
    EXPECT_EQ(showing(), "") << "the same tool again";
    // Choosing the sofa again opens the bar for moving, whichever tool was used or closed last.
    view->OnRayClickDownBuild(sofa);
    EXPECT_EQ(showing(), "Room/baritemprfab");
}

TEST_F(EditToolsTest, AButtonWaitsForTheNextTap) {
    sofa->Get<engine::MeshRenderer>()->SetMesh(Square());
    // Four times as wide as high, the sofa reaches elsewhere on the screen after each turn or
    // change of size. A button that followed its edge at once would slip from under the finger.
    sofa->ThisNode().SetLocalScale({4, 1, 1});
    for (auto [tool, name] : {std::pair{"barswitch/Turn", "Room/barrotitemprfab/Axes/y"},
                              {"barswitch/Size", "Room/barscaleitemprfab/Sizes/up"}}) {
        Tap(tools->Find(tool));
        Run(0.1);
        auto button = tools->Find(name);
        const Vector2 place = Middle(button);
        // Three quick uses in a row, each compared with the place before the first, so that small
        // shifts can't hide by adding up.
        for (int taps = 1; taps <= 3; ++taps) {
            Hold(name, 0.2);
            EXPECT_LT((Middle(button) - place).Length(), 1) << name << taps;
        }
        Node& camera = Camera::Main()->ThisNode();
        // Only the thing's own change is waited out. When the camera steps back by 2, the sofa's
        // picture moves on the screen and the button has to go with it.
        camera.SetPosition(camera.Position() - camera.Forward() * 2);
        Run(0.04);
        EXPECT_GT((Middle(button) - place).Length(), 9) << "it stays with the thing";

        Hold(name, 0.2);
        const Vector2 waits = Middle(button);
        // Going to another tool and back gives up the place that was kept, and the button is set
        // anew by the sofa's present shape. The way leads over Move because a second tap on the
        // same tool would just close its bar.
        Tap(tools->Find("barswitch/Move"));
        Tap(tools->Find(tool));
        Run(0.1);
        EXPECT_GT((Middle(button) - waits).Length(), 1) << "it comes where the thing ends now";
    }
}

TEST_F(EditToolsTest, RisesUpToTheCeilingAndSinksToTheFloor) {
    auto floor = Create<Node>("floor")->Add<engine::BoxCollider>(); // thin, as in homes
    floor->SetSize({4, 0.1f, 4});
    // The box is 0.1 high and its middle lies at -0.05, so its upper face is at 0, where the sofa
    // has to come to rest at the end.
    floor->ThisNode().SetPosition({1, -0.05f, 0});
    auto ceiling = Create<Node>("ceiling")->Add<engine::BoxCollider>();
    ceiling->SetSize({4, 1, 4});
    float top = sofa->GetCenterBound().high.y;
    // The box is 1 high, so its underside is at top + 1.5 - 0.5 = top + 1. That leaves the sofa
    // exactly 1 to rise.
    ceiling->ThisNode().SetPosition({1, top + 1.5f, 0});
    ceiling->SetTrigger(true);
    Hold("Room/baritemprfab/buildheightbar/Height/up", 1);
    EXPECT_NEAR(sofa->modelpos().y, 0.5f, 0.03f) << "through what isn't solid";
    ceiling->SetTrigger(false);
    // A second raised it by 0.5, so three more would bring it to 2. The solid ceiling has to stop
    // it at 1.
    Hold("Room/baritemprfab/buildheightbar/Height/up", 3);
    EXPECT_NEAR(sofa->GetCenterBound().high.y, top + 1, 0.03f);
    // At the same pace three seconds would take it from 1 down to -0.5, so the floor is what ends
    // this way.
    Hold("Room/baritemprfab/buildheightbar/Height/down", 3);
    EXPECT_NEAR(sofa->modelpos().y, 0, 0.03f);
}

TEST_F(EditToolsTest, ASurfaceIsSavedWhileTheGridShows) {
    // The material is stored under the name that the record gives as its mapping_url, which is how
    // the two are matched.
    ResourceManager::GetInstance()->AddMaterial("oak", Create<engine::Material>("surface"));
    auto oak = Create<texturedata>();
    oak->mapping_url = "oak";
    sofa->GetEditor();
    Watcher::Dispatch(MoxEventType::ApplyBuildTextureBar, sofa, 0, oak);
    EXPECT_EQ(sofa->materialdata(), "oak") << "one name for its one part";
    // With -1 in place of a part's number the same record puts nothing on: it takes the surface
    // away, and the saved text is empty again.
    Watcher::Dispatch(MoxEventType::ApplyBuildTextureBar, sofa, -1, oak);
    EXPECT_EQ(sofa->materialdata(), "");
}

TEST_F(EditToolsTest, WhatIsRemovedInADragWasMovedBefore) {
    bool wasMoved = false;
    // Asked at the very moment of the removal, since only then does it show whether the drag was
    // already noted as a step. If deleted is never called, the flag stays false and the test fails
    // too.
    view->deleted.Add([&] { wasMoved = OperatingStepManager::CanRevoke(); });
    Vector2 from = Middle(tools->Find("Room/baritemprfab/point"));
    Touch::Down(from);
    Touch::Move(from + Vector2(100, 0));
    // The second finger taps Remove while the first is still down on the handle.
    Touch::Down(Middle(tools->Find("barswitch/Remove")), 2);
    Touch::Up(2);
    Touch::Up();
    EXPECT_TRUE(wasMoved);
}

// Both ways of changing tools in the middle of a drag.
TEST_F(EditToolsTest, AnotherThumbEndsADrag) {
    for (bool closes : {false, true}) {
        // The round before may have left another bar open, and the handle to be dragged belongs to
        // the bar for moving.
        view->OnRayClickDownBuild(sofa);
        Run(0.04);
        Vector2 from = Middle(tools->Find("Room/baritemprfab/point"));
        Touch::Down(from);
        Touch::Move(from + Vector2(100, 0));
        if (closes) {
            view->CloseForm();
        } else {
            Touch::Down(Middle(tools->Find("barswitch/Turn")), 2);
            Touch::Up(2);
            EXPECT_TRUE(tools->Find("Room/barrotitemprfab")->IsActive());
        }
        // Taken after the interruption: the first finger is still down and goes on by another 100
        // pixels, but the sofa must no longer follow.
        Vector3 place = sofa->modelpos();
        Touch::Move(from + Vector2(200, 0));
        Touch::Up();
        EXPECT_EQ(sofa->modelpos(), place);
        EXPECT_TRUE(OperatingStepManager::CanRevoke()) << closes;
        // Otherwise the step of the first round would still be there and satisfy CanRevoke in the
        // second, even if closing had lost the drag.
        OperatingStepManager::ClearSteps();
        view->ShowForm();
    }
}

// Wherever a thing stands, it shows between its tools, and none of them lies below the tools at the bottom.
TEST_F(EditToolsTest, ToolsMakeRoomForTheThing) {
    // Gives a part's rectangle in the space of the tools' root. The parts have different parents,
    // so their own coordinates couldn't be compared.
    auto area = [this](std::string_view part) {
        return tools->Find(part)->Rectangle().AreaIn(*tools);
    };
    // In the middle, far to the left and right, close before the camera, and high up: the places
    // where the tools are most likely to run into an edge or each other.
    for (Vector3 place : {Vector3(0, 0, 0), {-3, 0, 2}, {3, 0, 2}, {0.5f, 0, -4}, {0, 3, 0}}) {
        sofa->ThisNode().SetPosition(place);
        Run(0.04);
        Vector2 seen = engine::Canvas::ToLocal(*tools, Seen());
        for (const char* part : {"point", "buildheightbar/Ways", "buildheightbar/Height"}) {
            auto tool = area(std::string("Room/baritemprfab/") + part);
            EXPECT_FALSE(tool.Contains(seen)) << part << place.x;
            EXPECT_FALSE(tool.Overlaps(area("barswitch"))) << part << place.x;
            // Only the middle has to lie inside, so a tool may reach over the edge by less than
            // half.
            EXPECT_TRUE(tools->Rectangle().Area().Contains(tool.Centre())) << part << place.x;
        }
    }
    // The camera stands at z = -6 and looks towards larger z. A point behind it still has a
    // projection, and a handle placed there could be touched although its sofa isn't in sight.
    sofa->ThisNode().SetPosition({0, 0, -20}); // behind the camera
    Run(0.04);
    EXPECT_FALSE(Touch::CanReach(tools->Find("Room/baritemprfab/point")));
}

TEST_F(EditToolsTest, SurfacesOpenForOneThingAfterAnother) {
    AllowErrors("resolve host"); // there is no server
    for (int time = 0; time < 2; ++time) {
        view->OnClickTextureItem(sofa);
        Run(0.04);
        // Opening again must not add to the tabs of the last time; if those stayed, the second
        // round would count three.
        auto tabs = tools->FindDeep("componentrect")->GetAllBelow<componentitem>(Inactive::Include);
        EXPECT_EQ(tabs.size(), 2u) << "its own and the one that they are copied from";
    }
}

TEST_F(EditToolsTest, ASizeThatNobodySeesIsNotTaken) {
    view->ShowAttributes();
    auto width = tools->FindDeep("scalex")->Get<engine::InputField>();
    // The cases follow each other on one sofa. The 2 expected after "0", "-3" and "" is the size
    // that the first case left, and "0.5" shows that small sizes are still taken.
    for (auto [typed, size] :
         {std::pair("2", 2.f), {"0", 2.f}, {"-3", 2.f}, {"", 2.f}, {"0.5", 0.5f}}) {
        width->SetText(typed);
        width->ended(typed);
        EXPECT_EQ(sofa->ThisNode().LocalScale().x, size) << typed;
        // The field must show the real size too: after "-3" it reads 2 again.
        EXPECT_EQ(width->Text(), ToText(size)) << typed;
    }
}

TEST_F(EditToolsTest, APartsSurfacesOpenAgain) {
    AllowErrors("resolve host");
    view->ShowAttributes();
    auto parts = tools->FindDeep("Parts"), surfaces = tools->FindDeep("mtextureview");
    for (int time = 0; time < 2; ++time) {
        auto part = parts->Find("mitem(Clone)")->Get<engine::Toggle>();
        // Turned over rather than set to on, since either state may be left from the round before
        // and a tap has to open the surfaces from both.
        part->SetOn(!part->IsOn()); // as a tap does
        EXPECT_TRUE(surfaces->IsActive()) << time;
        EXPECT_EQ(surfaces->Find("Top/Title")->Get<engine::Label>()->Text(), "Material 1");
        surfaces->Find("Top/Close")->Get<engine::Button>()->Click();
        Run(0.1);
        EXPECT_FALSE(surfaces->IsActive());
    }
}

TEST_F(EditToolsTest, TheArrowLeadsToTheThirdFloor) {
    auto floors =
        engine::BuildTemplate("Editor/Floors", At("UGUI/UGUIRoot"))->Get<DecorateFloorSwitch>();
    int chosen = 1;
    floors->changeflooraction.Add([&](int floor) { chosen = floor; });
    floors->SetFloorCount(3);
    for (const char* tapped : {"rightbtn", "rightswitchbtn"}) {
        Run(0.4); // a second quick tap would be for the arrow, which is gone
        // Tap tells whether it reached the button. If it didn't, the floor below would say
        // nothing, so the test ends here.
        ASSERT_TRUE(Touch::Tap(floors->ThisNode().Find(tapped)));
    }
    EXPECT_EQ(chosen, 3);
}
