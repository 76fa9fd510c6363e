// UIPlayMateIcon: the menu of PlayMateIconController.
#pragma once

struct PlayMateIconData;

class UIPlayMateIcon final : public Behaviour {
    DESCRIBED(UIPlayMateIcon)

    void ShowPop(const Shared<PlayMateIconData>& member);
    void Close();
    void Profile();
    void Remove();
    void Transfer();

protected:
    void Created() override;

private:
    void FollowMember(); // the menu stays beside its member, and closes when they leave
    void SetPos();
    bool IsMaster() const; // if not, a toast says that one has to be

    Shared<PlayMateIconData> mData;
    Ref<Node> Pop;
};
