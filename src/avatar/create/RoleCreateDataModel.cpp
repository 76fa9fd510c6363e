/*
 * Hands out one shared RoleCreateDataModel, which the first call creates and later ones get back.
 */
#include "avatar/create/RoleCreateDataModel.h"

DESCRIBE(RoleCreateDataModel, brask::uikit::BaseModel)

Ref<RoleCreateDataModel> RoleCreateDataModel::Instance() {
    static engine::PerWorld<Ref<RoleCreateDataModel>> instance;
    if (!*instance)
        *instance = Create<RoleCreateDataModel>();
    return *instance;
}
