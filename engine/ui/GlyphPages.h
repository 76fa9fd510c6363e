// GlyphPages: the textures of the glyph atlas, brought up to date as they are asked for.
#pragma once

#include "engine/gfx/Texture.h"

namespace engine {

class GlyphPages {
public:
    static Ref<Texture> Get(int page);
};

} // namespace engine
