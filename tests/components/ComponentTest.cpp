// Components of placed objects: how they come to be, and how the user's avatar starts them.
#include "building/BuildObject.h"
#include "components/CLoadComponent.h"
#include "components/framework/ComponentColliderMain.h"
#include "components/framework/ComponentConfig.h"
#include "components/framework/ComponentUniBase.h"
#include "components/framework/GameObjComponent.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "player/PlayerController.h"
#include "tests/World.h"

using namespace ObjComponentConfig;
using engine::CharacterController;
using engine::Collider;

// -- What a writer of components writes ------------------------------------------------------------------

namespace ObjComponentConfig {

// Makes components in the two ways that scenes do and watches how an avatar starts and stops them.
// Typed ones come from PAEditorComponentExtension::InitObject, with a box to walk into or an icon
// to tap; others are made by GameObjComponent::AddGameComponent from the componentkey of their
// record and then need Init. The small components defined here write each call they get into one
// shared text. Every look at it through Story() also empties it, so a check sees just what
// happened since the check before, and the order of the checks matters.
class LampSaveData final : public ComponentData {
    DESCRIBED(LampSaveData)
    float brightness = 1;
};
DESCRIBE(LampSaveData, ComponentData, FIELDS(brightness))

class GongComponentData final : public ComponentData {
    DESCRIBED(GongComponentData)
    Text tone = "low";
};
DESCRIBE(GongComponentData, ComponentData, FIELDS(tone))

} // namespace ObjComponentConfig

// Shared by all components and tests of this file; it outlives a test, so the fixture's
// constructor clears it.
static std::string story;
// Hands out the text and leaves an empty one behind in the same step.
static std::string Story() { return std::exchange(story, ""); }

class LampComponent final : public ComponentUniBase<LampSaveData> {
    // data is already of the type given to the base template, so brightness needs no cast.
    DESCRIBED(LampComponent)
    void InitComplete() override { story += Format("lamp of {0}. ", data->brightness); }
    void Play() override { story += "on. "; }
    void Stop() override { story += "off. "; }
    // While this is set, walking in or out neither starts nor stops the lamp, as the walk at the
    // end of the first test shows.
    void Sync(bool on) { m_isPushSync = on; }
};
DESCRIBE(LampComponent, ComponentUniBase)

class FanComponent final : public ComponentUniBase<LampSaveData> {
    // It has no InitComplete, so making a fan leaves no trace in the story.
    DESCRIBED(FanComponent)
    void Play() override { story += "turns. "; }
    void Stop() override { story += "stands. "; }
};
DESCRIBE(FanComponent, ComponentUniBase)

class GongComponent final : public GameObjComponent {
    DESCRIBED(GongComponent)
    void OnAwake() override { story += "made, "; }
    // The record is held as plain ComponentData; mdata gives it as the class that has the tone.
    void OnInit() override { story += mdata<GongComponentData>()->tone + ". "; }
    void RegEvent() override { story += "hears. "; }
    void OnClear() override { story += "gone. "; }
    // Reached through OnTriggerGObj, which decides first whether the touch counts.
    void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) override { story += "bong. "; }
};
DESCRIBE(GongComponent, GameObjComponent)

class ComponentTest : public World {
protected:
    ComponentTest() {
        story.clear();
        // Classes made by name must be registered first. CLoadComponent is among them so that a
        // later test can show that being registered isn't enough.
        engine::RegisterTypes<GongComponent, GongComponentData, LampSaveData, CLoadComponent>();
        auto node = Create<Node>("avatar");
        node->SetPosition({0, 0, -5});
        user = node->Add<CharacterController>();
        Create<Node>("body", node)->Add<engine::Animator>();
        auto player = node->Add<Player>();
        player->useGravity = false; // there is no floor
        // Sets the field by its name, which makes this avatar the one that counts as the user.
        engine::SetField(*PlayerController::GetInstance(), "_role", player);
        element = Create<Node>("lamp")->Add<SceneElement>();
        // The guid becomes part of the names of the nodes made for the element: Trigger_g1 and
        // icons_g1.
        element->guid = "g1";
        // The lamp stands at the origin and the walks end at z -5, 0 and 5, so each walk ends well
        // inside or well outside the box.
        box->LocalScale = {2, 2, 2};
    }
    // Takes one second.
    void WalkTo(float z) {
        float way = z - user->ThisNode().Position().z;
        for (int i = 0; i < 50; ++i) {
            user->Move({0, 0, way / 50});
            Run(0.02);
        }
    }
    // Uses the fixture's current box, icon and settings, so a test changes these before it calls
    // this. False means that nothing was made.
    template <class T>
    bool Add(ComponentClass kind, TriggerType type) {
        return PAEditorComponentExtension::InitObject<T>(kind, {element, box, icon, settings},
                                                         {.type = type});
    }
    // Looked up anew on each call, since the node may have gone in the meantime; the result is
    // then empty.
    Ref<TriggerExtendComponent> Trigger() {
        auto node = element->ThisNode().Find("Trigger_g1");
        return node ? node->Get<TriggerExtendComponent>() : Ref<TriggerExtendComponent>();
    }

