/*
 * Builds the chat panel and keeps one channel showing in it. OnCreate finds the parts in the
 * prefab and wires their events. Tabs, a chosen friend and jumps from cards then lead to
 * ChangeTab, which sets the channel in the controller and in the message list before it renews
 * layout, hint and read marks. Open slides the panel in or out, and messages count as read only
 * while it is open, so whatever leads to a conversation opens it first. lastWords_ names the
 * friend whose words show on the closed panel, and unread_ holds what the server has yet to be
 * told.
 */
#include "chat/panel/CommonChatSystemView.h"

#include "chat/heads/VoiceUISet.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/panel/ChatColours.h"
#include "chat/panel/ChatFriends.h"
#include "chat/panel/ChatLoudspeaker.h"
#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/SlideIn.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/screens/VideoBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Badge.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "social/friends/UserInfoData.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatProxy.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonChatSystemView, AddCanvasGroupBase)

using engine::Button, engine::InputField, engine::Label, engine::Toggle;
using Chat = CommonChatSystemController;

void CommonChatSystemView::OnTap(const char* name, void (CommonChatSystemView::*tapped)()) {
    Part<Button>(name)->clicked.Add({this, tapped});
}
void CommonChatSystemView::OnTab(const char* name, int channel) {
    Part<Toggle>(name)->changed.Add({this, [=, this](bool isOn) {
                                         // A toggle also reports that it went off. When one tab
                                         // takes over from another, only the report of the new one
                                         // may change the channel.
                                         if (!isOn)
                                             return;
                                         ChangeTab(channel);
                                         if (channel == Chat::Friends)
                                             friends->RefreshFriendList();
                                     }});
}

void CommonChatSystemView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    people = mFrameObj->Get<ChatPeople>();
    microphone = mFrameObj->Get<ChatMicrophone>();
    friends = mFrameObj->Get<ChatFriends>();
    colours_ = mFrameObj->Get<ChatColours>();
    loudspeaker_ = mFrameObj->Get<ChatLoudspeaker>();
    // Looked for among inactive nodes too, since it may be hidden while the view is created.
    commonChatMono = mFrameObj->GetBelow<CommonChatMono>(Inactive::Include);
    people->left.Add({commonChatMono, &CommonChatMono::OnLeft});
    ChatBg = mFrameObj->FindDeep("node_chatBackground");
    ChatPanel = ChatBg->Find("panel");
    picks_ = ChatPanel->Find("emojyView");
    proText = Part<Label>("proText");
    SendInformation = Part<InputField>("SendInformation");
    textChatScrollList = Part<TextChatScrollList>("scv_content");
    textChatScrollList->SetInput(SendInformation);

    OnTap("btn_showkuang", &CommonChatSystemView::OnShow);
    OnTap("btn_Pullback", &CommonChatSystemView::OnHide);
    OnTap("btn_send", &CommonChatSystemView::OnSend);
    OnTap("btn_emoji", &CommonChatSystemView::OnPicks);
    SendInformation->submitted.Add({this, &CommonChatSystemView::OnSubmit});
    OnTab("btn_room", Chat::Room);
    OnTab("btn_world", Chat::World);
    OnTab("btn_friend", Chat::Friends);
    Part<Toggle>("btn_Typhon")->changed.Add({this, [this](bool) { ShowHint(); }});
    loudspeaker_->said.Add({this, &CommonChatSystemView::OnToldWorld});
    friends->chosen.Add({this, &CommonChatSystemView::OnFriendChosen});
    friends->newsChanged.Add({this, &CommonChatSystemView::OnNews});
    MakePicks();
    // Needs the message list, the friends, the loudspeaker, the colours and picks_, so it has to
    // stay below the lines that find them. The panel is still closed, so ReadNews marks nothing as
    // read here.
    ChangeTab(Chat::Room);
    ShowProtext();

    Hearing hears(this);
    hears(MessageTypes::BlockThisUser, &CommonChatSystemView::OnBlocked);
    hears(MessageTypes::UnBlockThisUser, &CommonChatSystemView::OnBlocked);
    hears(MessageTypes::RoomJoinOK, &CommonChatSystemView::OnJoined);
    hears(RoomButtons::Changed, &CommonChatSystemView::ShowTalk);
    if (auto chats = ChatController::GetInstance())
        chats->lineChanged.Add({this, &CommonChatSystemView::OnLineChanged});
    // The event above tells of later changes only, so the present state is taken over once by
    // hand.
    ShowTalk();
    BindMsg(GameCustomEvent::LandScapeChange, {this, &CommonChatSystemView::OnTurned});
    BindMsg(GameCustomEvent::ON_MSGCARDJUMP2CHAT, {this, &CommonChatSystemView::OnJumpPrivateChat});
}

