/*
 * Runs the life of a placed object, from Init to Clear, and turns or hides it in between. Init
 * gathers renderers and colliders, stores the data and then calls the hooks, so that subclasses
 * find these ready in OnInit. Init may run again on the same object; OnFirstInit then stays
 * silent.
 */
#include "building/HGObject.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "proto/records/HGobjData.h"
#include "scene/ColliderMain.h"
#include "util/UtilTool.h"

DESCRIBE(HGObject, Behaviour)

using engine::Renderer;

// InitBuild goes first, so the colliders it adds exist when colliders are switched on.
void HGObject::Init(const Shared<HGobjData>& data) {
    clear = false;
    InitBuild();
    UtilTool::SetColliderEnabled(this, true);
    ColliderMain::SetGobj(this);
    if (data)
        mgobjdata = data;
    OnInit();
    if (!std::exchange(hadInit_, true))
        OnFirstInit();
}

static Ref<engine::Mesh> MeshOf(Renderer& renderer) {
    if (auto* thing = dynamic_cast<engine::MeshRenderer*>(&renderer))
        return thing->GetMesh();
    auto* figure = dynamic_cast<engine::SkinnedMeshRenderer*>(&renderer);
    return figure ? figure->GetMesh() : nullptr;
}

// A renderer without a mesh gets a box instead. The node moves to the "build" layer in both cases.
static void AddCollider(Renderer& renderer) {
    Node& node = renderer.ThisNode();
    if (auto mesh = MeshOf(renderer)) {
        auto collider = node.Add<engine::MeshCollider>();
        collider->SetConvex(true);
        collider->SetMesh(mesh);
    } else {
        node.Add<engine::BoxCollider>();
    }
    node.SetLayer(engine::Layers::Number("build"));
}

// Whether the part shows when the thing does. The thing's own floor may be hidden.
static bool IsShownWith(const Node& part, const Node& thing) {
    for (const Node* node = &part; node != &thing; node = node->Parent().Get())
        if (!node->IsSwitchedOn())
            return false;
    return true;
}

void HGObject::InitBuild() {
    mrenders = ThisNode().GetAllBelow<Renderer>(Inactive::Include);
    auto canBeMet = [this](const auto& part) { return IsShownWith(part->ThisNode(), ThisNode()); };
    // One collider that shows is enough to add none. This also keeps a repeated Init from adding a
    // second set to parts that still show.
    if (std::ranges::none_of(ThisNode().GetAllBelow<Collider>(Inactive::Include), canBeMet))
        for (const auto& renderer : mrenders)
            if (canBeMet(renderer))
                AddCollider(*renderer);
    // Asked for again, to include the colliders just added.
    mcolliders = ThisNode().GetAllBelow<Collider>(Inactive::Include);
}

void HGObject::Clear() {
    // The flag is set before OnClear, so a hook that calls Clear again does no harm; Init resets
    // it.
    if (std::exchange(clear, true))
        return;
    OnClear();
    Destroy(&ThisNode());
}

// Colliders are left as they are. Showing enables each renderer below, even one that was off
// before the hiding.
void HGObject::HideModel(bool hide) {
    hide_ = hide;
    for (const auto& renderer : ThisNode().GetAllBelow<Renderer>(Inactive::Include))
        renderer->SetEnabled(!hide);
    OnHide(hide);
}

void HGObject::SetObjActive(bool active) {
    ThisNode().SetActive(active);
    active ? OnActive() : OnDisActive();
}

// -- Turning ---------------------------------------------------------------------------------------------------

void HGObject::RotTo(Vector3 direction) {
    direction.y = 0;
    // A direction straight up or down is zero once flattened and gives no heading, so the rotation
    // stays.
    if (direction != Vector3::Zero)
        ThisNode().SetRotation(Quaternion::LookAlong(direction));
}

void HGObject::RotToSprite(const Ref<Node>& target) {
    Vector3 direction = target->Position() - modelpos();
    if (direction != Vector3::Zero)
        ThisNode().SetRotation(Quaternion::LookAlong(direction));
}

// Each call closes a quarter of the angle that is left: from 80 degrees off to 60, then to 45. The
// pace thus depends on how often it is called.
void HGObject::RotLoop(Vector3 next) {
    Vector3 away = modelpos() - next;
    away.y = 0;
    if (away != Vector3::Zero)
        ThisNode().SetRotation(
            Quaternion::Slerp(ThisNode().Rotation(), Quaternion::LookAlong(away), 0.25f));
}
