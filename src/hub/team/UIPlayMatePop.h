// UIPlayMatePop: the cards of PlayMatePopController, one after the other: first what the user's own team is about,
// then invitations, of which each person has one. The page closes with the last answer.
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
    void ClearPop(const Ref<Node>& card, const Callback<>& then);
    void TapBeside();

private:
    void Add(const Shared<PlayMatePopInvite>& invite);
    void ShowNext();
    Ref<Node> CreatePop(const Ref<Node>& sample);

    Ref<Node> PublicPlane, InvitePlane;              // the samples
    Ref<Node> card_;                                 // the card that shows
    std::string inviter_;                            // who sent that
    std::vector<Shared<PlayMatePopPublic>> notices_; // cards that wait
    std::vector<Shared<PlayMatePopInvite>> invites_;
};

class UIPlayMatePopCard : public Behaviour {
public:
    DESCRIBED(UIPlayMatePopCard)

    void Confirm() { Close(mConfirmAction); }
    void Cancel() { Close(mCancelAction); }

protected:
    void Close(const Callback<>& then);

    Callback<> mConfirmAction, mCancelAction;
};

class UIPlayMatePop_Public final : public UIPlayMatePopCard {
    DESCRIBED(UIPlayMatePop_Public)

    void OnShow(const Shared<PlayMatePopPublic>& question);
    void Neither();

private:
    Callback<> mNeitherAction;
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
