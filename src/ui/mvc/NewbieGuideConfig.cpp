#include "ui/mvc/NewbieGuideConfig.h"

DESCRIBE(NewbieGuideConfig, Record, FIELDS(mGuideType, mType, mguide_trigge_pos, mView))
