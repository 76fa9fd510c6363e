/*
 * Shows the prizes of one opening as cards that come one after the other, and offers to open as
 * many again. Init sets what needs no waiting and starts the routine InitPrefab, which brings the
 * cards and at last the sum of what was converted. Again clicks the box page's own button, so
 * another opening passes the same checks as the first.
 */
#include "hub/boxes/EyelessBoxRewardMono.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "hub/boxes/BlindBoxParts.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(EyelessBoxRewardMono, Behaviour,
         FIELDS(Title, m_m_texticonText_text, m_ClickRward_but, m_moneyTotal_text, One, Ten,
                Converted),
         METHODS(Close, Again))

void EyelessBoxRewardMono::Init(const Shared<ClickBlindReward>& clickdata) {
    clickBlind = clickdata;
    // The layout goes by how many prizes came, the button's text by how many boxes were asked for.
    bool isOne = clickBlind->prizes.size() == 1;
    Title->SetText(isOne ? Translated("一个惊喜！")
                         : Format(Translated("{0}个惊喜！"), clickBlind->prizes.size()));
    m_ClickRward_but->ThisNode()
        .GetBelow<engine::Label>(Inactive::Include)
        ->SetText(Translated(clickBlind->count == "1" ? "再来一个" : "再来十个"));
    m_ClickRward_but->ThisNode().SetActive( // nothing is left to open on an empty shelf
        clickBlind->but && clickBlind->but->IsInteractable());
    m_moneyTotal_text->Show(clickBlind->type, clickBlind->money);
    Converted->SetActive(false);
    One->SetActive(false);
    Ten->Parent()->SetActive(!isOne);
    // Cards from an earlier opening stay in the row, so they are all hidden first and the routine
    // switches on as many as it needs.
    for (Node* card : Ten->Parent()->Children())
        card->SetActive(false);
    // An earlier routine that still runs would read the new clickBlind at its next step and mix
    // its cards with these.
    StopRoutine(coming_);
    coming_ = InitPrefab();
    StartRoutine(coming_);
}

Routine EyelessBoxRewardMono::InitPrefab() {
    constexpr float Before = 0.3f, Between = 0.1f, Time = 0.6f;
    co_await Seconds(Before);
    bool isOne = clickBlind->prizes.size() == 1;
    auto cards = Ten->Parent();
    int had = 0;
    for (int i = 0; i < int(clickBlind->prizes.size()); ++i) {
        const auto& prize = clickBlind->prizes[std::size_t(i)];
        // Cards already in the row are used before Ten is copied. If the row holds only Ten, ten
        // prizes make nine copies, and the next ten prizes need none.
        auto card = isOne ? One : i < cards->ChildCount() ? cards->Child(i) : Ten->Copy(cards);
        card->SetActive(true);
        // The mark is cleared on a clone, so the opening's own record stays as it came.
        auto shown = Clone(prize);
        shown->blind_box_draw = 0; // shows its name, not that it is won
        card->Get<EyelessBoxSecondItem>()->SetData(shown);
        card->SetLocalScale({0.4f, 0.4f, 1});
        engine::ScaleTo(card, Vector3::One, Time, engine::Ease::OutBack);
        had += prize->exchange_jb + prize->exchange_zs;
        co_await Seconds(Between);
    }
    // The sum is complete only after the last card, so this line comes last, and stays hidden when
    // it is 0.
    Converted->SetActive(had > 0);
    m_m_texticonText_text->SetText(EyelessBoxFirstProxy::Converted(had));
}

void EyelessBoxRewardMono::Close() { SendMessage(GameCustomEvent::EyelessBoxRewardView_Close); }
void EyelessBoxRewardMono::Again() {
    // Held in a local, since Close may end the page; nothing after it reads the page's fields.
    auto opening = clickBlind;
    Close();
    EyelessBoxFirstProxy::Tell(opening->count == "1" ? "blind_box_onemore_time"
                                                     : "blind_box_ten_time",
                               opening->activity_id);
    if (opening->but) // null once the box's page has closed
        opening->but->Click();
}
