// GoodsCell: one of the goods in a list or a dialog, with its picture, its name and its PriceTag, which other templates
// have, too:
//
//   /item: {use: UI/Shop/wish}                       row->Get<GoodsCell>()->Show(goods);
//   /Sum: {use: UI/Shop/price}                       Sum->Get<PriceTag>()->Show(860, PriceTag::Coins);
#pragma once

#include "engine/ui/Sprite.h"
#include "engine/ui/ThemeValues.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class GoodBase;

class PriceTag final : public Behaviour {
    DESCRIBED(PriceTag)

    enum Money { Coins, Diamonds };
    void Show(int amount, Money kind);
    void Show(const GoodBase& goods);
    void SetLacks(bool lacks); // the user hasn't got so much
    // A sum of both kinds; without diamonds the coins show even if they are none.
    static void ShowSum(const Ref<PriceTag>& inCoins, int coins, const Ref<PriceTag>& inDiamonds,
                        int diamonds);

private:
    std::vector<Ref<engine::Sprite>> money; // a coin and a diamond
    Ref<engine::Picture> Coin;
    Ref<engine::Label> Amount;
    std::optional<Colour> usual_; // of the amount
};

class GoodsCell final : public Behaviour {
    DESCRIBED(GoodsCell)

    void Show(const Shared<GoodBase>& goods);
    const Shared<GoodBase>& Goods() const { return goods_; }

    static int LevelOf(const std::string& told); // of their `goods_level`; -1: they have none
    // What lies behind their picture: by their level, else by their id.
    static engine::Fill MoodOf(const std::string& goodsId, const std::string& goodsLevel);
    // That of a room fills the `cell`, others lie on it as the `thing`.
    static void ShowPicture(const GoodBase& goods, const Ref<engine::Picture>& cell,
                            const Ref<engine::Picture>& thing);
    static std::string NameOf(const GoodBase& goods); // translated, safe in a text with tags

private:
    Shared<GoodBase> goods_;
    Ref<engine::Picture> Cell, Thing;
    Ref<engine::Label> Name;
    Ref<PriceTag> Price;
};