void CommonChatSystemView::OnDestroy() {
    // Cards ask whether there is a chat to jump to.
    UnBindMsg(GameCustomEvent::ON_MSGCARDJUMP2CHAT,
              {this, &CommonChatSystemView::OnJumpPrivateChat});
    AddCanvasGroupBase::OnDestroy();
    VoiceUISet::Clear();
    BannerAdvertisingBoard::Clear();
    // Another view may have taken this one's place in the controller by now. Its pointer and the
    // chosen friend must then stay as they are.
    if (auto chat = Chat::GetInstance(); chat->commonChatSystemView == this) {
        chat->commonChatSystemView = nullptr;
        chat->mMessUseId.clear();
    }
    auto songs = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::RobSongView);
    if (songs)
        brask::uikit::UIManager::Inst()->CloseView(songs);
    SendMessage(GameCustomEvent::SingleDataView_Close);
}

// Whether this is a hall where everybody only listens.
static bool IsSilent() {
    constexpr int Listening = 3;
    // Without a HomeController or its room data the answer is no, and the voice button shows.
    auto room = HomeController::GetInstance() ? HomeController::GetInstance()->roomData : nullptr;
    return room && MSceneType(room->room_type) == MSceneType::songKtv &&
           room->room_sub_type == Listening;
}

void CommonChatSystemView::ReceiveRoomData(const Shared<CustomSceneInfo>& room) {
    microphone->ShowvoiceButton(!IsSilent());
    // Missing room data becomes default settings, so TakeSettings has an object to hand on in
    // either case.
    TakeSettings(room ? room : Create<CustomSceneInfo>());
}

void CommonChatSystemView::TakeSettings(const Shared<CustomSceneInfo>& room) {
    people->TakeSettings(room);
    VideoBinderComponent::RenewControl();
    RenewMute();
    if (RoomSync::GetInstance()->IsInRoom()) // games build their place after the room was joined
        people->RoomJoinOk({}, false);
}

// The first that applies wins: muted, then the name of the friend on the friends tab, then the
// loudspeaker, then the plain invitation to type. With no friend chosen the name is empty and the
// choice falls through to the last two. Run it again whenever the mute, the channel, the friend or
// the loudspeaker changes.
void CommonChatSystemView::ShowHint() {
    bool isMuted = PersonalChatVoice::Instance()->PersonalStopMic;
    SendInformation->SetInteractable(!isMuted);
    auto chat = Chat::GetInstance();
    std::string friend_ =
        chat->ChooseChannel == Chat::Friends ? friends->NameOf(chat->mMessUseId) : "";
    Part<Label>("Hint")->SetText(isMuted ? Translated("你已被禁止发言")
                                 : !friend_.empty()
                                     ? Translated("对{0}说", {engine::PeersText(friend_)})
                                     : Translated(loudspeaker_->IsOn() ? "喇叭输入" : "点击输入"));
}

// -- The panel -------------------------------------------------------------------------------------------

// Opens the panel. After a tap on what a friend has just written it opens their chat, to answer.
void CommonChatSystemView::OnShow() {
    PalluPlatformSDK::GetInstance()->TaEvent("inscene_click_chat");
    // Taken out before Open, because ReadNews in there clears lastWords_ when this friend's chat
    // is already the channel. Read afterwards, the name could be gone and TalkWith would be
    // skipped.
    std::string friend_ = std::exchange(lastWords_, "");
    Open(true);
    if (!friend_.empty())
        TalkWith(friend_);
    if (!PersonalChatVoice::Instance()->PersonalStopMic)
        SendInformation->Activate();
}

