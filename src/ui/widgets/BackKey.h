// BackKey: marks a button that the phone's back key taps, as does escape on a keyboard: the one that closes a page or
// says no to a question. Of several, the key means the last one that came, and none that something else lies over.
//
//   /closebtn: {icon-button: page, icon: back, BackKey: , click: OnClickClose}
//   /Item: {BackKey.passes: true}
//   /closebtn: {icon-button: page, icon: close, BackKey: {yields: true}}
#pragma once

namespace engine {
class Button;
}

class BackKey final : public Behaviour {
    DESCRIBED(BackKey)

    bool passes = false; // for banners: the key goes on to what lies below
    bool yields = false; // AskedNow may close it: nothing is lost there

    enum class When { Now, NotBusy }; // NotBusy: no button while the busy sign shows
    static Ref<engine::Button> Button(When when = When::Now); // the one that the key taps now
    static void CloseWhatYields();                  // closes all pages that yield, for AskedNow
    static bool IsYielding() { return *yielding_; } // while those close: they ask nothing

    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;
    void LateFrame() override;

private:
    bool CanReach(When when) const;

    static inline PerWorld<std::vector<Ref<BackKey>>> marks_;
    static inline PerWorld<bool> wasTyping_; // the key first ends the typing
    static inline PerWorld<bool> yielding_;
};
