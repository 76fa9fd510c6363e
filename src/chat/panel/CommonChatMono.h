// CommonChatMono: the part of a room's chat panel that is about the room and its people: the drawer with the
// room's settings, the cards of those whom one taps and what may be done there, and a few buttons that
// other features show for a while.
// Not in use yet: VolumeButtonState, PersonInfo_AI.
#pragma once

#include "ui/stack/HiddenPages.h"
#include "ui/stack/RoomButtons.h"

#include <optional>

class Ai;
class CommonChatPushList;
namespace engine {
class Button;
class CanvasGroup;
class InputField;
class Label;
class Picture;
class Toggle;
} // namespace engine

// What the user has switched off in rooms, until the client ends.
struct RoomSystemSetting {
    bool isCloseMusic = false;       // of the scene
    bool isCloseMusicEffect = false; // of films
    bool isShowNick = false;         // true: names don't show
    bool isShoRole = false;          // true: the others don't show
};

class CommonChatMono final : public Behaviour {
    DESCRIBED(CommonChatMono)

    static inline PerWorld<Ref<CommonChatMono>> Instance; // none outside of rooms
    static inline PerWorld<RoomSystemSetting> roomSystemSetting;

    // -- The drawer (CommonChatMono.cpp) ---------------------------------------------------------------------
    void OpenRoomInfo(bool open);
    void InputTextRoomNameInit(); // shows the room's name, which is known now

    // -- Whether the user hears the others -------------------------------------------------------------------
    bool HasVolume() const;
    void VolumeButtonState(bool show); // its switch

    // -- Buttons that are there at times ---------------------------------------------------------------------
    void ShowLightBoom();  // in a concert: the light stick's button, and one in the avatar's hand
    void LightBoomClick(); // the avatar waves it
    Ref<engine::Button> holdButton; // shows while the avatar holds something
    // Something was caught: asks what to do with it, also while its picture is on its way.
    void ShowFishing(const std::string& tittle, const std::string& texturl,
                     const Callback<>& surecallback, const Callback<>& cancelcallback,
                     const std::string& sureText, const std::string& cancelText,
                     const std::string& desc);
    void HideFishing(); // without an answer

    // -- Cards of people (ChatCards.cpp) ---------------------------------------------------------------------
    void PersonInfo(const std::string& userId); // opens one, with what the user may do to them
    void PersonInfo_AI(const Ref<Node>& tran, float height, const std::string& uid); // of a guide
    bool ClickUserInfo() const;                                                      // one is open
    void SetCloseImageCard();
    static void RenewCard(); // shows an open card anew: what may be done to somebody has changed
    void OnLeft(const std::string& userId);
    void OnRayCheckChange(const bool& state) { IsOpenCheckOther = state; }

    // What a card offers to those who rule the room.
    void BannedOperation();
    void ExileOperation();
    void SetAdiiniOperation();
    void InvitOperation(); // onto a microphone seat, or off it

    // -- For the template ------------------------------------------------------------------------------------
    void Close() { OpenRoomInfo(false); }
    void SaveRoomName();
    void OnMusic(bool on);
    void OnFilms(bool on);
    void OnPeople(bool on);
    void OnNames(bool on);
    void OnVolume(bool on);
    void SetQuality(int level);
    void Invite();
    void Share();
    void Drop();
    void OpenVideo();
    void OnSure();
    void OnCancel();

protected:
    void Created() override;
    void PerFrame() override;

private:
    void ShowSettings();
    void ShowVideoButton(bool show);
    void CloseFishing(Callback<> answer);

    Shared<CommonChatPushList> Followed() const; // null unless they are in the list of people
    void Pick(Vector2 pixel);
    Ref<Ai> FindAi(Vector2 pixel) const;

    Ref<Node> drawer, panel, owners; // the last: what the owner may change
    bool IsroomStatus = false;       // the drawer is open
    Ref<engine::InputField> RoomInput;
    Ref<engine::Toggle> CloseMusic_tog, CloseMusicEffect_tog, ShowModel_toggle, ShowNick_toggle;
    Ref<engine::Toggle> volumeButton;
    Ref<engine::Toggle> m_lowQuality_but, m_mediumQuality_but, m_heightQuality_but;
    Ref<engine::Button> LightBoom, videoIcon;

    Ref<Node> m_propFishing_canvas;
    Ref<engine::Label> m_title_text, m_sure_button, m_cancel_button;
    Ref<engine::Picture> m_rawimage_raw;
    Callback<> m_surecallback, m_cancelcallback;

    std::string followUserId; // whose card was opened here last
    RoomButtons covers_;
    HiddenPages controls_;
    bool IsOpenCheckOther = true;      // not where taps mean something else, as among bottles
    std::optional<Vector2> touchedAt_; // where a finger went down beside all buttons
};
