// Looking at a place that is edited, what comes along when its things are moved, and what is kept while the phone sleeps.
#include "assets/cache/ResourceManager.h"
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/OperatingStepManager.h"
#include "building/ThridPlayerCameraController.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "components/framework/SceneElement.h"
#include "components/motion/OBIRopeSaveData.h"
#include "components/motion/TweenBinderSaveData.h"
#include "core/module/MoxEventType.h"
#include "editor/components/ObjAttrView.h"
#include "editor/screen/EditorScreenManager.h"
#include "editor/textures/textureitem.h"
#include "engine/controls/InputField.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Frame.h"
#include "engine/templates/Template.h"
#include "net/http/SharedCall.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/BuildingSite.h"
#include "scene/document/BuildsData.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/ElementData.h"
#include "tests/player/OwnAvatar.h"

using ObjComponentConfig::GlimraSegmentData;
using ObjComponentConfig::TweenBinderSaveData;

namespace {

// Checks what surrounds the tools of an editor: its camera, the saved paths and ropes that follow
// a thing, the panel of attributes, the surfaces to be paid for and the work kept for the next
// run. Meadow and MeadowEditor are the smallest place that a BuildingManager can run on, with a
// floor at 0 and no stored scene. Each test gets its own editor, started by Begin(), then calls it
// or sends messages through Watcher and reads the result. Tests that need a chosen thing to be
// followed call AddEventHandle before they choose it and RemoveEventHanld at the end.
class Meadow final : public Behaviour, public BuildingSite {
    DESCRIBED(Meadow)
    float CurFloorHeight() const override { return 0; }

protected:
    void Join(const Ref<BuildObject>&) override {}
};
DESCRIBE(Meadow, Behaviour)

class MeadowEditor final : public BuildingManager {
    DESCRIBED(MeadowEditor)
    Ref<Meadow> meadow = Create<Node>("meadow")->Add<Meadow>();
    Ref<BuildingSite> Site() const override { return meadow; }
    Shared<CustomScenesData> Place() const override { return {}; }
    // Answers at once that nothing was saved. Tests that need work to count as saved call
    // ClearDecorateData themselves.
    void Save(const Callback<bool>& done) override { done(false); }
    void Leave(const Callback<>& left) override { left(); }
    // The work that is to be kept when the app goes to sleep. The last test looks for this very
    // text under "scene_data" in the next editor.
    SharedCall::Form UnsavedForm() override { return {{"scene_data", "a tree"}}; }
    // Kept apart from construction because the last test starts an editor with Init() alone. The
    // camera gets its place before the view is chosen; 0 is the ordinary view, and 1 the one from
    // above.
    void Begin() {
        Init();
        InitCameraPos();
        ChangeNegative(0);
    }
};
DESCRIBE(MeadowEditor, BuildingManager)

class EditorViewsTest : public OwnAvatar {
protected:
    EditorViewsTest() { editor->Begin(); }
    static engine::Camera& Camera() { return *CameraController::GetInstance()->GetCamera(); }

    Ref<MeadowEditor> editor = Create<Node>("editor")->Add<MeadowEditor>();
};

} // namespace

TEST_F(EditorViewsTest, WhoLooksDownComesBackToTheSameSight) {
    // The camera first leaves its starting place. Otherwise a view that simply went back to the
    // start would pass as one that remembers.
    editor->thridcamera->OnPlayerMove(0, 1);
    Run(1);
    editor->thridcamera->OnPlayerMove(0, 0);
    const Node& eye = Camera().ThisNode();
    // Copies, while eye keeps referring to the living node. They are taken after the move was
    // stopped with zeros, so the camera isn't on its way any more.
    Vector3 place = eye.Position(), way = eye.Forward();
    for (double time : {0.3, 2.0}) { // also while the camera still flies
        editor->ChangeNegative(1);
        Run(time);
        EXPECT_GT(eye.Position().y, place.y + 5);
        editor->ChangeNegative(0);
        // A tenth of a second is all it gets, so the old sight has to return almost at once and
        // not by a long flight, even when the way up was broken off after 0.3 seconds.
        Run(0.1);
        EXPECT_LT((eye.Position() - place).Length(), 0.01f) << time;
        EXPECT_LT((eye.Forward() - way).Length(), 0.01f) << time;
    }
}

