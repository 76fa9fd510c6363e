// LRSuserinfoplane: somebody at the fire: whom they follow and who follows them, and what the user takes them for, which is
// pinned on their seat and told to nobody.
#pragma once

#include "config/account/MainAccountData.h"

namespace engine {
class Label;
}
class LRSUser;

class LRSuserinfoplane final : public Behaviour {
    DESCRIBED(LRSuserinfoplane)

    void ShowUserInfo(const Shared<LRSUser>& user);
    void ClosePlane();
    void ButtonClick(int guess); // the one that is chosen takes it back
    void GuanZhuBtnClick();

protected:
    void Created() override;

private:
    using Profile = Shared<MainAccountData::User_Info>;
    void SetBtnState();
    void SetUserData();
    void ShowProfile(const std::string& userid, const Profile& profile);
    void ShowAsking(bool asks); // the server, to follow them or not

    // From the template.
    Ref<Node> userinfonode, userinfoplane, counts, guanzhuBtn, no, yes;
    Ref<engine::Label> _name, dianzannum, fensinum, guanzhunum;
    List<Ref<Node>> buttons;

    Shared<LRSUser> rSUser; // none while it is closed
};
