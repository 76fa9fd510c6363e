// CustomManager: the avatar that is being dressed and shaped.
#pragma once

#include "core/Singleton.h"

class CustomManager final : public CSingletion<CustomManager> {
    DESCRIBED(CustomManager)

    void SwitchForwardRenderOutline(bool ison);
    void PreloadPlayer(const Callback<>& preloadcomplete) { preloadcomplete(); }
    void RotateModel(float offsetx, float offsety);
};