TEST_F(EditorViewsTest, FromAboveOneLooksAndTapsUnderTheRoof) {
    constexpr Vector2 middle{0.5f, 0.5f};
    editor->ChangeNegative(1);
    Run(2);
    // A ray starts on the near plane. From above, that plane is pushed down below 8, so neither
    // the picture nor a tap meets what lies over it. Back in the ordinary view it has to be within
    // 0.2 of the eye again.
    EXPECT_LT(Camera().ViewportToRay(middle).origin.y, 8);
    editor->ChangeNegative(0);
    const Vector3 eye = Camera().ThisNode().Position();
    EXPECT_LT((Camera().ViewportToRay(middle).origin - eye).Length(), 0.2f);
}

TEST_F(EditorViewsTest, TheCameraStaysAboveTheFloorOnWhichAThingStands) {
    // Far more dragging than is needed, so that the camera surely stands at its lowest limit and
    // no exact angle has to be known.
    for (int i = 0; i < 100; ++i)
        editor->thridcamera->OnDragView(0, 1);
    editor->thridcamera->OnThridCameraFocusOn(Create<Node>("carpet"));
    EXPECT_GT(Camera().ThisNode().Position().y, 0.2f);
    // Once more, because the camera now circles around the carpet at height 0, and the limit has
    // to hold for this new centre as well.
    for (int i = 0; i < 100; ++i)
        editor->thridcamera->OnDragView(0, 1);
    Run(0.1);
    EXPECT_GT(Camera().ThisNode().Position().y, 0.2f);
}

TEST_F(EditorViewsTest, AZoomEndsWithItsView) {
    Watcher::Dispatch(MessageTypes::camerascalehandle, -20.f);
    // So short a wait that the zoom can still be under way when the view changes. If it went on,
    // the field of view would drift away from the 40 that view 2 sets.
    Run(0.05);
    editor->ChangeNegative(2);
    Run(2);
    EXPECT_FLOAT_EQ(Camera().fieldOfView, 40);
}

TEST_F(EditorViewsTest, AWayComesAlongWithItsThing) {
    auto lift = Create<Node>("lift");
    lift->SetPosition({1, 0, 2});
    lift->SetLocalScale({2, 2, 2});
    auto build = lift->Add<BuildObject>();
    auto up = Create<GlimraSegmentData>(); // without what it is as seen from the lift
    up->Position = {1, 3, 2};
    up->Scale = {2, 4, 2};
    auto saved = Create<TweenBinderSaveData>();
    saved->tweenSets.push_back(up);
    lift->Add<SceneElement>()->ComDataTotal.push_back(saved);

    EditorScreenManager::AddEventHandle();
    // The listeners take a Ref<HGObject>, hence the conversion. They have to be added before this
    // message, or nobody hears which thing is chosen.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
    // A move is relative: the lift goes from x = 1 to 5, and the saved point makes the same 4.
    build->SetMove({4, 0, 0});
    EXPECT_LT((up->Position - Vector3(5, 3, 2)).Length(), 0.001f);
    lift->SetLocalScale({1, 1, 1});
    // The point was 3 above the lift at scale 2, which is 1.5 at scale 1. With the lift now at
    // height 1 it belongs at 1 + 1.5 = 2.5, and its own scale is halved in the same way.
    build->SetMove({0, 1, 0});
    EXPECT_LT((up->Position - Vector3(5, 2.5f, 2)).Length(), 0.001f);
    EXPECT_LT((up->Scale - Vector3(1, 2, 1)).Length(), 0.001f);
    auto panel = engine::BuildTemplate("UI/Editor/ObjAttrView")->Get<ObjAttrView>();
    panel->OnOpen(build);
    auto height = panel->ThisNode().FindDeep("posy")->Get<engine::InputField>();
    // A typed height is absolute and takes the way through the panel instead of SetMove. The lift
    // stands at 3, so the point comes to 3 + 1.5 = 4.5.
    height->SetText("3");
    height->ended("3");
    EXPECT_LT((up->Position - Vector3(5, 4.5f, 2)).Length(), 0.001f);
    EditorScreenManager::RemoveEventHanld();
}

