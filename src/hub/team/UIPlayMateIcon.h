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
    void CloseIfGone(); // from the team
    void SetPos();
    bool IsMaster() const; // or a toast says that one has to be

    Shared<PlayMateIconData> mData;
    Ref<Node> Pop;
};
