#include "social/ShareManager.h"

DESCRIBE(ShareManager, SingletonClass<ShareManager>)

void ShareManager::Init() { NotYetBuilt(); }
