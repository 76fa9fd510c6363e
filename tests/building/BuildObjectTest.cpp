// Furniture while it is edited: where it goes, what shows it, and what is written down.
#include "assets/cache/ResourceManager.h"
#include "building/BuildObjectType.h"
#include "building/EditorBuildManager.h"
#include "building/LookStep.h"
#include "components/framework/SceneElement.h"
#include "components/lighting/LightData.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Light.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/templates/Template.h"
#include "home/placed/LightObject.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/ColliderMain.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/World.h"

namespace {

// Puts furniture together from a category and a saved record, without any model files, so that
// each test can move, edit, tint or remove it and look at the result.
class BuildObjectTest : public World {
protected:
    // Makes a node with a renderer and a lamp if needed, fills in the record, lets CheckObjType
    // choose the kind of object, and then calls Init before GetModel. The saved text is JSON for
    // BuildsData; "{}" leaves its fields at their defaults. Each thing gets its own material, so a
    // tint on one can't show on another.
    static Ref<BuildObject> Thing(const char* category, const char* saved = "{}") {
        auto node = Create<Node>("thing");
        auto renderer = node->Add<engine::MeshRenderer>();
        renderer->SetMaterials({Create<engine::Material>()});
        // The string_view makes this compare the characters; two plain pointers would compare
        // addresses.
        if (category == std::string_view("81"))
            Create<Node>("lamp", node)->Add<engine::Light>();
        auto data = Create<ItemData>();
        data->elementData = Create<ElementData>();
        data->elementData->element_id = "thing";
        data->elementData->element_category = category;
        data->elementData->model_mesh = "3*2";
        data->elementbuilddata = engine::FromJson<BuildsData>(*Json::Parse(saved));
        auto build = BuildObjectType::CheckObjType(node, data, true);
        build->Init(data);
        build->GetModel();
        return build;
    }
    // Looks just at whether the collider is switched on. A trigger that people walk through would
    // count as solid, too.
    static bool IsSolid(const Ref<BuildObject>& build) {
        return build->Get<engine::BoxCollider>()->IsEnabled();
    }
};

} // namespace

TEST_F(BuildObjectTest, StandsInQuarters) {
    auto sofa = Thing("10");
    // Positions snap to steps of 0.25: 1.13 is 4.52 steps and goes to 5, which is 1.25, and -0.62
    // goes to -0.5. The height 0.2 stays as it is while 0.3 becomes 0.25. 0.125 lies exactly
    // between two steps and ends at 0.
    for (auto [from, to] : std::vector<std::pair<Vector3, Vector3>>{
             {{1.13f, 0.2f, -0.62f}, {1.25f, 0.2f, -0.5f}}, {{0, 0.3f, 0.125f}, {0, 0.25f, 0}}}) {
        sofa->ThisNode().SetPosition(from);
        sofa->SetPosAbs();
        EXPECT_EQ(sofa->modelpos(), to);
    }
    auto floor = Create<Node>("floor");
    floor->SetPosition({0, 1, 0});
    floor->Add<engine::BoxCollider>();
    // The floor's collider is centred at height 1 and reaches up to 1.5, so a sofa put down from
    // 2.5 comes to rest there.
    sofa->InitPlace({0, 2.5f, 0}, {0, 90, 0}, Vector3::One);
    EXPECT_EQ(sofa->modelpos(), Vector3(0, 1.5f, 0)) << "on what is below";
}

TEST_F(BuildObjectTest, AFigureIsFeltUpToItsHead) {
    auto figure = engine::BuildTemplate("Model/npc", {});
    figure->GetOrAdd<HGObject>()->Init({});
    Run(0.02);
    // Each ray runs level from z = -5 to z = 4, straight through the figure at the origin. Its
    // collider must therefore end somewhere between 1.5 and 1.9.
    for (auto [height, isThere] : {std::pair{0.5f, true}, {1.5f, true}, {1.9f, false}})
        EXPECT_EQ(bool(engine::Physics::CastRay({0, height, -5}, Vector3::Forward, 9)), isThere)
            << height;
}

