// ImageCard2View: the card of somebody else: who they are, and all that one can do with them.
#pragma once

#include "config/account/MainAccountData.h"
#include "net/http/UntilThere.h"
#include "ui/older/AddCanvasGroupBase.h"
#include "ui/widgets/SingleTaps.h"

// Whose card opens, and what whoever opens it offers there.
struct CardOpening {
    std::string uid;
    bool isGuest = true;           // sees nothing of what those who rule the room may do
    int role = -1, theirRole = -1; // in the room, as in CommonChatPushList
    bool hasSeat = false;          // whether the person sits at a microphone
    Callback<> bannedAct = {}, exileAct = {}, setAdminiAct = {}, closeEvent = {};
    Callback<> inviteAct = {};               // to a microphone or away from it, in a room of voices
    Callback<> chatAct = {}, followAct = {}; // in place of the card's own
    bool isShort = false;                    // without moves for two and blocking
};

class ImageCard2View final : public AddCanvasGroupBase {
    DESCRIBED(ImageCard2View)
    using Opening = CardOpening;

    static inline PerWorld<bool> IsFromChat; // set before a card opens from the chat's list

    void ShowDefault(const Opening& opening);
    void ShowDefault_VoiceHouse(const Opening& opening);
    void SetCardShow(const std::string& uid);
    static Ref<ImageCard2View> CardOf(const std::string& whom); // if it is open
    void SetUserData();
    void SetRights(const Opening& opening, bool isVoiceHouse); // what may be done to them now
    void SetDeciding(bool isAwaited); // until the server answers a ban or the like

    void OnCreate() override;
    void OnDestroy() override;
    void Leave();
    const std::string& Uid() const { return uid; }

protected:
    void ParseViewCfgData() override;
    void InitUserGuideConfig() override;

private:
    using User = Shared<MainAccountData::User_Info>;

    // What a ruler may do to them.
    struct Rights {
        bool mute = false, exile = false, admin = false, invite = false;
    };
    static Rights RightsOf(int role, int theirRole, bool isVoiceHouse);
    bool Begin(const Opening& opening);
    void TapBeside();
    void SetStopMic();

    void SetKnown(bool isKnown);
    void OnUser(const User& user);
    void BtnInitOnrelationButton();

    void BlockInit();
    void BlockThisUser();
    void OnJumpChat();
    void ChatInRoom();
    void BtnInitOnGiftButton();
    void BtnInitOnViewHomeMainButton();

    template <class T>
    Ref<T> Part(const char* name) const;
    void OnTap(const char* name, void (ImageCard2View::*tapped)());
    void OnTap(const char* name, Callback<> ImageCard2View::* action);
    void Switch(const char* name, bool on);
    void SetLabel(const char* name, const std::string& text);

    std::string uid;
    SingleTaps taps_;
    UntilThere person_{this};
    int follow = -1; // not known yet
    Callback<> bannedAct, exileAct, setAdminiAct, inviteAct, closeEvent;
    Callback<> mChatAction, mFollowAction;
    bool IsInMyBlockList = false, IsHeBlockMe = false;
    User otherData;
};
