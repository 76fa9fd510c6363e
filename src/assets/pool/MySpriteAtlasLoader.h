// MySpriteAtlasLoader: loads sprite atlases when a picture first asks for them.
#pragma once

#include "core/Singleton.h"

namespace brask::utils {

class MySpriteAtlasLoader final : public MonoSingleton<MySpriteAtlasLoader> {
    DESCRIBED(MySpriteAtlasLoader)

    void ClearCache();
};

} // namespace brask::utils
