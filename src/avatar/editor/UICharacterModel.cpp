#include "avatar/editor/UICharacterModel.h"

DESCRIBE(UICharacterModel, brask::uikit::BaseModel)

void UICharacterModel::AddElementList() { NotYetBuilt(); }
