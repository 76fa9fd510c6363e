// OnWhite: a picture without transparency, as JPEG files need it: otherwise what its clear parts hide would show.
#pragma once

#include "engine/image/Image.h"

inline engine::Image OnWhite(engine::Image picture) {
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            std::uint8_t* pixel = picture.At(x, y);
            for (int i = 0; i < 3; ++i)
                pixel[i] = std::uint8_t(255 - (255 - pixel[i]) * pixel[3] / 255);
            pixel[3] = 255;
        }
    return picture;
}
