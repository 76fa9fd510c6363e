#include "engine/draw/Quality.h"

#include "engine/base/PerWorld.h"

#include <algorithm>

namespace engine {

Quality& Quality::Now() {
    static PerWorld<Quality> quality;
    return *quality;
}

void Quality::SetLevel(int level) {
    Quality chosen;
    if (level <= 0)
        chosen = {.scale = 0.75f,
                  .samples = 2,
                  .effects = false,
                  .occlusion = false,
                  .shadowSize = 1024,
                  .shadowDistance = 15,
                  .softShadows = false,
                  .lamps = 8,
                  .lampShadows = 0};
    else if (level == 1)
        chosen = {.occlusion = false,
                  .shadowSize = 1024,
                  .shadowDistance = 20,
                  .lamps = 16,
                  .lampShadows = 6};
    chosen.detail = detail; // a choice of its own
    chosen.level = std::max(level, 0);
    *this = chosen;
}

} // namespace engine
