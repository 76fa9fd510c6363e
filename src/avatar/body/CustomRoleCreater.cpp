#include "avatar/body/CustomRoleCreater.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"

namespace VantaClient {

DESCRIBE(CustomRoleCreater, Record)

using Role = Ref<CustomRoleController>;

void CustomRoleCreater::CreatePlayer(int, const Callback<Ref<Node>>&, const std::string&,
                                     const RoleBuild&) {
    NotYetBuilt();
}
void CustomRoleCreater::ReloadBody(const Role&, const Shared<SaveData>&) { NotYetBuilt(); }
void CustomRoleCreater::Reload(const Role&, const Shared<SaveData>&, const Callback<>&, bool) {
    NotYetBuilt();
}
void CustomRoleCreater::Reload(const std::string&, const Ref<Node>&, const Callback<>&, bool,
                               const Callback<Json>&, bool) {
    NotYetBuilt();
}
void CustomRoleCreater::Reload(const Role&, const Shared<RoleCustomData>&) { NotYetBuilt(); }
void CustomRoleCreater::ReloadSelf(const Role&, const Callback<bool>&) { NotYetBuilt(); }
void CustomRoleCreater::StopLoading() { NotYetBuilt(); }
void CustomRoleCreater::CreateComplete(const Role&) { NotYetBuilt(); }

} // namespace VantaClient
