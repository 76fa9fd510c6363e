/*
 * Fills the templates that show one of the goods and what it costs. GoodsCell::Show hands the
 * goods to static helpers for picture and name, and to its PriceTag for the price; the helpers
 * keep no state, so they work without a cell. A tag that is given goods hides itself when they are
 * free.
 */
#include "commerce/dialog/GoodsCell.h"

#include "commerce/shop/GoodBase.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/data/Checksum.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PriceTag, Behaviour, FIELDS(money, Coin, Amount))
DESCRIBE(GoodsCell, Behaviour, FIELDS(Cell, Thing, Name, Price))

// -- What it costs -------------------------------------------------------------------------------------------------

void PriceTag::Show(int amount, Money kind) {
    // The sprites in the template must follow the order of Money; `at` throws if there are too
    // few.
    Coin->SetSprite(money.at(kind));
    Amount->SetText(MainAccountData::MoneyNumShow(amount));
}

void PriceTag::Show(const GoodBase& goods) {
    Show(goods.Price(), goods.IsJb() ? Coins : Diamonds);
    ThisNode().SetActive(goods.Price() > 0);
}

void PriceTag::ShowSum(const Ref<PriceTag>& inCoins, int coins, const Ref<PriceTag>& inDiamonds,
                       int diamonds) {
    inCoins->Show(coins, Coins);
    // Sums of 0 and 0 show a 0 in coins, 0 and 50 show the diamonds alone, 30 and 50 show both.
    inCoins->ThisNode().SetActive(coins > 0 || diamonds == 0);
    inDiamonds->Show(diamonds, Diamonds);
    inDiamonds->ThisNode().SetActive(diamonds > 0);
}

void PriceTag::SetLacks(bool lacks) {
    // Kept on the first call only, since later the colour may already be the one for danger.
    if (!usual_)
        usual_ = Amount->Colour();
    Amount->SetColour(lacks ? engine::Theme::Current().colours["danger_text"] : *usual_);
}

// -- One of the goods ----------------------------------------------------------------------------------------------

std::string GoodsCell::NameOf(const GoodBase& goods) {
    return engine::PeersText(Translated(goods.goods_name));
}

constexpr const char* levels[] = {"mood_lemon", "mood_mint", "mood_lilac", "mood_peach",
                                  "mood_rose"};

int GoodsCell::LevelOf(const std::string& told) {
    const int level = told.empty() ? -1 : engine::ToInt(told);
    // The five names serve levels 0 to 4, so a 7 counts as none. A negative number passes through,
    // and MoodOf treats it as none, too.
    return level < int(std::size(levels)) ? level : -1;
}

engine::Fill GoodsCell::MoodOf(const std::string& goodsId, const std::string& goodsLevel) {
    if (const int level = LevelOf(goodsLevel); level >= 0)
        return engine::Fill::Named(levels[level]);
    // An id like "1024" is used as the number it is; where the number comes out as 0, the checksum
    // stands in, so that the same id keeps its mood.
    const long long number = engine::ToLong(goodsId); // ids may be numbers
    return engine::Theme::Current().MoodOf(number != 0 ? number : engine::Checksum(goodsId));
}

void GoodsCell::ShowPicture(const GoodBase& goods, const Ref<engine::Picture>& cell,
                            const Ref<engine::Picture>& thing) {
    const bool isPlace = goods.Is(GoodBase::Scene);
    cell->SetFill(MoodOf(goods.goods_id, goods.goods_level));
    // Both pictures are set on each call, because a reused cell may have shown the other kind
    // before.
    PictureLoader::Show(cell, isPlace ? goods.goods_icon : "", DownType::Texture);
    PictureLoader::Show(thing, isPlace ? "" : goods.goods_icon, DownType::Texture);
}

void GoodsCell::Show(const Shared<GoodBase>& goods) {
    goods_ = goods;
    ShowPicture(*goods, Cell, Thing);
    Name->SetText(NameOf(*goods));
    Price->Show(*goods);
}
