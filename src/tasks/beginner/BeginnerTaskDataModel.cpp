/*
 * Holds a reward's reply until the guide is ready to show it, then sends the message that opens
 * the page. The reply and the guide's call may come in either order; each of them tries to open,
 * and the second one succeeds.
 */
#include "tasks/beginner/BeginnerTaskDataModel.h"

#include "engine/scene/Tween.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/beginner/BeginnerTaskShowData.h"

DESCRIBE(BeginnerTaskDataModel, brask::uikit::BaseModel)

static bool IsGuided() {
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->NewGuideIsUse(GuideType::NewbieGuide);
}

void BeginnerTaskDataModel::SetTaskGuideReceive(const Json& reply) {
    if (!IsGuided())
        return;
    Log::Info("领取用户指定玩法引导任务的目标奖励:" + reply.Write());
    // One reply is kept at a time, so a later one replaces one that hasn't been shown.
    mTaskGuideReceive = reply;
    OpenTaskGuideReceive();
}

void BeginnerTaskDataModel::SetTaskGuideReceiveUse() {
    if (!IsGuided())
        return;
    mTaskGuideReceiveIsUse = true;
    OpenTaskGuideReceive();
}

void BeginnerTaskDataModel::OpenTaskGuideReceive() {
    // Returns while either half is missing; the setter of the other half calls again.
    if (!mTaskGuideReceiveIsUse || mTaskGuideReceive.IsNull())
        return;
    mTaskGuideReceiveIsUse = false;
    // Emptied here and carried by the callback, so the same reply can't open the page twice, and
    // one that comes during the delay isn't mixed up with it.
    auto open = [this, reply = std::exchange(mTaskGuideReceive, Json())] {
        SendMessage(GameCustomEvent::OPEN_BeginnerTask_VIEW,
                    Create<BeginnerTaskShowData>(BeginnerTaskType::ReachTarget, reply));
    };
    auto guides = NewbieGuideController::GetInstance()->mDataModel;
    if (guides->IsAt("UIBeginnerTask") || guides->IsAt("UICommodityShowcase"))
        engine::CallLater(this, 0.1f, {this, open});
}
