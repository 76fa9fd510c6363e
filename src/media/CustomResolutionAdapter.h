// CustomResolutionAdapter: remembers the screen's size, from which recordings take theirs.
#pragma once

#include "core/Singleton.h"

namespace brask::opt {

class CustomResolutionAdapter final : public MonoSingleton<CustomResolutionAdapter> {
    DESCRIBED(CustomResolutionAdapter)
    void InitOnAwake() override;
};

} // namespace brask::opt
