// PlotSellSceneGroundData: a plot of land in a scene that people can buy, and the home on one that was sold.
#pragma once

#include "config/account/MainAccountData.h"

class PlotSellSceneGroundHomeData final : public Record {
    DESCRIBED(PlotSellSceneGroundHomeData)

    Shared<MainAccountData::UserBase> master;
    Text room_id, room_name, room_icon, room_desc, scene_id;
    int zan_num = 0, visit_num = 0;
    int is_stared = 0; // 1: the user likes it
    int expire = 0;
    Text facade_id, facade_model; // how it looks from outside
};

class PlotSellSceneGroundData final : public Record {
    DESCRIBED(PlotSellSceneGroundData)

    Text ground_id, scene_id, ground_name, ground_icon, ground_desc;
    Text ground_pos;                                       // "10.5,0,-3"
    Text sell_jb, sell_jb_origin, sell_zs, sell_zs_origin; // prices, and those before they fell
    int sold = 0;
    Shared<PlotSellSceneGroundHomeData> home;
};
