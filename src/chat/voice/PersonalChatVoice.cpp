#include "chat/voice/PersonalChatVoice.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/vip/VipFuntion.h"
#include "components/music/MusicBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "core/util/DateTime.h"
#include "engine/base/Numbers.h"
#include "engine/device/Device.h"
#include "room/RoomSync.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/CustomUtils.h"

DESCRIBE(PersonalChatVoice, AnimatorEditor::SingleModel<PersonalChatVoice>)

void PersonalChatVoice::Created() {
    SingleModel::Created();
    agoraSDKConfig = Create<AgoraSDKConfig>();
}
void PersonalChatVoice::Destroyed() { DestroyConfig(); }

void PersonalChatVoice::PerFrame() {
    ChatVoiceSystem::ComeBack();
    // Tells the others that the microphone is closed, whatever closed it: they go by what was told last, also in the
    // next room.
    if (ChatVoiceSystem::access->isToldOpen && !GetVoiceState())
        ChatVoiceSystem::PushVoice_N(false, 0);
    if (auto* zego = Zego())
        zego->Update();
    else if (Service())
        agoraSDKConfig->Update();
}

void PersonalChatVoice::AppPaused(bool isPaused) {
    if (isPaused && Service())
        Service()->TellSilence();
    GameStateCallBack(isPaused ? GameStateEnum::pause : GameStateEnum::resume, isPaused);
}

ZeGoSDKConfig* PersonalChatVoice::Zego() const {
    bool isUsed = CurrenSdkPlatform == ChatSdkPlatForm::ZEGO && zeGoSDKConfig;
    return isUsed ? &*zeGoSDKConfig : nullptr;
}
ChatSdkBase* PersonalChatVoice::Service() const {
    if (CurrenSdkPlatform == ChatSdkPlatForm::ZEGO)
        return Zego();
    return agoraSDKConfig ? &*agoraSDKConfig : nullptr;
}

// -- Into a channel and out of it ---------------------------------------------------------------------------

void PersonalChatVoice::ActiveVoice(ChatSdkPlatForm chatSdk, int voice_vip, bool PushPersonState,
                                    const Callback<bool>& callback, ZegoChatType chatType,
                                    bool hasSongs, bool hasPlayer) {
    if (chatSdk != CurrenSdkPlatform && Service()) {
        ChatVoiceSystem::access->isReConnect = false; // the old service's microphone closes
        if (!Service()->_oldchannel.empty())
            Service()->LeaveChannel(); // those in the other room would go on hearing the user
    }
    CurrenSdkPlatform = chatSdk;
    vipOpenLevel = voice_vip;
    IsLeave = false;
    if (chatSdk == ChatSdkPlatForm::Agora) {
        if (!agoraSDKConfig)
            agoraSDKConfig = Create<AgoraSDKConfig>();
        agoraSDKConfig->CreatAgora(PushPersonState, callback);
        return MuteAllOtherUserStream(!hearsOthers_);
    }
    bool isRange = chatType == ZegoChatType::rangeAudio;
    if (zeGoSDKConfig && bool(zeGoSDKConfig.As<ZEGORangeAudio>()) != isRange)
        DestroyConfig();
    if (!zeGoSDKConfig)
        zeGoSDKConfig = isRange ? Ref<ZeGoSDKConfig>(Create<ZEGORangeAudio>())
                                : Ref<ZeGoSDKConfig>(Create<ZEGODefaultAudio>());
    zeGoSDKConfig->CreatZeGo(PushPersonState, callback, hasSongs, hasPlayer);
    MuteAllOtherUserStream(!hearsOthers_);
}

void PersonalChatVoice::LeaveChannel(bool isReconnect_) {
    playMusicPrograssAct = {};
    isReconnect = isReconnect_;
    IsLeave = true;
    microphone_.Next();
    if (!isReconnect_) {
        PersonalStopMic = false;
        hearsOthers_ = true;
        // A question without an answer would keep the microphone open.
        ChatVoiceSystem::access->isReConnect = false;
    }
    if (auto* service = Service())
        service->LeaveChannel();
    // The music gets its volume back here, since the next place may have no voices.
    MusicBinderComponent::BackGroundMusciVolume(false, 1);
    if (!isReconnect_ && std::exchange(IsUpperWheat, false)) // the next room mustn't see the seat
        ChatVoiceSystem::PushVoice_N(false, 0);
    ChatVoiceSystem::Leave();
    RoomSync::GetInstance()->callbackRoomJion = {};
}

