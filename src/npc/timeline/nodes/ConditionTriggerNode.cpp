/*
 * Waits for a button, for nearness or for finished tasks. OnStart checks the document's numbers
 * and, for a button, listens until the node's `taken` is given back. The inherited OnUpdate asks
 * CheckTrigger from time to time, so OnButton only notes a press, which then isn't lost between
 * two tests.
 */
#include "npc/timeline/nodes/ConditionTriggerNode.h"

#include "core/events/Watcher.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/PlayerController.h"

DESCRIBE(ConditionTriggerNodeData, NodeData,
         FIELDS(conditionType, btnType, pos, distance, taskCountType, taskCount, gameEventType))
DESCRIBE(ConditionTriggerNode, TriggerNodeBase)

static constexpr Event<> buttons[] = {Event<>{"SKShiyongBtnClick"}, Event<>{"SKBaogaoBtnClick"},
                                      Event<>{"SKKillBtnClick"}, Event<>{"SKPohuaiBtnClick"}};

void ConditionTriggerNode::OnStart(const Any&) {
    using Kind = ConditionTriggerNodeData::Kind;
    const auto& about = About<ConditionTriggerNodeData>();
    // A press from an earlier run doesn't count.
    isBtnClicked = false;
    if (about.conditionType < 0 || about.conditionType > int(Kind::Tasks))
        return GiveUp("no such condition");
    if (Kind(about.conditionType) != Kind::Button)
        return;
    // btnType is a place in `buttons`, so it is checked before it is used as one.
    if (about.btnType < 0 || about.btnType >= int(std::size(buttons)))
        return GiveUp("no such button");
    const Event<> event = buttons[about.btnType];
    Callback<> heard(this, &ConditionTriggerNode::OnButton);
    Watcher::On(event, heard);
    taken.Until([=] { Watcher::Off(event, heard); });
}

bool ConditionTriggerNode::CheckTrigger(const Any&) {
    const auto& about = About<ConditionTriggerNodeData>();
    switch (ConditionTriggerNodeData::Kind(about.conditionType)) {
    case ConditionTriggerNodeData::Kind::Button: return isBtnClicked;
    case ConditionTriggerNodeData::Kind::Distance:
        return OwnPlayer() &&
               (OwnPlayer()->ThisNode().Position() - about.pos).Length() <= about.distance;
    case ConditionTriggerNodeData::Kind::Tasks: break;
    }
    const float done = float(SKTaskCtr::FinisNum());
    if (about.taskCountType == 0)
        return about.taskCount <= done;
    const int all = SKTaskCtr::TaskAmout();
    // No tasks at all means not yet, and avoids a division by 0. With taskCount 50, 4 of 6 done is
    // 0.67 and enough, 2 of 6 is 0.33 and not.
    return all > 0 && done / float(all) >= about.taskCount * 0.01f;
}
