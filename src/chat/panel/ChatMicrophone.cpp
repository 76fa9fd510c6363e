// The user's microphone and the seats at it: CommonChatSystemView's voice.
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Picture.h"
#include "inventory/garden/CropFarmComponent.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "room/PlayerEnterCinema.h"
#include "room/PlayerEnterShopingCenter.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/CustomUtils.h"

#include <algorithm>

static const std::string& OwnId() { return MainAccountData::Instance()->userBase->user_id; }

static std::string Translated(const std::string& text,
                              const std::vector<std::string>& values = {}) {
    return MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(
        text, values);
}

// -- Open or closed -----------------------------------------------------------------------------------------

void CommonChatSystemView::OnVoice() {
    if (PersonalStopMic && !isonClick) // an open one may always be closed
        return UniversalHnit::Show(2, "你已被禁止发言");
    if (isonClick)
        PalluPlatformSDK::GetInstance()->TaEvent("inscene_close_mic");
    Switch(!isonClick);
}
void CommonChatSystemView::Switch(bool opens) {
    PersonalChatVoice::Instance()->ChangeMuteStaus(opens, true,
                                                   {this, &CommonChatSystemView::ChangeVoiceIcon});
}

void CommonChatSystemView::ChangeVoiceIcon(bool isOpen) {
    if (isOpen && PersonalStopMic) { // they were muted while the phone asked its owner
        PersonalChatVoice::Instance()->ChangeMuteStaus(false, true, {});
        isOpen = false;
    }
    ShowMicrophone(isOpen);
    ChatVoiceSystem::PushVoice_N(isOpen, 0);
}
void CommonChatSystemView::ShowMicrophone(bool isOpen) {
    isonClick = isOpen;
    auto button = mFrameObj->Find("voice@Button");
    button->Get<engine::Picture>()->SetFill(isOpen ? "second gradient" : "hud");
    button->GetBelow<engine::Icon>(Inactive::Include)->SetIcon(isOpen ? "mic" : "mic-off");
}

void CommonChatSystemView::ShowvoiceButton(bool show) {
    mFrameObj->Find("voice@Button")->SetActive(show);
}
void CommonChatSystemView::OpenVoice() {
    ShowvoiceButton(true);
    if (!isonClick)
        OnVoice();
}
void CommonChatSystemView::CloseVoice() {
    ShowvoiceButton(false);
    if (isonClick)
        OnVoice();
}
void CommonChatSystemView::OpenVoice2() {
    if (PersonalStopMic)
        return UniversalHnit::Show(2, "你已被禁止发言");
    Switch(true);
}
void CommonChatSystemView::CloseVoice2() { Switch(false); }

void CommonChatSystemView::CloseListenVoice() { commonChatMono->CloseListenVoice(); }
void CommonChatSystemView::OpenListenVoice() { commonChatMono->OpenListenVoice(); }
bool CommonChatSystemView::HasListenVoice() const { return commonChatMono->HasVolume(); }
void CommonChatSystemView::OpenVolumeButton(bool show) { commonChatMono->VolumeButtonState(show); }

// -- By the kind of room ------------------------------------------------------------------------------------

template <class T>
static void AddToPlayer() {
    if (auto player = PlayerController::GetInstance()->roles())
        player->ThisNode().GetOrAdd<T>();
}

void CommonChatSystemView::VoiceJionSure() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!room)
        return;
    commonChatMono->InputTextRoomNameInit();
    ShowMicrophone(false);
    auto voice = PersonalChatVoice::Instance();
    auto kind = VoiceHouseTyple::Normal;
    bool hasSeats = false;
    switch (MSceneType(room->room_type)) {
        using enum MSceneType;
    case NOR:
    case UGCScene: hasSeats = !customScenes->master_uid.empty(); break;
    case PARTY:
    case SoulMatch:
        voice->IsUpperWheat = true;
        if (!PersonalStopMic)
            Switch(true);
        ShowPeople(true);
        break;
    case PartyCinema: AddToPlayer<PlayerEnterCinema>(); break;
    case ShopingCenter: AddToPlayer<PlayerEnterShopingCenter>(); break;
    case LRS10:
    case LRS12:
    case TAIKONGSHA:
    case SugarRun: kind = VoiceHouseTyple::None; [[fallthrough]];
    default:
        voice->IsUpperWheat = true;
        CropFarmComponent::RevertInfo(MSceneType(room->room_type) == CorpFarm);
    }
    mFrameObj->FindDeep("voiceMai")->SetActive(hasSeats);
    SetListKind(kind);
}

