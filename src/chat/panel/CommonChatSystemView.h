// CommonChatSystemView: the chat panel of a room: what is said in the room, in the world and with friends,
// who is here, and the user's microphone. CommonChatSystemController opens it and knows it.
#pragma once

#include "chat/panel/TextChatScrollList.h"
#include "room/RoomService.h"
#include "ui/mvc/AddCanvasGroupBase.h"

class Ai;
class CommonChatPushList;
class CommonOnlineScrollList;
class CustomSceneInfo;
class FriendList;
class JsonChatDataList;
namespace engine {
class Button;
class InputField;
class Label;
} // namespace engine

class CommonChatSystemView final : public AddCanvasGroupBase, public RoomService {
    DESCRIBED(CommonChatSystemView)

    static const std::vector<std::string> ShortCutWord; // what people say often

    // -- Its parts (CommonChatSystemView.cpp) ---------------------------------------------------------------
    void OnCreate() override;
    void OnDestroy() override;
    void ReceiveRoomData(const Shared<CustomSceneInfo>& room);
    void ShowTalk(bool isshow);
    void OlnyShowTalk();
    void HideBotomBtn(bool state);
    void Open(bool isOpen); // the panel slides in or out

    // -- What the user says (ChatSending.cpp) -----------------------------------------------------------------
    void PushChatContent(); // what stands in the input
    void PushChatContent(const std::string& text);
    void AddEmojy(const std::string& text);
    void TyphonClickEventHandle(bool isstate); // the next world message is a loudspeaker's

    // -- What others say, and who may (ChatReceiving.cpp) -----------------------------------------------------
    static void Share(); // says what it hears of the room
    void PushWorldMsg(const std::string& content);
    void PushFriendMsg(const Shared<JsonChatDataList>& message);

    // -- Friends, each with a channel of their own (ChatFriends.cpp) ------------------------------------------
    void RefreshFriendList();
    void OnCreateItem(const Shared<FriendList>& friend_, bool isSetFirst);
    void OnFriendStateSet(const std::string& userId, bool offline);
    void OnChooseItem(const std::string& userId);

    // -- Who is here (ChatPeople.cpp) -------------------------------------------------------------------------
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void UserLevel(const std::string& userId) override { LeaveUser(userId); }
    void RoomLevel() override;
    void AddUserChat(const Protos::UserDataBase& profile);
    void AddUserChat(const Protos::VoiceData& voice);
    void LeaveUser(const std::string& userId);
    void SetSelfInfo(int role); // tells the room who the user is there
    void RefreshUser();
    void SetManager(const std::string& userId, bool isManager); // of the room
    int RetRoomLevel() const; // the user's own role; -1 before the room was joined
    Shared<CommonChatPushList> Find(const std::string& userId) const;

    // -- The user's microphone, and the seats at it (ChatMicrophone.cpp) ----------------------------------------
    void OpenVoice(); // shows its button, and opens it
    void CloseVoice();
    void ShowvoiceButton(bool show);
    bool HasVoice() const { return isonClick; }
    void UpVoice(); // takes a seat, or asks the owner for one
    void DownVoice();
    void PushUpOrDown(const Protos::VoiceUpOrDown& message);

    List<Shared<CommonChatPushList>> userDatas;
    Shared<CustomSceneInfo> customScenes;
    bool PersonalStopMic = false; // may neither write nor talk

protected:
    void ParseViewCfgData() override;

private:
    template <class T>
    Ref<T> Part(const char* name) const {
        return mFrameObj->FindDeep(name)->Get<T>();
    }
    void OnTap(const char* name, void (CommonChatSystemView::*tapped)());
    void OnTab(const char* name, int channel);
    void ChangeTab(int channel);
    void OnShow();
    void OnHide() { Open(false); }
    void ShowProtext();
    void ShowPicks();
    void MakePicks();
    void ShowHint(); // in the empty input

    void UseTyphon(const Protos::UserChat& message);
    void GetTyponFun(); // there is none left
    void SendWorldMsg(const std::string& text, int kind);
    Protos::UserChat OwnMessage(const std::string& text) const;
    void OnSubmit(const std::string&) { OnSend(); }
    void OnSend();

    void AddMessage(const std::string& channel, const Protos::UserChat& message,
                    TextChatScrollList::ChatType type = TextChatScrollList::TypeNomalChat,
                    const Shared<JsonChatDataList>& data = {});
    void OnRoomChat(const Protos::UserChat& message);
    static void GoHome();
    void OnFriends(const List<Shared<FriendList>>& friends);
    void OnJumpPrivateChat(const Any& friend_);
    void OnKicked(const std::string& userId);
    void OnMuted(const std::string& userId, bool isMuted);
    void OnAllMuted(bool isMuted);

    enum VoiceCommand { Lets = 1, Wants, Answers };
    void OnVoice();
    void ChangeVoiceIcon(bool isOpen);
    void TakeSeat(bool takes);

    Shared<CommonChatPushList> FindOrAdd(const std::string& userId);
    void OnComes(const std::string& userId);
    void OnStands(const Ref<Ai>& ai);
    void OnRenamed(const std::string& userId, const std::string& name);
    void ShowPeople();

    Ref<TextChatScrollList> textChatScrollList;
    Ref<CommonOnlineScrollList> commonOnlineScrollList;
    Ref<engine::InputField> SendInformation;
    Ref<engine::Label> proText, personCount;
    Ref<Node> ChatBg, ChatPanel, picks_;
    bool m_isUserTypon = false; // speaks through the loudspeaker
    bool IsShowChatArea = false;
    bool isonClick = false; // the microphone is open
    struct Friend {
        Ref<Node> head;
        std::string name;
    };
    Map<std::string, Friend> friId2Item;
};
