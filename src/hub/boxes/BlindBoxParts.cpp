/*
 * Draws the small parts that the box pages share. Prices and purses choose between coins and
 * diamonds by the type's text. A prize is filled from a shared record, which also holds whether it
 * is won, so whoever shares the record sees the change. SetData comes first, since the marking and
 * the blinking read that record.
 */
#include "hub/boxes/BlindBoxParts.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(BlindBoxPrice, Behaviour, FIELDS(Coin, Diamond, Amount))
DESCRIBE(BlindBoxPurse, Behaviour, FIELDS(Coins, Diamonds))
DESCRIBE(EyelessBoxSecondItem, Behaviour, FIELDS(Cell, Thing, Name, Had, Won, Light))

void BlindBoxPrice::Show(const std::string& type, const std::string& price) {
    // Whatever isn't "jb" counts as diamonds, so exactly one of the two icons shows.
    Coin->SetActive(type == "jb");
    Diamond->SetActive(type != "jb");
    Amount->SetText("x" + MainAccountData::MoneyNumShow(engine::ToInt(price)));
}

// -- The purse -------------------------------------------------------------------------------------------------------

void BlindBoxPurse::Show(const std::string& type) {
    Coins->SetActive(type == "jb");
    Diamonds->SetActive(type != "jb");
}

// -- A prize ---------------------------------------------------------------------------------------------------------

void EyelessBoxSecondItem::SetData(const Shared<BlindBoxSubReward>& prize) {
    prize_ = prize;
    Cell->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(prize->blind_box_id)));
    PictureLoader::Show(Thing, prize->blind_box_icon, DownType::Texture);
    Had->SetActive(prize->exchange_jb + prize->exchange_zs > 0);
    // An item can be filled again with another prize, so a light or blink left from the last one
    // is ended here.
    SelectRawImage(false);
    Mark();
}
bool EyelessBoxSecondItem::isHaved() const { return prize_ && prize_->blind_box_draw != 0; }

void EyelessBoxSecondItem::Mark() {
    Won->SetActive(isHaved());
    ShowTranslated(Name, isHaved() ? "已获得" : std::string(prize_->blind_box_name));
}

void EyelessBoxSecondItem::SelectRawImage(bool isLit) {
    // A blink that is stopped halfway would leave the light half transparent, so the alpha goes
    // back to 1 after the tween is killed.
    engine::KillTweens(Light);
    Light->GetOrAdd<engine::CanvasGroup>()->SetAlpha(1);
    Light->SetActive(isLit);
}

void EyelessBoxSecondItem::SelectRawImage2(const Callback<>& shown) {
    constexpr int Blinks = 5;
    constexpr float Time = 0.3f;
    // The record counts as won before the blinking starts; the label follows only at the end,
    // through Mark.
    prize_->blind_box_draw = 1;
    Light->SetActive(true);
    auto light = Light->GetOrAdd<engine::CanvasGroup>();
    engine::StartTween(Light, Time, [light](float t) { light->SetAlpha(t); })
        .SetLoops(Blinks, engine::TweenLoop::BackAndForth)
        .OnComplete({this, [this, shown] {
                         // The light goes out and the label changes before the caller hears of it,
                         // so the item is finished when the next page opens.
                         SelectRawImage(false);
                         Mark();
                         shown();
                     }});
}
