#include "avatar/Classes.h"

#include "avatar/PreloadRoleModel.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/RoleCreateTags.h"
#include "avatar/create/RoleCreateView.h"
#include "avatar/create/SystemMouldController.h"
#include "avatar/face/EyeController.h"
#include "avatar/face/RoleHeadLookAt.h"

void RegisterAvatarClasses() {
    using namespace VantaClient;
    engine::RegisterTypes<CustomRoleController, CombineSkinMesh, EyeController, RoleHeadLookAt,
                          PreloadRoleModel>();
    engine::RegisterTypes<RoleCreateController, RoleCreateDataModel, RoleCreateProxy,
                          RoleCreateView, RoleCreateTags, SystemMouldController>();
}