// -- The seats ------------------------------------------------------------------------------------------------

static void Ask(const std::string& userId, bool upOrDown, int command) {
    CommonChatSystemProxy::Get()->SetVoiceUpOrDown(userId, upOrDown, command);
}

// Without one there is nothing to talk into.
void CommonChatSystemView::ChangeVoiceMai(bool hasSeat) {
    mayTalk_ = hasSeat;
    ShowvoiceButton(hasSeat);
    mFrameObj->FindDeep("upVoiceButton")->SetActive(!hasSeat);
    mFrameObj->FindDeep("downVoiceButton")->SetActive(hasSeat);
}

void CommonChatSystemView::TakeSeat(bool takes) {
    auto voice = PersonalChatVoice::Instance();
    voice->UpVoicetimeReset();
    voice->IsUpperWheat = takes;
    if (!takes && isonClick)
        Switch(false);
    ChangeVoiceMai(takes);
    ChatVoiceSystem::PushVoice_N(isonClick, 0); // the others see the seat, too
}

void CommonChatSystemView::UpVoice() {
    if (Rules()) {
        TakeSeat(true);
        return UniversalHnit::Show(2, "操作成功\n成功上麦");
    }
    if (!Find(customScenes->master_uid))
        return UniversalHnit::Show(2, "房主不在房间");
    Ask(customScenes->master_uid, true, Wants);
    UniversalHnit::Show(2, "操作成功\n发送上麦请求");
}
void CommonChatSystemView::DownVoice() {
    TakeSeat(false);
    UniversalHnit::Show(2, "操作成功\n成功下麦");
}

void CommonChatSystemView::PushUpOrDown(const Protos::VoiceUpOrDown& message) {
    if (message.OtheruserId != OwnId())
        return;
    const std::string sender = message.UserId, name = engine::PeersText(message.UserName);
    if (message.VoiceCommand == Answers)
        return UniversalHnit::Show(2, name + " " +
                                          Translated(message.UpOrDown ? "同意上麦" : "拒绝上麦"));
    if (!message.UpOrDown) {
        TakeSeat(false);
        return CustomUtils::BobAlter(Translated("很遗憾") + "\n" + Translated("您被撤麦了"));
    }
    if (message.VoiceCommand == Lets) {
        TakeSeat(true);
        return CustomUtils::BobAlter("上麦申请已被通过\n成功上麦");
    }
    if (message.VoiceCommand != Wants)
        return;
    auto person = Find(sender);
    bool invites = person && person->sortLeave != CommonChatPushList::Guest;
    if ((!invites && !Rules()) || std::ranges::find(asking_, sender) != asking_.end())
        return;
    asking_.push_back(sender);
    auto answer = [=, this](bool yes) {
        std::erase(asking_, sender);
        if (invites && yes)
            TakeSeat(true);
        if (invites || yes) // who asks in vain hears nothing
            Ask(sender, yes, invites ? Answers : Lets);
        UniversalHnit::Show(2, invites ? (yes ? "同意上麦操作成功" : "拒绝上麦操作成功")
                                       : (yes ? "同意对方上麦操作成功" : "拒绝对方上麦成功"));
    };
    // Several may ask at a time, each with a question of their own.
    HintBillboard::Show_N(
        "提示",
        Translated(invites ? "{0}邀请您上麦\n当前房间已有{1}人" : "{0}申请上麦\n当前房间已有{1}人",
                   {name, ToText(userDatas.size())}),
        {this, answer}, true, 0.2f, Colour::White, Colour::Clear, "Sure", "Cancel");
}
