#include "room/PlayerEnterCinema.h"

#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "core/events/MessageTypes.h"
#include "room/RoomSync.h"

DESCRIBE(PlayerEnterCinema, Behaviour)

void PlayerEnterCinema::Created() {
    Watcher::On(MessageTypes::RoomJoinOK, {this, &PlayerEnterCinema::OnJoined});
}

std::string PlayerEnterCinema::Channel() const {
    return Inside().empty() ? std::string(RoomSync::GetInstance()->sceneId) : *Inside().begin();
}

void PlayerEnterCinema::OnChange(const Names&) {
    // Without a room there are no voices; OnJoined follows later.
    if (!RoomSync::GetInstance()->IsInRoom())
        return;
    auto joined = [](bool) {
        if (auto microphone = CommonChatSystemController::Microphone())
            microphone->CloseVoice2();
    };
    const auto& access = *ChatVoiceSystem::access;
    ChatVoiceSystem::ChangeSDKFun(Channel(), access.source, access.ispush, Callback<bool>(joined));
}

// After a lost link the channel may be another one: the room has a new name, or the user has walked on.
void PlayerEnterCinema::OnJoined() {
    const auto& access = *ChatVoiceSystem::access;
    ChatVoiceSystem::ReconnectNet(Channel(), access.source, access.ispush, {});
}
