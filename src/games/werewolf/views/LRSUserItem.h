// LRSUserItem: a seat of LRSuserplane: who sits there, and what the user knows of them. Its template has a node for each
// thing; a free seat that the user may take has a plus.
#pragma once

#include "games/werewolf/LRSUser.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class Picture;
class TimeRing;
} // namespace engine

class LRSUserItem final : public Behaviour {
    DESCRIBED(LRSUserItem)

    const Shared<LRSUser>& User() const { return rSUser; } // none on a free seat
    int CheckIdentity() const { return checkidentityindex; }

    void SetReady(const Shared<LRSUser>& user); // none: free again
    void ShowHead();                            // as soon as it is known
    void ShowReadyBtn(bool show);               // "sit here"
    void SetReadyGou(bool show, SelectGouGouType kind = SelectGouGouType::duihao);

    void SetIdentity(eLRSIdentity identity);
    void SetCheckIdentity(int index); // the user's guess
    void SetYuYanJiaResult(bool isgood);
    void SetWolfKillTip(bool show);
    void SetJingZhangHand(bool show);
    void SetJingZhangTuBiao(bool show);
    void SetSiWangTip(bool show, LRSSeatCover kind);
    void SetYuYinTip(bool talks);

    void SetClick(bool can);
    void SetCanClickTip(bool show, bool green);
    void SetChosen(bool ischosen); // the button that does it names them

    void Click();

protected:
    void Destroyed() override { SetYuYinTip(false); }

private:
    void SetYuYinVolume(const std::string& userid, float volume);

    // From the template.
    int sitpos = 0;
    Ref<engine::Button> btnclick;
    Ref<engine::CanvasGroup> icon;
    Ref<engine::TimeRing> yuyintip;
    Ref<engine::Picture> identitytip, checkidentity;
    Ref<engine::Label> sit, deadtext;
    Ref<Node> youtip, jingzhangtip, jingzhanghandtip, wolfkilltip, deadtip, haoren, langren,
        readyBtn, canclicktip, chosentip, green, red, guess;
    List<Ref<Node>> readygou; // by SelectGouGouType

    Shared<LRSUser> rSUser;
    int checkidentityindex = 0;
};
