// Pictures from and to the bytes of files.
#include "engine/base/Numbers.h"
#include "engine/image/CameraTurn.h"
#include "engine/image/Image.h"

#include <png.h>
#include <turbojpeg.h>
#include <webp/decode.h>

#include <memory>

namespace engine {

namespace {

constexpr int maxSide = 8'192;             // as for textures
constexpr long long maxWhole = 13'000'000; // pixels, where all are held: a usual phone's photo
// Each scan goes over the whole picture again, so a small file with many of them would cost much
// time.
constexpr int maxScans = 50;

std::unexpected<std::string> Refuse(long long width, long long height) {
    return Failure(Format("a picture of {0} x {1} pixels is refused", width, height));
}

// Checks the size before any memory is taken, so call it between reading the header and decoding.
// The limit itself still passes: 4096 x 2048 is exactly LargestSize and takes 32 MiB.
Result<std::vector<std::uint8_t>> RoomFor(long long width, long long height) {
    if (width < 1 || height < 1 || width > maxSide || height > maxSide ||
        width * height > Image::LargestSize)
        return Refuse(width, height);
    return std::vector<std::uint8_t>(width * height * 4);
}

// The size that a photo is read with, as halves round up.
void Shrink(int& width, int& height) {
    // 4000 x 3000 is 12,000,000 pixels, above the 8,388,608 allowed, and becomes 2000 x 1500. Even
    // 8192 x 8192 needs only two rounds. Rounding up matters for JPEG: turbojpeg takes the largest
    // of its scales that fits the given size, and half of 4033 is 2017 there; with 2016 it would
    // choose a smaller scale and not fill the rows.
    for (; width <= maxSide && height <= maxSide && // RoomFor refuses what is larger
           (long long)width * height > Image::LargestSize;
         height = (height + 1) / 2)
        width = (width + 1) / 2;
}

const unsigned char* Start(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

Result<Image> DecodePng(std::string_view bytes) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    // Frees what libpng holds on every way out, including the early return for a refused size.
    std::unique_ptr<png_image, void (*)(png_image*)> end(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()))
        return Failure(std::string("damaged PNG: ") + png.message);
    png.format = PNG_FORMAT_RGBA;
    auto pixels = RoomFor(png.width, png.height);
    if (!pixels)
        return std::unexpected(pixels.error());
    // A row stride of 0 means rows without gaps, as Image expects them.
    if (!png_image_finish_read(&png, nullptr, pixels->data(), 0, nullptr))
        return Failure(std::string("damaged PNG: ") + png.message);
    return Image(int(png.width), int(png.height), *std::move(pixels));
}

using Turbo = std::unique_ptr<void, int (*)(tjhandle)>;

// How often a JPEG goes over its whole picture, which is then held meanwhile.
int ScansOf(std::string_view bytes) {
    int scans = 0;
    for (std::size_t at = 2; at + 4 <= bytes.size();) {
        auto byte = [&](std::size_t i) { return std::size_t(std::uint8_t(bytes[at + i])); };
        std::size_t marker = byte(1);
        // These stand without a length after them: 0 is an 0xFF within the data, 0xFF is filling,
        // and the others are bare markers. Reading a length there would jump to a wrong place.
        bool isAlone = marker <= 1 || (marker >= 0xD0 && marker <= 0xD8) || marker == 0xFF;
        if (byte(0) != 0xFF || isAlone) { // within the data of a scan
            // Goes on to the next 0xFF. When there is none, find gives npos, and the minimum turns
            // that into the end of the bytes, which ends the loop.
            at = std::min(bytes.find('\xFF', at + 1), bytes.size());
            continue;
        }
        if (marker == 0xD9)
            break;
        // 0xDA starts a scan. Only its header is skipped by the length below; the data behind it
        // is passed by the search above.
        scans += marker == 0xDA;
        at += 2 + (byte(2) << 8 | byte(3));
    }
    return scans;
}

// Reads the header, refuses what would cost too much, decodes at the reduced size and last turns
// the photo upright. Width and height are those of the stored photo until then, as Upright may
// swap them.
Result<Image> DecodeJpeg(std::string_view bytes) {
    Turbo turbo(tjInitDecompress(), tjDestroy);
    int width = 0, height = 0, sampling = 0, colours = 0;
    auto fail = [&] {
        return Failure(std::string("damaged JPEG: ") + tjGetErrorStr2(turbo.get()));
    };
    if (tjDecompressHeader3(turbo.get(), Start(bytes), bytes.size(), &width, &height, &sampling,
                            &colours) != 0)
        return fail();
    if (int scans = ScansOf(bytes); scans > 1) {
        // Uses the full size, before Shrink, since with several scans the whole picture is held
        // however small the result is. So 5000 x 4000 is refused here, while with a single scan it
        // is read as 2500 x 2000.
        if ((long long)width * height > maxWhole)
            return Refuse(width, height);
        if (scans > maxScans)
            return Failure(Format("a JPEG with {0} scans is refused", scans));
    }
    Shrink(width, height);
    auto pixels = RoomFor(width, height);
    if (!pixels)
        return std::unexpected(pixels.error());
    // A warning still gives a picture, as a few stray bytes of some cameras do.
    if (tjDecompress2(turbo.get(), Start(bytes), bytes.size(), pixels->data(), width, 0, height,
                      TJPF_RGBA, TJFLAG_LIMITSCANS) != 0 &&
        tjGetErrorCode(turbo.get()) != TJERR_WARNING)
        return fail();
    return CameraTurn::Of(bytes).Upright(Image(width, height, *std::move(pixels)));
}

Result<Image> DecodeWebP(std::string_view bytes) {
    WebPDecoderConfig config;
    if (!WebPInitDecoderConfig(&config) ||
        WebPGetFeatures(Start(bytes), bytes.size(), &config.input) != VP8_STATUS_OK)
        return Failure("damaged WebP");
    int width = config.input.width, height = config.input.height;
    constexpr int photo = 1; // the kind that is read row by row
    // Other kinds keep their size, and RoomFor refuses them when they are too large.
    if (config.input.format == photo)
        Shrink(width, height);
    auto pixels = RoomFor(width, height);
    if (!pixels)
        return std::unexpected(pixels.error());
    // Comparing widths is enough: what Shrink halves has more than 1024 columns, so its width
    // surely changes.
    config.options.use_scaling = width != config.input.width;
    config.options.scaled_width = width;
    config.options.scaled_height = height;
    config.output.colorspace = MODE_RGBA;
    // The decoder writes straight into our vector, so there is no buffer of its own to free
    // afterwards. Stride and size below must describe that vector exactly.
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {pixels->data(), width * 4, pixels->size()};
    if (WebPDecode(Start(bytes), bytes.size(), &config) != VP8_STATUS_OK)
        return Failure("damaged or moving WebP");
    return Image(width, height, *std::move(pixels));
}

} // namespace

