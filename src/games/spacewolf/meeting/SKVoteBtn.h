// SKVoteBtn: the button over somebody for whom the user may vote. SKOperaPlane makes one for each.
#pragma once

class SKUser;

class SKVoteBtn final : public Behaviour {
    DESCRIBED(SKVoteBtn)

    void SetData(const Shared<SKUser>& user);
    void Click();

protected:
    void LateFrame() override { Follow(); } // once the camera stands

private:
    void Follow();
    std::optional<Vector3> Above() const; // them; none while they have no avatar

    Shared<SKUser> kUser;
};
