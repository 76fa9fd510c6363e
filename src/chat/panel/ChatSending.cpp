// What the user says: CommonChatSystemView's input.
#include "chat/heads/VoiceUISet.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "inventory/BagList.h"
#include "inventory/UIBagProxy.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/chat.pb.h"
#include "server/NetworkController.h"
#include "social/messages/ChatController.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"

const std::vector<std::string> CommonChatSystemView::ShortCutWord = {
    "Let's dance", "Wanna play together?", "Wanna be friends?", "Follow me~~<sprite=9>",
    "Have you joined our fan group yet?"};

using Messages = TextChatScrollList;

Protos::UserChat CommonChatSystemView::OwnMessage(const std::string& text) const {
    const auto& user = *MainAccountData::Instance()->userBase;
    Protos::UserChat message;
    message.Userid = message.Usermouldid = std::string(user.user_id);
    message.UserName = std::string(user.nickname);
    message.AvartImage = std::string(user.avatar);
    message.Content = text;
    message.CreatTime = 5;
    message.VipLevel = user.vip_level;
    message.VipEtime = user.vip_etime;
    message.DanmuColor = {staticDanmuColor.r, staticDanmuColor.g, staticDanmuColor.b};
    return message;
}

void CommonChatSystemView::PushChatContent() {
    std::string text = SendInformation->Text();
    PushChatContent(text);
}

void CommonChatSystemView::OnSend() {
    PushChatContent();
    SendInformation->Activate(); // there is more to say
}

void CommonChatSystemView::PushChatContent(const std::string& text) {
    if (PersonalStopMic)
        return UniversalHnit::Show(2, "你已被禁止发言");
    const std::string channel = textChatScrollList->GetChannelId();
    if (channel.empty() || text.empty())
        return;
    auto message = OwnMessage(text);
    if (channel == Messages::RoomChannelId) {
        NetworkController::GetInstance()->SyncPushChatContent(message);
        SendMessage(GameCustomEvent::DanmuView_Open,
                    std::vector<Any>{std::string(message.Usermouldid), text, message.DanmuColor});
    } else if (channel == Messages::WorldChannelId) {
        if (m_isUserTypon)
            return UseTyphon(message);
        SendWorldMsg(text, WorldText::Plain);
    } else {
        constexpr int FromRoom = 2;
        ChatController::GetInstance()->ChatSend(
            channel, int(ChatType::normal), text, "", FromRoom, {},
            {[](const Json&) { UniversalHnit::Show(2, "消息没有送到"); }});
    }
    AddMessage(channel, message);
    ClearInput(text);
}

// What was typed stays when something else was sent.
void CommonChatSystemView::ClearInput(const std::string& sent) {
    if (SendInformation->Text() == sent)
        SendInformation->SetText("");
}

// What is said to the room shows over the head, whichever channel the panel is at.
void CommonChatSystemView::AddMessage(const std::string& channel, const Protos::UserChat& message,
                                      Messages::ChatType type,
                                      const Shared<JsonChatDataList>& data) {
    textChatScrollList->OnClick(channel, message, type, data);
    bool isShown = channel == textChatScrollList->GetChannelId();
    if (isShown)
        ShowProtext();
    bool isPublic = channel == Messages::RoomChannelId || channel == Messages::WorldChannelId;
    if (isPublic && (isShown || channel == Messages::RoomChannelId) &&
        !textChatScrollList->IsUserBlock(message.Usermouldid))
        VoiceUISet::ShowMessage(message.Usermouldid, message.Content);
}

void CommonChatSystemView::SendWorldMsg(const std::string& text, int kind) {
    const auto& user = *MainAccountData::Instance()->userBase;
    WorldText line{WorldText::Kind(kind), user.user_id, user.nickname,
                   user.avatar,           text,         ToText(user.vip_level)};
    Protos::ChatRequest request;
    request.Target = "0";
    request.Content = line.Write();
    NetworkController::GetInstance()->SyncPushWorldChatContent(request);
}