TEST_F(EditorViewsTest, ARopeComesAlongWithWhatHangsFromIt) {
    auto swing = Create<Node>("swing");
    swing->SetPosition({1, 1, 2});
    auto build = swing->Add<BuildObject>();
    auto rope = Create<ObjComponentConfig::ObiRopeSubitemData>();
    rope->StartPoint = {1, 4, 2};
    rope->length = 3;
    auto saved = Create<ObjComponentConfig::OBIRopeSaveData>();
    saved->datas.push_back(rope);
    swing->Add<SceneElement>()->ComDataTotal.push_back(saved);

    EditorScreenManager::AddEventHandle();
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
    build->SetMove({4, 0, 0});
    EXPECT_LT((rope->StartPoint - Vector3(5, 4, 2)).Length(), 0.001f);
    swing->SetLocalScale({2, 2, 2});
    // A move by nothing, which is enough to bring the rope up to the new scale. It began 3 above
    // the swing, now 6, so from height 1 it starts at 7, and its length doubles from 3 to 6.
    build->SetMove({});
    EXPECT_LT((rope->StartPoint - Vector3(5, 7, 2)).Length(), 0.001f);
    EXPECT_FLOAT_EQ(rope->length, 6) << "it doesn't reach what has grown";
    // An empty reference means that nothing is chosen. Undoing the size afterwards must still
    // reach the rope.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>());
    build->Revoke(DecorateStep::StepType::sca, Vector3::One);
    EXPECT_FLOAT_EQ(rope->length, 3) << "undone while nothing is chosen";
    EditorScreenManager::RemoveEventHanld();
}

TEST_F(EditorViewsTest, WhatIsTypedStaysWhenASurfaceComesMeanwhile) {
    auto build = Create<Node>("sofa")->Add<BuildObject>();
    auto panel =
        engine::BuildTemplate("UI/Editor/ObjAttrView", At("UGUI/UGUIRoot"))->Get<ObjAttrView>();
    panel->OnOpen(build);
    Run(0.1);
    auto height = panel->ThisNode().FindDeep("posy")->Get<engine::InputField>();
    height->Activate();
    // Text stands in the field, but the typing hasn't ended, so the sofa is still at its old
    // height.
    height->SetText("3");
    // This message makes the panel show the sofa's values afresh. Were the active field filled
    // too, the 3 would be lost, and Deactivate would hand over the old height.
    Watcher::Dispatch(MoxEventType::RefreshOperatingStep);
    height->Deactivate();
    EXPECT_EQ(build->ThisNode().Position().y, 3);
}

TEST_F(EditorViewsTest, AThingIsCalledAsInTheCatalogueUntilSomebodyNamesIt) {
    auto build = Create<Node>("sofa_pink")->Add<BuildObject>();
    build->mbuildata = Create<ItemData>();
    build->mbuildata->elementData = Create<ElementData>();
    build->mbuildata->elementData->element_name = "Pink sofa";
    // Two names are at work: element_name comes from the catalogue, and this record holds what a
    // person typed. The panel shows the second if there is one and else the first.
    auto saved = build->mbuildata->elementbuilddata = Create<BuildsData>();
    auto panel = engine::BuildTemplate("UI/Editor/ObjAttrView")->Get<ObjAttrView>();
    auto name = panel->ThisNode().FindDeep("nameinput")->Get<engine::InputField>();
    panel->OnOpen(build);
    EXPECT_EQ(name->Text(), "Pink sofa");
    // If this were stored, the catalogue's name would turn into the sofa's own without anybody
    // having chosen it.
    name->ended("Pink sofa"); // the field ends, but nothing was typed
    EXPECT_EQ(std::string(saved->name), "");
    name->SetText("Bench");
    name->ended("Bench");
    panel->OnOpen(build);
    EXPECT_EQ(name->Text(), "Bench");
    EXPECT_EQ(std::string(saved->name), "Bench");
}

