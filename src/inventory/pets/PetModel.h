// PetModel: the user's pet.
#pragma once

#include "inventory/pets/PetProxyData.h"
#include "ui/mvc/BaseModel.h"

class PetModel final : public brask::uikit::BaseModel {
    DESCRIBED(PetModel)

    static Ref<PetModel> Instance();

    Shared<PetProxyData> curPetData; // none until the login has brought it
};
