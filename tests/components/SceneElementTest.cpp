// A placed object: what its record says of its parts and of itself.
#include "components/framework/SceneElement.h"
#include "components/framework/GameObjComponent.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "scene/document/ElementManager.h"
#include "tests/Await.h"
#include "tests/World.h"

namespace ObjComponentConfig {
// Settings for a component that exists in these tests only. A `heat` below 0 makes
// `KettleComponent` fail while it is set up.
class KettleComponentData final : public ComponentData {
    DESCRIBED(KettleComponentData)
    float heat = 1;
};
// Names `heat` as a field, so that it can be filled from a record's text.
DESCRIBE(KettleComponentData, ComponentData, FIELDS(heat))
} // namespace ObjComponentConfig

// Counts the frames of all kettles together. It outlives a test, so whoever uses it sets it to 0
// first.
static int boils = 0;

// A component that can be made to fail: `OnInit` throws for a negative heat, and a kettle that
// works adds one to `boils` each frame. The counter thus shows how many kettles are running.
class KettleComponent final : public GameObjComponent {
    DESCRIBED(KettleComponent)
    void OnInit() override {
        if (mdata<ObjComponentConfig::KettleComponentData>()->heat < 0)
            throw Error("colder than cold");
    }
    void PerFrame() override { ++boils; }
};
DESCRIBE(KettleComponent, GameObjComponent)

namespace {

// Loads records written as JSON into a placed object, mostly `car`, and compares the nodes,
// surfaces and saved texts that come out of it.
class SceneElementTest : public World {
protected:
    // The parsed result is dereferenced without a check, so the text has to be valid JSON. Broken
    // component texts go inside it as strings.
    static Shared<BuildsData> Record(const char* json) {
        return engine::FromJson<BuildsData>(*Json::Parse(json));
    }
    Ref<SceneElement> car = Create<Node>("car")->Add<SceneElement>();
};

} // namespace

TEST_F(SceneElementTest, PartsOfTheModelGoByTheirPlaces) {
    for (const char* part : {"wheel", "door"})
        Create<Node>(part, &car->ThisNode());
    // Entries with an empty id take the model's own parts in order: the first becomes "front" in
    // place of "wheel", the third entry moves "door". The unknown id uses up no part, and the last
    // entry finds none left. Two of the four entries remain.
    auto record = Record(R"({"guid": "1", "pos": "1,2,3", "buildsDatas": [
        {"id": "", "name": "front", "pos": "0,0,1"}, {"id": "unknown", "pos": "9,9,9"},
        {"id": "", "pos": "0,0,2"}, {"id": "", "pos": "0,0,3"}]})");
    car->SetInfo(record, nullptr, false, true);
    EXPECT_TRUE(car->isAllLoaded);
    EXPECT_EQ(record->buildsDatas.size(), 2u) << "what can't be placed isn't saved again";
    EXPECT_EQ(car->ThisNode().Find("front")->LocalPosition(), Vector3(0, 0, 1));
    // The part's place counts from the car: (1, 2, 3) plus (0, 0, 2) gives (1, 2, 5).
    EXPECT_EQ(car->ThisNode().Find("door")->Position(), Vector3(1, 2, 5));
}

// Somebody may save the scene before the part has come.
TEST_F(SceneElementTest, APartWhoseDownloadFailsComesTheNextTime) {
    AllowErrors("horn");
    auto entry = Create<ElementData>();
    entry->element_id = entry->model_prefab = "horn";
    ElementManager::Instance()->AddElementData(entry);
    auto record = Record(R"({"guid": "1", "buildsDatas": [{"id": "horn", "pos": "0,1,0"}]})");
    car->SetInfo(record, nullptr, false, true);
    // Loading counts as finished even though the part failed, or whoever waits for it would wait
    // forever. The entry has to stay in the record, so that saving now doesn't lose the part.
    Await([&] { return car->isAllLoaded; });
    EXPECT_EQ(car->ThisNode().ChildCount(), 0);
    ASSERT_EQ(record->buildsDatas.size(), 1u);
    EXPECT_EQ(std::string(record->buildsDatas[0]->pos), "0,1,0");
}

TEST_F(SceneElementTest, MarksOfModelMakersDontShow) {
    auto lamp = Create<Node>("lamp");
    Create<Node>("extendpoints", lamp);
    // `SetInfo` isn't called: adding the element is enough for the mark to go.
    lamp->Add<SceneElement>();
    Run(0.1);
    EXPECT_EQ(lamp->ChildCount(), 0);
}

