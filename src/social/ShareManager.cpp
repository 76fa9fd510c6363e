#include "social/ShareManager.h"

DESCRIBE(ShareManager, SingletonClass<ShareManager>)

void ShareManager::Init() { NotYetBuilt(); }
void ShareManager::ShareUser(const std::string&) { NotYetBuilt(); }
void ShareManager::ShareRoom(const std::string&) { NotYetBuilt(); }
void ShareManager::SharePost(const std::string&, const std::string&) { NotYetBuilt(); }
void ShareManager::OnDeepLinkRecieved(const std::string&) { NotYetBuilt(); }
void ShareManager::CheckDeepLinkArgs() { NotYetBuilt(); }
