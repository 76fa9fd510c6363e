/*
 * Takes the price, currency and style for a garment on sale and writes them into the upload data
 * that Begin receives. Begin has to come first, since it also sets the price limits. Each change
 * of currency clears the price, typing stores it as it stands, and the end of typing brings it
 * within the limits.
 */
#include "ugc/cloth/UIUploadPopView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "ugc/cloth/ClothUploadTempleData.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UIUploadPopView, Behaviour,
         FIELDS(GoldBtn, DiamondBtn, Coin, Diamond, PriceInput, StyleBtn, StyleText, limit))

void UIUploadPopView::Created() {
    for (const auto& currency : {GoldBtn, DiamondBtn})
        currency->changed.Add({this, &UIUploadPopView::OnCurrency});
    PriceInput->changed.Add({this, &UIUploadPopView::OnInputValueChange});
    PriceInput->ended.Add({this, &UIUploadPopView::OnInputEndEdit});
    StyleBtn->clicked.Add({this, &UIUploadPopView::ShowStyle});
}

void UIUploadPopView::Begin(const Shared<ClothUploadTempleData>& data) {
    tempData = data;
    auto known = UICreateClothDataModel::Get()->PriceLimit;
    // Without known limits a fresh object stands in, so pricelimit isn't null after this.
    pricelimit = known ? known : Create<UGCSettingPrice>();
    // A currency is offered only if its maximum is above 0. If both are, coins are chosen first.
    const bool takesCoins = pricelimit->jb_max > 0, takesDiamonds = pricelimit->zs_max > 0;
    GoldBtn->ThisNode().SetActive(takesCoins);
    DiamondBtn->ThisNode().SetActive(takesDiamonds);
    (takesCoins ? GoldBtn : DiamondBtn)->SetOnSilently(true);
    ShowTranslated(StyleText, "选择风格");
    // The toggle was set silently, so the price, icons and limits are set up by hand.
    OnCurrency(true);
}

// A price in the other one says nothing any more.
void UIUploadPopView::OnCurrency(bool isOn) {
    // A switch can report off for one button and on for the other; only the latter counts.
    if (!isOn || !tempData)
        return;
    const bool isGold = GoldBtn->IsOn();
    // Both are cleared, so at most one currency carries a price.
    tempData->element_jb = tempData->element_zs = 0;
    PriceInput->SetTextSilently("");
    Coin->SetActive(isGold);
    Diamond->SetActive(!isGold);
    limit->SetText(
        Format("({0}-{1})",
               MainAccountData::MoneyNumShow(isGold ? pricelimit->jb_min : pricelimit->zs_min),
               MainAccountData::MoneyNumShow(isGold ? pricelimit->jb_max : pricelimit->zs_max)));
}

void UIUploadPopView::OnInputValueChange(const std::string& input) {
    if (tempData)
        (GoldBtn->IsOn() ? tempData->element_jb : tempData->element_zs) = engine::ToInt(input);
}

void UIUploadPopView::OnInputEndEdit(const std::string& input) {
    // An empty field stays empty and isn't raised to the minimum.
    if (input.empty() || !tempData)
        return;
    const bool isGold = GoldBtn->IsOn();
    const int low = isGold ? pricelimit->jb_min : pricelimit->zs_min,
              high = isGold ? pricelimit->jb_max : pricelimit->zs_max;
    // With limits of 10 and 100, 5 becomes 10 and 250 becomes 100. std::clamp needs an upper bound
    // that isn't below the lower one, which std::max ensures.
    const int price = std::clamp(engine::ToInt(input), low, std::max(low, high));
    PriceInput->SetTextSilently(ToText(price));
    // The silent text reports no change, so the corrected price is stored here.
    OnInputValueChange(ToText(price));
}

void UIUploadPopView::ShowStyle() { SendMessage(GameCustomEvent::OPEN_CLOTHSTYLE_VIEW); }

void UIUploadPopView::OnStyleChange(const Shared<ElementStyleType>& style) {
    ShowTranslated(StyleText, style->element_style_name);
    tempData->style_id = engine::ToInt(style->element_style_id);
    // The tags come from the model and not with the style, so they have to be there before the
    // style is announced.
    tempData->tag_id = UICreateClothDataModel::Get()->Tags;
}
