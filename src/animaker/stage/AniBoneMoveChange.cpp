#include "animaker/stage/AniBoneMoveChange.h"

#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"

using engine::SolveOrder;

DESCRIBE(AniBoneMoveChange, Behaviour)
DESCRIBE(AniBoneMove, AniBoneMoveChange)

void AniBoneMoveChange::OnBeginDrag(const engine::PointerEvent& event) {
    if (dragged_ || !bonePicture || bonePicture->chooseImage.empty())
        return;
    dragged_ = bonePicture;
    finger_ = event.pointer;

    // From the top down: `bonePicTarget` has each bone before those that hang on it.
    chain_.clear();
    for (const auto& one : dragged_->bonePicTarget)
        if (std::ranges::find(dragged_->chooseImage, one) != dragged_->chooseImage.end()) {
            bonePicTarget = one;
            if (dragged_->KeysOf(*one.bone->Parent())) // without keys its turn would be lost
                chain_.push_back({one.bone->Parent()});
        }
    if (dragged_->EAniBodyPartByName(bonePicTarget.bone->Name()) == EAniBodyPart::All)
        chain_.clear(); // the whole avatar moves
    target = bonePicTarget.bone->Position();
    if (!chain_.empty())
        OnSolve(SolveOrder::Reaching, {this, &AniBoneMoveChange::Solve});

    dragged_->SetCameraMove(false);
    dragged_->SetChoose(bonePicTarget);
    if (const auto& stage = dragged_->animationControl)
        stage->isBoneMoving = true;
}

void AniBoneMoveChange::OnDrag(const engine::PointerEvent& event) {
    auto camera = engine::Camera::Main();
    if (!dragged_ || event.pointer != finger_ || !camera)
        return;
    MoveKnob(event.DeltaIn(ThisNode()));

    const Ref<Node>& bone = bonePicTarget.bone;
    // The way alone: the picture's middle may be moved up, which pixels of the screen don't know.
    const Vector3 pixel = camera->WorldToScreen(bone->Position());
    const Vector3 moved{pixel.x + event.delta.x, pixel.y + event.delta.y, pixel.z};
    const Vector3 place =
        bone->Position() + camera->ScreenToWorld(moved) - camera->ScreenToWorld(pixel);
    if (chain_.empty()) {
        bone->SetPosition(place);
        return dragged_->FollowBones();
    }
    // A quick finger asks for more than the bone reaches: it turns that way all the same.
    Vector3 joint = bone->Parent()->Position(), way = place - joint;
    float reach = Vector3::Distance(joint, bone->Position()) + AniManager::dis;
    target = joint + way * std::min(1.0f, reach / std::max(way.Length(), 1e-6f));
    if (bonePicTarget.pic)
        AnimationControl::PicMoveFun(bonePicTarget.pic, target);
}

void AniBoneMoveChange::Solve() {
    if (dragged_)
        BendChain(chain_, *bonePicTarget.bone, target);
    else
        End(); // the avatar was removed
}

void AniBoneMoveChange::OnEndDrag(const engine::PointerEvent& event) {
    if (event.pointer == finger_)
        End();
}

void AniBoneMoveChange::Stop(const Ref<AniManager>& manager) {
    if (dragged_ && dragged_ == manager)
        End();
}

void AniBoneMoveChange::End() {
    OffSolve(SolveOrder::Reaching, {this, &AniBoneMoveChange::Solve});
    MoveKnob({});
    auto avatar = std::exchange(dragged_, nullptr);
    if (!avatar)
        return;
    avatar->SetCameraMove(true);
    avatar->SetChoose({});
    if (const auto& stage = avatar->animationControl)
        stage->isBoneMoving = false;
    avatar->FollowBones();
    avatar->SaveKeyByName(bonePicTarget.keys->boneName);
}

// The second child. It stays within 80 of the middle, where it returns to without a way.
void AniBoneMoveChange::MoveKnob(Vector2 way) {
    if (ThisNode().ChildCount() < 2)
        return;
    auto& knob = ThisNode().Child(1)->Rectangle();
    Vector2 place = way == Vector2() ? Vector2() : knob.AnchoredPosition() + way;
    knob.SetAnchoredPosition(
        {std::clamp(place.x, -80.0f, 80.0f), std::clamp(place.y, -80.0f, 80.0f)});
}
