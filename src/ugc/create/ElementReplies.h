// What the API says of the things that users make: lists of them, how many more are allowed today, and the
// choices when one is published.
#pragma once

#include "avatar/record/MouldReplies.h"
#include "config/tables/BasePage.h"
#include "net/http/BaseResponse.h"
#include "scene/document/ElementData.h"

class ElementUGCList final : public BasePage {
    DESCRIBED(ElementUGCList)
    List<Shared<ElementData>> list;
};

class ElementUGCListResponse final : public VantaClient::BaseResponse {
    DESCRIBED(ElementUGCListResponse)
    Shared<ElementUGCList> element_list;
};

class ElementUGCTimeResponse final : public VantaClient::BaseResponse {
    DESCRIBED(ElementUGCTimeResponse)
    int ugc_times_now = 0, ugc_times_max = 0; // made today, and how many may be
    int need_jb = 0, need_zs = 0;
};

// -- Clothes ---------------------------------------------------------------------------------------------------

class ElementSellType final : public Record {
    DESCRIBED(ElementSellType)
    Text sell_type_id, sell_type_name;
};

class ElementStyleType final : public Record {
    DESCRIBED(ElementStyleType)
    Text element_style_id, element_style_name;
};

class ElementTagType final : public Record {
    DESCRIBED(ElementTagType)
    Text element_tag_id, element_tag_name;
};

class ElementUgcTypesResponse final : public VantaClient::BaseResponse {
    DESCRIBED(ElementUgcTypesResponse)
    List<Shared<VantaClient::UserElementSubTypeData>> element_sub_types;
    List<Shared<ElementSellType>> element_sell_types;
    List<Shared<ElementStyleType>> element_style_list;
    List<Shared<ElementTagType>> element_tag_list;
};

// The lowest and highest price of a piece, in coins and in diamonds.
class UGCSettingPrice final : public Record {
    DESCRIBED(UGCSettingPrice)
    int jb_min = 0, jb_max = 0, zs_min = 0, zs_max = 0;
};

// Somebody begins a piece.
class UGCEnterResponse final : public VantaClient::BaseResponse {
    DESCRIBED(UGCEnterResponse)
    Text element_id, bag_id; // what it is made of, and where it will lie
    int ugc_time_now = 0;    // made today
    int cjb = 0, czs = 0;    // paid
    Shared<UGCSettingPrice> price;
};

// -- Models ----------------------------------------------------------------------------------------------------

class ElementModeStyle final : public Record {
    DESCRIBED(ElementModeStyle)
    Text element_style_id, element_style_name;
};

class ElementModeTypeThird final : public Record {
    DESCRIBED(ElementModeTypeThird)
    Text element_third_type_id, element_third_type_name;
};

class ElementModeTypeFirst final : public Record {
    DESCRIBED(ElementModeTypeFirst)
    Text element_sub_type_id, element_sub_type_name;
    List<Shared<ElementModeTypeThird>> childrens;
};

class ElementModelTypeAndStyle final : public Record {
    DESCRIBED(ElementModelTypeAndStyle)
    List<Shared<ElementModeStyle>> element_style_list;
    List<Shared<ElementModeTypeFirst>> element_sub_types;
};

// -- Videos ----------------------------------------------------------------------------------------------------

// One to imitate.
class UgcMimicData final : public Record {
    DESCRIBED(UgcMimicData)
    Text template_id, name, icon;
};
