/*
 * Describes the shop's records field by field and answers what the goods cost and whom they fit.
 * Whether goods sell for coins or diamonds is worked out from goods_zs each time, and both prices
 * follow from that. The field told is in none of the lists: it is set when the object is made.
 */
#include "commerce/shop/GoodBase.h"

#include "config/account/MainAccountData.h"

DESCRIBE(GoodsScene, Record, FIELDS(room_id))
DESCRIBE(GoodsAuthor, Record, FIELDS(user_id, nickname, cnickname, avatar))
DESCRIBE(GoodBase, Record,
         FIELDS(goods_id, goods_name, goods_icon, goods_desc, goods_jb, goods_jb_origin, goods_zs,
                goods_zs_origin, goods_stackable, goods_num, haved, wish, buy_num, element,
                goods_banner, scene, goods_type_id, face, master, goods_camera, goods_gender,
                goods_level, goods_sell_edate, left_num, goods_discount_vip))
DESCRIBE(GoodDetail, GoodBase, FIELDS(like, collect))
DESCRIBE(ShopGoodsInfoResponse, VantaClient::BaseResponse,
         FIELDS(goods_info, goods_recommend, wear_recommend))

bool GoodBase::Is(Kind kind) const { return engine::ToInt(goods_type_id) == kind; }
// Diamonds decide: with goods_zs "30" Price() is 30 whatever goods_jb holds, with "0" it is
// goods_jb.
bool GoodBase::IsJb() const { return engine::ToInt(goods_zs) == 0; }
int GoodBase::Price() const { return engine::ToInt(IsJb() ? goods_jb : goods_zs); }
int GoodBase::FullPrice() const {
    return engine::ToInt(IsJb() ? goods_jb_origin : goods_zs_origin);
}
// From 1 to 99 counts as a discount; 0 and 100 both mean none.
bool GoodBase::IsCheaper() const { return goods_discount_vip > 0 && goods_discount_vip < 100; }
bool GoodBase::IsForUser() const {
    int gender = engine::ToInt(goods_gender);
    return gender == Gender::Both || gender == MainAccountData::Instance()->userMould->mould_gender;
}
