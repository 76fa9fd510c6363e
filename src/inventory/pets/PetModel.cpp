#include "inventory/pets/PetModel.h"

DESCRIBE(PetModel, brask::uikit::BaseModel)

Ref<PetModel> PetModel::Instance() {
    static Ref<PetModel> instance;
    if (!instance)
        instance = Create<PetModel>();
    return instance;
}