    Ref<CharacterController> user;
    Ref<SceneElement> element;
    Shared<BoxExtendSaveData> box = Create<BoxExtendSaveData>();
    Shared<IconPositonSaveData> icon = Create<IconPositonSaveData>();
    Shared<ComponentData> settings = Create<LampSaveData>();
};

// -- Typed components ------------------------------------------------------------------------------------

TEST_F(ComponentTest, TheUserWalksInTapsAndLeaves) {
    EXPECT_TRUE(Add<LampComponent>(ComponentClass::LightBinderSave, TriggerType::Enter));
    EXPECT_TRUE(Add<FanComponent>(ComponentClass::TakeRideSave, TriggerType::Click));
    // Just the lamp reports being made; neither of the two has started.
    EXPECT_EQ(Story(), "lamp of 1. ");

    WalkTo(0);
    // Walking in starts what waits for Enter, while the fan goes on waiting for its tap.
    EXPECT_EQ(Story(), "on. ");
    // The flag says which way the tap goes: true plays, false stops.
    Trigger()->IconClickEventHandler(true, {});
    Trigger()->IconClickEventHandler(false, {});
    EXPECT_EQ(Story(), "turns. stands. ");
    WalkTo(5);
    EXPECT_EQ(Story(), "off. ");

    // Anglers don't start things that they pass, but what runs still ends.
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::Fishing;
    WalkTo(0);
    Trigger()->IconClickEventHandler(true, {});
    EXPECT_EQ(Story(), "");
    WalkTo(-5);
    // The lamp was not started this time, yet Stop is called on leaving. A component's Stop has to
    // bear that.
    EXPECT_EQ(Story(), "off. ");

    // It is offered to anglers who put the rod away there.
    WalkTo(0);
    // The avatar already stands in the box, so no edge is crossed; the change of state alone
    // starts the lamp.
    Watcher::Dispatch(MessageTypes::ComponentInteractionState, false, UseInteractionState::None);
    EXPECT_EQ(Story(), "on. ");
    WalkTo(-5);
    EXPECT_EQ(Story(), "off. ");

    element->Get<LampComponent>()->Sync(true);
    WalkTo(5);
    EXPECT_EQ(Story(), "");

    // Other people count for nothing.
    element->Get<LampComponent>()->Sync(false);
    // It appears at the origin, inside the box, but it isn't the role that PlayerController holds.
    Create<Node>("other")->Add<CharacterController>();
    Run(0.1);
    EXPECT_EQ(Story(), "");
    // Leaving the scene takes away both the box and the icons, seen after one more step.
    Watcher::Dispatch(MessageTypes::SceneQuit);
    Run(0.02);
    EXPECT_FALSE(Trigger());
    EXPECT_FALSE(element->ThisNode().Find("icons_g1"));
}

TEST_F(ComponentTest, HowTheyStart) {
    EXPECT_TRUE(Add<LampComponent>(ComponentClass::LightBinderSave, TriggerType::AtOnce));
    EXPECT_EQ(Story(), "lamp of 1. on. ");
    // The same class again on the same element: it is initialised anew, but one component remains,
    // and with None nothing plays it.
    EXPECT_TRUE(Add<LampComponent>(ComponentClass::LightBinderSave, TriggerType::None));
    EXPECT_EQ(Story(), "lamp of 1. ");
    EXPECT_FALSE(Trigger());
    EXPECT_EQ(element->ThisNode().GetAll<LampComponent>().size(), 1u);

    // Without a box and an icon there is nothing to enter or tap, so InitObject refuses, and the
    // empty story shows that no lamp was initialised before it did.
    box = {};
    icon = {};
    EXPECT_FALSE(Add<LampComponent>(ComponentClass::LightBinderSave, TriggerType::Enter));
    EXPECT_FALSE(PAEditorComponentExtension::InitObject<LampComponent>(
        ComponentClass::LightBinderSave, element, {}));
    EXPECT_EQ(Story(), "");
}

