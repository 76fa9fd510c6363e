#include "engine/gfx/TextureImage.h"

#include "engine/base/Log.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Worker.h"
#include "engine/files/Files.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"
#include "engine/scene/Frame.h"

#include <algorithm>

namespace engine {

Ref<Texture> MakeTexture(const Image& image, TextureInfo info) {
    info.width = image.Width();
    info.height = image.Height();
    info.format = TextureInfo::Format::RGBA8;
    return Create<Texture>(info, image.Pixels(), Rows::FromTop);
}

static void Check(const Texture& texture) {
    if (texture.Info().format != TextureInfo::Format::RGBA8)
        throw Error("only textures with colours make pictures");
}

static Image ImageOf(const TextureInfo& info, std::vector<std::uint8_t> pixels) {
    // Images hold colours that aren't multiplied by their opacity.
    if (info.alpha == TextureInfo::Alpha::Premultiplied)
        for (std::size_t i = 0; i < pixels.size(); i += 4)
            if (int alpha = pixels[i + 3]; alpha > 0 && alpha < 255)
                for (std::size_t part = i; part < i + 3; ++part)
                    pixels[part] = std::uint8_t(std::min(255, pixels[part] * 255 / alpha));
    return Image(info.width, info.height, std::move(pixels));
}

Image ReadImage(const Texture& texture) {
    Check(texture);
    return ImageOf(texture.Info(), texture.Read(Rows::FromTop));
}

// -- Later -------------------------------------------------------------------------------------------

namespace {

struct Reading {
    unsigned number; // the backend's
    TextureInfo info;
    Callback<Image> then;
};

struct Readings {
    Readings() {
        OnStage(Stage::Input, {[this] { Finish(); }});
    }

    void Finish() {
        // What is called may ask for more.
        for (Reading& reading : std::exchange(all, {})) {
            int width = reading.info.width, height = reading.info.height;
            std::vector<std::uint8_t> pixels(std::size_t(width) * height * 4);
            if (!Graphics::GetBackend().FinishReading(reading.number, pixels)) {
                all.push_back(std::move(reading));
                continue;
            }
            std::size_t row = std::size_t(width) * 4;
            for (int low = 0, high = height - 1; low < high; ++low, --high)
                std::swap_ranges(&pixels[low * row], &pixels[low * row] + row, &pixels[high * row]);
            Guarded("reading a texture",
                    [&] { reading.then(ImageOf(reading.info, std::move(pixels))); });
        }
    }

    std::vector<Reading> all;
};

} // namespace

void ReadImageLater(const Texture& texture, const Callback<Image>& then) {
    static PerWorld<Readings> readings;
    Check(texture);
    unsigned number =
        Graphics::GetBackend().BeginReading(texture.Handle(), texture.Width(), texture.Height());
    readings->all.push_back({number, texture.Info(), then});
}

void ReadJpegLater(const Texture& texture, const Callback<std::string>& then) {
    ReadImageLater(texture, [=](const Image& image) {
        static Worker packer;
        packer.Run(
            // [=] would keep it const, and copy it again.
            [image = image] { return image.ToJpeg(); },
            Callback<Result<std::string>>([then](const Result<std::string>& jpeg) {
                if (!jpeg)
                    Log::Error(jpeg.error());
                then(jpeg.value_or(""));
            }));
    });
}

Result<void> SavePng(const std::string& path, const Texture& texture) {
    auto file = ReadImage(texture).ToPng(Image::Packed::Fast);
    return file ? Files::Write(path, *file) : Failure(file.error());
}

} // namespace engine
