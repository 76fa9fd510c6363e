#include "engine/gfx/TextureImage.h"

#include "engine/files/Files.h"

#include <algorithm>

namespace engine {

Ref<Texture> MakeTexture(const Image& image, TextureInfo info) {
    info.width = image.Width();
    info.height = image.Height();
    info.format = TextureInfo::Format::RGBA8;
    return Create<Texture>(info, image.Pixels(), Rows::FromTop);
}

Image ReadImage(const Texture& texture) {
    if (texture.Info().format != TextureInfo::Format::RGBA8)
        throw Error("only textures with colours make pictures");
    std::vector<std::uint8_t> pixels = texture.Read(Rows::FromTop);
    // Images hold colours that aren't multiplied by their opacity.
    if (texture.Info().alpha == TextureInfo::Alpha::Premultiplied)
        for (std::size_t i = 0; i < pixels.size(); i += 4)
            if (int alpha = pixels[i + 3]; alpha > 0 && alpha < 255)
                for (std::size_t part = i; part < i + 3; ++part)
                    pixels[part] = std::uint8_t(std::min(255, pixels[part] * 255 / alpha));
    return Image(texture.Width(), texture.Height(), std::move(pixels));
}

Result<void> SavePng(const std::string& path, const Texture& texture) {
    auto file = ReadImage(texture).ToPng();
    return file ? Files::Write(path, *file) : Failure(file.error());
}

} // namespace engine
