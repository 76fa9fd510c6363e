#include "social/ShareManager.h"

#include "platform/PalluPlatformSDK.h"
#include "tasks/TaskFunModel.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(ShareManager, SingletonClass<ShareManager>)

void ShareManager::Init() {
    Watcher::On(PalluPlatformSDK::DeepLink, {this, &ShareManager::OnDeepLinkRecieved});
    Watcher::On(PalluPlatformSDK::HasShared, {this, &ShareManager::CountShare});
    NotYetBuilt(); // which campaign the app was installed for
}

void ShareManager::CountShare() {
    auto tasks = brask::uikit::Emvc::Inst()->ModelMgr()->GetModel(EnumGameModel::TaskFunModel);
    tasks.As<TaskFunModel>()->UpdateTaskRate(TaskFunID::ShareOne);
}

void ShareManager::ShareUser(const std::string&) { FeatureDoor::NotYetBuilt(); }
void ShareManager::ShareRoom(const std::string&) { FeatureDoor::NotYetBuilt(); }
void ShareManager::SharePost(const std::string&, const std::string&) { FeatureDoor::NotYetBuilt(); }
void ShareManager::OnDeepLinkRecieved(const std::string&) { NotYetBuilt(); }
void ShareManager::CheckDeepLinkArgs() { NotYetBuilt(); }
