#include "home/manager/SceneHomeManager.h"

DESCRIBE(SceneHomeManager, Object)

void SceneHomeManager::InitManagerEntity() { NotYetBuilt(); }
void SceneHomeManager::CreateScene(const Shared<CustomScenesData>&, const std::string&) {
    NotYetBuilt();
}
void SceneHomeManager::SetCloseBack(const Callback<>&) { NotYetBuilt(); }
