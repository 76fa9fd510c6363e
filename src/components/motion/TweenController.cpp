/*
 * Moves a node along a TweenCourse made from a binder's entries, then puts it back. Created notes
 * the pose that ReplayItem needs, both as the first point of each way and as the place to return
 * to. LoadGlimra hands over the binder and plays or resets at once; after that PerFrame works out
 * the pose from the time since begun_.
 */
#include "components/motion/TweenController.h"

namespace AnimatorEditor {

DESCRIBE(TweenBinder, Record, FIELDS(SelectType, delayTime, type, tweenSets))
DESCRIBE(TweenController, Behaviour)

void TweenController::LoadGlimra(const std::string& guid, const Ref<Node>& parent,
                                 const Shared<TweenBinder>& binder, bool isshow) {
    auto controller = parent->GetOrAdd<TweenController>();
    controller->guid = guid;
    controller->tweenBinder = binder;
    controller->ReplayItem(isshow);
}

void TweenController::Created() {
    OldCenterVect = Create<TweenPath::Point>();
    OldCenterVect->Position = ThisNode().Position();
    OldCenterVect->Rotate = ThisNode().Rotation();
    OldCenterVect->Scale = ThisNode().LocalScale();
}

void TweenController::ReplayItem(bool isreplay) {
    if (!tweenBinder || tweenBinder->tweenSets.empty())
        return;
    course_.reset();
    // With the course gone PerFrame does nothing more, so this one step back is enough to leave
    // the node at rest.
    if (!isreplay)
        return GoTo({OldCenterVect->Position, OldCenterVect->Rotate, OldCenterVect->Scale});
    TweenPath::Points points{OldCenterVect};
    for (const auto& entry : tweenBinder->tweenSets) {
        if (!entry)
            continue;
        auto point = Create<TweenPath::Point>();
        point->Ease = entry->Ease;
        point->RunTimes = entry->times;
        point->Delaytime_P = entry->delaytime;
        point->Delaytime_R = entry->delaytime2;
        point->Delaytime_S = entry->delaytime3;
        point->Position = entry->Fx_Position;
        // Entries hold angles, while the path mixes quaternions.
        point->Rotate = Quaternion::FromAngles(entry->FX_Rotate);
        point->Scale = entry->Fx_Scale;
        points.push_back(point);
    }
    course_.emplace(TweenPath(points, false), tweenBinder->SelectType);
    begun_ = Clock::Now();
}

void TweenController::PerFrame() {
    if (!course_)
        return;
    double time = Clock::Now() - begun_;
    // Only a course of kind Once is ever over; the other kinds run until ReplayItem is called
    // again.
    if (course_->IsOver(time))
        ReplayItem(false);
    else
        GoTo(course_->At(time));
}

void TweenController::GoTo(const TweenPath::Pose& pose) {
    ThisNode().SetPosition(pose.position);
    ThisNode().SetRotation(pose.rotation);
    ThisNode().SetLocalScale(pose.scale);
}

} // namespace AnimatorEditor