TEST_F(BuildObjectTest, OnlyOneIsOpenForEditing) {
    auto manager = Create<Node>("manager")->Add<EditorBuildManager>();
    manager->Init();
    // The parameter's type turns a Ref<BuildObject> into the Ref<HGObject> that is dispatched.
    auto point = [](const Ref<HGObject>& at) {
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, at);
    };
    auto sofa = Thing("10"), lamp = Thing("10"), pool = Thing("33");
    EXPECT_EQ(ColliderMain::GetMGobj(sofa->Get<engine::BoxCollider>()), sofa);
    point(sofa);
    // A 3*2 thing gets one child for each cell, which makes six. While it is open for editing, its
    // collider is off.
    EXPECT_EQ(sofa->ThisNode().Find("planemesh_3,2")->ChildCount(), 6);
    EXPECT_FALSE(IsSolid(sofa));
    point(lamp);
    // The old grid is looked for after a frame has passed, not right after the click.
    Run(0.02);
    EXPECT_FALSE(sofa->ThisNode().Find("planemesh_3,2"));
    EXPECT_TRUE(IsSolid(sofa));
    point(lamp); // pointed at once more, it is let go
    EXPECT_FALSE(manager->getcurbuild());
    point(pool);
    EXPECT_FALSE(manager->getcurbuild()) << "not in a home";
    // Letting go of a thing, or pointing at one that can't be opened, leaves the editor itself on.
    EXPECT_TRUE(manager->openeditor);
}

TEST_F(BuildObjectTest, IsRedWhereSomethingStands) {
    // It lies under the sofa at x = 0, where the sofa isn't red: a floor doesn't count as
    // something in the way.
    Thing("2"); // a floor
    auto lamp = Thing("10"), sofa = Thing("10");
    lamp->ThisNode().SetPosition({3, 0, 0});
    sofa->ThisNode().SetPosition({0, 2, 0}); // held under a finger
    sofa->GetEditor();
    // The grid has to lie at the lower edge of the bounds, whatever height the thing is held at.
    float foot = sofa->GetCenterBound().low.y;
    EXPECT_FLOAT_EQ(sofa->ThisNode().Find("planemesh_3,2")->Position().y, foot);
    // The lamp is at x = 3, so the sofa is free at 0, overlaps it at 3.2 and is free again at 6.
    // The frames after each move give it time to notice.
    for (auto [at, isRed] : {std::pair(0.f, false), {3.2f, true}, {6.f, false}}) {
        sofa->ThisNode().SetPosition({at, 0, 0});
        Run(0.04);
        EXPECT_EQ(sofa->curred(), isRed) << at;
    }
    sofa->PlaceBuild();
    EXPECT_TRUE(IsSolid(sofa));
}

TEST_F(BuildObjectTest, OnlyWholeCellsLieBelowIt) {
    // The size must be exactly two whole numbers. A fraction, a third part or a missing one gives
    // no grid, which is counted as 0 here.
    for (auto [size, cells] : {std::pair("3*2", 6), {"3.5*2", 0}, {"3*2*1", 0}, {"3", 0}}) {
        auto sofa = Thing("10");
        // Changed after Init, and still in time: the size is read when the editor is opened.
        sofa->mbuildata->elementData->model_mesh = size;
        sofa->GetEditor();
        auto grid = sofa->ThisNode().Find("planemesh_3,2");
        EXPECT_EQ(grid ? grid->ChildCount() : 0, cells) << size;
        // Removed at once, so that the next round's sofa doesn't share its place with this one.
        DestroyNow(&sofa->ThisNode());
    }
}

