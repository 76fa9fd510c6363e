// CameraTurn: phones store photos as the sensor lies, and note how they were held. The photo stands upright after this:
//
//   return CameraTurn::Of(bytes).Upright(photo);
#pragma once

#include "engine/image/Image.h"

namespace engine {

struct CameraTurn {
    static CameraTurn Of(std::string_view jpeg); // from anybody
    bool IsNeeded() const { return isOnItsSide || isFromTheRight || isFromBelow; }
    Image Upright(Image photo) const;

    bool isOnItsSide = false;                         // rows and columns change places, and then
    bool isFromTheRight = false, isFromBelow = false; // the stored ones are read from there
};

} // namespace engine
