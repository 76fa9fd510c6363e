#include "npc/timeline/nodes/TalkActionNode.h"

#include "npc/timeline/TalkView.h"
#include "npc/timeline/TimeLine.h"
#include "tasks/reward/CommonGetController.h"

DESCRIBE(TalkActionNodeData, NodeData, FIELDS(talkId))
DESCRIBE(TalkActionNode, ActionNodeBase)

void TalkActionNode::OnStart(const Any&) {
    std::string id = About<TalkActionNodeData>().talkId;
    Log::Info("TimeLine TalkView 请求数据" + id);
    TalksData::Ask(
        id, Now<Shared<TalksData>>([this](const auto& talks) { StartRoutine(Show(talks)); }));
}

// The camera goes back to the user only if no flight follows.
void TalkActionNode::OnEnd(const Any&) {
    if (timeLine->isStarted && timeLine->LeadsToFlight(nodeData->id))
        timeLine->taken.Take(Taken::Camera);
}

Routine TalkActionNode::Show(Shared<TalksData> talks) {
    // Another line has somebody talk, or the user looks at what they have got.
    while (!TalkView::IsFree(timeLine) || CommonGetController::IsOpen())
        co_await NextFrame();
    auto view = TalkView::Show(talks, timeLine, timeLine->LeadsTo<TalkActionNode>(nodeData->id));
    if (!view) {
        GiveUp("nothing to say");
        co_return;
    }
    view->onClose = Now<std::string>([this](const std::string& end) { End(end); });
    // Also when it stays for the next talk, and that doesn't come.
    timeLine->taken.Until({view, [view] { view->Destroy(); }});
}
