// GoodsList: a piece of clothing as a rack sells it. GoodsIdList is what one sends to buy it, RackPiece all of it
// together.
#pragma once

namespace VantaClient {
class UserClothElementData;
}

class GoodsList final : public Record {
    DESCRIBED(GoodsList)

    Text goods_id, goods_type_id, goods_name, goods_icon, goods_desc;
    Text goods_jb, goods_jb_origin, goods_zs; // prices in coins and diamonds
    int haved = 0;                            // 1: the user owns it
    Text goods_level;                         // as the shop tells it
    Text goods_adv; // "1": not for money, but for watching an advertisement

    int Coins() const;
    int Diamonds() const;
    bool IsForAdvert() const { return goods_adv == "1"; }
};

class GoodsIdList final : public Record {
    DESCRIBED(GoodsIdList)

    Text goods_id;
    int goods_num = 0;
};

struct RackPiece {
    Shared<VantaClient::UserClothElementData> cloth;
    Shared<GoodsList> goods;
    Shared<GoodsIdList> purchase;

    bool IsOwned() const;
    void SetOwned() const; // for all who know it
};
