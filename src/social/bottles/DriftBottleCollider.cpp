/*
 * Turns the triggers of a placed thing into a shore, and tells DriftBottleController when the user
 * comes and goes. The static present holds the one shore where the user counts as being, so all
 * shores share it.
 */
#include "social/bottles/DriftBottleCollider.h"

#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/rules/TagComponent.h"
#include "core/events/MessageTypes.h"
#include "core/util/NodeOf.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "social/bottles/DriftBottleController.h"

DESCRIBE(DriftBottleCollider, Behaviour)

void DriftBottleCollider::OnPlaced(SceneElement& element) {
    auto tag = element.Get<TagComponent>();
    if (!tag || tag->Tag != "DriftBottle")
        return;
    // The boxes are set up before the search below, so that triggers which they bring are found
    // too.
    for (const auto& record : element.ComDataTotal) // the box that the editor gives things
        if (auto box = record.As<ObjComponentConfig::BoxExtendSaveData>())
            TriggerExtendComponent::InitObject(ComponentClass::BoxExtendSave, box, &element,
                                               TriggerType::None, {}, {}, "", 0);
    for (const auto& collider : element.ThisNode().GetAllBelow<engine::Collider>())
        if (collider->IsTrigger())
            collider->ThisNode().GetOrAdd<DriftBottleCollider>()->IsRandom = tag->Value != "0";
}

static bool IsUser(const Ref<engine::Collider>& other) {
    // Matches the user's node or a direct child of it; colliders deeper down don't count.
    NodeOf user = OwnPlayer(), node = other;
    return user && (node == user || node->Parent() == user);
}
void DriftBottleCollider::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        SetInside(true);
}
void DriftBottleCollider::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        SetInside(false);
}

void DriftBottleCollider::SetInside(bool isInside) {
    // Stops calls that change nothing. Walking from shore A into B while still touching A sets
    // present to B; the later exit from A finds present != A and returns, so the bottles of B
    // stay. Only arriving needs a player, so leaving still works once that is gone.
    if (isInside == (present == this) || (isInside && !OwnPlayer()))
        return;
    present = isInside ? this : nullptr;
    Watcher::Dispatch(MessageTypes::ChangRayState, !isInside); // taps there are for the bottles
    auto bottles = DriftBottleController::GetInstance();
    if (isInside)
        bottles->Arrive(OwnPlayer()->ThisNode(), IsRandom);
    else if (bottles) // at sign-out the controller may end first
        bottles->Leave();
}
