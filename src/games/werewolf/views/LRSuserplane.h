// LRSuserplane: the twelve seats at both sides of the page. What changes there comes by LRSmessages, and each tap goes to
// LRSController. While the user may choose somebody (PlayerChoice), it has the button that does it; LRSVotePanel shows the
// same choice over the whole page.
#pragma once

#include "games/werewolf/LRSmessages.h"

class LRSUserItem;
namespace engine {
class Label;
}

class LRSuserplane final : public Behaviour {
    DESCRIBED(LRSuserplane)

    int GetCheckIdentity(const Shared<LRSUser>& lRSUser) const; // the user's guess; 0: none

    const List<Ref<LRSUserItem>>& Seats() const { return lRSUserItems; }
    void Sure(); // does it to who is chosen

protected:
    void Created() override;
    void Destroyed() override;

private:
    using User = LRSmessages::User;
    // None for seats that there aren't.
    Ref<LRSUserItem> SeatOf(int sit) const;
    void AtSeats(int sit, const std::function<void(LRSUserItem&)>& change); // -1: at all

    void LRSReadOk(const User& user, bool seated);
    void OnAvatar(const Ref<class Ai>& ai);
    void ShowReadyBtn(bool show, int sit, bool);
    void ShowGouGou(bool show, int sit, SelectGouGouType kind);
    void SetIdentity(const User& user);
    void SetCheckIdentity(int sit, int index);
    void SetWolfKillTip(bool show, int sit);
    void SetJingZhangJushou(int sit);
    void SetJingZhangIdentity(int sit, bool show);
    void SetYuYinTip(bool show, int sit);
    void SetDeadTip(bool show, int sit, int kind);
    void SetYuYanJiaResult(bool isgood, int sit);

    void ShowChoice();

    // From the template.
    List<Ref<LRSUserItem>> lRSUserItems; // seat 1 first
    Ref<Node> sureBtn;
    Ref<engine::Label> sureText;
};
