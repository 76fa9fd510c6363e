/*
 * Tasks for behaviour trees that let a scene's people play clips, walk a path, turn and show
 * effects. Those that need the NPCController look it up once in OnAwake and go on without it when
 * there is none. NPCPlayAniAction and NPCTalkAction stay Running over several frames; the path and
 * turning tasks do one frame's share and succeed, so the tree has to repeat them.
 */
#include "npc/ai/NPCActions.h"

#include "assets/download/Fetch.h"
#include "components/effects/EffectorController.h"
#include "components/effects/ParticleBinderData.h"
#include "editor/components/ModelPointData.h"
#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "npc/ai/Steps.h"
#include "util/GameTool.h"

DESCRIBE(NPCPlayAniAction, engine::Task, FIELDS(anilist, IsLoop))
DESCRIBE(NPCTalkAction, engine::Task, FIELDS(content))
DESCRIBE(NPCPartolAction, engine::Task, FIELDS(speed, targetPos))
DESCRIBE(NPCEffectAction, engine::Task, FIELDS(guid))
DESCRIBE(NPCRotateActioin, engine::Task, FIELDS(rotateSpeed))
DESCRIBE(NPCActioning, engine::Task, FIELDS(RobotType))
DESCRIBE(NPCDancerAction, engine::Task, FIELDS(RobotType))
DESCRIBE(PlayActionClick, engine::Task, FIELDS(RobotType))
DESCRIBE(NPCDJExitAction, engine::Task)
DESCRIBE(NPCDjingActionList, engine::Task)
DESCRIBE(NPCNearBubble, engine::Task)
DESCRIBE(NPCNearGreet, engine::Task)

static Ref<NPCController> ControllerOf(const engine::Task& task) {
    // The tree's own variable goes before the component on the owner. Both may be missing, so
    // callers test the result.
    auto known = task.tree->Get<Ref<NPCController>>("Controller");
    return known ? known : task.owner->Get<NPCController>();
}

// -- A clip ----------------------------------------------------------------------------------------------------------

void NPCPlayAniAction::OnAwake() { controller = ControllerOf(*this); }

void NPCPlayAniAction::OnStart() {
    // Set before the clip is fetched, so OnUpdate reports Running while it loads. Without a
    // controller or a name the task succeeds at its first update.
    playing = controller && !anilist.empty();
    left_ = 0;
    if (!playing)
        return;
    std::string name = anilist[std::size_t(GameTool::Random(0, int(anilist.size())))];
    // Next comes before IfWanted, so that an answer to an earlier start no longer counts.
    clip_.Next();
    FetchClip(name, clip_.IfWanted(this, &NPCPlayAniAction::OnClip));
}

void NPCPlayAniAction::OnClip(const Shared<engine::Clip>& clip) {
    // When no clip comes, left_ stays 0 and the task ends instead of waiting on.
    if (clip && controller) {
        controller->PlayReserved(clip, true);
        left_ = clip->Length();
    }
    playing = left_ > 0; // a clip of no length is a pose, and over at once
}

engine::Task::Status NPCPlayAniAction::OnUpdate() {
    // While the clip is still loading left_ is 0, so nothing is counted down and playing stays
    // true.
    if (left_ > 0 && (left_ -= Clock::FrameTime()) <= 0)
        playing = false;
    return playing ? Status::Running : Status::Success;
}
// A clip that arrives after the task has ended must not start playing.
void NPCPlayAniAction::OnEnd() { clip_.Next(); }

// -- Others ----------------------------------------------------------------------------------------------------------

void NPCTalkAction::OnStart() { left_ = 5; }
// Waits out the 5 seconds from OnStart and only then writes the content, once for each run.
engine::Task::Status NPCTalkAction::OnUpdate() {
    if ((left_ -= Clock::FrameTime()) > 0)
        return Status::Running;
    Log::Info(content);
    return Status::Success;
}

void NPCPartolAction::OnAwake() { controller = ControllerOf(*this); }

// False without a path: they stay where they are.
bool NPCPartolAction::FindNext() {
    // The controller, its data and the path may each be missing.
    auto path = controller && controller->npcData ? controller->npcData->path : nullptr;
    if (!path || path->path.empty())
        return false;
    targetPos = path->GetNextPoint();
    return true;
}
void NPCPartolAction::OnStart() {
    // Zero stands for no aim. An aim kept from the last run, or a targetPos set beforehand, is
    // walked to first; only without these is the path asked.
    goes_ = goes_ || targetPos != Vector3::Zero || FindNext();
    if (controller)
        Steps::Show(controller->Ani, goes_ ? "walk" : "idle");
}
engine::Task::Status NPCPartolAction::OnUpdate() {
    if (goes_ && !Steps::IsAt(*owner, targetPos)) {
        Steps::TowardsPoint(*owner, targetPos, speed);
    } else {
        // Reached, or nowhere to go: the path is asked again at each such update, and the first
        // step to a new point comes one update later.
        targetPos = Vector3::Zero;
        goes_ = FindNext();
    }
    return Status::Success;
}

void NPCEffectAction::OnStart() {
    using namespace AnimatorEditor;
    std::string element = guid;
    if (element.empty())
        return Log::Info("an effect of the scene's people names no element");
    // The entry may be missing, be null or hold no particles; in each case nothing is loaded.
    const auto* bound = ModelPointData::EffectorSet->Get(element);
    if (bound && *bound && !(*bound)->BinderParticles.empty())
        EffectorController::LoadEffector(element, owner, (*bound)->BinderParticles, true);
}

engine::Task::Status NPCRotateActioin::OnUpdate() {
    // Scaled by the frame time: 3 degrees a second make 0.06 in a frame of 0.02 s.
    owner->Turn({0, rotateSpeed * Clock::FrameTime(), 0});
    return Status::Success;
}

void NPCDancerAction::OnAwake() { Log::Info(owner->Name()); }
engine::Task::Status NPCDancerAction::OnUpdate() {
    if (RobotType)
        return Status::Failure;
    // The event is read at each update but logged only when it differs from the last one, which
    // keeps the log from filling up.
    if (auto event = tree->Get<std::string>("EventActionPlay"); event != told_)
        Log::Info(told_ = event);
    return Status::Success;
}

engine::Task::Status PlayActionClick::OnUpdate() {
    // RobotType is text here, while NPCDancerAction and NPCActioning have a bool of that name.
    Log::Info("RobotType   " + *RobotType);
    return Status::Success;
}
