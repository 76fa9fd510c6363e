/*
 * Leads a figure, the user or a thing along a CPC_CameraPath and plays clips at its points.
 * OnStart checks the kind of target, FindTarget looks until it has come, and Walk takes over the
 * target, builds the path and hooks in its events. Those events call Act, which swaps the running
 * clip routine, and the path's end ends the node. Walk hands taken the steps that give back the
 * user, the character controller and the pose.
 */
#include "npc/timeline/nodes/NpcPathActionNode.h"

#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/physics/CharacterController.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "npc/timeline/path/CPC_CameraPath.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"

DESCRIBE(NpcPathPointData, PathPointData,
         FIELDS(startTime, startActions, actions, endActions, startPlayMode, playMode, endPlayMode))
DESCRIBE(NpcPathActionNodeData, NodeData, FIELDS(targetType, npcName, playerId, points))
DESCRIBE(NpcPathActionNode, ActionNodeBase)

CPC_Point NpcPathPointData::GetPointByData() const {
    CPC_Point point = PathPointData::GetPointByData();
    point.startTime = startTime;
    return point;
}
void NpcPathPointData::SetDataByPoint(const CPC_Point& point) {
    PathPointData::SetDataByPoint(point);
    startTime = point.startTime;
}

void NpcPathActionNode::OnStart(const Any&) {
    int who = About<NpcPathActionNodeData>().targetType;
    if (who == int(Who::Nobody))
        return End();
    if (who < 0 || who > int(Who::Thing))
        return Fail("nobody to walk");
    StartRoutine(FindTarget());
}

// Waits for the person, as people come later than the scene, and only when the user is near.
Routine NpcPathActionNode::FindTarget() {
    constexpr float Pause = 0.25f, Longest = 10;
    const auto& about = About<NpcPathActionNodeData>();
    const std::string name = about.targetType == int(Who::User) ? "player" : about.npcName;
    // Looks 40 times, from 0 to 9.75 s, and fails once 10 seconds are over.
    for (float waited = 0; waited < Longest; waited += Pause) {
        auto target = timeLine->FindPlotCharacter(name);
        auto animator = target ? target->GetBelow<engine::Animator>(Inactive::Include) : nullptr;
        // A person whose node is there but whose animator isn't yet is waited for further, as the
        // clips need one; a thing plays none.
        if (target && (animator || about.targetType == int(Who::Thing))) {
            if (about.targetType != int(Who::Thing))
                figure_ = BorrowedFigure(animator);
            Walk(target);
            co_return;
        }
        co_await Seconds(Pause);
    }
    Fail(name + " isn't there");
}

bool NpcPathActionNode::IsOwnAvatar() const {
    return About<NpcPathActionNodeData>().targetType == int(Who::User) &&
           !timeLine->lineData->plotMode;
}

void NpcPathActionNode::Walk(const Ref<Node>& target) {
    Log::Info(Format("timeline 物体查询：nodeId:{0} npc:{1} obj:{2} 成功找到", nodeData->id,
                     std::string(About<NpcPathActionNodeData>().npcName), target->Name()));
    if (IsOwnAvatar()) {
        // Comes before anything is taken here, so that failing leaves nothing to give back.
        if (!Taken::FreeUser())
            return Fail("the user is busy");
        // Ends when something else takes the avatar, such as a vehicle.
        const Callback<> end = Now([this] { Fail("the user is busy"); });
        PlayerController::GetInstance()->Take(end);
        taken.Until(Callback<>([end] { PlayerController::GetInstance()->GiveBack(end); }));
        taken.Take(Taken::Controls);
        taken.Take(Taken::Buttons);
    }
    if (auto body = target->Get<engine::CharacterController>(); body && body->IsEnabled()) {
        body->SetEnabled(false); // things on the way would hold it up
        taken.Until({body, [body] { body->SetEnabled(true); }});
    }
    if (auto own =
            // Their own behaviour would lead them away again.
        target->GetBelow<engine::BehaviourTree>())
        own->SetEnabled(false);
    // OwnPlayer is asked again, as the avatar may be gone by the time this runs.
    taken.Until({this, [this] {
                     if (IsOwnAvatar() && OwnPlayer())
                         OwnPlayer()->ToStandAni();
                     figure_.Restore();
                 }});
    target->SetActive(true);

    auto path = Create<Node>("CameraPath" + ToText(nodeData->id))->Add<CPC_CameraPath>();
    taken.Own(&path->ThisNode());
    TimeLineManager::SetPathByData(*path, About<NpcPathActionNodeData>());
    // Hooked in before PlayPath, so that the first point's events aren't missed.
    path->onPointStart.Add(Now([this](int point) { Act(point, Part::Before); }));
    path->onPointStartRun.Add(Now([this](int point) { Act(point, Part::Way); }));
    path->onPointEndRun.Add(Now([this](int point) { Act(point, Part::After); }));
    path->onPathEnd.Add(Now([this] { End(); }));
    path->PlayPath(target);
}

// -- Acting ---------------------------------------------------------------------------------------------------------

void NpcPathActionNode::Act(int index, Part part) {
    const auto& about = About<NpcPathActionNodeData>();
    if (about.targetType == int(Who::Thing))
        return;
    // Stops the former part's clips first: a repeating routine doesn't end by itself and would
    // play against the new one.
    engine::StopRoutine(acting_);
    // The path's point numbers index the data's list, so both must keep the same order.
    const auto& point = *about.points[std::size_t(index)];
    const auto& clips = part == Part::Before ? point.startActions
                        : part == Part::Way  ? point.actions
                                             : point.endActions;
    const int mode = part == Part::Before ? point.startPlayMode
                     : part == Part::Way  ? point.playMode
                                          : point.endPlayMode;
    // Without clips the way itself falls back to a walk, repeated whatever the mode is; the two
    // waits start nothing.
    if (!clips.empty())
        acting_ = StartRoutine(PlayActions(clips, mode == 1));
    else if (part == Part::Way)
        acting_ = StartRoutine(PlayActions({"zou2"}, true)); // walks
}

// Takes the list by value, as the routine lives on after Act has returned and its temporary list
// is gone.
Routine NpcPathActionNode::PlayActions(std::vector<std::string> clips, bool loops) {
    do {
        for (const std::string& name : clips) {
            // An empty optional means no answer yet, one holding null means no such clip. Answers
            // stay in clips_, so a repeat or a later point doesn't ask again.
            if (!clips_[name])
                AniController::GetInstance()->GetAinRes(
                    name, {this, [this, name](const auto& came) { clips_[name] = came; }});
            while (!clips_[name])
                co_await NextFrame();
            auto clip = *clips_[name];
            if (!clip)
                continue;
            Play(clip);
            co_await Seconds(clip->Length());
        }
        // Waits a frame in each round; with no clip to be had, a repeating list would otherwise
        // spin without end.
        co_await NextFrame();
    } while (loops);
}

void NpcPathActionNode::Play(const Shared<engine::Clip>& clip) {
    if (IsOwnAvatar())
        PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
    else
        figure_.Play(clip);
}
