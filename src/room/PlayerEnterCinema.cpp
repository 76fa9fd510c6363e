#include "room/PlayerEnterCinema.h"

#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "engine/physics/Collider.h"
#include "room/RoomSync.h"

DESCRIBE(PlayerEnterCinema, Behaviour)

static bool IsArea(const Ref<engine::Collider>& other) {
    auto parent = other->ThisNode().Parent();
    return parent && parent->Name() == "camera_trigger";
}

static void ListenTo(const std::string& channel) {
    auto joined = [](bool) {
        if (auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView)
            chat->microphone->CloseVoice2();
    };
    const auto& access = *ChatVoiceSystem::access;
    ChatVoiceSystem::ChangeSDKFun(channel, access.source, access.ispush, Callback<bool>(joined),
                                  MicrophoneIs::AsBefore);
}

void PlayerEnterCinema::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (IsArea(other) && inside_.insert(other->ThisNode().Name()).second)
        ListenTo(other->ThisNode().Name());
}
void PlayerEnterCinema::OnTriggerExit(const Ref<engine::Collider>& other) {
    auto room = RoomSync::GetInstance();
    if (inside_.erase(other->ThisNode().Name()) && room->IsInRoom()) // else it goes with the room
        ListenTo(inside_.empty() ? std::string(room->sceneId) : *inside_.begin());
}
