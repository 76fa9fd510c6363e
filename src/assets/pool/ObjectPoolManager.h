// ObjectPoolManager: keeps objects that are often needed.
#pragma once

#include "core/Singleton.h"

namespace brask::objectpool {

class ObjectPoolManager final : public MonoSingleton<ObjectPoolManager> {
    DESCRIBED(ObjectPoolManager)

    bool IsCleanGPoolByLRU = false;
    bool IsDebugPool = false;
    float fLastGPoolUnUsedTime = 15;

    void DestroyDefault();
    void Cleanup(bool forceClear);
};

} // namespace brask::objectpool
