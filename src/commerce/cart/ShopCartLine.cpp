/*
 * Shows one line of the cart and hands what the user does with it to ShopModel. Show must come
 * first, since the other methods read the line_ that it keeps.
 */
#include "commerce/cart/ShopCartLine.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/shop/ShopModel.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShopCartLine, Behaviour, FIELDS(On, Many, Price, Why, Less, Bin),
         METHODS(Tick, TakeOne, TakeOut))

void ShopCartLine::Show(const UIShopCart::Line& line) {
    line_ = line;
    Get<GoodsCell>()->Show(line.goods);
    // Silent, because filling a row is no choice of the user and mustn't reach the model through
    // Tick.
    On->SetOnSilently(line.IsTicked());
    const int number = line.line->goods_num;
    Many->ThisNode().SetActive(number > 1);
    Many->SetText("x" + ToText(number));
    // Less and Bin exclude each other: 3 pieces show "x3" and Less, a single one shows Bin and no
    // number.
    Less->SetActive(number > 1);
    Bin->SetActive(number < 2);
    const bool isForUser = line.goods->IsForUser();
    Price->SetActive(isForUser);
    Why->SetActive(!isForUser);
}

// Its box is small.
void ShopCartLine::Created() {
    Get<engine::Button>()->clicked.Add({this, [this] { On->SetOn(!On->IsOn()); }});
}
void ShopCartLine::Tick(bool isOn) {
    if (line_.goods->IsForUser())
        return ShopModel::Instance()->ChangeShpCartGoodsSelect(line_.line->goods_id, isOn);
    // Takes the tick back without calling Tick again.
    On->SetOnSilently(false);
    Toast("这件适合另一种体型，你穿不了");
}

void ShopCartLine::TakeOne() {
    ShopModel::Instance()->RemoveShopCartGoodsCount(line_.line->goods_id);
}
void ShopCartLine::TakeOut() { ShopModel::Instance()->RemoveShopCartGoods(line_.line->goods_id); }
