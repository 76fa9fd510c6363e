/*
 * Lists the fields of one choosable thing for the record system, each under the name of its
 * member.
 */
#include "avatar/editor/ElementListData.h"

#include "avatar/body/Slots.h"
#include "proto/records/UserClothElementData.h"

DESCRIBE(ElementListData, Record,
         FIELDS(id, typeid_, element_name, element_icon, isCustom, type, prefab_name, extradata,
                element_id, isLocal, elementdata, moulddata, facedata, actionType, isSelect,
                goods_id, haved, element_jb, element_zs, element_adv))
