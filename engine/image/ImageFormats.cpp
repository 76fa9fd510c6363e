// Pictures from and to the bytes of files.
#include "engine/base/Numbers.h"
#include "engine/image/Image.h"

#include <png.h>
#include <turbojpeg.h>
#include <webp/decode.h>

#include <memory>

namespace engine {

namespace {

constexpr int maxSide = 8'192; // as for textures
constexpr long long maxPixels = 64ll << 20;

Result<std::vector<std::uint8_t>> RoomFor(long long width, long long height) {
    if (width < 1 || height < 1 || width > maxSide || height > maxSide ||
        width * height > maxPixels)
        return Failure(Format("a picture of {0} x {1} pixels is refused", width, height));
    return std::vector<std::uint8_t>(width * height * 4);
}

const unsigned char* Start(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

Result<Image> DecodePng(std::string_view bytes) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    std::unique_ptr<png_image, void (*)(png_image*)> end(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()))
        return Failure(std::string("damaged PNG: ") + png.message);
    png.format = PNG_FORMAT_RGBA;
    auto pixels = RoomFor(png.width, png.height);
    if (!pixels)
        return std::unexpected(pixels.error());
    if (!png_image_finish_read(&png, nullptr, pixels->data(), 0, nullptr))
        return Failure(std::string("damaged PNG: ") + png.message);
    return Image(int(png.width), int(png.height), *std::move(pixels));
}

using Turbo = std::unique_ptr<void, int (*)(tjhandle)>;

Result<Image> DecodeJpeg(std::string_view bytes) {
    Turbo turbo(tjInitDecompress(), tjDestroy);
    int width = 0, height = 0, sampling = 0, colours = 0;
    auto fail = [&] {
        return Failure(std::string("damaged JPEG: ") + tjGetErrorStr2(turbo.get()));
    };
    if (tjDecompressHeader3(turbo.get(), Start(bytes), bytes.size(), &width, &height, &sampling,
                            &colours) != 0)
        return fail();
    auto pixels = RoomFor(width, height);
    if (!pixels)
        return std::unexpected(pixels.error());
    // A warning still gives a picture, as a few stray bytes of some cameras do.
    if (tjDecompress2(turbo.get(), Start(bytes), bytes.size(), pixels->data(), width, 0, height,
                      TJPF_RGBA, TJFLAG_LIMITSCANS) != 0 &&
        tjGetErrorCode(turbo.get()) != TJERR_WARNING)
        return fail();
    return Image(width, height, *std::move(pixels));
}

Result<Image> DecodeWebP(std::string_view bytes) {
    int width = 0, height = 0;
    if (!WebPGetInfo(Start(bytes), bytes.size(), &width, &height))
        return Failure("damaged WebP");
    auto pixels = RoomFor(width, height);
    if (!pixels)
        return std::unexpected(pixels.error());
    if (!WebPDecodeRGBAInto(Start(bytes), bytes.size(), pixels->data(), pixels->size(), width * 4))
        return Failure("damaged or moving WebP");
    return Image(width, height, *std::move(pixels));
}

} // namespace

Result<Image> Image::Decode(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG"))
        return DecodePng(bytes);
    if (bytes.starts_with("\xFF\xD8"))
        return DecodeJpeg(bytes);
    if (bytes.starts_with("RIFF") && bytes.substr(0, 12).ends_with("WEBP"))
        return DecodeWebP(bytes);
    return Failure("neither PNG, JPEG nor WebP");
}

Result<std::string> Image::ToPng() const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = width_;
    png.height = height_;
    png.format = PNG_FORMAT_RGBA;
    std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(png), '\0');
    png_alloc_size_t size = bytes.size();
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels_.data(), 0, nullptr))
        return Failure(std::string("no PNG: ") + png.message);
    bytes.resize(size);
    return bytes;
}

Result<std::string> Image::ToJpeg(int quality) const {
    Turbo turbo(tjInitCompress(), tjDestroy);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    int status = tjCompress2(turbo.get(), pixels_.data(), width_, 0, height_, TJPF_RGBA, &data,
                             &size, TJSAMP_420, std::clamp(quality, 1, 100), 0);
    std::unique_ptr<unsigned char, void (*)(unsigned char*)> end(data, tjFree);
    if (status != 0)
        return Failure(std::string("no JPEG: ") + tjGetErrorStr2(turbo.get()));
    return std::string(reinterpret_cast<char*>(data), size);
}

} // namespace engine
