#include "avatar/Classes.h"

#include "avatar/PreloadRoleModel.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/EyeController.h"
#include "avatar/face/RoleHeadLookAt.h"

void RegisterAvatarClasses() {
    using namespace VantaClient;
    engine::RegisterTypes<CustomRoleController, CombineSkinMesh, EyeController, RoleHeadLookAt,
                          PreloadRoleModel>();
}
