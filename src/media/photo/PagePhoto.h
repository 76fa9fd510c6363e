// PagePhoto: photographs what a rectangle of a page shows: the world there and, of the pages, only what stands below
// that rectangle, as large as on the screen. It is drawn into a texture at once, so nothing has to be hidden before or
// brought back after. Names that stand over people belong to another page: whoever wants them hands over their node.
//
//   auto file = PagePhoto::Take(*photorect).ToJpeg();
#pragma once

#include "engine/image/Image.h"

namespace engine {
class Camera;
}

class PagePhoto {
public:
    // What lies beyond the edges of the screen is left out; empty if nothing of it lies within. Without a camera, the
    // one that follows the user's avatar.
    static engine::Image Take(Node& frame, Ref<engine::Camera> camera = {}, Ref<Node> names = {});
};
