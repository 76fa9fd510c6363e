#include "player/HeldCamera.h"

#include "core/events/MessageTypes.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

struct HeldCamera::Before {
    Ref<PlayerCamera> rig;
    bool wasStopped; // it didn't follow the user
    Vector3 place;
    Quaternion turn;
};
static PerWorld<std::weak_ptr<void>> current;

bool HeldCamera::WillFollow() const { return before_ && !before_->wasStopped; }

bool HeldCamera::IsHeld() { return !current->expired(); }

bool HeldCamera::Postpones(bool stop) {
    auto before = std::static_pointer_cast<Before>(current->lock());
    if (before)
        before->wasStopped = stop;
    return bool(before);
}

void HeldCamera::Hold() {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!rig || before_)
        return;
    before_ = std::static_pointer_cast<Before>(current->lock());
    if (before_)
        return;
    const Node& camera = *rig->GetCameraTran();
    before_ = std::make_shared<Before>(rig, rig->IsStopped(), camera.Position(), camera.Rotation());
    Watcher::Dispatch(MessageTypes::camerastophandle, true);
    *current = before_;
}

void HeldCamera::GiveBack() {
    auto before = std::exchange(before_, nullptr);
    if (!before || before.use_count() > 1 || !before->rig)
        return;
    current->reset();
    if (!before->wasStopped || !before->rig->IsStopped()) // the user has stood up meanwhile
        return Watcher::Dispatch(MessageTypes::camerastophandle, false);
    auto camera = before->rig->GetCameraTran();
    camera->SetPosition(before->place);
    camera->SetRotation(before->turn);
}
