#include "ugc/cloth/UICreateClothDataModel.h"

DESCRIBE(UICreateClothDataModel, brask::uikit::BaseModel)
