#include "hub/doors/JumpSceneComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopPublic.h"
#include "proto/team.pb.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(JumpSceneComponent, ComponentUniBase)

bool JumpSceneComponent::InitObject(const SavedComponent& saved) {
    auto door = saved.record.As<ObjComponentConfig::JumpSceneSaveData>();
    return door && PAEditorComponentExtension::InitObject<JumpSceneComponent>(
                       ComponentClass::JumpSceneSave, saved, TriggerType(door->triggerType));
}

// The others of a team are asked about. They stay, whatever the answer is, but only a "yes" leaves them.
void JumpSceneComponent::Play() {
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
    SendMessage(GameCustomEvent::OPEN_PlayMatePop_VIEW, question);
}

void JumpSceneComponent::Go(bool isLeaveTeam) {
    isAsking_ = false;
    Watcher::Dispatch(MessageTypes::JumpScene, Ref<JumpSceneComponent>(this), isLeaveTeam);
}
