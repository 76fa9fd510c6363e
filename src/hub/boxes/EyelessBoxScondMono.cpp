/*
 * Runs the shelf, from which one prize at a time is drawn. OneClickNet checks the price, locks the
 * button and asks for the prize; the answer starts RunLight, which only plays out a result that is
 * already known, and ShowPrize frees the button and opens the reward page. The items share their
 * records with the box that the proxy keeps, so what is marked here lasts beyond the page. Between
 * the answer and ShowPrize, won_ holds the prize's id for Destroyed.
 */
#include "hub/boxes/EyelessBoxScondMono.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "hub/boxes/BlindBoxParts.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(EyelessBoxScondMono, Behaviour, FIELDS(m_one_but, m_one_text, Purse, LeftText, Prize),
         METHODS(Close, OneClickNet))

void EyelessBoxScondMono::Init(const std::string& id,
                               const Shared<MainHomeActivitySubExtend>& record) {
    activity_id = id;
    sub = record;
    m_one_text->Show(sub->type, sub->one);
    Purse->Show(sub->type);
    // Init can run again after a refusal, so items are reused and only the lacking ones are made;
    // the first is the template itself. With six items, nine prizes add three copies, while four
    // prizes leave two items switched off below.
    for (std::size_t i = eyelessBoxSecondItems.size(); i < sub->list.size(); ++i)
        eyelessBoxSecondItems.push_back(
            (i == 0 ? Prize : Prize->Copy(Prize->Parent()))->Get<EyelessBoxSecondItem>());
    for (std::size_t i = 0; i < eyelessBoxSecondItems.size(); ++i) {
        bool isThere = i < sub->list.size();
        eyelessBoxSecondItems[i]->ThisNode().SetActive(isThere);
        if (isThere)
            eyelessBoxSecondItems[i]->SetData(sub->list[i]);
    }
    ShowLeft();
}

void EyelessBoxScondMono::Close() {
    EyelessBoxFirstProxy::Tell("blind_box_one_time", activity_id);
    SendMessage(GameCustomEvent::EyelessBoxSecondView_Close);
}

std::vector<Ref<EyelessBoxSecondItem>> EyelessBoxScondMono::Left() const {
    std::vector<Ref<EyelessBoxSecondItem>> left;
    // An item that Init switched off may still hold an old prize that isn't won, so being switched
    // on is tested as well.
    for (const auto& item : eyelessBoxSecondItems)
        if (item->ThisNode().IsSwitchedOn() && !item->isHaved())
            left.push_back(item);
    return left;
}
void EyelessBoxScondMono::ShowLeft() {
    std::size_t left = Left().size();
    LeftText->SetText(left == 0 ? Translated("都是你的了")
                                : Format(Translated("还剩{0}件，共{1}件"), left, sub->list.size()));
    // The reward page reads this too, and hides its button for another draw when nothing is left.
    m_one_but->SetInteractable(left > 0);
}

// -- A draw ----------------------------------------------------------------------------------------------------------

void EyelessBoxScondMono::OneClickNet() {
    // The button is busy from the request until the light has stopped, so one draw runs at a time.
    // BoolCharge comes last because it may open the pay dialog.
    if (m_one_but->IsBusy() || Left().empty() ||
        !EyelessBoxFirstProxy::BoolCharge(sub->type, sub->one))
        return;
    m_one_but->SetBusy(true);
    m_one_text->ThisNode().SetActive(false); // the busy button shows dots instead
    auto opening = Create<ClickBlindReward>();
    opening->but = m_one_but;
    opening->type = sub->type;
    opening->count = "1";
    opening->activity_id = activity_id;
    opening->money = sub->one;
    auto take = [this, opening](const EyelessBoxFirstProxy::Prizes& prizes,
                                const std::string& next) {
        opening->prizes = {prizes[0]};
        won_ = prizes[0]->blind_box_id;
        // The next draw may cost something else. The new price goes into the shared record, and
        // into the opening, whose button on the reward page offers that next draw.
        if (!next.empty())
            sub->one = next;
        opening->money = sub->one;
        m_one_text->Show(sub->type, sub->one);
        StartRoutine(engine::Resting(RunLight(opening)));
    };
    auto refused = [this] {
        SetFree();
        // A lost answer may have been a yes: then something is gone from the shelf.
        EyelessBoxFirstProxy::GetBlindInfos(
            activity_id, {this, [this](const auto& now) { Init(activity_id, now); }});
    };
    EyelessBoxFirstProxy::GetRewardData(opening, {this, take}, {this, refused});
}
// A prize on which the light hasn't stopped yet belongs to the user all the same.
void EyelessBoxScondMono::Destroyed() {
    // Without an Init there is no box, hence the empty list. The mark goes into the shared record,
    // so a shelf opened later from it shows the prize as won.
    for (const auto& prize : sub ? sub->list : List<Shared<BlindBoxSubReward>>())
        if (prize->blind_box_id == won_)
            prize->blind_box_draw = 1;
}
void EyelessBoxScondMono::SetFree() {
    m_one_but->SetBusy(false);
    m_one_text->ThisNode().SetActive(true);
}

// The light runs slowly for two seconds, then faster, for no more than three.
Routine EyelessBoxScondMono::RunLight(Shared<ClickBlindReward> opening) {
    // Taken once, before the drawn prize is marked, so that prize is still among them.
    auto left = Left();
    auto isWon = [&](const Ref<EyelessBoxSecondItem>& item) {
        return item->dt()->blind_box_id == opening->prizes[0]->blind_box_id;
    };
    Ref<EyelessBoxSecondItem> lit;
    float passed = 0;
    // With one prize left the light doesn't run. Otherwise about ten steps of 0.2 fill two
    // seconds, then steps of 0.1 go on until the light is on the won prize or three seconds are
    // over. `lit` is null at first, but isWon is asked only after two seconds, when it is set.
    // With four left, step 10 lights item 2.
    for (std::size_t at = 0; left.size() > 1 && passed < 3 && !(passed > 2 && isWon(lit)); ++at) {
        float step = passed < 2 ? 0.2f : 0.1f;
        co_await Seconds(step);
        passed += step;
        if (lit)
            lit->SelectRawImage(false);
        lit = left[at % left.size()];
        lit->SelectRawImage(true);
    }
    if (lit)
        lit->SelectRawImage(false);
    // On a long shelf the time can run out while the light is elsewhere; the won prize blinks all
    // the same.
    auto won = std::ranges::find_if(left, isWon);
    if (won == left.end()) // the server's shelf is another than this one
        ShowPrize(opening);
    else
        (*won)->SelectRawImage2({this, [this, opening] { ShowPrize(opening); }});
}

void EyelessBoxScondMono::ShowPrize(const Shared<ClickBlindReward>& opening) {
    won_.clear();
    SetFree();
    // Must come before the message: the reward page looks at the button, which ShowLeft disables
    // once the shelf is empty.
    ShowLeft();
    SendMessage(GameCustomEvent::EyelessBoxRewardView_Open, opening);
}
