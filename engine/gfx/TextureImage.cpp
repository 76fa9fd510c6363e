/*
 * Turns images into textures and back, at once or spread over frames. Images have their rows from
 * the top and textures from the bottom, so each way turns them over somewhere. MakeTextureLater
 * reads on a worker, then Write uploads in timed pieces. ReadImageLater begins a reading that
 * Readings asks after at the input stage, and ReadJpegLater packs its result on another worker.
 * Reading back works only for RGBA8, which Check makes sure of.
 */
#include "engine/gfx/TextureImage.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Worker.h"
#include "engine/files/Files.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

#include <algorithm>
#include <chrono>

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

// Undoes the multiplication: a part of 64 with opacity 128 becomes 64 * 255 / 128 = 127. Opacity 0
// would divide by zero and 255 changes nothing, so both are left out; the limit of 255 catches
// parts larger than their opacity.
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

// Between rows from the top and rows from the bottom.
static void TurnOver(Image& image) {
    const std::size_t row = std::size_t(image.Width()) * 4;
    for (int low = 0, high = image.Height() - 1; low < high; ++low, --high)
        std::swap_ranges(image.At(0, low), image.At(0, low) + row, image.At(0, high));
}

using Made = Callback<Result<Ref<Texture>>>;

// Drivers copy at once what they are given, a large picture for longer than a frame may last. All that come in one
// frame share its time.
static void Write(const std::shared_ptr<Image>& image, const Ref<Texture>& texture, int from,
                  const Made& then) {
    using std::chrono::steady_clock;
    constexpr std::size_t most = 1 << 18; // bytes
    // Asked again at every step, as the receiver may go away between frames; nobody would then own
    // the half-filled texture.
    if (!then.IsAlive())
        return Destroy(texture);
    const int width = image->Width(), height = image->Height();
    const std::size_t row = std::size_t(width) * 4;
    static long frame = -1;
    static steady_clock::time_point end;
    // The first call in a frame sets the end; the others in that frame find the same count and
    // keep to it.
    if (std::exchange(frame, Clock::FrameCount()) != Clock::FrameCount())
        end = steady_clock::now() + std::chrono::milliseconds(8);
    // At least one piece goes out per call, even when the time is up, so that every picture gets
    // on. Rows of 1024 pixels take 4096 bytes, which makes 64 rows a piece.
    do {
        const int count = std::min(height - from, int(most / row));
        texture->Update(0, from, width, count, {image->At(0, from), row * count});
        from += count;
    } while (from < height && steady_clock::now() < end);
    if (from == height)
        then(texture);
    else // in the next frame
        MainThread::Post([=] { Write(image, texture, from, then); });
}

void MakeTextureLater(std::function<Result<Image>()> read, const TextureInfo& info,
                      const Made& then) {
    using Picture = Result<std::shared_ptr<Image>>;
    static Worker reader(Worker::Rest::IsDropped);
    auto work = [read = std::move(read)]() -> Picture {
        auto image = read();
        if (!image)
            return Failure(image.error());
        // Turned on the worker, so that Write can hand over the rows as they lie.
        TurnOver(*image);
        return std::make_shared<Image>(*std::move(image));
    };
    auto write = [=](const Picture& picture) {
        if (!picture)
            return then(Failure(picture.error()));
        // Asked before a texture is made for nobody.
        if (!then.IsAlive())
            return;
        TextureInfo whole = info;
        whole.width = (*picture)->Width();
        whole.height = (*picture)->Height();
        Write(*picture, Create<Texture>(whole), 0, then);
    };
    reader.Run(std::move(work), Callback<Picture>(write));
}

namespace {

// Holds a copy of the info instead of the texture, so that Finish needs nothing more from the
// texture itself.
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
            // What isn't ready goes back into the list, which was emptied above, and is tried
            // again at the next input stage.
            if (!Graphics::GetBackend().FinishReading(reading.number, pixels)) {
                all.push_back(std::move(reading));
                continue;
            }
            Image image = ImageOf(reading.info, std::move(pixels));
            TurnOver(image);
            Guarded("reading a texture", [&] { reading.then(image); });
        }
    }

    std::vector<Reading> all;
};

} // namespace

void ReadImageLater(const Texture& texture, const Callback<Image>& then) {
    static PerWorld<Readings> readings;
    // Throws here, before a reading has begun that couldn't become an image.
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
                // A failure is logged and still answered, with an empty text, so that the receiver
                // isn't left waiting.
                then(jpeg.value_or(""));
            }));
    });
}

Result<void> SavePng(const std::string& path, const Texture& texture) {
    auto file = ReadImage(texture).ToPng(Image::Packed::Fast);
    return file ? Files::Write(path, *file) : Failure(file.error());
}

} // namespace engine
