#include "hub/doors/JumpSceneComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "core/events/MessageTypes.h"
#include "hub/doors/JumpInSceneCtr.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopPublic.h"
#include "proto/team.pb.h"
#include "scene/LoadController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(JumpSceneComponent, ComponentUniBase)

bool JumpSceneComponent::InitObject(const SavedComponent& saved) {
    auto door = saved.record.As<ObjComponentConfig::JumpSceneSaveData>();
    if (!door)
        return false;
    auto type = TriggerType(door->triggerType);
    if (type == TriggerType::AtOnce) // nobody would see the room, nor find a way out of it
        type = TriggerType::Enter;
    using Extension = PAEditorComponentExtension;
    return Extension::InitObject<JumpSceneComponent>(ComponentClass::JumpSceneSave, saved,
                                                     {.type = type, .icon = "door"});
}

void JumpSceneComponent::InitComplete() {
    if (data->triggerType != int(TriggerType::Click) && !std::exchange(isShut_, true))
        StartRoutine(AwaitUserOutside());
}

// A user who arrives right in a door hasn't gone through it, or two rooms could hand them on for ever.
Routine JumpSceneComponent::AwaitUserOutside() {
    constexpr float between = 0.3f;
    do
        co_await Seconds(between);
    while (LoadController::GetInstance()->IsOpen() ||
           (m_TriggerExtendComponent && m_TriggerExtendComponent->IsUserThere()));
    isShut_ = false;
}

void JumpSceneComponent::ClickEventHandler(bool on) {
    if (isShut_)
        return;
    TypedComponent::ClickEventHandler(on);
    if (on) // whoever stays after all can tap it again
        EnterClickTriggerExit();
}

// Who plays in a team is asked whether to leave it. The others stay here either way.
void JumpSceneComponent::Play() {
    auto doors = JumpInSceneCtr::GetInstance();
    if (doors && doors->IsUnderWay()) // an answer wouldn't count now
        return;
    auto team = PlayMateManager::GetInstance()->GetTeamInfo();
    if (!team || team->Users.size() <= 1)
        return Go(bool(team));
    if (std::exchange(isAsking_, true))
        return;
    auto question = Create<PlayMatePopPublic>();
    question->des = "You will travel to other scene, which requires leaving playmates?";
    question->confirmText = "CONFIRM";
    question->cancelText = "CANCLE";
    question->confirmAction = {this, [this] { Go(true); }};
    question->cancelAction = {this, [this] { Go(false); }};
    question->neitherAction = {this, [this] { isAsking_ = false; }};
    SendMessage(GameCustomEvent::OPEN_PlayMatePop_VIEW, question);
}

void JumpSceneComponent::Go(bool isLeaveTeam) {
    isAsking_ = false;
    Watcher::Dispatch(MessageTypes::JumpScene, Ref<JumpSceneComponent>(this), isLeaveTeam);
}
