#include "commerce/shop/GoodBase.h"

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
