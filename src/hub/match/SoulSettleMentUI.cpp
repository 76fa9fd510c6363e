/*
 * Shows the stranger just met, how long the meeting lasted and how many free tries are left today.
 * Created reads name, picture and start time from the controller's model, and Destroyed empties
 * that model, so it has to stay filled until the page has read it. The free tries come later, by
 * callback. The buttons rate the meeting once, go back to the hub, or ring again.
 */
#include "hub/match/SoulSettleMentUI.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeTab.h"
#include "hub/match/UISoulSettleMentCtr.h"
#include "hub/party/PartyProxy.h"
#include "room/RoomPartyRandTimes.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ScreenShape.h"

DESCRIBE(SoulSettleMentUI, Behaviour,
         FIELDS(House, GoodButton, BadButton, icon, charname, hasTimeText, matchTimes),
         METHODS(CloseFun, ContinueMatch, CommentGood, CommentBad))

// They stand on the left of the picture, and of one that is too wide the middle shows: on lower screens it therefore
// goes on beyond the right edge.
void SoulSettleMentUI::ShowBoth() {
    // The right anchor is a fraction of the parent's width: with a PhoneShape of 2.0 on a screen
    // of 1.6 it is 1.25, a quarter beyond the edge. On longer screens it stays at 1.
    House->Rectangle().SetAnchors({0, 0}, {std::max(1.0f, PhoneShape / ScreenShape()), 1});
}

void SoulSettleMentUI::Created() {
    ShowBoth();
    auto met = UISoulSettleMentCtr::Model();
    charname->SetText(engine::PeersText(met->GetName()));
    // Rounds to whole seconds, so 59.6 reads as 60.
    hasTimeText->SetText(ToText(std::lrint(Clock::SinceStart() - met->GetStartTime())) +
                         Translated("秒"));
    PictureLoader::ShowHead(icon, met->GetIcon());
    PartyProxy::GetPartyRandTimes(times_, {this, &SoulSettleMentUI::MatchTimesTextChange});
}
void SoulSettleMentUI::Destroyed() { UISoulSettleMentCtr::Model()->ClearDate(); }

void SoulSettleMentUI::MatchTimesTextChange(const Shared<RoomPartyRandTimes>& times) {
    // Use can exceed the allowance: free_max 3 and free_use 5 show 0/3, not -2/3.
    matchTimes->SetText(
        Translated("今日剩余免费匹配次数:") +
        Format("{0}/{1}", std::max(times->free_max - times->free_use, 0), times->free_max));
    matchTimes->ThisNode().Parent()->SetActive(true);
}

// The chosen face grows for a moment, the other one fades.
void SoulSettleMentUI::Comment(bool isGood) {
    constexpr float Faded = 0.2f, Grown = 1.2f, Time = 0.7f;
    // Set by the first tap on either face, so later taps do nothing.
    if (std::exchange(isRated_, true))
        return;
    Toast(isGood ? "好评成功" : "差评成功");
    const auto& [chosen, other] =
        isGood ? std::pair(GoodButton, BadButton) : std::pair(BadButton, GoodButton);
    engine::ScaleTo(&chosen->ThisNode(), Vector3::One * Grown, Time, engine::Ease::OutSine)
        .SetLoops(2, engine::TweenLoop::BackAndForth);
    // Lasts as long as both loops of the other face: 0.7 out and 0.7 back make 1.4.
    engine::TweenTo(*other->Get<engine::CanvasGroup>(), &engine::CanvasGroup::Alpha,
                    &engine::CanvasGroup::SetAlpha, Faded, 2 * Time);
}

void SoulSettleMentUI::CloseFun() {
    UISoulSettleMentCtr::GetInstance()->CloseView();
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
}
void SoulSettleMentUI::ContinueMatch() {
    // Closes first, so the hub is asked for before the page that rings.
    CloseFun();
    SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
}
