// UICreateClothDataModel: the cloth that is being painted. Setting it begins a piece:
//
//   clothes->UpdateData(UICreateClothDataModel::Cloth, element); // Shared<ElementData>
#pragma once

#include "ui/mvc/BaseModel.h"

class UICreateClothDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(UICreateClothDataModel)

    static constexpr const char* Cloth = "Cloth";
};
