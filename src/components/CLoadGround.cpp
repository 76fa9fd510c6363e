// What CLoadComponent does with the ground under the user's avatar.
#include "components/CLoadComponent.h"
#include "components/sport/SkierComponent.h"
#include "components/sport/SkierController.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/Physics.h"
#include "engine/templates/Template.h"
#include "player/PlayerController.h"

// If several children of "col" are on this layer, the last one gives FlowModel; without "col" it
// stays as it was.
void CLoadComponent::FindGround() {
    constexpr int ground = 21;
    auto above = Node::FindInWorld("col");
    for (const Node* child : above ? above->Children() : std::vector<Node*>())
        if (child->Layer() == ground)
            FlowModel = child->Get<engine::MeshRenderer>();
}

void CLoadComponent::PerFrame() {
    // The avatar is looked up only where skis or a FlowModel need it.
    auto player = isSkier || FlowModel ? OwnPlayer() : nullptr;
    if (!player)
        return;
    if (isSkier)
        CheckSkis();
    Vector3 place = player->ThisNode().Position();
    // oldPosition is renewed within this test, and only while there is a FlowModel, so the
    // material is written just when the avatar has moved.
    if (!FlowModel || place == std::exchange(oldPosition, place))
        return;
    if (auto material = FlowModel->OwnMaterial())
        material->SetVector("_RolePosition", {place.x, place.y, place.z, 0});
}

void CLoadComponent::CheckSkis() {
    using engine::Physics;
    auto player = OwnPlayer();
    // The ray leaves out the "player" layer, or it could end at the avatar itself.
    auto hit = Physics::CastRay(player->ThisNode().Position(), Vector3::Down, Physics::Endless,
                                ~engine::Layers::Mask({"player"}), engine::Triggers::Skip);
    // With nothing below, the skis stay as they are.
    if (!hit)
        return;
    bool isSlope = bool(hit->collider->Get<SkierComponent>());
    if (isSlope && !skis && !IsInteraction_ing() && player->HasBody()) {
        Watcher::Dispatch(MessageTypes::TriggerICONCLOSE);
        skis = SkierController::Make(*player);
        // A jump may pass over other ground, so skis come off only once it has ended.
        skis->EnableControl(true, player);
    } else if (!isSlope && skis && !skis->IsJumping()) {
        std::exchange(skis, nullptr)->EnableControl(false);
    }
}
