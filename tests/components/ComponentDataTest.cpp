// The settings of placed objects' components, as scenes keep them.
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/ComponentConfig.h"
#include "components/framework/PhysicMaterialComponentData.h"
#include "components/framework/RigidbodyComponentData.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "tests/World.h"

using namespace ObjComponentConfig;
using Key = ComponentData::ComponentDataType;

// Checks how the settings of components pass between JSON text, typed records and the nodes they
// act on. ComponentConfig::TurnToData picks the record's class by the componentkey in the text and
// gives something false when it can't. From there the tests follow a record in three directions:
// back to JSON, through GetData and SetData as single texts, and onto a node by StaticApply and
// off again by ClearApply.
struct ComponentDataTest : World {};

// The whole text is compared, so the order of the fields and the way numbers are written count
// too. Of the input, getboxpos is not believed: 9,9,9 comes back as 1,0.5,-2, worked out from
// colliderboxpos. A field that no record knows is dropped, a null istrigger stays null, and
// 3.3333333 is cut to 3.333333.
TEST_F(ComponentDataTest, SavedAsPeersReadIt) {
    auto record = ComponentConfig::TurnToData(R"({"componentkey": "BoxExtendSave", "enabled": 0,
        "colliderboxpos": "1,0.5,-2", "LocalScale": {"x": 2, "y": 3.3333333, "z": 1},
        "getboxpos": {"x": 9, "y": 9, "z": 9}, "ofAnotherVersion": [1], "istrigger": null})");
    ASSERT_TRUE(record.As<BoxExtendSaveData>());
    EXPECT_EQ(
        ToJson(record).Write(),
        R"({"componentkey":"BoxExtendSave","collidertrigger":0,"istrigger":null,)"
        R"("isInstance":false,"hlstatic":false,"colliderboxpos":"1,0.5,-2",)"
        R"("colliderboxerot":"0,0,0","colliderboxscale":"1,1,1","iseditor":false,"enabled":0,)"
        R"("defulat":false,"priorityLoad":0,"getboxpos":{"x":1,"y":0.5,"z":-2},)"
        R"("getboxerot":{"x":0,"y":0,"z":0},"getboxscale":{"x":1,"y":1,"z":1},)"
        R"("isWorldTransform":false,"Position":{"x":0,"y":0,"z":0},"Scale":{"x":0,"y":0,"z":0},)"
        R"("Rotate":{"x":0,"y":0,"z":0},"LocalPosition":{"x":0,"y":0,"z":0},)"
        R"("LocalRotate":{"x":0,"y":0,"z":0},"LocalScale":{"x":2,"y":3.333333,"z":1}})");
}

// A refusal is an empty result, not an exception. The last text ends in a valid key, so the key
// has to match as a whole.
TEST_F(ComponentDataTest, OnlyRecordsOfComponentsAreRead) {
    for (const char* text :
         {"", "no JSON", "[]", "{}", R"({"componentkey": null})",
          R"({"componentkey": "TimeLineClickObjSave"})", // a kind without settings
          // The class that all others have as their base.
          R"({"componentkey": "Component"})", R"({"componentkey": "../BoxExtendSave"})"})
        EXPECT_FALSE(ComponentConfig::TurnToData(text)) << text;
}

TEST_F(ComponentDataTest, FieldsAsTexts) {
    auto held = Create<ComponentData>();
    ComponentData& data = *held;
    struct Case {
        Key key;
        const char *given, *kept;
    };
    // All cases run on one record, so a later one meets what an earlier one left. "true" after "1"
    // gives "0": a text that isn't understood overwrites the old value. A key without a field
    // takes the text silently and reads as empty.
    for (auto [key, given, kept] : std::vector<Case>{{Key::enabled, "1", "1"},
                                                     {Key::enabled, "true", "0"},
                                                     {Key::priorityLoad, "997", "0"},
                                                     {Key::hlstatic, "1", "1"},
                                                     {Key::hlstatic, "True", "0"},
                                                     {Key::istrigger, "1", "1"},
                                                     {Key::istrigger, "null", ""},
                                                     {Key::colliderboxpos, "1,2", "1,2"},
                                                     {Key(99), "1", ""}}) {
        data.SetData(key, given);
        EXPECT_EQ(data.GetData(key), kept) << EnumName(key) << " " << given;
    }
    // The text "1,2" is kept as given, but the vector made from it is zero, not (1, 2, 0).
    EXPECT_EQ(data.getboxpos(), Vector3::Zero);
    // Set directly this time: GetData gives "0" for this field even though it holds 997.
    data.priorityLoad = 997;
    EXPECT_EQ(data.GetData(Key::priorityLoad), "0");
}

TEST_F(ComponentDataTest, TheEditorOffersItsKindsInOrder) {
    ComponentConfig config;
    std::string labels;
    for (const auto& kind : config.components.m_base_TValue())
        labels += kind.componentname + " ";
    EXPECT_EQ(labels, "触发器 icon位置 单人动作 双人动作 特效绑定 音乐绑定 视频墙 特效基础属性 "
                      "材质 灯光 人物 ");
    // A kind's own record carries the same key that the kind is found by.
    EXPECT_EQ(config.components["BoxExtendSave"].data->componentkey, "BoxExtendSave");
}

TEST_F(ComponentDataTest, AppliedOnceToTheObject) {
    auto crate = Create<Node>("crate");
    // The collider sits on a child, so the surface has to reach what is below the node it is
    // applied to.
    auto box = Create<Node>("lid", crate)->Add<engine::BoxCollider>();
    // Flags may come as true or as 1; both freeze their axis.
    auto body = ComponentConfig::TurnToData(
        R"({"componentkey": "RigidbodyComponent", "mass": 4, "freezeposy": true, "freezerotz": 1})");
    auto surface = ComponentConfig::TurnToData(
        R"({"componentkey": "PhysicMaterialComponent", "bounciness": 0.5, "bouncecombine": 3})");

    body->StaticApply(crate);
    surface->StaticApply(crate);
    auto made = crate->Get<engine::RigidBody>();
    EXPECT_TRUE(made->IsKinematic());
    EXPECT_EQ(made->mass, 4);
    // Equality, not a test of single bits: no axis besides the two named may be frozen.
    EXPECT_EQ(made->freezes, engine::RigidBody::FreezeY | engine::RigidBody::FreezeTurnZ);
    EXPECT_EQ(box->Material()->bounciness, 0.5f);
    EXPECT_EQ(box->Material()->bounceCombine, engine::Combine::Maximum);

    body->ClearApply(crate);
    surface->ClearApply(crate);
    // The step lets a removal that waits for the end of the frame take place before the checks.
    Run(0.02);
    EXPECT_FALSE(crate->Get<engine::RigidBody>());
    EXPECT_FALSE(box->Material());
}