void PersonalChatVoice::DestroyConfig() {
    auto end = [](auto& service) {
        if (!service)
            return;
        service->DestroySDK();
        Destroy(service);
        service = nullptr;
    };
    end(agoraSDKConfig);
    end(zeGoSDKConfig);
}

void PersonalChatVoice::ReloadActiveVoice(bool isActive, const Callback<bool>& callback) {
    if (!isActive)
        callback(true);
}

// -- Microphone and speaker -----------------------------------------------------------------------------------

bool PersonalChatVoice::MayTalk() const {
    const auto& user = *MainAccountData::Instance()->userBase;
    return vipOpenLevel < 1 || VipFuntion::LevelNow(user.vip_level, user.vip_etime) >= vipOpenLevel;
}

void PersonalChatVoice::Switch(bool opens, const Callback<bool>& act) {
    if (auto* zego = Zego())
        zego->MuteButtonTapped(opens, RoomHears::Microphone, act);
    else if (CurrenSdkPlatform == ChatSdkPlatForm::Agora && agoraSDKConfig)
        agoraSDKConfig->MuteButtonTapped(opens, act);
    else
        act(false);
}

void PersonalChatVoice::ChangeMuteStaus(bool isstatus, const Callback<bool>& act) {
    if (!isstatus) {
        microphone_.Next();
        return Switch(false, act);
    }
    if (PersonalStopMic) {
        Toast("你已被禁止发言");
        return act(false);
    }
    constexpr int Talks = 35;
    CustomUtils::ExtraDot(Talks, 1, "");
    if (!MayTalk()) {
        PayMoneyController::OfferVip("升级VIP开启麦克风");
        return act(false);
    }
    // The user may have left the room before the answer, or been muted there.
    AskForMicrophone({this, [=, this](bool isAllowed) {
                          if (isAllowed && !IsLeave && !PersonalStopMic)
                              Switch(true, act);
                          else
                              act(false);
                      }});
}

void PersonalChatVoice::AskForMicrophone(const Callback<bool>& answered) {
    const std::string microphone = "android.permission.RECORD_AUDIO";
    if (engine::Device::HasPermission(microphone))
        return answered(true);
    microphone_.Next();
    auto decided = [=, this, isWanted = microphone_.StillWanted()](bool isAllowed) {
        if (!isAllowed)
            SayNobodyHears();
        answered(isAllowed && isWanted());
    };
    engine::Device::AskPermission(microphone, {this, decided});
}
void PersonalChatVoice::SayNobodyHears() {
    if (!std::exchange(hasSaid_, true))
        Toast("麦克风不可用,别人听不到你");
}

bool PersonalChatVoice::GetVoiceState() const {
    if (auto* zego = Zego())
        return zego->isMicState();
    auto* service = Service();
    return service && service->m_IsOpenVoiceState;
}
float PersonalChatVoice::GetMixingVolume() const {
    auto* service = Service();
    return service ? service->SpeakVolume : 0;
}

void PersonalChatVoice::EnableInEarMonitoring(bool state) {
    if (auto* service = Service())
        service->EnableInEarMonitoring(state);
}

// Kept for voices that are still on their way: see ActiveVoice.
void PersonalChatVoice::MuteAllOtherUserStream(bool muteAll) {
    hearsOthers_ = !muteAll;
    if (auto* zego = Zego())
        zego->MuteSpeaker(muteAll);
    else if (CurrenSdkPlatform == ChatSdkPlatForm::Agora && agoraSDKConfig)
        agoraSDKConfig->MuteAllOtherUserStream(muteAll);
}
void PersonalChatVoice::MuteUsersStream(bool mute, const std::vector<std::string>& uids,
                                        const Callback<bool>& isSucc) {
    if (agoraSDKConfig)
        agoraSDKConfig->MuteSomeOneSpeaker(uids, mute);
    if (zeGoSDKConfig) // both, since the next room may use the other one
        zeGoSDKConfig->MuteSomeOneSpeaker(uids, mute);
    isSucc(true);
}

// The others' clients compare it with their own, so it has their form.
float PersonalChatVoice::NowTime() { return engine::ToFloat(FormatDate(LocalNow(), "yyyyMdHms")); }
void PersonalChatVoice::UpVoicetimeReset() { UpVoicetime = NowTime(); }
