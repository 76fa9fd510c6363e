/*
 * A touch asks for the slide clip and turns the camera without waiting for it; the player is taken
 * only when the clip has come. Release then ends the slide, called by the timer, by the user going
 * out or by OnClear, whichever is first.
 */
#include "components/motion/SlideComponent.h"

#include "components/CLoadComponent.h"
#include "engine/scene/Clip.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"

DESCRIBE(SlideComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(SlideComponentData, ComponentData, FIELDS(friction, slidespeed))
}

static bool IsFree() {
    return !CLoadComponent::GetInstance()->HasJoystick() && OwnPlayer() && OwnPlayer()->HasBody();
}

void SlideComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    if (!IsFree())
        return;
    auto slide = [this](const Shared<engine::Clip>& clip) {
        if (!clip || isHeld_ || !IsFree()) // things may have changed while the clip loaded
            return;
        isHeld_ = true;
        PlayerController::GetInstance()->Take({this, &SlideComponent::Release});
        PlayerController::GetInstance()->PlayerReserved(clip);
        clipEnd_ = engine::CallLater(this, clip->Length(), {this, &SlideComponent::Release});
    };
    AniController::GetInstance()->GetAinRes("dz_shahe_huati", {this, slide});
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->ReversalRotate();
}

void SlideComponent::Release() {
    // Clearing the flag first makes a second Release, even one from within GiveBack, do nothing.
    if (!std::exchange(isHeld_, false))
        return;
    // Left running, the timer of this slide could cut the next one short.
    clipEnd_.Kill();
    PlayerController::GetInstance()->GiveBack({this, &SlideComponent::Release});
}
