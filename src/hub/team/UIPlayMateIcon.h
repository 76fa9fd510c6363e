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
    void Destroyed() override;

private:
    void FollowMember(); // who moves up when somebody before them leaves; it closes with them
    void SetPos();
    bool IsMaster() const; // or a toast says that one has to be

    Shared<PlayMateIconData> mData;
    Ref<Node> Pop;
};
