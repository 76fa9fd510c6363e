#include "avatar/editor/ElementTypeListData.h"

DESCRIBE(ElementTypeListData, Record,
         FIELDS(icon, type, typeid_, typeName, isLocal, isCustom, isColor, type_third_id,
                elementdata))
