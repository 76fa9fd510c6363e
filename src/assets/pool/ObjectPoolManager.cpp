#include "assets/pool/ObjectPoolManager.h"

namespace brask::objectpool {

DESCRIBE(ObjectPoolManager, MonoSingleton<ObjectPoolManager>)

void ObjectPoolManager::DestroyDefault() { NotYetBuilt(); }
void ObjectPoolManager::Cleanup(bool) { NotYetBuilt(); }

} // namespace brask::objectpool
