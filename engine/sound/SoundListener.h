// SoundListener: the ears of the world, on the node of the camera. Of several the first one counts;
// without one every source sounds as if it were near.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class SoundListener final : public Behaviour {
    DESCRIBED(SoundListener)

protected:
    void Enabled() override;
    void Disabled() override;
};

} // namespace engine
