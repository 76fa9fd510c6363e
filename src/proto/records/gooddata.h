// gooddata: a user's work as the shop sells it. UgcSceneView calls it its own.
#pragma once

class gooddata : public Record {
    DESCRIBED(gooddata)

    Text goods_id;
    Text goods_name;
    Text goods_icon;
    List<Text> goods_banner;
    Text scene_id;
    int zan_num = 0; // likes
    int buy_num = 0;
    Text goods_jb; // the price in coins
    Text goods_zs; // the price in diamonds
    Text goods_jb_origin;
    Text goods_zs_origin;
};
