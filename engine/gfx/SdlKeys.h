// Which Key a key of SDL is.
#pragma once

#include "engine/gfx/InputEvent.h"

namespace engine {

Key KeyOfSdl(int keycode);

} // namespace engine
