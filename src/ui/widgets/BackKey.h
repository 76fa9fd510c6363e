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

    bool passes = false; // no way back itself: a banner, which keeps nobody from what lies below
    bool yields = false; // closes by itself before what can't wait: nothing is lost there

    enum class When { Now, NotBusy }; // the busy sign keeps all keys from the user
    static Ref<engine::Button> Button(When when = When::Now); // that it taps; none: nothing happens
    static void CloseWhatYields();                            // for AskedNow
    static bool IsYielding() { return *yielding_; } // within that: whoever closes asks nothing

    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;
    void LateFrame() override;

private:
    bool CanReach(When when) const;

    static inline PerWorld<std::vector<Ref<BackKey>>> marks_;
    static inline PerWorld<bool> wasTyping_; // the key ends that first
    static inline PerWorld<bool> yielding_;
};
