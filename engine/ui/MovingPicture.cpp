/*
 * Scales the node up and back with the progress that moving letters share, but only while the
 * picture shows.
 */
#include "engine/ui/MovingPicture.h"

#include "engine/base/Type.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/Picture.h"

namespace engine {

DESCRIBE(MovingPicture, Behaviour)

void MovingPicture::PerFrame() {
    constexpr float Most = 0.08f;
    const float now = MovingLetters::Progress();
    auto picture = Get<Picture>();
    if (now == shown_ || !picture || !CanvasPainter::Shows(*picture))
        return;
    shown_ = now;
    // A parabola: 1 at both ends, 1.08 when now is 0.5.
    const float scale = 1 + 4 * now * (1 - now) * Most;
    ThisNode().SetLocalScale({scale, scale, 1});
}

} // namespace engine
