// Attach: nodes and pictures that a template keeps ready for its page's code.
#pragma once

#include "engine/ui/Sprite.h"

class Attach final : public Behaviour {
    DESCRIBED(Attach)

    std::vector<Ref<Node>> objs;
    std::vector<Ref<engine::Sprite>> sprites;
};