// The first bytes decide, not a file's name. In a WebP file "RIFF" is followed by four bytes of
// length and then "WEBP", hence the look at the first twelve.
Result<Image> Image::Decode(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG"))
        return DecodePng(bytes);
    if (bytes.starts_with("\xFF\xD8"))
        return DecodeJpeg(bytes);
    if (bytes.starts_with("RIFF") && bytes.substr(0, 12).ends_with("WEBP"))
        return DecodeWebP(bytes);
    return Failure("neither PNG, JPEG nor WebP");
}

Result<std::string> Image::ToPng(Packed packed) const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.flags = packed == Packed::Fast ? PNG_IMAGE_FLAG_FAST : 0;
    png.width = width_;
    png.height = height_;
    png.format = PNG_FORMAT_RGBA;
    char* data = nullptr;
    std::size_t size = 0;
    // Grows with what comes, instead of room for the worst that may.
    std::FILE* file = ::open_memstream(&data, &size);
    const bool isWhole =
        file && png_image_write_to_stdio(&png, file, 0, pixels_.data(), 0, nullptr);
    // Closes the stream even when writing failed. It must come before `data` and `size` are used,
    // as they are only settled by a flush or close.
    const bool isKept = file && std::fclose(file) == 0;
    std::unique_ptr<char, void (*)(void*)> end(data, std::free);
    if (!isWhole || !isKept)
        return Failure(std::string("no PNG: ") + png.message);
    return std::string(data, size);
}

Result<std::string> Image::ToJpeg(int quality) const {
    Turbo turbo(tjInitCompress(), tjDestroy);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    // With `data` null, turbojpeg makes the buffer itself, so tjFree has to release it. Alpha is
    // ignored: a transparent pixel shows the colour stored under it.
    int status = tjCompress2(turbo.get(), pixels_.data(), width_, 0, height_, TJPF_RGBA, &data,
                             &size, TJSAMP_420, std::clamp(quality, 1, 100), 0);
    std::unique_ptr<unsigned char, void (*)(unsigned char*)> end(data, tjFree);
    if (status != 0)
        return Failure(std::string("no JPEG: ") + tjGetErrorStr2(turbo.get()));
    return std::string(reinterpret_cast<char*>(data), size);
}

} // namespace engine
