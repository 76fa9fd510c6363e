/*
 * Describes the reply and record types of the header: for each its base and its fields, under the
 * members' own names. There is no other logic here, as these types only carry data. A member that
 * is renamed in the header has to be renamed here as well, and one that is added there stays
 * undescribed until it is listed.
 */
#include "ugc/create/ElementReplies.h"

using VantaClient::BaseResponse;

// Names only the field that this class adds; BasePage is given as the base instead of having its
// fields repeated.
DESCRIBE(ElementUGCList, BasePage, FIELDS(list))
DESCRIBE(ElementUGCListResponse, BaseResponse, FIELDS(element_list))
DESCRIBE(ElementUGCTimeResponse, BaseResponse,
         FIELDS(ugc_times_now, ugc_times_max, need_jb, need_zs))
DESCRIBE(ElementSellType, Record, FIELDS(sell_type_id, sell_type_name))
DESCRIBE(ElementStyleType, Record, FIELDS(element_style_id, element_style_name))
DESCRIBE(ElementTagType, Record, FIELDS(element_tag_id, element_tag_name))
DESCRIBE(ElementUgcTypesResponse, BaseResponse,
         FIELDS(element_sub_types, element_sell_types, element_style_list, element_tag_list))
DESCRIBE(UGCSettingPrice, Record, FIELDS(jb_min, jb_max, zs_min, zs_max))
DESCRIBE(UGCEnterResponse, BaseResponse, FIELDS(element_id, bag_id, ugc_time_now, cjb, czs, price))
DESCRIBE(ElementModeStyle, Record, FIELDS(element_style_id, element_style_name))
DESCRIBE(ElementModeTypeThird, Record, FIELDS(element_third_type_id, element_third_type_name))
DESCRIBE(ElementModeTypeFirst, Record,
         FIELDS(element_sub_type_id, element_sub_type_name, childrens))
DESCRIBE(ElementModelTypeAndStyle, Record, FIELDS(element_style_list, element_sub_types))
DESCRIBE(UgcMimicData, Record, FIELDS(template_id, name, icon))
