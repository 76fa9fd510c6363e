#include "avatar/CustomManager.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/UserFaceData.h"

DESCRIBE(CustomManager, CSingletion<CustomManager>)

void CustomManager::CreatePlayer(const Built&, const RoleBuild&, const Callback<Json>&) {
    NotYetBuilt();
}
void CustomManager::CreatePlayer(int, const Built&, const std::string&, const RoleBuild&) {
    NotYetBuilt();
}
void CustomManager::CreatePlayer(const std::string&, int, const Built&, const std::string&,
                                 const RoleBuild&) {
    NotYetBuilt();
}
void CustomManager::CreatePlayerModel(int, const Built&, bool, bool, bool) { NotYetBuilt(); }
void CustomManager::ClearLoadingPlayer(const std::string&) { NotYetBuilt(); }
void CustomManager::ClearAllLoadingPlayer() { NotYetBuilt(); }
void CustomManager::PreloadPlayer(const std::string&, const Callback<>&) { NotYetBuilt(); }
void CustomManager::Reload(const CustomRole&, const Callback<>&, bool) { NotYetBuilt(); }
void CustomManager::Reload(const Ref<Node>&, const Callback<bool>&) { NotYetBuilt(); }

void CustomManager::Init() { NotYetBuilt(); }
void CustomManager::Release() { NotYetBuilt(); }
void CustomManager::CreateCustomPlayer(bool, const Callback<>&, const Callback<Json>&,
                                       const Callback<>&, const Callback<Json>&) {
    NotYetBuilt();
}
void CustomManager::RotateModel(float, float) { NotYetBuilt(); }

void CustomManager::ChangeFace(const CustomRole&, VantaClient::FaceType,
                               const Shared<VantaClient::UserFaceData>&, const Callback<>&, bool,
                               bool) {
    NotYetBuilt();
}
void CustomManager::ChangeColor(const CustomRole&, int, Vector4) { NotYetBuilt(); }
Shared<VantaClient::SaveData> CustomManager::GetAllSaveData(const CustomRole&, std::string&) {
    return NotYetBuilt();
}
void CustomManager::Save(const CustomRole&, const Callback<>&) { NotYetBuilt(); }
void CustomManager::SwitchForwardRenderOutline(bool) { NotYetBuilt(); }
