// UINewbieGuide: one step of a guide, over the page that it is for: all is dark but for what is to be tapped, a hand
// points there, and somebody may talk, a timeline play or dots lead the way. What is behind the dark answers no taps.
// Who doesn't want to be guided taps Skip.
#pragma once

#include "ui/mvc/NewbieGuideConfig.h"

class UINewbieGuide_Dialogue2D;
class UINewbieGuide_Dialogue3D;
class UINewbieGuide_GuideLine;
class UINewbieGuide_Trigger;
class UINewbieGuide_TriggerNPC;
class UINewbieGuide_Voice;
namespace engine {
class Button;
}

class UINewbieGuide final : public Behaviour {
    DESCRIBED(UINewbieGuide)

    void ShowGuild(const Shared<NewbieGuideConfig>& config);
    const Shared<NewbieGuideConfig>& Shown() const { return mguideConfig; }
    const Ref<Node>& Target() const { return mHandButtonRect; } // where the hand points
    void Skip();

protected:
    void Created() override;
    void PerFrame() override;
    void LateFrame() override { Follow(); }
    void Disabled() override;

private:
    bool WantsTarget() const;
    void FindTarget();
    void Hook();
    void Unhook();
    void OnClicked();
    void Follow();
    void SetMaskIngA(float alpha);
    void SetFinger();
    void SetConversationType();
    void SetOcclude(bool on);
    void OnWidgetEnd(); // a timeline or a way

    void OnPress();
    void WatchTarget();
    void HandButtonFun();  // the step's tap
    void HandButtonCall(); // the step is done
    void Leave();          // its page has gone

    Shared<NewbieGuideConfig> mguideConfig;
    Ref<Node> mHandButtonRect; // what is to be tapped
    Ref<Node> sizedBy_;        // whose size the hole has
    Ref<engine::Button> mHandButton;
    struct Hold { // by a finger, of a target that is no button
        int finger;
        Vector2 from;
        double since;
    };
    std::optional<Hold> held_;
    float mGuideDelay = 0;   // taps don't count yet
    float searched_ = 0;     // for what may come after its page
    float away_ = 0;         // how long its page has been hidden
    bool hasPage_ = false;   // the step is for one, also once that has gone
    bool isClicked_ = false; // the target, in this frame

    // From the template.
    Ref<Node> mOccludeImg, mTriggerOccludeImg, mMaskDelay; // keep taps away from everything
    Ref<Node> mMaskOccludeImg;                             // or from the target
    Ref<Node> mMaskImg, mHandImg, SkipButton;
    Ref<UINewbieGuide_Dialogue2D> mDialogue2D;
    Ref<UINewbieGuide_Dialogue3D> mDialogue3D;
    Ref<UINewbieGuide_Trigger> mTrigger;
    Ref<UINewbieGuide_TriggerNPC> mTriggerNPC;
    Ref<UINewbieGuide_GuideLine> mGuideLine;
    Ref<UINewbieGuide_Voice> mVoice;
};