TEST_F(SceneElementTest, TheEditorShowsItAsRoomsDo) {
    car->ThisNode().Add<engine::BoxCollider>();
    auto wall = Create<ElementData>();
    wall->element_id = "wall";
    wall->element_category = "117";
    // The third argument is true here, as in an editor. The body and the camera tag have to appear
    // all the same, and what is added for show mustn't turn up among the saved components: one
    // came in, one goes out.
    car->SetInfo(Record(R"({"guid": "1", "objcomponents": [
                     "{\"componentkey\": \"RigidbodyComponent\", \"isInstance\": true, \"hlstatic\": true}"]})"),
                 wall, true, false);
    EXPECT_TRUE(car->Get<engine::RigidBody>());
    EXPECT_EQ(car->ThisNode().Tag(), "camera_zoom");
    EXPECT_EQ(car->GetSaveComponent().size(), 1u);
}

TEST_F(SceneElementTest, TheCameraLooksThroughFencesThatNobodySees) {
    auto wall = Create<Node>("collider_1", Ref<Node>(&car->ThisNode())),
         fence = Create<Node>("collider_fence_1", Ref<Node>(&car->ThisNode()));
    // Both get the same collider, so only the names can make the difference between them.
    for (const auto& solid : {wall, fence})
        solid->Add<engine::BoxCollider>();
    auto house = Create<ElementData>();
    house->element_category = "3";
    car->SetInfo(Record(R"({"guid": "1"})"), house, false, false);
    EXPECT_EQ(wall->Tag(), "camera_zoom");
    EXPECT_NE(fence->Tag(), "camera_zoom");
}

TEST_F(SceneElementTest, OneBrokenComponentIsLeftOut) {
    engine::RegisterTypes<KettleComponent, ObjComponentConfig::KettleComponentData>();
    boils = 0;
    // Four texts: a kettle that throws, one that works, a component of an unknown kind, and one
    // that isn't valid JSON. None of them may keep the others from loading.
    auto record = Record(R"({"guid": "1", "objcomponents": [
        "{\"componentkey\": \"KettleComponent\", \"isInstance\": true, \"heat\": \"-1\", \"collidertrigger\": 1}",
        "{\"componentkey\": \"KettleComponent\", \"isInstance\": 1, \"heat\": \"inf\"}",
        "{\"componentkey\": \"OfTomorrowSave\", \"speed\": 3}", "{"]})");
    auto entry = Create<ElementData>();
    entry->element_id = "kettle";
    entry->model_components = R"([{"componentkey": "BoxExtendSave"}])";
    car->SetInfo(record, entry, false, false);
    // Two frames with one working kettle give 2; if the failed one still ran, the count would be
    // 4.
    Run(0.02);
    Run(0.02);
    EXPECT_EQ(boils, 2) << "the second one works, the first one is gone";
    // The failed kettle asked for a collider as well. What was made for it has to go with it, or
    // people would bump into nothing.
    EXPECT_FALSE(car->ThisNode().Find("collidercomponent")) << "an invisible wall";
    EXPECT_EQ(std::ranges::count_if(
                  log, [](const std::string& line) { return line.contains("colder than cold"); }),
              1);

    record->objcomponents.clear();
    for (const std::string& text : car->GetSaveComponent())
        record->objcomponents.push_back(text);
    // The record's four texts and the `BoxExtendSave` that the model brings make five. Even the
    // unknown and the unreadable text have to come through, or saving the scene would lose them.
    EXPECT_EQ(record->objcomponents.size(), 5u) << "what another version knows is kept";
    auto again = Create<Node>("again")->Add<SceneElement>();
    // The record now holds the model's component too, and the entry brings it again. It may count
    // only once, or the list would grow each time a scene is saved and loaded.
    again->SetInfo(record, entry, true, false);
    EXPECT_EQ(again->GetSaveComponent().size(), 5u) << "what all have doesn't come once more";
}

// Some components build on what others have made.
TEST_F(SceneElementTest, WhatComesEarlyIsThereForTheRest) {
    // The icon is listed first, but the box has a `priorityLoad` and has to be ready before it.
    car->SetInfo(Record(R"({"guid": "1", "objcomponents": [
        "{\"componentkey\": \"IconPositonSave\"}",
        "{\"componentkey\": \"BoxExtendSave\", \"priorityLoad\": 1}"]})"),
                 nullptr, false, false);
    std::string order;
    for (const auto& component : car->ComDataTotal)
        order += std::string(component->componentkey) + " ";
    EXPECT_EQ(order, "BoxExtendSave IconPositonSave ");
}

