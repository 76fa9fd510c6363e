#include "chat/panel/CommonChatSystemView.h"

#include "chat/heads/VoiceUISet.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/panel/SlideIn.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "platform/PalluPlatformSDK.h"
#include "player/others/Ai.h"
#include "room/MSceneType.h"
#include "room/RoomData.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonChatSystemView, AddCanvasGroupBase)

using engine::Button, engine::InputField, engine::Label;
using Chat = CommonChatSystemController;

static std::string Translated(const std::string& text) {
    return MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(text);
}

void CommonChatSystemView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "CommonChat/CommonChatSystem";
}

void CommonChatSystemView::OnTap(const char* name, void (CommonChatSystemView::*tapped)()) {
    Part<Button>(name)->clicked.Add({this, tapped});
}
void CommonChatSystemView::OnTab(const char* name, int channel) {
    Part<engine::Toggle>(name)->changed.Add({this, [=, this](bool isOn) {
                                                 if (!isOn)
                                                     return;
                                                 ChangeTab(channel);
                                                 if (channel == Chat::Friends)
                                                     RefreshFriendList();
                                             }});
}

void CommonChatSystemView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    ChatBg = mFrameObj->FindDeep("node_chatBackground");
    ChatPanel = ChatBg->Find("panel");
    picks_ = ChatPanel->Find("emojyView");
    proText = Part<Label>("proText");
    personCount = Part<Label>("personCount");
    SendInformation = Part<InputField>("SendInformation");
    textChatScrollList = Part<TextChatScrollList>("scv_content");
    commonOnlineScrollList = Part<CommonOnlineScrollList>("Scroll");
    commonChatMono = mFrameObj->GetBelow<CommonChatMono>(Inactive::Include);

    OnTap("btn_showkuang", &CommonChatSystemView::OnShow);
    OnTap("btn_Pullback", &CommonChatSystemView::OnHide);
    OnTap("btn_send", &CommonChatSystemView::OnSend);
    OnTap("btn_emoji", &CommonChatSystemView::ShowPicks);
    OnTap("voice@Button", &CommonChatSystemView::OnVoice);
    OnTap("roleCount", &CommonChatSystemView::TogglePeople);
    OnTap("btn_managers", &CommonChatSystemView::ShowManagers);
    OnTap("return", &CommonChatSystemView::TogglePeople);
    OnTap("upVoiceButton", &CommonChatSystemView::UpVoice);
    OnTap("downVoiceButton", &CommonChatSystemView::DownVoice);
    SendInformation->submitted.Add({this, &CommonChatSystemView::OnSubmit});
    OnTab("btn_room", Chat::Room);
    OnTab("btn_world", Chat::World);
    OnTab("btn_friend", Chat::Friends);
    Part<engine::Toggle>("btn_Typhon")
        ->changed.Add({this, &CommonChatSystemView::TyphonClickEventHandle});
    MakePicks();
    ChangeTab(Chat::Room);
    ShowProtext();

    Watcher::On(MessageTypes::AiCreatSure, {this, &CommonChatSystemView::OnStands});
    Watcher::On(MessageTypes::UpdateUserNickName, {this, &CommonChatSystemView::OnRenamed});
    Watcher::On(MessageTypes::BlockThisUser, {this, &CommonChatSystemView::OnBlocked});
    Watcher::On(MessageTypes::UnBlockThisUser, {this, &CommonChatSystemView::OnUnblocked});
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->AddListener(GameCustomEvent::ON_FOLLOW_CHANGE,
                     {this, &CommonChatSystemView::RefreshFriendList});
    bus->AddListener(GameCustomEvent::ON_MSGCARDJUMP2CHAT,
                     {this, &CommonChatSystemView::OnJumpPrivateChat});
    bus->AddListener(GameCustomEvent::PayUICloseEvent,
                     {this, &CommonChatSystemView::PayUICloseEvent});
}

void CommonChatSystemView::OnDestroy() {
    Watcher::Off(MessageTypes::AiCreatSure, {this, &CommonChatSystemView::OnStands});
    Watcher::Off(MessageTypes::UpdateUserNickName, {this, &CommonChatSystemView::OnRenamed});
    Watcher::Off(MessageTypes::BlockThisUser, {this, &CommonChatSystemView::OnBlocked});
    Watcher::Off(MessageTypes::UnBlockThisUser, {this, &CommonChatSystemView::OnUnblocked});
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->RemoveListener(GameCustomEvent::ON_FOLLOW_CHANGE,
                        {this, &CommonChatSystemView::RefreshFriendList});
    bus->RemoveListener(GameCustomEvent::ON_MSGCARDJUMP2CHAT,
                        {this, &CommonChatSystemView::OnJumpPrivateChat});
    bus->RemoveListener(GameCustomEvent::PayUICloseEvent,
                        {this, &CommonChatSystemView::PayUICloseEvent});
    AddCanvasGroupBase::OnDestroy();
    VoiceUISet::Clear();
    BannerAdvertisingBoard::Clear();
    if (auto chat = Chat::GetInstance(); chat->commonChatSystemView == this) {
        chat->commonChatSystemView = nullptr;
        chat->mMessUseId.clear();
    }
    auto songs = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::RobSongView);
    if (songs)
        brask::uikit::UIManager::Inst()->CloseView(songs);
    SendMessage(GameCustomEvent::SingleDataView_Close);
}

