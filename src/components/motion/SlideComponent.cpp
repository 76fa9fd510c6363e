#include "components/motion/SlideComponent.h"

#include "components/CLoadComponent.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Tween.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"

DESCRIBE(SlideComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(SlideComponentData, ComponentData, FIELDS(friction, slidespeed))
}

void SlideComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    if (CLoadComponent::GetInstance()->HasJoystick())
        return;
    auto slide = [this](const Shared<engine::Clip>& clip) {
        if (!clip || isHeld_)
            return;
        isHeld_ = true;
        PlayerController::GetInstance()->IsContorl = false;
        PlayerController::GetInstance()->PlayerReserved(clip);
        engine::CallLater(this, clip->Length(), {this, &SlideComponent::Release});
    };
    AniController::GetInstance()->GetAinRes("dz_shahe_huati", {this, slide});
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->ReversalRotate();
}

void SlideComponent::Release() {
    if (std::exchange(isHeld_, false))
        PlayerController::GetInstance()->IsContorl = true;
}
