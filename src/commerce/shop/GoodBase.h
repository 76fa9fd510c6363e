// GoodBase: something that the shop sells.
#pragma once

#include "avatar/record/UserFaceData.h"
#include "net/http/BaseResponse.h"
#include "net/http/WebManager.h"
#include "scene/document/ElementData.h"

class GoodsScene : public Record {
    DESCRIBED(GoodsScene)

    Text room_id;
};

class GoodsAuthor : public Record {
    DESCRIBED(GoodsAuthor)

    Text user_id, nickname, cnickname, avatar;
};

class GoodBase : public Record {
    DESCRIBED(GoodBase)

    Text goods_id, goods_name, goods_icon, goods_desc;
    Text goods_jb, goods_jb_origin; // coins; "0": not for them. The second without the VIP discount
    Text goods_zs, goods_zs_origin; // the same in diamonds
    Text goods_stackable;
    int goods_num = 0;
    int haved = 0, wish = 0;             // the user has it, wishes for it
    double told = WebManager::AskedAt(); // when the server was asked
    int buy_num = 0;
    Shared<ElementData> element;
    List<Text> goods_banner; // pictures
    Shared<GoodsScene> scene;
    Text goods_type_id;
    Shared<VantaClient::UserFaceData> face;
    Shared<GoodsAuthor> master;
    Text goods_camera;
    Text goods_gender;        // "0": for both
    Text goods_level;         // "0" to "4", rare
    int goods_sell_edate = 0; // Unix seconds; 0: no end
    int left_num = 0, goods_discount_vip = 0;

    enum Kind { Cloth = 1, SceneElement, Scene, Face }; // of goods_type_id
    bool Is(Kind kind) const;
    bool IsJb() const;      // for coins; otherwise for diamonds, never for both
    int Price() const;      // of one, in these
    int FullPrice() const;  // without the VIP discount
    bool IsCheaper() const; // there is one
    bool IsForUser() const; // made for the body that they have
    // Of furniture and rooms one buys several.
    bool IsOneEnough() const { return !Is(SceneElement) && !Is(Scene); }
};

class GoodDetail : public GoodBase {
    DESCRIBED(GoodDetail)

    int like = 0, collect = 0;
};

class ShopGoodsInfoResponse : public VantaClient::BaseResponse {
    DESCRIBED(ShopGoodsInfoResponse)

    Shared<GoodDetail> goods_info;
    List<Shared<GoodBase>> goods_recommend;
    List<Shared<GoodBase>> wear_recommend;
};
