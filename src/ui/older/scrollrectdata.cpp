/*
 * Describes the record; the includes complete the types that the header only declares ahead.
 */
#include "ui/older/scrollrectdata.h"

#include "proto/records/BaseElementItem.h"
#include "proto/records/JsonUserClothDataList.h"
#include "proto/records/family_scene.h"
#include "proto/records/gooddata.h"
#include "proto/records/m_action_list.h"
#include "proto/records/photobgdata.h"

DESCRIBE(scrollrectdata, Record)