void CommonChatSystemView::Open(bool isOpen) {
    // Opening an open panel does nothing at all, not even ReadNews. Callers that also switch the
    // conversation get that from ChangeTab.
    if (IsShowChatArea == isOpen)
        return;
    IsShowChatArea = isOpen;
    mFrameObj->FindDeep("btn_showkuang")->SetActive(!isOpen);
    // After OlnyShowTalk the count stays hidden even when the panel closes.
    mFrameObj->Find("roleCount")->SetActive(!isOpen && !isOnlyTalk_);
    SlideIn(ChatBg, ChatPanel, isOpen);
    HideCoveredControls();
    if (isOpen) {
        people->ShowPeople(false); // the list would show through
        Chat::GetInstance()->ComeToFront();
        if (Chat::GetInstance()->ChooseChannel == Chat::Friends)
            friends->RefreshFriendList(); // others may be online now
        return ReadNews();
    }
    SendInformation->Deactivate();
    ShowPicks(false);
    // The line on the closed panel is renewed here, as the channel may have changed while it was
    // open.
    ShowProtext();
}

// Turning the screen changes which controls the open panel covers, so both answers are worked out
// anew.
void CommonChatSystemView::OnTurned(const Any&) {
    HideCoveredControls();
    PlaceMessages();
}

// On a wide screen there is room for pedals below the panel, but not for an instrument.
void CommonChatSystemView::HideCoveredControls() {
    // Open and upright, the controls are hidden altogether. Open and wide, this condition is false
    // and only UIYueQiView goes, by the line below.
    controls_.HideControlsIf(IsShowChatArea && !*LandScapeChange::isLandscape);
    if (IsShowChatArea)
        controls_.HideOne(EnumUIView::UIYueQiView);
}
// The same rule as in HideCoveredControls, from the other side: here the controls win and the
// panel gives way. On a wide screen it stays open beside anything but UIYueQiView.
void CommonChatSystemView::MakeRoomFor(EnumUIView controls) {
    people->ShowPeople(false);
    commonChatMono->OpenRoomInfo(false);
    if (controls == EnumUIView::UIYueQiView || !*LandScapeChange::isLandscape)
        Open(false);
}

void CommonChatSystemView::ChangeTab(int channel) {
    auto chat = Chat::GetInstance();
    // Set first, because PlaceMessages and ShowHint below read the channel from the controller and
    // not from the argument.
    chat->ChooseChannel = channel;
    bool isPrivate = channel == Chat::Friends;
    textChatScrollList->ChangeChannel(isPrivate               ? chat->mMessUseId
                                      : channel == Chat::Room ? TextChatScrollList::RoomChannelId
                                                              : TextChatScrollList::WorldChannelId);
    ChatPanel->Find("node_friendsList")->SetActive(isPrivate);
    bool isWorld = channel == Chat::World;
    mFrameObj->FindDeep("loudspeaker")->SetActive(isWorld);
    PlaceMessages();
    // The loudspeaker belongs to the world tab alone. It is turned off before ShowHint, which asks
    // whether it is on.
    if (!isWorld)
        loudspeaker_->TurnOn(false);
    colours_->RefershDanmuColorItem();
    ShowHint();
    // Comes after ChangeChannel, since it marks as read whatever channel the message list holds by
    // then.
    ReadNews();
}

// What was said last, and the friends, stand above whatever else is open.
void CommonChatSystemView::PlaceMessages() {
    constexpr float ColumnWidth = 112;
    constexpr float InputHeight = 152, LoudspeakerHeight = 84;
    const int channel = Chat::GetInstance()->ChooseChannel;
    // The room and the friends leave 152 free at the bottom, the world 152 + 84 = 236 for the
    // loudspeaker's row. Friends also start 112 from the left, beside the column of heads.
    float below = channel == Chat::World ? InputHeight + LoudspeakerHeight : InputHeight;
    // Open picks replace that height instead of adding to it: the messages then end at their top
    // edge, measured from the bottom of the panel.
    if (picks_->IsSwitchedOn())
        below = picks_->Rectangle().AreaIn(*ChatPanel).Top() - ChatPanel->Rectangle().Area().y;
    textChatScrollList->ThisNode().Rectangle().SetOffsetMin(
        {channel == Chat::Friends ? ColumnWidth : 0, below});
    textChatScrollList->OnResized();
    auto& heads = ChatPanel->Find("node_friendsList")->Rectangle();
    // Only the lower edge moves; the column keeps its own left offset.
    heads.SetOffsetMin({heads.OffsetMin().x, below});
}

