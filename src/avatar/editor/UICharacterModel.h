// UICharacterModel: what there is to choose in the avatar editor, and which kind of it shows.
#pragma once

#include "ui/mvc/BaseModel.h"

class UICharacterModel final : public brask::uikit::BaseModel {
    DESCRIBED(UICharacterModel)

    void AddElementList(); // asks for the next page of the kind that shows
};
