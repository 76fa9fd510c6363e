// CustomResolutionAdapter: remembers the screen's size, from which recordings take theirs, and draws the world
// with fewer pixels than that. Pages stay sharp.
// Not in use yet: GetintScreenWidth, GetintScreenHeight.
#pragma once

#include "core/Singleton.h"

namespace brask::opt {

class CustomResolutionAdapter final : public MonoSingleton<CustomResolutionAdapter> {
    DESCRIBED(CustomResolutionAdapter)

    void InitOnAwake() override;
    int GetintScreenWidth() const { return intScreenWidth; }
    int GetintScreenHeight() const { return intScreenHeight; }
    static void SetResolution(int quality = 2); // 0: few, else more

private:
    int intScreenWidth = 0, intScreenHeight = 0;
};

} // namespace brask::opt
