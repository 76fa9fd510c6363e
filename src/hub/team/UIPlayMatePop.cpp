#include "hub/team/UIPlayMatePop.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMatePopPublic.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIPlayMatePop, Behaviour, FIELDS(PublicPlane, InvitePlane))
DESCRIBE(UIPlayMatePopCard, Behaviour, METHODS(Confirm, Cancel))
DESCRIBE(UIPlayMatePop_Public, UIPlayMatePopCard, FIELDS(Des, OkBtn, CloseBtn, SureBtn))
DESCRIBE(UIPlayMatePop_Invite, UIPlayMatePopCard, FIELDS(Icon, Nick, SceneName, RenShu))

// -- All cards -----------------------------------------------------------------------------------------------

void UIPlayMatePop::ShowPop(const Any& question) {
    if (auto invite = question.TryAs<Shared<PlayMatePopInvite>>())
        CreatePop(InvitePlane)->Get<UIPlayMatePop_Invite>()->OnShow(*invite);
    else if (auto text = question.TryAs<Shared<PlayMatePopPublic>>())
        CreatePop(PublicPlane)->Get<UIPlayMatePop_Public>()->OnShow(*text);
}

Ref<Node> UIPlayMatePop::CreatePop(const Ref<Node>& sample) {
    auto card = sample->CopyAs(sample->Name() + "(Clone)", sample->Parent());
    card->SetActive(true);
    mCreateObjList.push_back(card);
    return card;
}

void UIPlayMatePop::ClearPop(const Ref<Node>& card) {
    if (std::erase(mCreateObjList, card) > 0)
        Destroy(card);
    if (mCreateObjList.empty())
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            brask::events::GameCustomEvent::CLOSE_PlayMatePop_VIEW);
}

// -- One of them ---------------------------------------------------------------------------------------------

void UIPlayMatePopCard::Close(const Callback<>& then) {
    auto action = then; // the card goes
    mConfirmAction = mCancelAction = {};
    ThisNode().GetAbove<UIPlayMatePop>()->ClearPop(&ThisNode());
    action();
}

static void SetLabel(const Ref<Node>& button, const std::string& text) {
    button->GetBelow<engine::Label>(Inactive::Include)
        ->SetText(
            MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(
                text));
}

void UIPlayMatePop_Public::OnShow(const Shared<PlayMatePopPublic>& question) {
    mConfirmAction = question->confirmAction;
    mCancelAction = question->cancelAction;
    Des->SetText(engine::PeersText(
        MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(
            question->des)));
    bool isQuestion = !question->cancelText.empty();
    OkBtn->SetActive(isQuestion);
    CloseBtn->SetActive(isQuestion);
    SureBtn->SetActive(!isQuestion);
    SetLabel(OkBtn, question->confirmText);
    SetLabel(SureBtn, question->confirmText);
    SetLabel(CloseBtn, question->cancelText);
}

void UIPlayMatePop_Invite::OnShow(const Shared<PlayMatePopInvite>& invite) {
    mConfirmAction = invite->confirmAction;
    mCancelAction = invite->cancelAction;
    PictureLoader::Show(Icon, invite->SceneIcon, DownType::Texture);
    Nick->SetText(engine::PeersText(invite->userNickName));
    SceneName->SetText(engine::PeersText(invite->SceneName));
    RenShu->SetText(Format("<color=#30DD80>{0}</color>/{1}", invite->num, invite->numMax));
}
