// CommonChatSystemView: the chat panel of a room: what is said in the room, in the world and with friends. What else
// is in it are behaviours at its top: who is here, the user's microphone, the friends. CommonChatSystemController opens
// it and knows it.
#pragma once

#include "chat/panel/TextChatScrollList.h"
#include "net/http/UntilThere.h"
#include "ui/older/AddCanvasGroupBase.h"
#include "ui/stack/HiddenPages.h"

class ChatColours;
class ChatFriends;
class ChatLine;
class ChatLoudspeaker;
class ChatMicrophone;
class ChatPeople;
class CommonChatMono;
class CustomSceneInfo;
class JsonChatDataList;
namespace engine {
class InputField;
class Label;
} // namespace engine

class CommonChatSystemView final : public AddCanvasGroupBase {
    DESCRIBED(CommonChatSystemView)
    CommonChatSystemView() : AddCanvasGroupBase({.mPrefabPath = "CommonChat/CommonChatSystem"}) {}

    static const std::vector<std::string> ShortCutWord; // what people say often

    Ref<ChatPeople> people;
    Ref<ChatMicrophone> microphone;
    Ref<ChatFriends> friends;

    // -- The panel (CommonChatSystemView.cpp) -----------------------------------------------------------------
    void OnCreate() override;
    void OnDestroy() override;
    void ReceiveRoomData(const Shared<CustomSceneInfo>& room);
    void OlnyShowTalk();
    void Open(bool isOpen); // it slides in or out
    void MakeRoomFor(EnumUIView controls);

    // -- What the user says (ChatSending.cpp) -----------------------------------------------------------------
    void PushChatContent(); // what stands in the input
    void PushChatContent(const std::string& text);
    void AddEmojy(const std::string& text);
    void TyphonOpenWorldChannel(); // to tell the whole world something

    // -- What others say (ChatReceiving.cpp) --------------------------------------------------------------------
    static void Share(); // says what it hears of the room
    void PushWorldMsg(const std::string& content);
    void PushFriendMsg(const Shared<JsonChatDataList>& message);

private:
    template <class T>
    Ref<T> Part(const char* name) const {
        return mFrameObj->FindDeep(name)->Get<T>();
    }
    void OnTap(const char* name, void (CommonChatSystemView::*tapped)());
    void OnTab(const char* name, int channel);
    void ChangeTab(int channel);
    void ShowTalk(); // unless something else needs its place
    void OnShow();
    void OnHide() { Open(false); }
    void ShowProtext(); // the last thing said, while the panel is closed
    void ShowHint();    // in the empty input
    void OnPicks();
    void ShowPicks(bool show);
    void PlaceMessages();
    void MakePicks();

    void OnSubmit(const std::string&) { OnSend(); }
    void OnSend();
    void OnLineChanged(const Shared<ChatLine>& line);
    void OnToldWorld(const std::string& text);
    void AddMessage(const std::string& channel, const Protos::UserChat& message,
                    TextChatScrollList::ChatType type = TextChatScrollList::TypeNomalChat,
                    const Shared<JsonChatDataList>& data = {});

    void OnJumpPrivateChat(const Any& friend_);
    void TalkWith(const std::string& userId);
    void OnFriendChosen();
    void ReadNews();                          // marks what shows as read
    void TellRead(const std::string& userId); // tells the server, or the inbox shows it as new
    void OnNews();

    void OnRoomChat(const Protos::UserChat& message);
    void OnBlocked(const std::string& userId); // or no longer
    static void OnKicked(const std::string& userId);
    void OnMuted(const std::string& userId, bool isMuted);
    void OnAllMuted(bool isMuted);
    void OnTurned(const Any&);
    void HideCoveredControls();
    void OnJoined(); // the room, also once more after a lost link
    void TakeSettings(const Shared<CustomSceneInfo>& room);
    void RenewMute();

    Ref<TextChatScrollList> textChatScrollList;
    Ref<engine::InputField> SendInformation;
    Ref<engine::Label> proText;
    Ref<Node> ChatBg, ChatPanel, picks_;
    Ref<ChatColours> colours_;
    Ref<ChatLoudspeaker> loudspeaker_;
    Ref<CommonChatMono> commonChatMono;
    UntilThere settings_{this};
    HiddenPages controls_;
    bool IsShowChatArea = false, isOnlyTalk_ = false;
    bool mayTalk_ = false;         // the user may, though all others are muted
    std::string lastWords_;        // of this friend show on the closed panel; "": of the channel
    Map<std::string, int> unread_; // who has written, and the message's `event_type`
};
