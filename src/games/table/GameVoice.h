// GameVoice: the room's voices while a game is on that says who may talk, and how loud each one is. A game has its own:
//
//   LRSVoiceCtr::Instance()->JoinVoice();
//   LRSVoiceCtr::Instance()->OpenVoice(true); // before JoinVoice(), too: it counts from the moment on when they are joined
#pragma once

#include "core/Singleton.h"

class GameVoice : public Object {
    DESCRIBED(GameVoice)
    // `key`: clients share their volume under it. `hears` is told whose is how loud, from 0 to 1; the user's own, too.
    GameVoice(std::string key, const Callback<std::string, float>& hears);

    void JoinVoice(); // after the room's page, and once more after each lost link
    void ExitVoice();
    // The user's microphone. `shows` is told whether it is open then: it may be refused.
    void OpenVoice(bool isOpen, const Callback<bool>& shows = {});
    void ShieldVoice(bool isShielded); // true: the user hears nobody
    bool IsOpen() const { return isOpen_.value_or(false); }
    bool IsShielded() const { return isShielded_.value_or(false); }

    void VoicePush(const std::string& text); // somebody else's volume: "1002:0.5"

private:
    void OnJoined(bool isIn);
    void Opened(bool isOpen);
    void Tell(float volume); // the user's own

    const std::string key_;
    const Callback<std::string, float> hears_;
    enum Channel { Left, Wanted, Joined } channel_ = Left; // Wanted: also after a refusal
    std::optional<bool> isOpen_, isShielded_;              // as the game last said
    Callback<bool> showsOpen_;
    float told_ = 0; // the volume that the others know of
};
