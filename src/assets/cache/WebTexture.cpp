/*
 * Makes a mipmapped texture of a picture, shrinking it in proportion first if its longer side is
 * over the limit.
 */
#include "assets/cache/WebTexture.h"

#include "engine/gfx/TextureImage.h"

Ref<engine::Texture> MakeWebTexture(const engine::Image& image) {
    constexpr int most = engine::Texture::LargestSide;
    engine::TextureInfo info{.mipMaps = true};
    if (image.Width() <= most && image.Height() <= most)
        return engine::MakeTexture(image, info);
    // The longer side sets the scale; a very thin strip could round to 0 across, hence the floor
    // of 1.
    double scale = double(most) / std::max(image.Width(), image.Height());
    return engine::MakeTexture(image.Scaled(std::max(1, int(image.Width() * scale)),
                                            std::max(1, int(image.Height() * scale))),
                               info);
}
