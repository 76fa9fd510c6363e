/*
 * Describes a tab's record and derives from a whole kind a narrower tab for one part of it.
 */
#include "avatar/editor/ElementTypeListData.h"

DESCRIBE(ElementTypeListData, Record,
         FIELDS(icon, type, typeid_, typeName, isLocal, isCustom, isColor, type_third_id,
                elementdata))

Shared<ElementTypeListData> ElementTypeListData::Part(const Shared<ElementTypeListData>& kind,
                                                      const std::string& third_id) {
    constexpr const char* accessories = "6"; // each part of them has its own place on the avatar
    auto part = engine::Clone(kind);
    // From here the kind and its part share one elementdata; the next lines read it, so it must
    // not be null.
    part->elementdata = kind->elementdata;
    part->type_third_id = third_id;
    // With third_id "12" an accessory's typeid_ becomes 12; a part of another kind keeps the
    // typeid_ of its kind.
    if (kind->elementdata->element_sub_type_id == accessories)
        part->typeid_ = engine::ToInt(third_id);
    return part;
}
