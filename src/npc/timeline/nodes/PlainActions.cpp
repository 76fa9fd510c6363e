/*
 * Does small jobs for a timeline, such as moving the user, hiding buttons or submitting a task.
 * Each node does its work from OnStart and reports with End, which lets the line go on. The delay
 * and the task report later, from a callback; the others do so within the call. Where there is
 * nothing to act on, such as an unknown guide or a missing person, the step is left out and the
 * node still ends.
 */
#include "npc/timeline/nodes/PlainActions.h"

#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/PlayerController.h"
#include "proto/records/RewardData.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/scenetasks/InSceneTaskManager.h"

DESCRIBE(TeleportActionNodeData, NodeData, FIELDS(targetPos, targetEuler))
DESCRIBE(TeleportActionNode, ActionNodeBase)
DESCRIBE(DelayActionNodeData, NodeData, FIELDS(time))
DESCRIBE(DelayActionNode, ActionNodeBase)
DESCRIBE(CharacterData, Record, FIELDS(targetType, npcName, playerId))
DESCRIBE(NpcActiveActionNodeData, NodeData, FIELDS(npcList, active))
DESCRIBE(NpcActiveActionNode, ActionNodeBase)
DESCRIBE(ActiveSceneUIActionNodeData, NodeData, FIELDS(isActive))
DESCRIBE(ActiveSceneUIActionNode, ActionNodeBase)
DESCRIBE(StartGuideActionNodeData, NodeData, FIELDS(guideId))
DESCRIBE(StartGuideActionNode, ActionNodeBase)
DESCRIBE(CompleteTaskActionNodeData, NodeData, FIELDS(taskId))
DESCRIBE(CompleteTaskActionNode, ActionNodeBase)

void TeleportActionNode::OnStart(const Any& data) {
    const auto& about = About<TeleportActionNodeData>();
    Log::Info(Format("TeleportAction 传送！！！{0} {1} {2}", about.targetPos.x, about.targetPos.y,
                     about.targetPos.z));
    // A user who can't be freed stays put, yet the node ends. It passes on the data it was started
    // with, so that a node after it can still read it.
    if (Taken::FreeUser()) {
        PlayerController::GetInstance()->SetRolePosition(about.targetPos);
        PlayerController::GetInstance()->SetRoleEuler(about.targetEuler);
    }
    End(data);
}

void DelayActionNode::OnStart(const Any&) {
    DelaySec(About<DelayActionNodeData>().time, {this, [this] { End(); }});
}

void NpcActiveActionNode::OnStart(const Any&) {
    const auto& about = About<NpcActiveActionNodeData>();
    for (const auto& who : about.npcList) {
        // Empty entries and those of targetType 0 give no node and are passed over, like a tid
        // that isn't found.
        auto found = who && who->targetType != 0
                         ? TimeLineManager::GetInstance()->GetObjectByTid(who->npcName)
                         : Ref<Node>();
        if (found)
            found->SetActive(about.active != 0);
    }
    End();
}

void ActiveSceneUIActionNode::OnStart(const Any&) {
    // This is the manager's taken, not the node's own, since the hiding has to outlast this node,
    // which ends at once.
    auto& taken = TimeLineManager::GetInstance()->taken;
    if (About<ActiveSceneUIActionNodeData>().isActive)
        taken.GiveBack(Taken::SceneUi);
    else
        taken.Take(Taken::SceneUi);
    End();
}

void StartGuideActionNode::OnStart(const Any&) {
    auto guides = NewbieGuideController::GetInstance();
    auto row = CfgManager::Instance().GetGuide(About<StartGuideActionNodeData>().guideId);
    if (guides && row) {
        guides->InitTriggerGuide(row);
        Watcher::Dispatch(MessageTypes::InitNewbieGuideConfig); // for a page that is open already
    }
    End();
}

void CompleteTaskActionNode::OnStart(const Any&) {
    auto done = Now([this](const Shared<RewardData>& reward) {
        // No reward, or an empty one, opens no page, so there is no closing to wait for.
        if (!reward || !reward->IsNotEmpty())
            return End();
        // Waits until the reward's page is closed: a talk would lie over it, and a flight would be missed.
        const Callback<> seen = Now([this] { End(); });
        // Listens before the page is asked to open. The same callback is needed to take the
        // listener off again.
        Watcher::On(MessageTypes::Close_CommonGet, seen);
        taken.Until([=] { Watcher::Off(MessageTypes::Close_CommonGet, seen); });
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    });
    InSceneTaskManager::GetInstance()->SubmitTask(
        About<CompleteTaskActionNodeData>().taskId, done,
        Now([this](const Json&) { GiveUp("task not accepted"); }));
}
