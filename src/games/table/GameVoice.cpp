#include "games/table/GameVoice.h"

#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "room/RoomSync.h"
#include "server/commands/Sharing.h"

DESCRIBE(GameVoice, Object)

GameVoice::GameVoice(std::string key, const Callback<std::string, float>& hears)
    : key_(std::move(key)), hears_(hears) {}

// -- In and out ------------------------------------------------------------------------------------------------------

// Joins anew, after the room's page: if that joined last, nobody here would hear how loud the user talks.
void GameVoice::JoinVoice() {
    const auto& sceneId = RoomSync::GetInstance()->sceneId;
    if (!sceneId.IsSet())
        return Log::Error("sceneid:不存在!!!");
    const auto& access = *ChatVoiceSystem::access;
    if (channel_ != Left && access.channelName == sceneId && !access.ispush)
        return;
    if (std::exchange(channel_, Wanted) == Left)
        Watcher::On(MessageTypes::voicevolumechange, {this, &GameVoice::Tell});
    constexpr int FromRoom = 2;
    ChatVoiceSystem::ChangeSDKFun(sceneId, FromRoom, false, {this, &GameVoice::OnJoined});
}

void GameVoice::OnJoined(bool isIn) {
    Log::Info(std::string("游戏语音加入:") + (isIn ? "True" : "False"));
    if (channel_ == Left) // the game has left before the answer came
        return;
    channel_ = isIn ? Joined : Wanted;
    if (!isIn)
        return;
    if (isOpen_)
        OpenVoice(*isOpen_, showsOpen_);
    if (isShielded_)
        ShieldVoice(*isShielded_);
}

void GameVoice::ExitVoice() {
    channel_ = Left;
    isOpen_ = isShielded_ = {};
    told_ = 0;
    Watcher::Off(MessageTypes::voicevolumechange, {this, &GameVoice::Tell});
    PersonalChatVoice::Instance()->LeaveChannel();
}

// -- Talking and hearing ---------------------------------------------------------------------------------------------

void GameVoice::OpenVoice(bool isOpen, const Callback<bool>& shows) {
    isOpen_ = isOpen;
    showsOpen_ = shows;
    if (channel_ == Joined)
        PersonalChatVoice::Instance()->ChangeMuteStaus(isOpen, {this, &GameVoice::Opened});
    if (!isOpen && told_ > 0) // sets the others' meters to 0
        Tell(0);
}

// A refused microphone stays closed, also when the voices are joined anew. A late answer opens nothing.
void GameVoice::Opened(bool isOpen) {
    if (isOpen_ && !isOpen)
        isOpen_ = false;
    showsOpen_(isOpen);
}

void GameVoice::ShieldVoice(bool isShielded) {
    isShielded_ = isShielded;
    if (channel_ == Joined)
        PersonalChatVoice::Instance()->MuteAllOtherUserStream(isShielded);
}

void GameVoice::Tell(float volume) {
    told_ = volume;
    hears_(OwnId(), volume);
    Sharing::PushText(key_, OwnId() + ":" + ToText(volume));
}

void GameVoice::VoicePush(const std::string& text) {
    auto colon = text.rfind(':'); // robots' ids have one, too
    if (colon == std::string::npos)
        return;
    const float volume = engine::ToFloat(text.substr(colon + 1), -1);
    if (volume >= 0)
        hears_(text.substr(0, colon), std::min(volume, 1.f));
}
