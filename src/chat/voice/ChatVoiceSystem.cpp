#include "chat/voice/ChatVoiceSystem.h"

#include "scene/CustomSceneInfo.h"

void ChatVoiceSystem::ChangeSDKFun(const Shared<CustomSceneInfo>&, const std::string&, bool,
                                   const Callback<bool>&, ZegoChatType, bool, bool) {
    NotYetBuilt();
}
