// The user's microphone and the seats at it: CommonChatSystemView's voice.
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "scene/CustomSceneInfo.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "util/CustomUtils.h"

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
    PersonalChatVoice::Instance()->ChangeMuteStaus(!isonClick, true,
                                                   {this, &CommonChatSystemView::ChangeVoiceIcon});
}

void CommonChatSystemView::ChangeVoiceIcon(bool isOpen) {
    isonClick = isOpen;
    auto button = mFrameObj->Find("voice@Button");
    button->Get<engine::Picture>()->SetFill(isOpen ? "second gradient" : "hud");
    button->GetBelow<engine::Icon>()->SetIcon(isOpen ? "mic" : "mic-off");
    ChatVoiceSystem::PushVoice_N(isOpen, 0);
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

// -- The seats ------------------------------------------------------------------------------------------------

static void Ask(const std::string& userId, bool upOrDown, int command) {
    brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::CommonChatSystemProxy)
        .As<CommonChatSystemProxy>()
        ->SetVoiceUpOrDown(userId, upOrDown, command);
}

void CommonChatSystemView::TakeSeat(bool takes) {
    auto voice = PersonalChatVoice::Instance();
    voice->UpVoicetimeReset();
    voice->IsUpperWheat = takes;
    if (!takes && isonClick)
        voice->ChangeMuteStaus(false, true, {this, &CommonChatSystemView::ChangeVoiceIcon});
    ChatVoiceSystem::PushVoice_N(isonClick, 0); // the others see the seat, too
}

void CommonChatSystemView::UpVoice() {
    int role = RetRoomLevel();
    if (role != -1 && role != CommonChatPushList::Guest) {
        TakeSeat(true);
        return UniversalHnit::Show(2, "操作成功\n成功上麦");
    }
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
    auto yes = [=, this] {
        if (invites)
            TakeSeat(true);
        Ask(sender, true, invites ? Answers : Lets);
        UniversalHnit::Show(2, invites ? "同意上麦操作成功" : "同意对方上麦操作成功");
    };
    auto no = [=] {
        if (invites) // who asks for a seat hears nothing
            Ask(sender, false, Answers);
        UniversalHnit::Show(2, invites ? "拒绝上麦操作成功" : "拒绝对方上麦成功");
    };
    CustomUtils::Alert(
        "提示",
        Translated(invites ? "{0}邀请您上麦\n当前房间已有{1}人" : "{0}申请上麦\n当前房间已有{1}人",
                   {name, ToText(userDatas.size())}),
        {this, yes}, {this, no}, "Sure", "Cancel");
}