// A hall where everybody only listens.
static bool IsSilent() {
    constexpr int Listening = 3;
    auto room = HomeController::GetInstance() ? HomeController::GetInstance()->roomData : nullptr;
    return room && MSceneType(room->room_type) == MSceneType::songKtv &&
           room->room_sub_type == Listening;
}

void CommonChatSystemView::ReceiveRoomData(const Shared<CustomSceneInfo>& room) {
    customScenes = room ? room : Create<CustomSceneInfo>();
    PersonalStopMic = customScenes->forbid_all == 1 ||
                      customScenes->forbid.Contains(MainAccountData::Instance()->userBase->user_id);
    ShowvoiceButton(!IsSilent());
    ShowHint();
}

void CommonChatSystemView::ShowHint() {
    SendInformation->SetInteractable(!PersonalStopMic);
    auto language = MultipleLanguage::MultipleLanguageManager::GetInstance();
    const auto* friend_ = Chat::GetInstance()->ChooseChannel == Chat::Friends
                              ? friId2Item.Get(Chat::GetInstance()->mMessUseId)
                              : nullptr;
    Part<Label>("Hint")->SetText(
        PersonalStopMic ? language->MultipleLanguageText_Get("你已被禁止发言")
        : friend_
            ? language->MultipleLanguageText_Get("对{0}说", {engine::PeersText(friend_->name)})
            : language->MultipleLanguageText_Get(m_isUserTypon ? "喇叭输入" : "点击输入"));
}

// -- The panel -------------------------------------------------------------------------------------------

void CommonChatSystemView::OnShow() {
    PalluPlatformSDK::GetInstance()->TaEvent("inscene_click_chat");
    Open(true);
    if (!PersonalStopMic)
        SendInformation->Activate();
}

void CommonChatSystemView::Open(bool isOpen) {
    if (IsShowChatArea == isOpen)
        return;
    IsShowChatArea = isOpen;
    for (const char* covered : {"btn_showkuang", "roleCount"})
        mFrameObj->FindDeep(covered)->SetActive(!isOpen);
    SlideIn(ChatBg, ChatPanel, isOpen);
    if (!isOpen) {
        SendInformation->Deactivate();
        picks_->SetActive(false);
        ShowProtext();
    }
}

void CommonChatSystemView::ChangeTab(int channel) {
    auto chat = Chat::GetInstance();
    chat->ChooseChannel = channel;
    bool isPrivate = channel == Chat::Friends;
    textChatScrollList->ChangeChannel(isPrivate               ? chat->mMessUseId
                                      : channel == Chat::Room ? TextChatScrollList::RoomChannelId
                                                              : TextChatScrollList::WorldChannelId);
    ChatPanel->Find("node_friendsList")->SetActive(isPrivate);
    constexpr float ColumnWidth = 112;
    constexpr float InputHeight = 152, LoudspeakerHeight = 84;
    bool isWorld = channel == Chat::World;
    auto& list = textChatScrollList->ThisNode().Rectangle();
    list.SetOffsetMin(
        {isPrivate ? ColumnWidth : 0, isWorld ? InputHeight + LoudspeakerHeight : InputHeight});
    mFrameObj->FindDeep("loudspeaker")->SetActive(isWorld);
    if (!isWorld)
        Part<engine::Toggle>("btn_Typhon")->SetOn(false);
    RefershDanmuColorItem();
    ShowHint();
}

void CommonChatSystemView::ShowProtext() {
    std::string last = textChatScrollList->LastMsg();
    proText->SetText(last.empty() ? Translated("点击输入") : last);
}

// -- What other features ask for ---------------------------------------------------------------------------

void CommonChatSystemView::ShowTalk(bool isshow) { mFrameObj->Find("Talk")->SetActive(isshow); }
void CommonChatSystemView::OlnyShowTalk() {
    for (Node* part : mFrameObj->Children())
        if (part->Name() != "Talk")
            part->SetActive(false);
}
void CommonChatSystemView::HideBotomBtn(bool state) {
    ShowTalk(state);
    ShowvoiceButton(state && mayTalk_ && !IsSilent());
}
