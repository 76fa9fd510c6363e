// SKuserplane: the ten seats at both sides of the page while all meet. What changes there comes by SKmessages, and a tap
// chooses somebody (PlayerChoice).
#pragma once

#include "games/spacewolf/SKmessages.h"

class SKUserItem;

class SKuserplane final : public Behaviour {
    DESCRIBED(SKuserplane)

protected:
    void Created() override;

private:
    using User = SKmessages::User;
    void Listen();
    Ref<SKUserItem> SeatOf(int sit) const; // none: there is no such seat

    void ShowPlane(bool show);
    void LRSUserInfo(const User& user, bool issit);
    void OnAvatar(const Ref<class Ai>& ai);
    void SetIdentity(const User& user);
    void SetDeadTip(bool show, const User& user, int kind);
    void SetYuYinTip(bool show, int sit);
    void SetTalkTime(int sit, int seconds);
    void ShowChoice();

    // From the template.
    Ref<Node> plane, leftnode, rightnode;
    Ref<SKUserItem> useritem;

    List<Ref<SKUserItem>> lRSUserItems; // seat 1 first
};
