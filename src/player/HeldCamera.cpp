#include "player/HeldCamera.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

struct HeldCamera::Before {
    Ref<PlayerCamera> rig;
    bool wasStopped; // it didn't follow the user
    Vector3 place;
    Quaternion turn;
    std::optional<float> zoomed = std::nullopt; // by the user
    engine::Tween widens = {};

    void Widen();
};
static PerWorld<std::weak_ptr<void>> current;

void HeldCamera::Before::Widen() {
    constexpr float Usual = 50, Lasts = 0.5f;
    const float from = rig->GetCamera()->fieldOfView;
    if (zoomed || from >= Usual)
        return;
    zoomed = from;
    widens = engine::StartTween(rig->GetCamera(), Lasts, [rig = rig, from](float part) {
        rig->SetField(engine::Mix(from, Usual, part));
    });
}

bool HeldCamera::WillFollow() const { return before_ && !before_->wasStopped; }

bool HeldCamera::IsHeld() { return !current->expired(); }

bool HeldCamera::Postpones(bool stop) {
    auto before = std::static_pointer_cast<Before>(current->lock());
    if (before)
        before->wasStopped = stop;
    return bool(before);
}

void HeldCamera::Hold(Zoom zoom) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!rig || before_)
        return;
    before_ = std::static_pointer_cast<Before>(current->lock());
    if (!before_) {
        const Node& camera = *rig->GetCameraTran();
        before_ =
            std::make_shared<Before>(rig, rig->IsStopped(), camera.Position(), camera.Rotation());
        Watcher::Dispatch(MessageTypes::camerastophandle, true);
        *current = before_;
    }
    if (zoom == Zoom::Usual)
        before_->Widen();
}

void HeldCamera::GiveBack() {
    auto before = std::exchange(before_, nullptr);
    if (!before || before.use_count() > 1 || !before->rig)
        return;
    current->reset();
    before->widens.Kill();
    if (before->zoomed)
        before->rig->SetField(*before->zoomed);
    // The user may have got up from a seat meanwhile.
    if (!before->wasStopped || !before->rig->IsStopped())
        return Watcher::Dispatch(MessageTypes::camerastophandle, false);
    auto camera = before->rig->GetCameraTran();
    camera->SetPosition(before->place);
    camera->SetRotation(before->turn);
}
