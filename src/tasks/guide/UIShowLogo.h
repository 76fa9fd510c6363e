// UIShowLogo: the logo that guides fade in over a room, and out again.
//
//   UIShowLogo::GetInstance()->UpdateColor(1, 0.5f, 2, 0.5f); // seconds until it comes, coming, staying, going
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class CanvasGroup;
}

class UIShowLogo final : public Behaviour {
    DESCRIBED(UIShowLogo)

    static Ref<UIShowLogo> GetInstance(); // made when it is first asked for

    void UpdateColor(float delay, float enter, float stay, float end); // nothing while it is at it
    void ClearTween();                                                 // goes at once
    void SetColor(float alpha);
    Ref<Node> GetExtraNode(); // behind the logo, as large as the screen: for pictures of others

protected:
    void Created() override { SetColor(0); }

private:
    Routine Show(float delay, float enter, float stay, float end);

    static PerWorld<Ref<UIShowLogo>> instance_;
    Ref<engine::CanvasGroup> mImg; // from the template
    Ref<Node> extraNode;
    Routine shows_;
    bool mIsUse = false;
};
