/*
 * Turns taps on the form's buttons into calls and messages, and keeps no state for going home,
 * turning, jumping or the actions. Only the microphone has one, isonClick, which follows the
 * answer of PersonalChatVoice.
 */
#include "player/hud/HandleForm.h"

#include "chat/voice/PersonalChatVoice.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Icon.h"
#include "hub/HomeController.h"
#include "player/actions/AniController.h"
#include "player/hud/MoveHandle.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(HandleForm, BaseView, FIELDS(_movehandle, VoiceButton),
         METHODS(GoHome, TurnUpright, SwitchMicrophone, OpenActions, Jump))

void HandleForm::HideUI() { _movehandle->Closes(); }
void HandleForm::GoHome() { HomeController::GetInstance()->BackHome(); }
void HandleForm::TurnUpright() { RefreshSceneController::GetInstance()->SceneToPortrait(); }
void HandleForm::Jump() { Watcher::Dispatch(MessageTypes::jumphandle); }
void HandleForm::OpenActions() { SendMessage(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::def); }

void HandleForm::SwitchMicrophone() {
    // Asks for the opposite of the last answer. Flag and icon change together in ChangeVoiceIcon,
    // so without an answer both stay as they were.
    PersonalChatVoice::Instance()->ChangeMuteStaus(!isonClick,
                                                   {this, &HandleForm::ChangeVoiceIcon});
}
void HandleForm::ChangeVoiceIcon(bool isOpen) {
    isonClick = isOpen;
    VoiceButton->GetBelow<engine::Icon>(Inactive::Include)->SetIcon(isOpen ? "mic" : "mic-off");
}
