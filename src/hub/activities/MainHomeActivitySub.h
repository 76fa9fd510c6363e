// MainHomeActivitySub: something that goes on in the app for a while, such as an offer or surprise boxes.
#pragma once

#include "core/util/DateTime.h"

class BlindBoxSubReward : public Record {
    DESCRIBED(BlindBoxSubReward)

    Text blind_box_id, blind_box_level, blind_box_name, blind_box_icon;
    int blind_box_exchange = 0, exchange_jb = 0, exchange_zs = 0, blind_box_draw = 0;
};

class MainHomeActivitySubExtend : public Record {
    DESCRIBED(MainHomeActivitySubExtend)

    Text type, one, ten, join_times;
    List<Text> goods, icons;
    List<Shared<BlindBoxSubReward>> list;
};

class MainHomeActivitySub : public Record {
    DESCRIBED(MainHomeActivitySub)

    Text activity_id;
    Text activity_type, activity_sub_type; // which page is its own
    Text activity_name, activity_icon, activity_desc;
    Text activity_sdate, activity_edate; // Unix time, in seconds or milliseconds
    Shared<MainHomeActivitySubExtend> activity_extend;

    std::chrono::seconds TimeLeft() const; // none without an end
};

// What ChipCollectView_Open takes.
struct PiecesOpening {
    std::string activityId;
    std::chrono::seconds left;
};

// What Open_TimeActivityView takes.
struct OfferOpening {
    std::chrono::seconds left;
    Shared<MainHomeActivitySubExtend> offer;
    bool isUnasked = false; // comes without a tap
};
