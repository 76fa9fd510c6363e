// Backdrop: blurs and dims what lies behind it, as dialogs and sheets do with the screen below.
#pragma once

#include "engine/ui/Visual.h"

namespace engine {

class Backdrop final : public Visual {
    DESCRIBED(Backdrop)
    Backdrop(); // in the look's `dim`

protected:
    void Draw(Paint& paint) override;

private:
    float blur_ = 24;
};

} // namespace engine
