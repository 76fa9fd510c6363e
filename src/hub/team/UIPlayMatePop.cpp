/*
 * Puts questions in two queues and shows one card at a time. ShowPop sorts them in; an answer goes
 * from the card's Close to ClearPop, which destroys the card, runs the chosen action and turns to
 * the next. All steps go by card_, which is null while nothing shows. Once both queues are empty,
 * ShowNext sends the message that closes the page.
 */
#include "hub/team/UIPlayMatePop.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMatePopPublic.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/AskedNow.h"
#include "ui/widgets/BackKey.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIPlayMatePop, Behaviour, FIELDS(PublicPlane, InvitePlane), METHODS(TapBeside))
DESCRIBE(UIPlayMatePopCard, Behaviour, METHODS(Confirm, Cancel))
DESCRIBE(UIPlayMatePop_Public, UIPlayMatePopCard, FIELDS(Des, OkBtn, CloseBtn, SureBtn))
DESCRIBE(UIPlayMatePop_Invite, UIPlayMatePopCard, FIELDS(Icon, Nick, SceneName, RenShu))

// -- All cards -----------------------------------------------------------------------------------------------

void UIPlayMatePop::ShowPop(const Any& question) {
    // A question of another type is dropped, but ShowNext still runs if no card shows.
    if (auto invite = question.TryAs<Shared<PlayMatePopInvite>>())
        Add(*invite);
    else if (auto notice = question.TryAs<Shared<PlayMatePopPublic>>())
        notices_.push_back(*notice);
    if (!card_)
        ShowNext();
}

// A newer invitation replaces the last one of the same person.
void UIPlayMatePop::Add(const Shared<PlayMatePopInvite>& invite) {
    // A notice's card has no UIPlayMatePop_Invite, so shown is null there and inviter_, which may
    // be left from an earlier card, isn't looked at.
    auto shown = card_ ? card_->Get<UIPlayMatePop_Invite>() : nullptr;
    if (shown && inviter_ == invite->userId) {
        AskedNow::InDialog(ThisNode());
        return shown->OnShow(invite);
    }
    // The newer one takes over the turn of the old: if A and B wait and A invites again, A still
    // comes before B.
    for (auto& waiting : invites_)
        if (waiting->userId == invite->userId)
            return void(waiting = invite);
    invites_.push_back(invite);
}

void UIPlayMatePop::ShowNext() {
    if (!notices_.empty()) {
        // Held here first, since erase ends the queue's own reference.
        auto notice = notices_.front();
        notices_.erase(notices_.begin());
        card_ = CreatePop(PublicPlane);
        card_->Get<UIPlayMatePop_Public>()->OnShow(notice);
    } else if (!invites_.empty()) {
        auto invite = invites_.front();
        invites_.erase(invites_.begin());
        inviter_ = invite->userId;
        card_ = CreatePop(InvitePlane);
        card_->Get<UIPlayMatePop_Invite>()->OnShow(invite);
    } else {
        SendMessage(GameCustomEvent::CLOSE_PlayMatePop_VIEW);
    }
}

Ref<Node> UIPlayMatePop::CreatePop(const Ref<Node>& sample) {
    AskedNow::InDialog(ThisNode());
    // The sample itself is never shown or destroyed here, so it can be copied for the next
    // question.
    auto card = sample->CopyAs(sample->Name() + "(Clone)", sample->Parent());
    card->SetActive(true);
    return card;
}

// `then` comes last: it may ask the next question, or close the page.
void UIPlayMatePop::ClearPop(const Ref<Node>& card, const Callback<>& then) {
    if (card != card_)
        return; // another finger has answered
    // card_ is null before the action runs, so a question that the action asks through ShowPop
    // shows at once. The check after it then finds that card and leaves the queue waiting.
    Destroy(std::exchange(card_, nullptr));
    then();
    if (!card_)
        ShowNext();
}

void UIPlayMatePop::TapBeside() {
    // An invitation has no such answer, so a tap beside it does nothing.
    if (auto notice = card_ ? card_->Get<UIPlayMatePop_Public>() : nullptr)
        notice->Neither();
}

// -- One of them ---------------------------------------------------------------------------------------------

void UIPlayMatePopCard::Close(const Callback<>& then) {
    // A copy, since the card ends.
    ThisNode().GetAbove<UIPlayMatePop>()->ClearPop(&ThisNode(), Callback<>(then));
}

static void SetLabel(const Ref<Node>& button, const std::string& text) {
    // OnShow labels its buttons after hiding some of them, so hidden labels have to be found too.
    button->GetBelow<engine::Label>(Inactive::Include)->SetText(Translated(text));
}

void UIPlayMatePop_Public::OnShow(const Shared<PlayMatePopPublic>& question) {
    mConfirmAction = question->confirmAction;
    mCancelAction = question->cancelAction;
    mNeitherAction = question->neitherAction;
    // The back key works through CloseBtn only if the question has no third way out.
    CloseBtn->Get<BackKey>()->SetEnabled(!mNeitherAction);
    Des->SetText(engine::PeersText(Translated(question->des)));
    // Without a cancelText there is nothing to choose, so SureBtn takes the place of the other
    // two.
    bool isQuestion = !question->cancelText.empty();
    OkBtn->SetActive(isQuestion);
    CloseBtn->SetActive(isQuestion);
    SureBtn->SetActive(!isQuestion);
    SetLabel(OkBtn, question->confirmText);
    SetLabel(SureBtn, question->confirmText);
    SetLabel(CloseBtn, question->cancelText);
}

void UIPlayMatePop_Public::Neither() {
    // Where no such action was given, the card stays until a button is used.
    if (mNeitherAction)
        Close(mNeitherAction);
}

// Also runs on a card that shows already, when the same person invites again, so it sets the
// actions anew along with the picture and the texts.
void UIPlayMatePop_Invite::OnShow(const Shared<PlayMatePopInvite>& invite) {
    mConfirmAction = invite->confirmAction;
    mCancelAction = invite->cancelAction;
    PictureLoader::Show(Icon, invite->SceneIcon, DownType::Texture);
    Nick->SetText(engine::PeersText(invite->userNickName));
    ShowTranslated(SceneName, engine::PeersText(invite->SceneName));
    // The colour covers only the first number: with num 2 and numMax 4, the text reads 2/4 with
    // the 2 in green.
    RenShu->SetText(Format("<color=#30DD80>{0}</color>/{1}", invite->num, invite->numMax));
}