TEST_F(BuildObjectTest, TintsComeOff) {
    auto sofa = Thing("10", R"({"maincolor": "0.5,0.5,0.5,0.2", "guid": "7"})");
    auto renderer = sofa->Get<engine::MeshRenderer>();
    auto own = renderer->GetMaterial();
    // The saved alpha of 0.2 is not taken over: the material is opaque, and the colour is written
    // back with 1 at the end.
    EXPECT_EQ(own->GetColour("_BaseColor").a, 1);
    sofa->GreenModel();
    // The tint is a different material put in place of the thing's own. Taking it off must bring
    // back the very same object, with its colour untouched.
    EXPECT_NE(renderer->GetMaterial(), own);
    sofa->ColorModel(false);
    EXPECT_EQ(renderer->GetMaterial(), own);
    auto saved = sofa->GetSaveData(false);
    EXPECT_EQ(std::string(saved->maincolor) + " " + std::string(saved->guid), "0.5,0.5,0.5,1 7");
}

TEST_F(BuildObjectTest, LooksTheSameOnceItWasSaved) {
    auto material = [](Colour colour) {
        auto made = Create<engine::Material>();
        made->SetColour("_BaseColor", colour);
        return made;
    };
    const Colour white, red{1, 0, 0}, blue{0, 0, 1}, brown{0.6f, 0.4f, 0.2f};
    // Builds a sofa with two white surfaces around a record. Any other colour on a new one can
    // thus only come from that record.
    auto make = [&](const Shared<BuildsData>& record) {
        auto node = Create<Node>("sofa");
        for (const char* surface : {"cushions", "legs"})
            Create<Node>(surface, node)
                ->Add<engine::MeshRenderer>()
                ->SetMaterials({material(white)});
        auto data = Create<ItemData>();
        data->elementData = Create<ElementData>();
        data->elementbuilddata = record;
        auto sofa = node->Add<BuildObject>();
        sofa->Init(data);
        return sofa;
    };
    // The texture data below refers to the material by this key.
    ResourceManager::GetInstance()->materialdic()["wood"] = material(brown);
    texturedata wood;
    wood.mapping_url = "wood";
    auto sofa = make(Create<BuildsData>());
    // Checks the sofa itself and a second one made from its save data, so each change is tested on
    // screen and after loading. Surface 0 is the cushions, surface 1 the legs.
    auto expect = [&](Colour cushions, Colour legs) {
        for (const auto& one : {sofa, make(sofa->GetSaveData(false))}) {
            EXPECT_EQ(one->Surfaces()[0]->GetMaterial()->GetColour("_BaseColor"), cushions);
            EXPECT_EQ(one->Surfaces()[1]->GetMaterial()->GetColour("_BaseColor"), legs);
        }
    };
    sofa->SaveMaterial(red);
    // With an index, one surface changes; without one, the colour goes on every surface and
    // replaces the wood, too.
    sofa->SaveMaterial(1, wood);
    expect(red, brown);
    sofa->SaveMaterial(blue);
    expect(blue, blue);
    sofa->TakeOffMaterials();
    expect(white, white);

    // The change is made inside the step, which is how the look before and after it can be brought
    // back.
    LookStep::Take({sofa}, [&] { sofa->SaveMaterial(1, wood); });
    // The pause keeps the wood apart from the colours that follow. Blue and red come without one
    // and merge into a single step, so three changes take two undos.
    Run(1);
    for (const Colour& tried : {blue, red}) // colours that a finger tries on the palette
        LookStep::Take({sofa}, [&] { sofa->SaveMaterial(tried); });
    expect(red, red);
    OperatingStepManager::Revoke();
    expect(white, brown);
    OperatingStepManager::Revoke();
    expect(white, white);
    EXPECT_FALSE(OperatingStepManager::CanRevoke());
    OperatingStepManager::Recovery();
    OperatingStepManager::Recovery();
    expect(red, red);
}

TEST_F(BuildObjectTest, WhatWasThrownAwayComesBack) {
    using enum DecorateStep::StepType;
    auto sofa = Thing("10");
    // Recovery does a step again and Revoke takes it back, so for a deletion the first hides the
    // sofa and the second shows it.
    sofa->Recovery(delete_, {});
    EXPECT_TRUE(sofa->hide() && !IsSolid(sofa));
    // Fetching the model again must not switch the collider of a hidden thing back on.
    sofa->GetModel();
    EXPECT_FALSE(IsSolid(sofa)) << "nobody bumps into what isn't there";
    sofa->Revoke(delete_, {});
    EXPECT_TRUE(!sofa->hide() && IsSolid(sofa));
    // For a change of size, the value handed in is the scale to return to.
    sofa->Revoke(sca, Vector3(2, 2, 2));
    EXPECT_EQ(sofa->ThisNode().LocalScale(), Vector3(2, 2, 2));
}