TEST_F(ComponentTest, OneBoxForAllWithAPlaceOfItsOwn) {
    // With this set, Position, Rotate and Scale are used as they stand in the world, and the node
    // hangs below a common parent instead of the element.
    box->isWorldTransform = true;
    box->Position = {1, 2, 3};
    box->Rotate = {0, 90, 0};
    box->Scale = {4, 5, 6};
    std::string calls;
    // Both calls concern the same element. The second finds the box there and its callback is not
    // kept; otherwise calls would read "firstsecond".
    for (const char* name : {"first", "second"})
        TriggerExtendComponent::InitObject(
            ComponentClass::LightBinderSave, box, element, TriggerType::Enter,
            [&calls, name](bool) { calls += name; }, {}, "", 0);
    auto node = Node::FindInWorld("触发器Parent/Trigger_g1");
    ASSERT_TRUE(node);
    EXPECT_EQ(node->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(node->Angles(), Vector3(0, 90, 0));
    EXPECT_EQ(node->LocalScale(), Vector3(4, 5, 6));
    EXPECT_TRUE(node->Get<Collider>()->IsTrigger());
    auto trigger = node->Get<TriggerExtendComponent>();
    for (const auto& call : trigger->CallbackList(TriggerType::Enter))
        call(true);
    EXPECT_EQ(calls, "first");
}

// -- Components made by the name of their class ----------------------------------------------------------

TEST_F(ComponentTest, MadeByTheirKeyAndTouched) {
    // The record mixes numbers, truth values and texts for its flags, as TurnToData accepts them.
    auto record = ComponentConfig::TurnToData(R"({"componentkey": "GongComponent", "enabled": 0,
        "isInstance": true, "collidertrigger": 1, "istrigger": "0", "colliderboxpos": "0,1,0",
        "tone": "high"})");
    auto gong = GameObjComponent::AddGameComponent(&element->ThisNode(), record);
    ASSERT_TRUE(gong);
    // AddGameComponent makes the component; Init then gives it the record and lets it register for
    // events.
    gong->Init(record);
    EXPECT_EQ(Story(), "made, high. hears. ");
    // "enabled": 0 switches the component off, but it is still made and initialised, and touches
    // still reach it below.
    EXPECT_FALSE(gong->IsEnabled());

    // The collider gets a child node of its own, placed by colliderboxpos, and istrigger "0" makes
    // it solid. GetMGobj leads from the collider back to the component.
    auto child = element->ThisNode().Find("collidercomponent");
    auto collider = child->Get<Collider>();
    EXPECT_EQ(child->LocalPosition(), Vector3(0, 1, 0));
    EXPECT_FALSE(collider->IsTrigger());
    EXPECT_EQ(ComponentColliderMain::GetMGobj(collider), gong);

    gong->OnTriggerGObj(&element->ThisNode(), collider); // somebody else than the user
    EXPECT_EQ(Story(), "");
    gong->OnTriggerGObj(&user->ThisNode(), collider);
    EXPECT_EQ(Story(), "bong. ");
    element->ThisNode().Add<BuildObject>(); // the thing is being edited
    gong->OnTriggerGObj(&user->ThisNode(), collider);
    EXPECT_EQ(Story(), "");

    gong->Clear();
    // Clearing twice is allowed: OnClear runs once, so "gone. " stands there once.
    gong->Clear();
    EXPECT_EQ(Story(), "gone. ");
    Run(0.02);
    EXPECT_FALSE(gong);
    // The collider's entry has to go with the component, or a later touch would find one that no
    // longer exists.
    EXPECT_FALSE(ComponentColliderMain::GetMGobj(collider));
}

TEST_F(ComponentTest, ScenesNameNothingElse) {
    for (const char* key : {"CLoadComponent", "NoSuchComponent", ""}) {
        settings->componentkey = key;
        // The count is compared so that a refusal can't leave a half-made component on the node.
        std::size_t before = element->ThisNode().Behaviours().size();
        EXPECT_FALSE(GameObjComponent::AddGameComponent(&element->ThisNode(), settings)) << key;
        EXPECT_EQ(element->ThisNode().Behaviours().size(), before) << key;
    }
}
