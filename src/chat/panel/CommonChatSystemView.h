// CommonChatSystemView: the chat panel of a room: what is said in the room, in the world and with friends,
// who is here, and the user's microphone. CommonChatSystemController opens it and knows it.
#pragma once

#include "chat/panel/TextChatScrollList.h"
#include "room/RoomService.h"
#include "ui/mvc/AddCanvasGroupBase.h"

class Ai;
class CommonChatMono;
class CommonChatPushList;
class CommonOnlineScrollList;
class CustomSceneInfo;
class BagList;
class FriendList;
class JsonChatDataList;
struct CFG_vantor_VIP_Prerogative;
enum class VoiceHouseTyple;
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
    void TyphonOpenWorldChannel();             // to write it now

    // -- The colour in which it flies over the room (ChatColours.cpp) -------------------------------------------
    void DanmuColorSelect(Colour colour, const Shared<CFG_vantor_VIP_Prerogative>& entry);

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
    bool Rules() const;       // the room, as its owner or a helper
    int RetRoomLevel() const; // the user's own role; -1 before the room was joined
    Shared<CommonChatPushList> Find(const std::string& userId) const;
    void OpenFriendInfo(const std::string& userId) const; // their card
    VoiceHouseTyple ListKind() const;
    void SetListKind(VoiceHouseTyple kind);
    void ShowPeople(bool show);
    void TogglePeople();

    // -- The user's microphone, and the seats at it (ChatMicrophone.cpp) ----------------------------------------
    void VoiceJionSure(); // the room's voices are joined, or there are none
    void OpenVoice();     // shows its button, and opens it
    void CloseVoice();
    void ShowvoiceButton(bool show);
    void OpenVoice2(); // leaves its button as it is
    void CloseVoice2();
    bool HasVoice() const { return isonClick; }
    void CloseListenVoice(); // see CommonChatMono
    void OpenListenVoice();
    bool HasListenVoice() const;
    void OpenVolumeButton(bool show);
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
    void OnTyphonUsed(const Protos::UserChat& message);
    static void GetTyponFun(); // there is none left
    void ShowTyphonCount(const Shared<BagList>& loudspeakers);
    static void SendWorldMsg(const std::string& text, int kind);
    Protos::UserChat OwnMessage(const std::string& text) const;
    void OnSubmit(const std::string&) { OnSend(); }
    void OnSend();
    void ClearInput(const std::string& sent);

    void AddMessage(const std::string& channel, const Protos::UserChat& message,
                    TextChatScrollList::ChatType type = TextChatScrollList::TypeNomalChat,
                    const Shared<JsonChatDataList>& data = {});
    void OnRoomChat(const Protos::UserChat& message);
    void OnBlocked(const std::string& userId); // by the user, who hears them no more
    void OnUnblocked(const std::string& userId);
    static void GoHome();
    void OnFriends(const List<Shared<FriendList>>& friends);
    void OnJumpPrivateChat(const Any& friend_);
    void OnKicked(const std::string& userId);
    void OnMuted(const std::string& userId, bool isMuted);
    void OnAllMuted(bool isMuted);
    void Mute(bool isMuted);

    enum VoiceCommand { Lets = 1, Wants, Answers };
    void OnVoice();
    void Switch(bool opens);
    void ChangeVoiceIcon(bool isOpen);
    void ShowMicrophone(bool isOpen);
    void ChangeVoiceMai(bool hasSeat);
    void TakeSeat(bool takes);

    void RefershDanmuColorItem(); // once more, with what the user may have now
    void PayUICloseEvent() { RefershDanmuColorItem(); }

    Shared<CommonChatPushList> FindOrAdd(const std::string& userId);
    void OnComes(const std::string& userId);
    void OnStands(const Ref<Ai>& ai);
    void OnRenamed(const std::string& userId, const std::string& name);
    void ShowManagers();

    Ref<TextChatScrollList> textChatScrollList;
    Ref<CommonOnlineScrollList> commonOnlineScrollList;
    Ref<engine::InputField> SendInformation;
    Ref<engine::Label> proText, personCount;
    Ref<Node> ChatBg, ChatPanel, picks_;
    bool m_isUserTypon = false; // speaks through the loudspeaker
    bool IsShowChatArea = false;
    bool isTakingTyphon_ = false;
    bool mayTalk_ = true;   // until a seat was given up
    bool isonClick = false; // the microphone is open
    Ref<CommonChatMono> commonChatMono;
    Colour staticDanmuColor = Colour::White;
    std::string clickDanmuIndex = "0"; // of the colour's entry
    struct Friend {
        Ref<Node> head;
        std::string name;
    };
    Map<std::string, Friend> friId2Item;
    std::vector<std::string> asking_; // who wait for the user's word about a seat
};
