#include "chat/voice/ChatVoiceSystem.h"

#include "scene/CustomSceneInfo.h"

void ChatVoiceSystem::ChangeSDKFun(const Shared<CustomSceneInfo>&, const std::string&, int, bool,
                                   const Callback<bool>&, ZegoChatType, bool, bool) {
    NotYetBuilt();
}

void ChatVoiceSystem::ReconnectNet(const std::string&, int, bool, const Callback<bool>&, bool) {
    NotYetBuilt();
}
