#include "inventory/pets/PetInterBtn.h"

#include "components/icons/BesideFace.h"
#include "components/icons/ScreenIcon.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetUnderName.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

DESCRIBE(PetInterBtn, Behaviour)

void PetInterBtn::Created() {
    ThisNode().GetOrAdd<engine::CanvasGroup>()->SetAlpha(0);
    paw_ = ThisNode().GetBelow<engine::Button>();
    paw_->clicked.Add({this, [] { SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true); }});
}

std::optional<Vector3> PetInterBtn::Place(const Node& camera) {
    constexpr float Near = 3, Above = 0.3f, AboveName = 0.55f, Beside = 0.6f;
    auto pet = PetManager::GetInstance()->PetController();
    auto player = OwnPlayer();
    if (!pet || !player ||
        (pet->ThisNode().Position() - player->ThisNode().Position()).Length() > Near)
        return std::nullopt;
    const Node& head = pet->Head ? *pet->Head : pet->ThisNode();
    if (pet->ThisNode().IsUnder(player->ThisNode())) // over it are a face or the room's buttons
        return head.Position() + camera.Right() * Beside;
    const bool hasName = pet->ThisNode().Get<PetUnderName>()->IsOnHead();
    return head.Position() + Vector3::Up * (hasName ? AboveName : Above);
}

// The camera has its place by then.
void PetInterBtn::LateFrame() {
    constexpr float Fades = 0.2f;
    auto camera = CameraController::GetInstance()->GetCamera();
    auto place = camera && !isOpen_ ? Place(camera->ThisNode()) : std::nullopt;
    const bool isInView = place && ConstantUtils::IsInView(*place, camera);
    if (isInView && !paw_->IsHeld()) { // it stays under the finger
        const Vector2 at(
            ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), *place, camera));
        const Vector2 size = ThisNode().Rectangle().Size();
        ThisNode().SetLocalPosition(Vector3(BesideButtons(ThisNode(), size, size.y / 2, at)));
    }
    const bool isSeen = isInView && ScreenIcon::MayShow(ThisNode());
    auto group = Get<engine::CanvasGroup>();
    group->FadeTo(isSeen, Fades);
    group->SetBlocksPointers(isSeen);
}
