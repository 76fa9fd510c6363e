/*
 * Answers the simple questions that let a timeline go on. Some nodes settle theirs in OnStart with
 * End or GiveUp; others are asked through CheckTrigger, where false alone means not yet. A talk's
 * answer can't change any more, so its node gives up on a mismatch instead of waiting.
 */
#include "npc/timeline/nodes/PlainTriggers.h"

#include "npc/timeline/TimeLineManager.h"
#include "player/PlayerController.h"
#include "tasks/scenetasks/InSceneTaskManager.h"

DESCRIBE(ContinuedTriggerNodeData, NodeData)
DESCRIBE(ContinuedTriggerNode, TriggerNodeBase)
DESCRIBE(RandomTriggerNodeData, NodeData, FIELDS(weight))
DESCRIBE(RandomTriggerNode, TriggerNodeBase)
DESCRIBE(ColliderTriggerNodeData, NodeData, FIELDS(boxName))
DESCRIBE(ColliderTriggerNode, TriggerNodeBase)
DESCRIBE(TalkTriggerNodeData, NodeData, FIELDS(isTrue, talkEndType, selectIndex))
DESCRIBE(TalkTriggerNode, TriggerNodeBase)
DESCRIBE(FirstEnterTriggerNodeData, NodeData)
DESCRIBE(FirstEnterTriggerNode, TriggerNodeBase)
DESCRIBE(CurTaskTriggerNodeData, NodeData, FIELDS(taskId, judgeMode))
DESCRIBE(CurTaskTriggerNode, TriggerNodeBase)

void ColliderTriggerNode::OnStart(const Any&) {
    interval = 1; // in each frame, as one may run through a small box quickly
    // A missing box would keep CheckTrigger false, so it gives up now.
    if (!TimeLineManager::GetInstance()->GetBoxDataByName(About<ColliderTriggerNodeData>().boxName))
        GiveUp("no such box");
}

bool ColliderTriggerNode::CheckTrigger(const Any&) {
    auto box =
        TimeLineManager::GetInstance()->GetBoxDataByName(About<ColliderTriggerNodeData>().boxName);
    if (!box || !OwnPlayer())
        return false;
    const Vector3 feet = OwnPlayer()->ThisNode().Position();
    // Turning the offset back by the box's angles lets a tilted box be tested along its own axes,
    // with half the scale as reach from its centre. For a box 0.2 high whose centre is 0.8 above
    // the feet, the point at 0.1 is 0.7 off with 0.1 allowed, but the one at 0.8 is inside.
    const Quaternion toBox = Quaternion::FromAngles(box->euler).Inverse();
    auto isIn = [&](float height) {
        Vector3 way = toBox * (feet + Vector3::Up * height - box->pos);
        return std::abs(way.x) <= std::abs(box->scale.x) / 2 &&
               std::abs(way.y) <= std::abs(box->scale.y) / 2 &&
               std::abs(way.z) <= std::abs(box->scale.z) / 2;
    };
    return std::ranges::any_of(std::array{0.1f, 0.8f, 1.5f}, isIn); // a flat one may lie anywhere
}

void TalkTriggerNode::OnStart(const Any& data) {
    auto end = data.TryAs<std::string>();
    if (!end)
        return;
    // "12,2" gives talkId 12 and answer 2; without a comma the whole text is the id and the answer
    // is -1.
    auto comma = end->find(',');
    talkId = end->substr(0, comma);
    selectIndex = comma == std::string::npos ? -1 : engine::ToInt(end->substr(comma + 1));
}

bool TalkTriggerNode::CheckTrigger(const Any&) {
    const auto& about = About<TalkTriggerNodeData>();
    // An answer below 0 fits any selectIndex. With isTrue 0, answer 2 where 1 is wanted gives
    // false != true and gives up; with isTrue 1 the same answer passes.
    bool isSo = talkId.IsSet() && (selectIndex < 0 || selectIndex == about.selectIndex);
    if (isSo != (about.isTrue == 0)) { // the answer is given, so this can't come true any more
        GiveUp();
        return false;
    }
    return true;
}

void FirstEnterTriggerNode::OnStart(const Any&) {
    const bool isFirst =
        !std::exchange(wasAsked_, true) && TimeLineManager::GetInstance()->IsFirstVisit();
    isFirst ? End() : GiveUp();
}

bool CurTaskTriggerNode::CheckTrigger(const Any&) {
    const auto& about = About<CurTaskTriggerNodeData>();
    auto tasks = InSceneTaskManager::GetInstance();
    bool isOpen = tasks->FindTask(about.taskId) >= 0;
    // Without a list a missing task says nothing, yet judgeMode 1 would pass on it; HasList holds
    // that back.
    return tasks->HasList() && isOpen == (about.judgeMode == 0);
}
