// CommonChatSystemController: the chat panel of rooms, and the one way to it. There is a panel in every
// room; without one these do nothing.
// Not in use yet: IsSceneChat.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/EnumUIView.h"

class ChatMicrophone;
class CommonChatSystemView;
class CustomSceneInfo;
class RoomData;
namespace brask::uikit {
class BaseView;
}

class CommonChatSystemController final : public brask::uikit::BaseController {
    DESCRIBED(CommonChatSystemController)

    struct Opening {                      // for the message CommonChatSystemView
        Ref<brask::uikit::BaseView> page; // over the room, if there is one
        Shared<CustomSceneInfo> settings;
        Shared<RoomData> room; // none, or one without an id, for a place that is no room
    };

    static Ref<CommonChatSystemController> GetInstance() { return instance; }

    void Init() override;
    bool IsSceneChat() const { return bool(commonChatSystemView); }
    static Ref<ChatMicrophone> Microphone();
    static void JoinVoice(); // the voices of the room that is being entered
    void OlnyShowTalk();     // hides all but the talking
    void ComeToFront();      // when a part of it opens, since buttons of the room have come over it

    static void MakeRoomFor(EnumUIView controls); // for keys or pedals that the user wants now

    Ref<CommonChatSystemView> commonChatSystemView;
    std::string mMessUseId; // the friend whose private chat shows

    enum Channel { None = -1, World, Room, Friends };
    int ChooseChannel = None;

private:
    void OnOpenZLDynamicVIEW(const Any& opening);

    static inline Ref<CommonChatSystemController> instance;
};
