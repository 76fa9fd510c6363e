// DrawPasses: further passes of cameras, by their names: each draws the things of some layers once
// more, with another material. Those that share the same settings share what is switched on and
// off.
#pragma once

#include "engine/gfx/Material.h"

#include <string>
#include <vector>

namespace engine {

struct DrawPass {
    std::string name;
    bool active = true;
    Ref<Material> material;
    int layers = -1;
};

class DrawPasses final : public Object {
    DESCRIBED(DrawPasses)
    std::vector<DrawPass> passes;
};

} // namespace engine
