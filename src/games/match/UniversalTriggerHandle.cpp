/*
 * Calls back when the user enters a box and when they leave it. Contacts tell this for an avatar
 * with a body; without one, two timers compare the user's position with the box. One runs while
 * such a user is inside and ends with the exit callback, the other looks for a user whom somebody
 * brings in. Walls can be put round the same box to keep the user in.
 */
#include "games/match/UniversalTriggerHandle.h"

#include "components/CLoadComponent.h"
#include "engine/physics/BoxCollider.h"
#include "player/PlayerController.h"

#include <cmath>

DESCRIBE(UniversalTriggerHandle, Behaviour)

using engine::BoxCollider;

constexpr float Often = 0.5f; // seconds from one look to the next

Ref<UniversalTriggerHandle> UniversalTriggerHandle::Make(const char* name, const Ref<Node>& parent,
                                                         const Box& box) {
    // A child that is there already is only placed and sized anew, so calling this again with the
    // same name makes no second box.
    auto node = parent->Find(name);
    if (!node) {
        node = Create<Node>(name);
        node->SetParent(parent, Keep::WorldPlace);
        node->SetLayer(engine::Layers::Number("EditorComponet"));
        node->Add<BoxCollider>()->SetTrigger(true);
    }
    node->SetLocalPosition(box.place);
    node->SetLocalAngles(box.angles);
    node->Get<BoxCollider>()->SetSize(box.size);
    auto handle = node->GetOrAdd<UniversalTriggerHandle>();
    // HoldsUser and AddWalls reckon with this copy, so it has to change together with the
    // collider's size.
    handle->size_ = box.size;
    return handle;
}

void UniversalTriggerHandle::SetData(const Callback<>& enter, const Callback<>& exit) {
    callbackEnter = enter;
    callbackExit = exit;
}

bool UniversalTriggerHandle::HoldsUser() const {
    constexpr float knees = 0.2f;
    // Measured a little above the feet, so that somebody on a floor level with the bottom of the
    // box, or slightly below it, still counts as inside.
    const Vector3 at = ThisNode().PointToLocal(PlayerController::GetInstance()->GetRolePosition() +
                                               Vector3(0, knees, 0));
    return std::abs(at.x) <= size_.x / 2 && std::abs(at.y) <= size_.y / 2 &&
           std::abs(at.z) <= size_.z / 2;
}

void UniversalTriggerHandle::AddWalls() {
    constexpr float thick = 0.1f;
    // The walls stand just outside: with a width of 4 their middle is at 2.05 and their inner face
    // at 2.
    const float aside = (size_.x + thick) / 2, ahead = (size_.z + thick) / 2;
    // Walls from an earlier call go first, so there is never more than one set to take away.
    TakeWalls();
    walls_ = Create<Node>("Walls", &ThisNode());
    auto add = [this](Vector3 place, Vector3 size) {
        auto wall = Create<Node>("Wall", walls_);
        wall->SetLocalPosition(place);
        wall->Add<BoxCollider>()->SetSize(size);
    };
    for (float side : {-1.f, 1.f}) {
        add({0, 0, side * ahead}, {size_.x, size_.y, thick});
        add({side * aside, 0, 0}, {thick, size_.y, size_.z});
    }
}
void UniversalTriggerHandle::TakeWalls() { Destroy(std::exchange(walls_, nullptr)); }

static bool IsUser(const Ref<engine::Collider>& other) {
    return OwnPlayer() && &other->ThisNode() == &OwnPlayer()->ThisNode();
}
void UniversalTriggerHandle::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    // Contacts feel the user again, so the timer isn't needed. If it was running, enter is called
    // a second time with no exit between, which the callback has to bear.
    look_.Close();
    callbackEnter();
}
void UniversalTriggerHandle::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    // The exit is held back while the user is still in the box; LookAgain calls it once they are
    // out or gone.
    if (!OwnPlayer()->HasBody() && HoldsUser()) // an avatar that sits or is led can't be felt
        look_.Repeat(Often, {this, &UniversalTriggerHandle::LookAgain});
    else
        callbackExit();
}
void UniversalTriggerHandle::LookAgain() {
    if (OwnPlayer() && HoldsUser())
        return;
    look_.Close();
    callbackExit();
}

void UniversalTriggerHandle::FeelWhoIsBrought() {
    brought_.Repeat(Often, {this, &UniversalTriggerHandle::LookForUser});
}
void UniversalTriggerHandle::LookForUser() {
    auto user = OwnPlayer();
    const bool isWithSomebody = CLoadComponent::GetInstance()->currentInteractionStateEnum ==
                                // Who only drives through doesn't count.
                                UseInteractionState::doubleActionImageCard;
    // A running look_ means that the user already counts as inside, so enter isn't called every
    // half second.
    if (look_.IsRunning() || !isWithSomebody || !user || user->HasBody() ||
        !ThisNode().IsActive() || !HoldsUser())
        return;
    look_.Repeat(Often, {this, &UniversalTriggerHandle::LookAgain});
    callbackEnter();
}
