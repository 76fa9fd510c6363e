// SKUserItem: a seat at the meetings on the ship: who has it, and what the user knows of them. It slides forward while they
// talk.
#pragma once

#include "engine/scene/Tween.h"
#include "games/spacewolf/SKUser.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class TimeRing;
} // namespace engine

class SKUserItem final : public Behaviour {
    DESCRIBED(SKUserItem)

    static constexpr int InColumn = 5; // seats at the left; the others are at the right

    const Shared<SKUser>& User() const { return rSUser; } // none on a free seat
    void SetSitInit(int sit);
    void SetReady(const Shared<SKUser>& user); // none: free again
    void ShowHead();                           // as soon as it is known

    void SetIdentity(eSKIdentity identity);
    void SetSiWangTip(bool show, SKSeatCover kind);
    void SetYuYinTip(bool talks);
    void SetTalkTime(int seconds);

    void SetClick(bool can);
    void SetBg(bool isblue); // blue: may be chosen, or talks
    void BtnClick();

protected:
    void Destroyed() override { HearVolume(false); }

private:
    void HearVolume(bool on);
    void SetYuYinVolume(const std::string& userid, float volume);
    void SlideTo(float x);

    // From the template.
    Ref<Node> Face, bglan, identityhuai, deadtip, offlinetip;
    Ref<engine::Label> sit, _name, yuyintime;
    Ref<engine::TimeRing> yuyinpro;
    Ref<engine::CanvasGroup> icon;
    Ref<engine::Button> btnclick; // the row itself

    int sitpos = 0;
    bool talks_ = false;
    Shared<SKUser> rSUser;
    engine::Tween yunyinmovetween;
};
