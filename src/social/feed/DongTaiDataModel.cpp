/*
 * Describes the feed's model to the record system, without any fields.
 */
#include "social/feed/DongTaiDataModel.h"

DESCRIBE(DongTaiDataModel, brask::uikit::BaseModel)
