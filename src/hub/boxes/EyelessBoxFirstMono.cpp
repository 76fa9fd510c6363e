/*
 * Runs the page that opens one box or ten. The price is checked, the prizes are asked for, and
 * only when they have come does the animation play; its end or a tap leads to Skip, which hands
 * the opening to the reward page. clickBlind holds the opening between the answer and Skip, and
 * while it is set no other one starts.
 */
#include "hub/boxes/EyelessBoxFirstMono.h"

#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/boxes/BlindBoxParts.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(EyelessBoxFirstMono, Behaviour,
         FIELDS(m_one_but, m_mult_but, m_one_text, m_mult_text, Purse, Opening, Glow),
         METHODS(Close, OpenOne, OpenTen, Skip))

void EyelessBoxFirstMono::Init(const std::string& id,
                               const Shared<MainHomeActivitySubExtend>& record) {
    activity_id = id;
    sub = record;
    m_one_text->Show(sub->type, sub->one);
    m_mult_text->Show(sub->type, sub->ten);
    Purse->Show(sub->type);
}

void EyelessBoxFirstMono::Close() { SendMessage(GameCustomEvent::EyelessBoxFirstView_Close); }
void EyelessBoxFirstMono::OpenOne() {
    EyelessBoxFirstProxy::Tell("blind_box_one_time", activity_id);
    PlayBlindBoxAnimator(m_one_but, "1", sub->one);
}
void EyelessBoxFirstMono::OpenTen() {
    EyelessBoxFirstProxy::Tell("blind_box_ten_time", activity_id);
    PlayBlindBoxAnimator(m_mult_but, "10", sub->ten);
}

void EyelessBoxFirstMono::PlayBlindBoxAnimator(const Ref<engine::Button>& button, const char* count,
                                               const std::string& price) {
    // The running opening is tested first, so a tap during the animation can't bring up the pay
    // dialog.
    if (clickBlind || !EyelessBoxFirstProxy::BoolCharge(sub->type, price))
        return;
    // Button and price travel along, so that the reward page can show the price and click the same
    // button again.
    auto opening = Create<ClickBlindReward>();
    opening->but = button;
    opening->money = price;
    opening->type = sub->type;
    opening->count = count;
    opening->activity_id = activity_id;
    auto take = [this, opening](const EyelessBoxFirstProxy::Prizes& prizes, const std::string&) {
        opening->prizes = prizes;
        clickBlind = opening;
        ShowOpening();
    };
    // Nothing has to be undone on failure: the proxy tells the user, and clickBlind is set only
    // once prizes are there.
    EyelessBoxFirstProxy::GetRewardData(opening, {this, take}, {});
}

void EyelessBoxFirstMono::ShowOpening() {
    constexpr float Darker = 0.42f, Time = 2;
    Opening->SetActive(true);
    auto picture = Opening->GetOrAdd<engine::CanvasGroup>();
    engine::StartTween(Opening, Darker, [picture](float t) { picture->SetAlpha(t); });
    Glow->SetLocalScale({0.2f, 0.2f, 1});
    engine::ScaleTo(Glow, Vector3::One, Time, engine::Ease::OutQuad);
    // The timer acts only for its own opening. If somebody skips after one second and opens
    // another box, the old timer finds a different clickBlind and doesn't cut the new animation
    // short.
    engine::CallLater(this, Time, {this, [this, opening = clickBlind] {
                                       if (opening == clickBlind)
                                           Skip();
                                   }});
}
void EyelessBoxFirstMono::Skip() {
    if (!clickBlind)
        return;
    Opening->SetActive(false);
    // The exchange empties clickBlind before the message goes out, so a later tap or timer doesn't
    // send the same prizes twice.
    SendMessage(GameCustomEvent::EyelessBoxRewardView_Open, std::exchange(clickBlind, nullptr));
}
