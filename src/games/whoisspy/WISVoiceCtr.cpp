#include "games/whoisspy/WISVoiceCtr.h"

#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/base/Numbers.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "proto/room.pb.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(WISVoiceCtr, CSingletion<WISVoiceCtr>)

// -- In and out ------------------------------------------------------------------------------------------------------

// The room's page joins so that the room hears of the microphone, and then nobody here hears how loud the user talks.
void WISVoiceCtr::JoinVoice() {
    const auto& sceneId = RoomSync::GetInstance()->sceneId;
    if (!sceneId.IsSet())
        return Log::Error("sceneid:不存在!!!");
    const auto& access = *ChatVoiceSystem::access;
    if (isJoined_ && access.channelName == sceneId && !access.ispush)
        return;
    if (!std::exchange(isinvoice, true))
        Watcher::On(MessageTypes::voicevolumechange, {this, &WISVoiceCtr::Voicevolume});
    isJoined_ = false;
    constexpr int FromRoom = 2;
    ChatVoiceSystem::ChangeSDKFun(sceneId, FromRoom, false, {this, &WISVoiceCtr::Joined});
}

void WISVoiceCtr::Joined(bool isIn) {
    isJoined_ = isIn && isinvoice;
    if (isJoined_)
        OpenVoice(isOpen_);
}

void WISVoiceCtr::ExitVoice() {
    isinvoice = isJoined_ = isOpen_ = false;
    told_ = 0;
    Watcher::Off(MessageTypes::voicevolumechange, {this, &WISVoiceCtr::Voicevolume});
    PersonalChatVoice::Instance()->LeaveChannel(false);
}

// -- Talking and hearing ---------------------------------------------------------------------------------------------

void WISVoiceCtr::OpenVoice(bool open) {
    Log::Info(std::string("打开声音:") + (open ? "True" : "False"));
    isOpen_ = open;
    if (isJoined_)
        PersonalChatVoice::Instance()->ChangeMuteStaus(open, {});
    if (!open && told_ > 0) // or the meters stand still where they are
        Voicevolume(0);
}

void WISVoiceCtr::ShieldVoice(bool shield) {
    Log::Info(std::string("屏蔽其他声音:") + (shield ? "True" : "False"));
    PersonalChatVoice::Instance()->MuteAllOtherUserStream(shield, {});
}

static void Tell(const std::string& userId, float volume) {
    auto talk = Create<WISGameTalkData>();
    talk->userid = userId;
    talk->volume = volume;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_TalkVoiceUpdate, talk);
}

void WISVoiceCtr::Voicevolume(float volume) {
    told_ = volume;
    Tell(OwnId(), volume);
    Protos::State state;
    state.Values["GameTalkVoice"] = OwnId() + ":" + ToText(volume);
    NetworkController::GetInstance()->SyncPushRequest(state);
}

void WISVoiceCtr::VoicePush(const std::string& text) {
    auto colon = text.rfind(':'); // ids may have one, too
    if (colon == std::string::npos)
        return;
    float volume = engine::ToFloat(text.substr(colon + 1), -1);
    if (volume >= 0)
        Tell(text.substr(0, colon), std::min(volume, 1.f));
}
