// UnsavedShow: keeps a show while the phone sleeps, and offers it the next time that the same one opens, or a new one. It
// stands beside AnimationControl.
#pragma once

#include "ui/dialogs/UnsavedWork.h"

class AnimationControl;

class UnsavedShow final : public Behaviour {
    DESCRIBED(UnsavedShow)

    // `begin` opens it as it was saved; "" is a new one.
    void Open(const std::string& showId, const Callback<>& begin);
    void GoOnWith(const std::string& showId); // it is saved as that one now

protected:
    void Created() override;
    void AppPaused(bool isPaused) override;
    void Destroyed() override;

private:
    Ref<AnimationControl> stage_;
    UnsavedWork work_;
    Ref<Node> offering_;
};
