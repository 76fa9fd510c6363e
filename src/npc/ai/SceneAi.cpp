/*
 * Replays a recorded walk in an endless round. Init takes the record and puts the node at its
 * first place; without a record that has places the figure idles, since PerFrame does nothing
 * until playerPathRecord is set. PerFrame gathers real time, has UpdateAction move on by one place
 * per interval, and lets Interpolate set the node between before_ and receive_ in each frame.
 */
#include "npc/ai/SceneAi.h"

#include "config/tables/DataController.h"
#include "engine/animation/Animator.h"
#include "npc/people/FigureClip.h"
#include "player/AnimatorEditorEvent.h"
#include "proto/clients.pb.h"

DESCRIBE(SceneAi, RoleBase)

void SceneAi::Init(const Shared<Protos::PlayerPathRecord>& path) {
    // At least one step a second, so that a setting of 0 can't divide by zero; 10 gives 0.1
    // seconds.
    syncpushInterval = 1.f / float(std::max(DataController::CustomArg->tcp_sync_pre_second, 1));
    if (animator)
        animator->ThisNode().GetOrAdd<AnimatorEditorEvent>()->isPlayer = false;
    clip_ = ThisNode().GetOrAdd<FigureClip>();
    clip_->Play("idle");
    if (!path || path->SyncUserPositions.empty())
        return;
    playerPathRecord = path;
    before_ = receive_ = PoseOf(0);
    ThisNode().SetPosition(receive_.place);
    ThisNode().SetRotation(receive_.turn);
}

SceneAi::Pose SceneAi::PoseOf(int step) const {
    const auto& place = playerPathRecord->SyncUserPositions[std::size_t(step)];
    return {{place.X, place.Y, place.Z}, Quaternion::FromAngles({0, place.RY, 0})};
}

void SceneAi::PerFrame() {
    if (!playerPathRecord)
        return;
    since_ += Clock::RealFrameTime();
    if (since_ >= syncpushInterval) {
        // At an interval of 0.1, a frame that brings since_ to 0.35 leaves 0.1 instead of 0.25:
        // one step now and one in the next frame.
        since_ =
            // After a pause nothing is made up for.
            std::min(since_ - syncpushInterval, syncpushInterval);
        UpdateAction();
    }
    Interpolate();
}

void SceneAi::UpdateAction() {
    step_ = (step_ + 1) % int(playerPathRecord->SyncUserPositions.size());
    before_ = std::exchange(receive_, PoseOf(step_));
    const std::string& clip = playerPathRecord->SyncUserPositions[std::size_t(step_)].Ani;
    clip_->Play(clip);
    const auto& settings = *DataController::CustomArg;
    if (animator)
        animator->speed = clip == "run"    ? settings.RunAniSpeed
                          : clip == "walk" ? settings.WalkAniSpeed
                                           : 1;
}

void SceneAi::Interpolate() {
    float part = std::min(since_ / syncpushInterval, 1.f);
    Node& node = ThisNode();
    Vector3 place = Vector3::Lerp(before_.place, receive_.place, part);
    Quaternion turn = Quaternion::Slerp(before_.turn, receive_.turn, part);
    // Goes half of what is left in each frame, so the node trails the reckoned pose and corners
    // come out soft.
    node.SetPosition(Vector3::Lerp(node.Position(), place, 0.5f));
    node.SetRotation(Quaternion::Slerp(node.Rotation(), turn, 0.5f));
}
