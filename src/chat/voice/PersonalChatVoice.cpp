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
    zeGoSDKConfig = Create<ZeGoSDKConfig>();
    service_ = agoraSDKConfig;
}
void PersonalChatVoice::Destroyed() {
    DestroyNow(agoraSDKConfig);
    DestroyNow(zeGoSDKConfig);
}

void PersonalChatVoice::PerFrame() {
    ChatVoiceSystem::ComeBack();
    // Tells the others that the microphone is closed, whatever closed it: they go by what was told last, also in the
    // next room.
    if (ChatVoiceSystem::access->isToldOpen && !GetVoiceState())
        ChatVoiceSystem::PushVoice_N(false, 0);
    service_->Update();
}

void PersonalChatVoice::AppPaused(bool isPaused) {
    if (isPaused) // the others go on seeing the last volume until they are told of silence
        service_->TellVolume(0);
    GameStateCallBack(isPaused ? GameStateEnum::pause : GameStateEnum::resume, isPaused);
}

ZeGoSDKConfig* PersonalChatVoice::Zego() const {
    return service_ == zeGoSDKConfig ? &*zeGoSDKConfig : nullptr;
}

// -- Into a channel and out of it ---------------------------------------------------------------------------

void PersonalChatVoice::ActiveVoice(ChatSdkPlatForm chatSdk, int voice_vip, bool PushPersonState,
                                    const Callback<bool>& callback, ZegoChatType chatType,
                                    MicrophoneIs microphone) {
    const Ref<ChatSdkBase> next =
        chatSdk == ChatSdkPlatForm::ZEGO ? Ref<ChatSdkBase>(zeGoSDKConfig) : agoraSDKConfig;
    if (next != service_)
        service_->LeaveChannel(); // those in the other room would go on hearing the user
    service_ = next;
    vipOpenLevel = voice_vip;
    ChatVoiceSystem::access->ispush = PushPersonState;
    service_->Join(chatType, microphone, callback);
    service_->MuteSpeaker(!hearsOthers_);
}

void PersonalChatVoice::LeaveChannel() {
    playMusicPrograssAct = {};
    microphone_.Next();
    PersonalStopMic = false;
    hearsOthers_ = true;
    service_->LeaveChannel();
    // The music gets its volume back here, since the next place may have no voices.
    MusicBinderComponent::BackGroundMusciVolume(false, 1);
    if (std::exchange(IsUpperWheat, false)) // the next room mustn't see the seat
        ChatVoiceSystem::PushVoice_N(false, 0);
    ChatVoiceSystem::Leave();
    RoomSync::GetInstance()->callbackRoomJion = {};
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

void PersonalChatVoice::ChangeMuteStaus(bool isstatus, const Callback<bool>& act) {
    if (!isstatus) {
        microphone_.Next();
        return service_->MuteButtonTapped(false, act);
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
                          if (isAllowed && !PersonalStopMic)
                              service_->MuteButtonTapped(true, act);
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

bool PersonalChatVoice::GetVoiceState() const { return service_->isMicState(); }
float PersonalChatVoice::GetMixingVolume() const { return service_->SpeakVolume(); }
void PersonalChatVoice::EnableInEarMonitoring(bool state) {
    service_->EnableInEarMonitoring(state);
}

// Kept for voices that are still on their way: see ActiveVoice.
void PersonalChatVoice::MuteAllOtherUserStream(bool muteAll) {
    hearsOthers_ = !muteAll;
    service_->MuteSpeaker(muteAll);
}
void PersonalChatVoice::MuteUsersStream(bool mute, const std::vector<std::string>& uids,
                                        const Callback<bool>& isSucc) {
    // Both, since the next room may use the other one.
    agoraSDKConfig->MuteSomeOneSpeaker(uids, mute);
    zeGoSDKConfig->MuteSomeOneSpeaker(uids, mute);
    isSucc(true);
}

// The others' clients compare it with their own, so it has their form.
float PersonalChatVoice::NowTime() { return engine::ToFloat(FormatDate(LocalNow(), "yyyyMdHms")); }
void PersonalChatVoice::UpVoicetimeReset() { UpVoicetime = NowTime(); }