TEST_F(EditorViewsTest, EachThingHasItsOwnColourInThePalette) {
    auto sofa = Create<Node>("sofa")->Add<BuildObject>();
    auto chair = Create<Node>("chair")->Add<BuildObject>();
    auto panel = engine::BuildTemplate("UI/Editor/ObjAttrView")->Get<ObjAttrView>();
    auto picker = panel->ThisNode().GetBelow<MoxColorPick>(engine::Inactive::Include);
    // What the palette shows before a thing is opened, and so what a thing without a colour has to
    // bring back.
    const Colour first = picker->Picked(), red(1, 0, 0);
    panel->OnOpen(sofa);
    // Called by hand in place of a finger on the palette. The colour has to be kept for the sofa,
    // since the chair is opened next and must not inherit it.
    picker->changed(red);
    EXPECT_EQ(picker->Picked().ToHex(), red.ToHex());
    panel->OnOpen(chair);
    EXPECT_EQ(picker->Picked().ToHex(), first.ToHex()) << "it has none yet";
    panel->OnOpen(sofa);
    EXPECT_EQ(picker->Picked().ToHex(), red.ToHex());
}

// People pay for what they chose and kept when it is saved.
TEST_F(EditorViewsTest, ASurfaceHasItsPriceAsLongAsItIsThere) {
    ResourceManager::GetInstance()->AddMaterial("oak", Create<engine::Material>("surface"));
    auto sofa = Create<Node>("sofa")->Add<BuildObject>();
    sofa->ThisNode().Add<engine::MeshRenderer>()->SetMaterials(
        {Create<engine::Material>("surface")});
    auto oak = Create<texturedata>();
    oak->mapping_url = "oak";
    oak->mapping_id = "7";
    auto cell = engine::BuildTemplate("UI/Editor/TextureItem")->Get<textureitem>();
    // 0 is the sofa's first and only part, for which the renderer above was given one material.
    cell->SetData(sofa, 0, oak);
    cell->ClickItem();
    EXPECT_EQ(editor->getusematerials(), "7");
    // With the surface undone its id has to leave the list as well, or it would be paid for
    // without being there.
    OperatingStepManager::Revoke();
    EXPECT_EQ(editor->getusematerials(), "");
}

// Phones end apps that sleep.
TEST_F(EditorViewsTest, WhatWasntSavedIsThereTheNextTime) {
    // Tells the editor whether there is unsaved work, then sends the app to sleep and wakes it.
    // Whatever is kept has to be written during the pause, as nothing else here asks for it.
    auto sleeps = [&](bool hasChanged) {
        editor->buildmanager->openeditor = hasChanged;
        engine::TellPause(true);
        engine::TellPause(false);
    };
    auto left = [&] { // what a run has left that was ended
        // The old editor goes at once, before the next is made, so the text can only come from
        // what was stored outside it. The member is replaced too, and later calls of sleeps()
        // speak to the new editor.
        DestroyNow(&editor->ThisNode());
        editor = Create<Node>("editor")->Add<MeadowEditor>();
        editor->Init();
        return editor->unsaved.Last()["scene_data"].AsText();
    };
    sleeps(false);
    EXPECT_EQ(left(), "");
    sleeps(true);
    EXPECT_EQ(left(), "a tree");
    // Sleeping without changes must not wipe out what an earlier run left behind.
    sleeps(false);
    EXPECT_EQ(left(), "a tree") << "nobody has answered yet";
    editor->ClearDecorateData(); // newer work is saved, which the older would undo
    EXPECT_EQ(left(), "");
}
