/*
 * Runs the life of a component on a placed object and filters the contacts it gets.
 * AddGameComponent creates the behaviour from the record's key, one of the two Init functions
 * prepares its colliders and calls Start, and Clear ends it. In between, GObjRayCheckComponent
 * reports contacts to the On... functions, which pass on those of the user's own avatar to the
 * handlers.
 */
#include "components/framework/GameObjComponent.h"

#include "building/BuildObject.h"
#include "components/framework/ComponentColliderMain.h"
#include "engine/physics/BoxCollider.h"
#include "player/PlayerController.h"
#include "scene/ColliderMain.h"
#include "util/UtilTool.h"

DESCRIBE(GameObjComponent, Behaviour)

// -- A life ----------------------------------------------------------------------------------------------

Ref<GameObjComponent> GameObjComponent::AddGameComponent(const Ref<Node>& node,
                                                         const Shared<ComponentData>& record) {
    // The key comes with the scene, which any user may have made.
    const Type* type = Type::Find(record->componentkey);
    // A key may name no class at all, or one that is no GameObjComponent; neither is added to the
    // node.
    if (!type || !type->Is(StaticType()))
        return {};
    return node->AddBehaviour(*type).As<GameObjComponent>();
}

void GameObjComponent::Init(const Shared<ComponentData>& record) {
    clear = false;
    callbackComplete(true);
    SetEnabled(record->enabled == 1);
    // Must stand before the next two calls: InitComponentTrigger reads the box from it, and OnInit
    // may need the settings.
    mcomponentdata = record;
    InitComponentTrigger();
    Start();
}

// Without a record there is no box to build, so the colliders that the object already has are used
// instead.
void GameObjComponent::Init() {
    clear = false;
    SetEnabled(true);
    TakeColliders();
    Start();
}

void GameObjComponent::TakeColliders() {
    for (const auto& collider : UtilTool::HGetColliders(this)) {
        ComponentColliderMain::SetGobj(this, collider);
        // GObjRayCheckComponent casts against this layer, so the move makes the collider one that
        // it can feel.
        collider->ThisNode().SetLayer(engine::Layers::Number("buildcomponent"));
    }
}

void GameObjComponent::Start() {
    try {
        OnInit();
        // Taking the events off first keeps a second Init from registering them twice.
        DisRegEvent();
        RegEvent();
    } catch (...) { // a component that fails leaves no invisible wall
        if (boxcolliderobj)
            Destroy(boxcolliderobj);
        throw;
    }
}

void GameObjComponent::InitComponentTrigger() {
    if (mcomponentdata->collidertrigger != 1)
        return;
    // Made as a child of the component's node, so the saved position, scale and angles are
    // relative to it and the box moves along.
    boxcolliderobj = Create<Node>("collidercomponent", &ThisNode());
    boxcolliderobj->SetLocalPosition(mcomponentdata->getboxpos());
    boxcolliderobj->SetLocalScale(mcomponentdata->getboxscale());
    boxcolliderobj->SetLocalAngles(mcomponentdata->getboxerot());
    auto box = boxcolliderobj->Add<engine::BoxCollider>();
    box->SetTrigger(mcomponentdata->istrigger == "1");
    ComponentColliderMain::SetGobj(this, box);
    if (auto build = Get<BuildObject>()) {
        // From now on the leave, loop and move calls are held back, as the BuildObject is entered
        // in ColliderMain for contacts of its own.
        isbuildobj = true;
        ColliderMain::SetGobj(build);
    }
    boxcolliderobj->SetLayer(engine::Layers::Number("buildcomponent"));
}

void GameObjComponent::Clear() {
    // Further calls do nothing, until an Init sets the flag back.
    if (std::exchange(clear, true))
        return;
    // Events go first, so that none reaches the component while OnClear takes it apart.
    DisRegEvent();
    Destroy(boxcolliderobj);
    OnClear();
    Destroy(this);
}

// -- Contacts --------------------------------------------------------------------------------------------

static bool IsUser(const Ref<Node>& object) {
    NodeOf user = OwnPlayer();
    // While there is no avatar nothing matches, not even an empty object, and contacts are
    // dropped.
    return user && user == object;
}

void GameObjComponent::OnTriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider) {
    if (IsUser(object) && !Get<BuildObject>())
        TriggerGObj(object, collider);
}

void GameObjComponent::OnOutTriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider) {
    if (IsUser(object) && !isbuildobj)
        OutTriggerGObj(object, collider);
}

// The point is where the ray hit; for contacts found by the capsule it is the position of the
// collider's node.
void GameObjComponent::OnLoopTriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider,
                                         Vector3 point) {
    if (IsUser(object) && !isbuildobj)
        LoopTriggerGObj(object, collider, point);
}

void GameObjComponent::OnInSideTrigger(const Ref<Node>& object, const Ref<Collider>& collider) {
    if (IsUser(object) && !Get<BuildObject>())
        ColliderTrigger(object, collider);
}

void GameObjComponent::OnInSideTriggerOut(const Ref<Node>& object, const Ref<Collider>& collider) {
    if (IsUser(object) && !isbuildobj)
        ColliderTriggerOut(object, collider);
}

void GameObjComponent::OnInSideLoopTrigger(const Ref<Node>& object, const Ref<Collider>& collider) {
    if (IsUser(object) && !isbuildobj)
        InSideLoopTrigger(object, collider);
}

void GameObjComponent::ControlPlayerMove(float x, float y) {
    if (!isbuildobj)
        OnControlPlayerMove(x, y);
}