// -- Friends ------------------------------------------------------------------------------------------------

void CommonChatSystemView::OnFriendChosen() {
    // On another tab the choice leaves the messages alone; ChangeTab takes up the chosen friend
    // when the friends tab is next opened.
    if (Chat::GetInstance()->ChooseChannel == Chat::Friends)
        ChangeTab(Chat::Friends);
}

// From a card or a notice: to talk with this one.
void CommonChatSystemView::OnJumpPrivateChat(const Any& friend_) {
    auto one = friend_.As<Shared<FriendList>>();
    // The friend may not be in the list yet, so the entry is made before its state is set and
    // before TalkWith chooses it.
    friends->OnCreateItem(one, true);
    friends->OnFriendStateSet(one->user_id, one->online == 0);
    // Before TalkWith, or ReadNews would find the panel closed and leave the conversation unread.
    Open(true);
    TalkWith(one->user_id);
}
void CommonChatSystemView::TalkWith(const std::string& userId) {
    // Chosen before the tab is switched, because ChangeTab takes the conversation from mMessUseId.
    // If the friends tab is already on, OnFriendChosen is what brings up the new one.
    friends->OnChooseItem(userId);
    Part<Toggle>("btn_friend")->SetOn(true);
}

void CommonChatSystemView::ReadNews() {
    if (!IsShowChatArea)
        return;
    const std::string& read = textChatScrollList->GetChannelId();
    friends->SetNews(read, false);
    TellRead(read);
    // Once these words have been read, the closed panel goes back to the last message of the
    // channel.
    if (lastWords_ == read)
        lastWords_.clear();
}
void CommonChatSystemView::TellRead(const std::string& userId) {
    // Points into unread_, so it is good only until the erase below. The handler for a refusal
    // keeps copies of the type and the user id, as it may run much later.
    const int* type = unread_.Get(userId);
    if (!type)
        return;
    // The server is told at the next look at the chat.
    auto refused = [=, this, type = *type](const Json&) {
        // A newer message may have come in meanwhile; its type is then kept.
        if (!unread_.contains(userId))
            unread_[userId] = type;
    };
    ChatProxy::MessagePrivateRead(userId, *type, {}, {this, refused});
    // Forgotten at once and not when the answer comes, so that another ReadNews in between doesn't
    // tell the server twice.
    unread_.erase(userId);
}
void CommonChatSystemView::OnNews() {
    for (const char* place : {"btn_friend", "btn_showkuang"})
        mFrameObj->FindDeep(place)->Find("New")->SetActive(friends->HasNews());
}

void CommonChatSystemView::ShowProtext() {
    // A friend's unread words go before those of the channel. If there are none at all, the
    // invitation to type stands there.
    std::string last = textChatScrollList->LastMsg(
        lastWords_.empty() ? textChatScrollList->GetChannelId() : lastWords_);
    proText->SetText(last.empty() ? Translated("点击输入") : last);
}

// -- What other features ask for ---------------------------------------------------------------------------

void CommonChatSystemView::ShowTalk() {
    const bool shows = RoomButtons::Shows(RoomButtons::Talk);
    mFrameObj->Find("Talk")->SetActive(shows);
    microphone->Cover(!shows);
}
void CommonChatSystemView::OlnyShowTalk() {
    // Remembered for Open, which would otherwise switch the count of people on again when the
    // panel closes.
    isOnlyTalk_ = true;
    for (Node* part : mFrameObj->Children())
        if (part->Name() != "Talk")
            part->SetActive(false);
    microphone->ShowvoiceButton(false);
}