// -- The loudspeaker ---------------------------------------------------------------------------------------

constexpr const char* Loudspeakers = "28"; // of the bag

void CommonChatSystemView::TyphonClickEventHandle(bool isstate) {
    m_isUserTypon = isstate;
    if (isstate)
        UIBagProxy::BagInfo(Loudspeakers, "", {this, &CommonChatSystemView::ShowTyphonCount});
    ShowHint();
}
void CommonChatSystemView::ShowTyphonCount(const Shared<BagList>& loudspeakers) {
    Part<engine::Label>("TyphonCount")->SetText(ToText(loudspeakers->item_count));
}

void CommonChatSystemView::TyphonOpenWorldChannel() {
    OnShow(); // before that the tabs don't know of each other
    Part<engine::Toggle>("btn_world")->SetOn(true);
    Part<engine::Toggle>("btn_Typhon")->SetOn(true);
}

// The text stays in the input until the server has taken a loudspeaker out of the bag. Then it is sent, also
// if the user has left the room meanwhile.
void CommonChatSystemView::UseTyphon(const Protos::UserChat& message) {
    if (UIBagProxy::GetBagTypeCount(Loudspeakers) == 0)
        return GetTyponFun();
    if (std::exchange(isTakingTyphon_, true))
        return;
    auto used = [panel = Ref<CommonChatSystemView>(this), message](bool hadOne) {
        if (hadOne)
            SendWorldMsg(message.Content, WorldText::Loudspeaker);
        else
            GetTyponFun();
        if (panel)
            panel->OnTyphonUsed(hadOne ? message : Protos::UserChat());
    };
    CommonChatSystemProxy::UseBigTrumpet(used, {this, [this] { isTakingTyphon_ = false; }});
}
void CommonChatSystemView::OnTyphonUsed(const Protos::UserChat& message) {
    isTakingTyphon_ = false;
    if (message.Content.empty())
        return;
    UIBagProxy::ConsumeBagObject(Loudspeakers, {this, &CommonChatSystemView::ShowTyphonCount});
    AddMessage(Messages::WorldChannelId, message);
    ClearInput(message.Content);
}

void CommonChatSystemView::GetTyponFun() {
    auto answer = [](bool yes) {
        constexpr int Recharge = 3;
        if (yes)
            FeatureDoor::Open(GameCustomEvent::PayMoneyViewPage, Recharge);
    };
    HintBillboard::Show("提示", "大喇叭数量不足,是否充值VIP获得", Callback<bool>(answer));
}

// -- Emoji and phrases -------------------------------------------------------------------------------------

void CommonChatSystemView::AddEmojy(const std::string& text) {
    SendInformation->SetText(SendInformation->Text() + text);
}

void CommonChatSystemView::ShowPicks() {
    PalluPlatformSDK::GetInstance()->TaEvent("inscene_click_chatface");
    picks_->SetActive(!picks_->IsSwitchedOn());
}

void CommonChatSystemView::MakePicks() {
    auto add = [this](const char* name, const std::string& text,
                      const std::function<void()>& pick) {
        auto sample = picks_->FindDeep(name);
        auto made = sample->CopyAs(text, sample->Parent());
        made->SetActive(true);
        made->GetBelow<engine::Label>(Inactive::Include)->SetText(text);
        made->Get<engine::Button>()->clicked.Add({this, pick});
    };
    for (const std::string& phrase : ShortCutWord)
        add("phrase", phrase, [=, this] {
            picks_->SetActive(false);
            PushChatContent(phrase);
        });
    constexpr int EmojiCount = 29;
    for (int i = 1; i <= EmojiCount; ++i) {
        std::string emoji = Format("<sprite={0}>", i);
        add("item", emoji, [=, this] {
            PalluPlatformSDK::GetInstance()->TaEvent("inscene_send_chatface");
            AddEmojy(emoji);
        });
    }
}
