#include "chat/voice/ChatVoiceSystem.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/base/Numbers.h"
#include "net/http/SharedCall.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "server/NetworkController.h"

PerWorld<ChatVoiceSystem::Access> ChatVoiceSystem::access;

// The latest question for a way in; answers to earlier ones come too late.
struct Question {
    int number = 0;
    std::string channel; // until it is answered
};
static PerWorld<Question> question;

static int Begin(const std::string& channel) {
    ChatVoiceSystem::access->lostChannel.clear();
    ChatVoiceSystem::access->joined = {};
    question->channel = channel;
    return ++question->number;
}
static bool End(int number) {
    if (number != question->number)
        return false;
    question->channel.clear();
    return true;
}

enum Service { Agora = 1, Zego }; // of room_im

static void Fail(const Callback<bool>& callback) {
    ChatVoiceSystem::access->JoinSuccess = false;
    // A channel that is kept would make the next way into this room a silent one.
    ChatVoiceSystem::access->channelName.clear();
    ChatVoiceSystem::access->lostChannel.clear();
    callback(false);
}

// -- Into the voices of a room --------------------------------------------------------------------------------

void ChatVoiceSystem::ChangeSDKFun(const std::string& sceneid, int source, bool PushPersonState,
                                   const Callback<bool>& callback, MicrophoneIs microphone) {
    auto room = RoomSync::GetInstance();
    if (sceneid.empty()) {
        room->callbackRoomJion = [=](bool) {
            ChangeSDKFun(RoomSync::GetInstance()->sceneId, source, PushPersonState, callback,
                         microphone);
        };
        return;
    }
    access->channelName.clear();
    access->source = source;
    room->callbackRoomJion = {};
    int number = Begin(sceneid);
    SharedCall::Ask(PROTOCOLS::roomagora,
                    {{"room_id", sceneid}, {"room_id_origin", room->curroomid}, {"source", source}},
                    Callback<Json>([=](const Json& answer) {
                        if (End(number))
                            OnAnswer(answer, sceneid, PushPersonState, callback, microphone);
                    }),
                    Callback<Json>([=](const Json&) {
                        if (!End(number))
                            return;
                        access->ispush = PushPersonState;
                        access->microphone = microphone;
                        access->lostChannel = sceneid;
                        access->joined = callback;
                    }),
                    Asking::Quiet);
}

void ChatVoiceSystem::OnAnswer(const Json& answer, const std::string& sceneid, bool PushPersonState,
                               const Callback<bool>& callback, MicrophoneIs microphone) {
    int service = answer["room_im"].AsInt();
    if (service != Agora && service != Zego) {
        Log::Info("语音加入失败"); // some rooms have no voices
        return Fail(callback);
    }
    access->JoinSuccess = true;
    access->ispush = PushPersonState;
    access->channelName = sceneid;
    access->microphone = microphone;
    int vip = answer["voice_vip"].AsInt();
    auto voice = PersonalChatVoice::Instance();
    if (service == Agora) {
        access->Token = answer["agora_conf"]["agora_token"].AsText();
        access->AgoraAppID = answer["agora_conf"]["agora_appid"].AsText();
        return voice->ActiveVoice(ChatSdkPlatForm::Agora, vip, PushPersonState, callback,
                                  ZegoChatType::rangeAudio);
    }
    constexpr float UsualRange = 45;
    const Json& conf = answer["zego_conf"];
    float range = engine::ToFloat(answer["room_3d_range"].AsText(), UsualRange);
    access->room_Zego3d_range = range >= 0 ? range : UsualRange;
    access->Token = conf["zego_token"].AsText();
    access->ZEGOAppSign = conf["zego_appSign"].AsText();
    access->ZEGOAppID = std::uint32_t(engine::ToLong(conf["zego_appid"].AsText()));
    if (access->ZEGOAppID == 0 || access->Token.empty() || access->ZEGOAppSign.empty())
        return Fail(callback);
    auto type =
        answer["room_3d"].AsInt() == 1 ? ZegoChatType::rangeAudio : ZegoChatType::defaultAudio;
    voice->ActiveVoice(ChatSdkPlatForm::ZEGO, vip, PushPersonState, callback, type);
}

void ChatVoiceSystem::ChangeSDKFun(const Shared<CustomSceneInfo>& customScene,
                                   const std::string& channelid, int voiceVip, bool PushPersonState,
                                   const Callback<bool>& callback, ZegoChatType chatType) {
    End(Begin(channelid));
    int service = customScene->room_im;
    access->JoinSuccess = service == Agora || service == Zego;
    if (!access->JoinSuccess) {
        Log::Info("语音加入失败");
        return callback(false);
    }
    access->ispush = PushPersonState;
    access->channelName = channelid;
    bool isAgora = service == Agora;
    access->Token = std::string(isAgora ? customScene->agora_token : customScene->zego_token);
    if (isAgora) {
        access->AgoraAppID = std::string(customScene->agora_appid);
    } else {
        access->ZEGOAppID = std::uint32_t(engine::ToLong(customScene->zego_appid));
        access->ZEGOAppSign = std::string(customScene->zego_appsign);
    }
    PersonalChatVoice::Instance()->ActiveVoice(isAgora ? ChatSdkPlatForm::Agora
                                                       : ChatSdkPlatForm::ZEGO,
                                               voiceVip, PushPersonState, callback, chatType);
}

void ChatVoiceSystem::ReconnectNet(const std::string& sceneid, int source, bool PushPersonState,
                                   const Callback<bool>& callback, MicrophoneIs microphone) {
    if (sceneid == access->channelName || sceneid == question->channel)
        return;
    access->isReConnect = true;
    ChangeSDKFun(sceneid, source, PushPersonState, callback, microphone);
}

void ChatVoiceSystem::Leave() {
    End(Begin("")); // drops a question under way, which would bring the user back
    access->channelName.clear();
}

bool ChatVoiceSystem::HasChannel() {
    return !access->channelName.empty() || !access->lostChannel.empty() ||
           !question->channel.empty();
}

void ChatVoiceSystem::OnLost() { access->lostChannel = std::exchange(access->channelName, {}); }

void ChatVoiceSystem::ComeBack() {
    constexpr double pause = 10; // seconds, for a relay that lets in and sends away
    if (access->lostChannel.empty() || Clock::SinceStart() < access->cameBackAt + pause ||
        !access->channelName.empty() || !question->channel.empty())
        return;
    std::string channel = std::exchange(access->lostChannel, {});
    if (!RoomSync::GetInstance()->IsInRoom()) // who enters the room again asks anyway
        return;
    access->cameBackAt = Clock::SinceStart();
    Callback<bool> joined = access->joined; // a copy: the new question clears it
    ReconnectNet(channel, access->source, access->ispush, joined, access->microphone);
    access->lostChannel = channel; // until the user is in
}

void ChatVoiceSystem::OnArrival() { access->cameBackAt = Access().cameBackAt; }

// -- The user's own microphone --------------------------------------------------------------------------------

void ChatVoiceSystem::PushVoice(bool micStatus, float volume) {
    if (!micStatus || volume != access->currentVolume)
        PushVoice_N(micStatus, volume);
}

void ChatVoiceSystem::PushVoice_N(bool micStatus, float volume) {
    auto voice = NetworkController::GetInstance()->UpdataVoice(micStatus, volume);
    access->currentVolume = volume;
    access->isToldOpen = micStatus;
    if (auto chat = CommonChatSystemController::GetInstance(); chat && chat->commonChatSystemView)
        chat->commonChatSystemView->people->AddUserChat(voice);
}
