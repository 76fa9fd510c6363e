/*
 * Shows a button by the user's pet and sends a message when it is tapped. LateFrame decides
 * whether the button is offered, Place gives its point in the world or none, and ScreenPart is
 * handed the result. SwitchState takes the button away while the card is open.
 */
#include "inventory/pets/PetInterBtn.h"

#include "components/icons/ScreenIcon.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetUnderName.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/ScreenPart.h"

DESCRIBE(PetInterBtn, Behaviour)

void PetInterBtn::Created() {
    // The tap itself doesn't touch isOpen_; that changes only through SwitchState.
    ThisNode().GetBelow<engine::Button>()->clicked.Add(
        {this, [] { SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true); }});
}

std::optional<Vector3> PetInterBtn::Place(const Node& camera) {
    constexpr float Near = 3, Above = 0.3f, AboveName = 0.55f, Beside = 0.6f;
    auto pet = PetManager::GetInstance()->PetController();
    auto player = OwnPlayer();
    if (!pet || !player ||
        (pet->ThisNode().Position() - player->ThisNode().Position()).Length() > Near)
        return std::nullopt;
    const Node& head = pet->Head ? *pet->Head : pet->ThisNode();
    // A carried pet hangs under the player's node. Against the camera's right, the button goes to
    // the left of the head.
    if (pet->ThisNode().IsUnder(player->ThisNode()))      // a face or buttons are above it
        return head.Position() - camera.Right() * Beside; // what they look at is on the right
    // A name over the head takes up room, so the button goes 0.25 higher.
    const bool hasName = pet->ThisNode().Get<PetUnderName>()->IsOnHead();
    return head.Position() + Vector3::Up * (hasName ? AboveName : Above);
}

void PetInterBtn::LateFrame() {
    auto camera = CameraController::GetInstance()->GetCamera();
    const bool isOffered = camera && !isOpen_ && ScreenIcon::IsLayerShown();
    Get<ScreenPart>()->Over(isOffered ? Place(camera->ThisNode()) : std::nullopt);
}
