#include "npc/timeline/nodes/TalkActionNode.h"

#include "npc/timeline/TalkView.h"
#include "npc/timeline/TimeLine.h"
#include "tasks/reward/CommonGetController.h"

DESCRIBE(TalkActionNodeData, NodeData, FIELDS(talkId))
DESCRIBE(TalkActionNode, ActionNodeBase)

void TalkActionNode::OnStart(const Any&) {
    std::string id = About<TalkActionNodeData>().talkId;
    Log::Info("TimeLine TalkView 请求数据" + id);
    TalksData::Ask(id, Now([this](const auto& talks) { StartRoutine(Show(talks)); }));
}

// Holds the camera if a flight follows, so that it doesn't go back to the user first.
void TalkActionNode::OnEnd(const Any&) {
    if (timeLine->isStarted && timeLine->LeadsToFlight(nodeData->id))
        timeLine->taken.Take(Taken::Camera);
}

Routine TalkActionNode::Show(Shared<TalksData> talks) {
    // Waits for another line's talk, or for the page of what the user has just got.
    while (!TalkView::IsFree(timeLine) || CommonGetController::IsOpen())
        co_await NextFrame();
    auto view = TalkView::Show(talks, timeLine, timeLine->LeadsTo<TalkActionNode>(nodeData->id));
    if (!view) {
        GiveUp("nothing to say");
        co_return;
    }
    view->onClose = Now([this](const std::string& end) { End(end); });
    // Closes the view with the line, also when it stays open for a talk that doesn't come.
    timeLine->taken.Until({view, [view] { view->Destroy(); }});
}
