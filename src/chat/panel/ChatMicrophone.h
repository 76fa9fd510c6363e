// ChatMicrophone: the user's microphone in the chat panel of a room: its button, and the seats at it that rooms with
// an owner have. PersonalChatVoice opens it, for everybody who wants it open, and knows whether it is.
// Not in use yet: CloseVoice.
#pragma once

#include "ui/dialogs/OneQuestion.h"

class ChatPeople;
namespace Protos {
struct VoiceUpOrDown;
}

class ChatMicrophone final : public Behaviour {
    DESCRIBED(ChatMicrophone)

    void VoiceJionSure(); // the room's voices are joined, or there are none

    // -- Open or closed ------------------------------------------------------------------------------------------
    void OpenVoice(); // offers its button, too
    void CloseVoice();
    void OpenVoice2(); // leaves its button as it is
    void CloseVoice2();
    void OnVoice(); // the other way round
    bool HasVoice() const;

    void ShowvoiceButton(bool show); // offered where there is anything to say
    void Cover(bool isCovered);      // while something else needs its place

    // -- The seats -----------------------------------------------------------------------------------------------
    void UpVoice(); // takes a seat, or asks the owner for one
    void DownVoice();
    // `sender` as the server tells; "" when it doesn't.
    void PushUpOrDown(const Protos::VoiceUpOrDown& message, const std::string& sender);

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    enum VoiceCommand { Lets = 1, Wants, Answers };

    void Switch(bool opens);
    void PlaceButton();
    void TakeSeat(bool takes);
    void Ask(const std::string& userId, const std::string& name);
    void Answer(const std::string& userId, bool invites, bool yes);
    void OnLeft(const std::string& userId);

    Ref<ChatPeople> people_;
    Ref<Node> button, voiceMai, upVoiceButton, downVoiceButton;
    bool isOpen_ = false; // what the button shows
    bool isOffered_ = true, isCovered_ = false;
    bool mayTalk_ = true; // false once a ruler of the room took the seat away
    OneQuestion questions_;
};
