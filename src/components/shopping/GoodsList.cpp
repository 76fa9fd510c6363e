/*
 * Reads prices out of a shop's texts and settles whether the user has a piece. RackPiece::IsOwned
 * accepts any one of three sources, and SetOwned marks the shared records, so that both the racks
 * and the cart find the same answer later.
 */
#include "components/shopping/GoodsList.h"

#include "avatar/record/ElementModule.h"
#include "commerce/shop/ShopModel.h"
#include "proto/records/UserClothElementData.h"

DESCRIBE(GoodsList, Record,
         FIELDS(goods_id, goods_type_id, goods_name, goods_icon, goods_desc, goods_jb,
                goods_jb_origin, goods_zs, haved, goods_level, goods_adv))
DESCRIBE(GoodsIdList, Record, FIELDS(goods_id, goods_num))

static int Price(const std::string& text) { return std::max(0, engine::ToInt(text)); }
// A negative number counts as free: "120" gives 120, "-5" gives 0.
int GoodsList::Coins() const { return Price(goods_jb); }
int GoodsList::Diamonds() const { return Price(goods_zs); }

// Another rack may have sold it meanwhile, or the shop.
bool RackPiece::IsOwned() const {
    const auto* known = VantaClient::ElementModule::Instance()->ClothDic.Get(cloth->element_id);
    return goods->haved == 1 || (known && (*known)->haved == 1) ||
           ShopModel::Instance()->HasBought(goods->goods_id);
}
void RackPiece::SetOwned() const {
    // The dictionary may hold a different record for this element id, so that one is marked too.
    goods->haved = cloth->haved = 1;
    const auto& known = VantaClient::ElementModule::Instance()->ClothDic;
    if (const auto* same = known.Get(cloth->element_id))
        (*same)->haved = 1;
}
