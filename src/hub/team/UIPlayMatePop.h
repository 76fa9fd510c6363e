// UIPlayMatePop: the cards of PlayMatePopController. Each closes with a tap on one of its buttons, and the page
// with the last one.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class PlayMatePopInvite;
class PlayMatePopPublic;

class UIPlayMatePop final : public Behaviour {
    DESCRIBED(UIPlayMatePop)

    void ShowPop(const Any& question);
    void ClearPop(const Ref<Node>& card);

private:
    Ref<Node> CreatePop(const Ref<Node>& sample);

    Ref<Node> PublicPlane, InvitePlane; // the samples
    std::vector<Ref<Node>> mCreateObjList;
};

class UIPlayMatePopCard : public Behaviour {
public:
    DESCRIBED(UIPlayMatePopCard)

    void Confirm() { Close(mConfirmAction); }
    void Cancel() { Close(mCancelAction); }

protected:
    Callback<> mConfirmAction, mCancelAction;

private:
    void Close(const Callback<>& then);
};

class UIPlayMatePop_Public final : public UIPlayMatePopCard {
    DESCRIBED(UIPlayMatePop_Public)

    void OnShow(const Shared<PlayMatePopPublic>& question);

private:
    Ref<engine::Label> Des;
    Ref<Node> OkBtn, CloseBtn, SureBtn; // the last one stands alone
};

class UIPlayMatePop_Invite final : public UIPlayMatePopCard {
    DESCRIBED(UIPlayMatePop_Invite)

    void OnShow(const Shared<PlayMatePopInvite>& invite);

private:
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Nick, SceneName, RenShu;
};
