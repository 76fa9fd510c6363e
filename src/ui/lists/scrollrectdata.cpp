/*
 * Registers scrollrectdata as a record, without listing any of its fields.
 */
#include "ui/lists/scrollrectdata.h"

#include "editor/records/BaseElementItem.h"
#include "home/record/family_scene.h"
#include "media/photobgdata.h"
#include "social/centre/m_action_list.h"
#include "social/homepage/JsonUserClothDataList.h"
#include "ugc/gooddata.h"

DESCRIBE(scrollrectdata, Record)
