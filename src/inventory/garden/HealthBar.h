// HealthBar: a bar on the screen over a thing of the world, which fills while the rest of something runs out.
#pragma once

#include "editor/tools/FollowBar.h"

namespace engine {
class Progress;
}

class HealthBar : public FollowBar {
    DESCRIBED(HealthBar)

    void SetValue(float curvalue, float countsize); // what is left, and of how much

private:
    Ref<engine::Progress> mbar; // from the template
};
