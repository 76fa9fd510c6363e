#include "assets/scenebundle/ABLoaderManager.h"

DESCRIBE(ABLoaderManager, Singleton<ABLoaderManager>)

void ABLoaderManager::ClearAllLoadTask() { NotYetBuilt(); }
void ABLoaderManager::LoadLocalResource(const std::string&, const std::string&,
                                        const Callback<Ref<Object>>&) {
    NotYetBuilt();
}
