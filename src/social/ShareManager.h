// ShareManager: shares posts, rooms and people with other apps.
#pragma once

#include "core/Singleton.h"

class ShareManager final : public SingletonClass<ShareManager> {
    DESCRIBED(ShareManager)

    void Init();
};
