// UINewbieGuide_Trigger: a scene's timeline as a part of a guide's step; nothing can be tapped while it plays.
// UINewbieGuide_TriggerNPC plays another one beside it, for which nobody waits.
#pragma once

#include "ui/stack/RoomButtons.h"

class GuideTimeline : public Behaviour {
    DESCRIBED(GuideTimeline)

    bool TriggerIsNext() const { return mTriggerIsEnd; } // it is over, or there is none

protected:
    void PerFrame() override;
    void Disabled() override;
    void Begin(const std::string& line); // as soon as the scene has its lines; "0" for none
    virtual void OnStarted() {}
    virtual void OnOver() {}

private:
    void TriggerEnd(const std::string& line);
    void End();
    void ListenForEnd(bool on);

    std::string mTrigger;
    bool mTriggerIsEnd = true, isPlaying_ = false;
    float waited_ = 0; // for the scene's lines
};

class UINewbieGuide_Trigger final : public GuideTimeline {
    DESCRIBED(UINewbieGuide_Trigger)
    // The first hears whether taps are kept away, the second runs once at the end. "ShowLogo;1;0.5;2;0.5" in
    // `guideJump` shows the logo meanwhile.
    void InitTrigger(const std::string& trigger, const std::string& guideJump,
                     const Callback<bool>& action, const Callback<>& endAction);

private:
    void OnStarted() override;
    void OnOver() override;

    std::string mGuideJump;
    Callback<bool> mTriggerAction;
    Callback<> mTriggerEndAction;
    RoomButtons away_;
};

class UINewbieGuide_TriggerNPC final : public GuideTimeline {
    DESCRIBED(UINewbieGuide_TriggerNPC)
    void InitTrigger(const std::string& trigger) { Begin(trigger); }
};
