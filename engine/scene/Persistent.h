// Persistent: keeps its node when scenes are loaded. For nodes at the top of a scene's file. When that
// scene is loaded again, the first one stays and the new one goes.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class Persistent final : public Behaviour {
    DESCRIBED(Persistent)
protected:
    void Created() override;
};

} // namespace engine
