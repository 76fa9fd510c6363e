/*
 * Fills one cell of a goods list and keeps it current. LoadData sets the goods and draws what is
 * fixed, while Refresh redraws what depends on ShopLook and ShopModel, whose events it hears only
 * while the cell is enabled. PerFrame runs the countdown of a sale; at its end the cell hides
 * itself, and a single PricesChanged goes out for the cells that ended by then. Taps change
 * ShopLook or lead on through ShopController.
 */
#include "commerce/shop/ShopGoodItem.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopLook.h"
#include "commerce/shop/ShopModel.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

DESCRIBE(ShopGoodItem, Behaviour,
         FIELDS(backImage, icon, place, txt_name, sellTimeText, leftNumText, vipText, originPrice,
                curPrice, sellTimeRect, leftNumRect, vipRect, priceDeleteLine, starsRect, prices,
                coin, diamond, owned, chosen, collect, collected),
         METHODS(Tap, OpenPage, SwitchCollect))

void ShopGoodItem::LoadData(const Shared<GoodBase>& goods) {
    data = goods;
    ThisNode().SetActive(true); // hidden when the last goods here were sold out
    ChangeBackground();
    bool isPlace = data->Is(GoodBase::Scene); // its picture fills the cell
    place->ThisNode().SetActive(isPlace);
    icon->ThisNode().SetActive(!isPlace);
    PictureLoader::Show(isPlace ? place : icon, data->goods_icon, DownType::Texture);
    txt_name->SetText(GoodsCell::NameOf(*data));
    ShowStars();
    ShowVipDiscount();
    // Forgets the former goods' countdown. Had it stood at 40 and the new goods also had 40
    // seconds left, ShowSellTime would take its work as done.
    shownTime_ = -1;
    ShowSellTime();
    Refresh();
}

void ShopGoodItem::Enabled() {
    Watcher::On(ShopLook::Changed, {this, &ShopGoodItem::Refresh});
    Watcher::On(ShopModel::CollectedChanged, {this, &ShopGoodItem::Refresh});
    // Catches up with what changed while the cell was disabled and heard no events.
    Refresh();
}
void ShopGoodItem::Disabled() {
    // Has to name the same events and method as Enabled.
    Watcher::Off(ShopLook::Changed, {this, &ShopGoodItem::Refresh});
    Watcher::Off(ShopModel::CollectedChanged, {this, &ShopGoodItem::Refresh});
}

void ShopGoodItem::Refresh() {
    // The cell can be enabled before LoadData has given it any goods.
    if (!data)
        return;
    bool isOwned = ShopModel::Instance()->Owns(*data);
    // The sign for owned goods takes the place of the prices and of the VIP tag.
    owned->SetActive(isOwned);
    prices->SetActive(!isOwned);
    vipRect->SetActive(!isOwned && data->IsCheaper());
    ShowLeftNum();
    chosen->SetActive(ShopLook::Instance()->Has(data->goods_id));
    const bool isCollected = ShopModel::Instance()->IsCollected(data->goods_id);
    collect->SetActive(!isCollected);
    collected->SetActive(isCollected);
}

// -- What is told of it ----------------------------------------------------------------------------------------------

void ShopGoodItem::ChangeBackground() {
    backImage->SetFill(GoodsCell::MoodOf(data->goods_id, data->goods_level));
}

void ShopGoodItem::ShowStars() {
    // The comparison includes the level itself: level 0 shows one star, level 2 shows the children
    // 0, 1 and 2.
    for (int i = 0; i < starsRect->ChildCount(); ++i)
        starsRect->Child(i)->SetActive(i <= GoodsCell::LevelOf(data->goods_level));
}

// How many are left, less one that the user has bought since. An end of the sale shows in its place.
void ShopGoodItem::ShowLeftNum() {
    // The server's record doesn't say that the user has it but Owns does, so it was bought after
    // that record and left_num still counts it. With left_num 5 the cell shows 4, with 1 the tag
    // disappears.
    const bool isOneTheirs = data->haved != 1 && ShopModel::Instance()->Owns(*data);
    const int left = data->left_num - int(isOneTheirs);
    leftNumRect->SetActive(left > 0 && data->goods_sell_edate <= 0);
    ShowTranslated(leftNumText, "剩余 {0}", {ToText(left)});
}

void ShopGoodItem::ShowVipDiscount() {
    // With a discount the full price is struck out beside the lower one, say 100 and 80. Without
    // one, originPrice alone shows the price to pay.
    const bool isCheaper = data->IsCheaper();
    coin->SetActive(data->IsJb());
    diamond->SetActive(!data->IsJb());
    originPrice->SetText(
        MainAccountData::MoneyNumShow(isCheaper ? data->FullPrice() : data->Price()));
    priceDeleteLine->SetActive(isCheaper);
    curPrice->ThisNode().SetActive(isCheaper);
    curPrice->SetText(MainAccountData::MoneyNumShow(data->Price()));
    // Filled in any case, as Refresh decides whether the tag shows. Level 3 and a value of 80 read
    // "VIP3 · 80%".
    vipText->SetText(Format(Translated("VIP{0} · {1}%"),
                            MainAccountData::Instance()->userBase->vip_level,
                            data->goods_discount_vip));
}

// -- The end of its sale, by the server's clock ----------------------------------------------------------------------

void ShopGoodItem::PerFrame() {
    if (data && data->goods_sell_edate > 0)
        ShowSellTime();
}

// One question for all goods whose sale has ended by now. The lists still have them, or their next sale has begun.
static void AskWhatIsSold(int end) {
    static PerWorld<int> askedAt;
    // An end before the last question is covered by it. After asking at 1000, a cell that ended at
    // 990 stays quiet and one that ends at 1005 asks again. Callers come only once the end has
    // passed, so the time stored below silences the same end from then on.
    if (end < *askedAt)
        return;
    *askedAt = MainAccountData::Instance()->ServerTime();
    // Put off until the present call is over, so that listeners don't renew the lists while a cell
    // is still being filled or updated.
    engine::CallLater(ShopModel::Instance(), 0,
                      [] { Watcher::Dispatch(ShopModel::PricesChanged); });
}

void ShopGoodItem::ShowSellTime() {
    bool hasEnd = data->goods_sell_edate > 0;
    sellTimeRect->SetActive(hasEnd);
    int left = data->goods_sell_edate - MainAccountData::Instance()->ServerTime();
    // The text is written once for each second, not on each frame. Without an end the exchange is
    // skipped and shownTime_ stays as it was.
    if (!hasEnd || std::exchange(shownTime_, left) == left)
        return;
    // Zero seconds still show. Below that the cell stays hidden until LoadData turns it on again.
    if (left < 0) {
        ThisNode().SetActive(false);
        return AskWhatIsSold(data->goods_sell_edate);
    }
    sellTimeText->SetText(GameTool::Sec2vtm(left, 0));
}

// -- Taps ------------------------------------------------------------------------------------------------------------

void ShopGoodItem::Tap() {
    // The three taps use the goods without a test, so LoadData has to come before them.
    auto look = ShopLook::Instance();
    if (look->Has(data->goods_id))
        look->TakeOff(data->goods_id);
    else if (ShopLook::CanWear(*data) && data->IsForUser())
        look->Wear(data);
    else
        OpenPage(); // the user may read there why not
}

void ShopGoodItem::OpenPage() { ShopController::OpenDetail(data); }
void ShopGoodItem::SwitchCollect() { ShopController::SwitchCollect(data->goods_id); }