TEST_F(SceneElementTest, EndlessValuesHarmNobodyElse) {
    auto floor = Create<Node>("floor");
    floor->SetLocalScale({10, 1, 10});
    floor->Add<engine::BoxCollider>();
    // Each round spoils one value: a place or size too large, not finite, zero or incomplete. The
    // mass is spoilt each time as well, as 1e999 is beyond what a number here can hold.
    for (const char* place :
         {R"("pos": "1e38,0,0")", R"("pos": "inf,nan,0")", R"("sca": "1e38,1e38,1e38")",
          R"("sca": "0,0,0")", R"("erot": "1e38,0,5")", R"("pos": "1,2")"}) {
        auto node = Create<Node>("thing");
        node->Add<engine::BoxCollider>();
        node->Add<SceneElement>()->SetInfo(Record(Format(R"({"guid": "2", {0}, "objcomponents": [
                "{\"componentkey\": \"RigidbodyComponent\", \"isInstance\": true, \"hlstatic\": true, \"mass\": 1e999}"]})",
                                                         place)
                                                      .c_str()),
                                           nullptr, false, false);
        auto ball = Create<Node>("ball");
        ball->SetPosition({2, 3, 2});
        ball->Add<engine::BoxCollider>();
        ball->Add<engine::RigidBody>();
        Run(1.5);
        // The floor's top is at 0.5 and the ball's box is 1 high, so it rests at 1. If the spoilt
        // thing upset the physics, the ball would end somewhere else or at no real number.
        EXPECT_NEAR(ball->Position().y, 1, 0.1) << place;
        Destroy(ball);
        Destroy(node);
    }
}

TEST_F(SceneElementTest, ThingsOfOneKindShareTheirSurfaces) {
    auto entry = Create<ElementData>();
    entry->element_id = "ball";
    entry->model_shard = R"([{"basecolor": {"_BaseColor": "1,0,0,1"}, "rim": {"_RimEnabled": "1"},
                             "celshading": {"_CelPrimaryMode": "2", "_Flatness": "inf"}}])";
    auto own = Create<engine::Material>("surface"); // the model's own surface
    Ref<engine::Material> shown;
    for (int i = 0; i < 2; ++i) {
        auto ball = Create<Node>("ball");
        auto renderer = ball->Add<engine::MeshRenderer>();
        renderer->SetMaterials({own});
        ball->Add<SceneElement>()->SetInfo(Record("{}"), entry, false, false);
        // `before` is the surface of the previous ball. In the first round it is empty and there
        // is nothing to compare; in the second both balls must have the very same material, not
        // merely an equal one.
        auto before = std::exchange(shown, renderer->GetMaterial());
        EXPECT_TRUE(!before || before == shown) << "they are drawn together";
    }
    EXPECT_EQ(shown->GetColour("_BaseColor").g, 0);
    EXPECT_TRUE(shown->HasKeyword("DR_RIM_ON") && shown->HasKeyword("_CELPRIMARYMODE_STEPS"));
    // The record says "inf", which has to be ignored, so the value stays as it was without the
    // record.
    EXPECT_EQ(shown->GetFloat("_Flatness"), 1) << "the shader's own";
}

TEST_F(SceneElementTest, RoomsShowItInItsColour) {
    auto surface = Create<engine::Material>("surface"); // the surface that all cars share
    surface->SetColour("_BaseColor", {1, 1, 1, 1});
    auto renderer = car->ThisNode().Add<engine::MeshRenderer>();
    renderer->SetMaterials({surface});
    car->SetInfo(Record(R"({"guid": "1", "maincolor": "0.5,0.25,1,0.2"})"), nullptr, false, false);
    Colour shown = renderer->GetMaterial()->GetColour("_BaseColor");
    // The first three numbers of `maincolor` are taken over, but not the fourth: alpha stays 1
    // instead of becoming 0.2.
    EXPECT_EQ(Vector4(shown.r, shown.g, shown.b, shown.a), Vector4(0.5f, 0.25f, 1, 1));
    // The car has to get a surface of its own for its colour, as changing the shared one would
    // paint the other cars too.
    EXPECT_EQ(surface->GetColour("_BaseColor").g, 1);
}

TEST_F(SceneElementTest, TheBoxOfAWalkerIsItsOwn) {
    // Two components bring a `LocalScale`, 9 for the walker and 2 for the box. The trigger has to
    // follow the box, whichever is listed first.
    car->SetInfo(Record(R"({"guid": "1", "objcomponents": [
        "{\"componentkey\": \"NPCRoleAiStateComponent\", \"LocalScale\": {\"x\": 9}, \"mState1\": [{\"Id\": \"a\", \"NextId\": \"b\"}]}",
        "{\"componentkey\": \"BoxExtendSave\", \"LocalScale\": {\"x\": 2}}",
        "{\"componentkey\": \"IconPositonSave\"}", "{\"componentkey\": \"HoldObjectSave\"}"]})"),
                 nullptr, false, false);
    ASSERT_TRUE(car->ThisNode().Find("Trigger_1"));
    EXPECT_EQ(car->ThisNode().Find("Trigger_1")->LocalScale().x, 2);
    // The walker is first in the record and so first among the saved texts. Its steps have to
    // survive loading and saving, including the link from one to the next.
    EXPECT_TRUE(car->GetSaveComponent()[0].contains(R"("NextId":"b")")) << "its way is lost";
}