TEST_F(BuildObjectTest, LampsShineAsTheyWereSaved) {
    // The entries of "d" are told apart by their place: kind, colour and intensity come first, the
    // layer and the range last. "soon" stands where the range belongs and gives the default of 10.
    auto lamp = Thing(
        "81",
        R"({"lightdata": {"d": ["0", "1,0.5,0,1", "2", "1", "0.5", "0.1", "player", "soon"]}})");
    auto light = lamp->Get<LightObject>()->mlight;
    EXPECT_EQ(light->kind, engine::LightKind::Spot);
    EXPECT_EQ(light->colour, (Colour{1, 0.5f, 0, 1}));
    EXPECT_EQ(light->intensity, 2);
    EXPECT_EQ(light->layers, engine::Layers::Mask({"player"}));
    EXPECT_EQ(light->range, 10) << "what is no number reads as the default";
    EXPECT_TRUE(lamp->Get<engine::BoxCollider>()->IsTrigger()) << "people walk through it";
    EXPECT_EQ(lamp->GetSaveData(false)->lightdata->GetData(LightData::LightDataType::intensity),
              "2");
    // Hiding the model and throwing the thing away are kept apart: the first leaves the light on,
    // the second switches it off until the deletion is undone.
    lamp->HideModel(true); // the wall between it and the camera is hidden, too
    EXPECT_TRUE(light->IsEnabled());
    lamp->Recovery(DecorateStep::StepType::delete_, {});
    EXPECT_FALSE(light->IsEnabled()) << "it was thrown away";
    lamp->Revoke(DecorateStep::StepType::delete_, {});
    EXPECT_TRUE(light->IsEnabled());
    lamp->Clear();
    Run(0.04);
}

// A floor of a home may go while somebody edits something on it, or an undo may reach it from the other floor.
TEST_F(BuildObjectTest, WhatIsOnAHiddenFloorIsSetAsWell) {
    using Step = DecorateStep::StepType;
    // All three things hang below this node, so switching it off makes them inactive together
    // while the events below still have to reach them.
    auto floor = Create<Node>("floor_1");
    auto manager = Create<Node>("manager")->Add<EditorBuildManager>();
    manager->Init();
    auto chosen = Thing("10"), thrownAway = Thing("10"), twin = Thing("10");
    for (const auto& thing : {chosen, thrownAway, twin})
        thing->ThisNode().SetParent(floor);
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(chosen));
    // The end of the test means something only if the collider really was off in between, hence
    // the ASSERT.
    ASSERT_FALSE(IsSolid(chosen));
    thrownAway->Recovery(Step::delete_, {});
    floor->SetActive(false);
    // A click on nothing lets go of the chosen thing, which has to become solid although its floor
    // is hidden.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    thrownAway->Revoke(Step::delete_, {});
    // Undoing a copy takes the copy away, whereas undoing a deletion brings the thing back.
    twin->Revoke(Step::copy, {});
    floor->SetActive(true);
    Run(0.04);
    EXPECT_TRUE(IsSolid(chosen)) << "nobody can tap it any more, and everybody walks through it";
    auto isSeen = [](const auto& thing) {
        // The type of thing depends on the lambda's parameter, so "template" is needed for
        // Get<...> to be read as a call.
        return thing->template Get<engine::MeshRenderer>()->IsEnabled();
    };
    EXPECT_TRUE(isSeen(thrownAway) && !thrownAway->isTakenAway) << "what is saved isn't seen";
    EXPECT_TRUE(!isSeen(twin) && twin->isTakenAway) << "what is seen isn't saved";
}
