/*
 * Builds a box for each configured point when the object is set up, and keeps with each box the
 * place to come back to. Touching a box, or being inside one, leads to Reach, which adds the point
 * to a list shared by the components of one world and makes this component the player's current
 * revive point. The static getters hand out the reached places and those of the whole scene, and
 * ClearRevivePoint empties the shared list.
 */
#include "components/courses/RevivePointComponent.h"

#include "components/framework/ComponentColliderMain.h"
#include "engine/physics/BoxCollider.h"
#include "player/Player.h"
#include "player/PlayerController.h"

DESCRIBE(RevivePointComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(RevivePoint, Record,
         FIELDS(revivepoint, istrigger, triggercenter, triggerrot, triggerscale))
DESCRIBE(RevivePointComponentData, ComponentData, FIELDS(points, reviveNumber))
} // namespace ObjComponentConfig

void RevivePointComponent::OnInit() {
    pointnode = Create<Node>("pointnode", &ThisNode());
    for (const auto& point : mdata<ObjComponentConfig::RevivePointComponentData>()->points) {
        if (!point)
            continue;
        auto node = Create<Node>("point", pointnode);
        node->SetLocalPosition(point->revivepoint);
        node->SetLocalAngles(point->triggerrot);
        node->SetLocalScale(point->triggerscale);
        node->SetLayer(engine::Layers::Number("buildcomponent"));
        auto box = node->Add<engine::BoxCollider>();
        box->SetCentre(point->triggercenter);
        box->SetTrigger(point->istrigger);
        ComponentColliderMain::SetGobj(this, box);
        // The box is kept as the key: a touch only reports a collider, and Reach finds the place
        // through it.
        points_.push_back({box, node->Position() + point->triggercenter});
    }
}
void RevivePointComponent::OnClear() {
    Destroy(pointnode);
    // The shared list holds copies of the points, so places that were reached stay in it when this
    // object is cleared.
    points_.clear();
}

// Colliders that aren't among this component's boxes are ignored. A point is listed once, at its
// first touch, which keeps the list in the order of reaching. The player is told at each touch,
// though, so going back to an earlier checkpoint makes that one current again.
void RevivePointComponent::Reach(const Ref<Collider>& collider) {
    auto point = std::ranges::find(points_, collider, &Point::box);
    if (point == points_.end())
        return;
    if (!IsReached(collider))
        reached_->push_back(*point);
    auto player = OwnPlayer();
    if (!player)
        return;
    player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerRevivePoint, mdata());
    player->TriggerRevivePoint(this);
}

bool RevivePointComponent::IsReached(const Ref<Collider>& collider) {
    return std::ranges::find(*reached_, collider, &Point::box) != reached_->end();
}

// Also counts for who is thrown in or begins inside, and so never touches it from outside.
void RevivePointComponent::InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>& collider) {
    // The test ends the repetition: once the point is listed, further calls from inside do nothing
    // and the player isn't told again.
    if (!IsReached(collider))
        Reach(collider);
}

// Whoever is led through comes back here after a fall, but a course doesn't count it as reached.
void RevivePointComponent::UserIsLedThrough() {
    if (auto player = OwnPlayer(); player && player->RevivePoint() != this)
        player->TriggerRevivePoint(this);
}

std::vector<Vector3> RevivePointComponent::GetRevivePoints() {
    std::vector<Vector3> places;
    for (const Point& point : *reached_)
        places.push_back(point.place);
    return places;
}
std::vector<Vector3> RevivePointComponent::GetInitRevivePoints() {
    // Reads what OnInit has stored, so components that aren't set up yet add nothing.
    std::vector<Vector3> places;
    for (const auto& component : Node::FindBehaviours<RevivePointComponent>())
        for (const Point& point : component->points_)
            places.push_back(point.place);
    return places;
}
void RevivePointComponent::ClearRevivePoint() { reached_->clear(); }
