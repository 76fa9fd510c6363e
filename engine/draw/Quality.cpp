/*
 * Keeps one set of quality settings for each world and fills it from a level. SetLevel() starts
 * from the header's defaults, which are level 2, and names only what differs.
 */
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
                  .weaves = false,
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
    else if (level > 2)
        chosen = {.samples = 8,
                  .shadowSize = 4096,
                  .shadowDistance = 30 + 15 * float(std::min(level, 5) - 2)};
    // The assignment below replaces everything, so what doesn't belong to a level is carried over
    // first. The level is kept as asked, though the shadow distance stops growing at 5: 45, 60,
    // then 75.
    chosen.detail = detail;
    chosen.longest = longest;
    chosen.level = std::max(level, 0);
    *this = chosen;
}

} // namespace engine
