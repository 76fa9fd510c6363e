/*
 * Reads and draws QR codes through ZXing. ReadQrCode tries the picture as it is and, if nothing is
 * found, once more with its colours inverted. DrawQrCode lets the writer lay out the code and
 * turns its bits into opaque black and white pixels.
 */
#include "engine/image/QrCode.h"

#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>
#include <ZXing/ReadBarcode.h>
#include <ZXing/TextUtfEncoding.h>

namespace engine {

static std::optional<std::string> Read(const std::vector<std::uint8_t>& pixels, int width,
                                       int height) {
    // RGBX leaves the fourth byte out of account, so transparency plays no part and inverting it
    // along with the colours does no harm. The view only points to the pixels, which must outlive
    // it.
    ZXing::ImageView view(pixels.data(), width, height, ZXing::ImageFormat::RGBX);
    auto hints = ZXing::DecodeHints()
                     .setFormats(ZXing::BarcodeFormat::QRCode)
                     .setTryHarder(true)
                     .setTryRotate(true);
    auto found = ZXing::ReadBarcode(view, hints);
    if (!found.isValid())
        return std::nullopt;
    return ZXing::TextUtfEncoding::ToUtf8(found.text());
}

std::optional<std::string> ReadQrCode(const Image& picture) {
    if (picture.IsEmpty())
        return std::nullopt;
    if (auto text = Read(picture.Pixels(), picture.Width(), picture.Height()))
        return text;
    auto inverted = picture.Pixels(); // some are light on dark
    for (std::uint8_t& part : inverted)
        part = std::uint8_t(255 - part);
    return Read(inverted, picture.Width(), picture.Height());
}

Result<Image> DrawQrCode(const std::string& text, int side) {
    ZXing::BitMatrix code;
    // The writer throws when the text doesn't fit; callers get a Result instead.
    try {
        ZXing::MultiFormatWriter writer(ZXing::BarcodeFormat::QRCode);
        writer.setEncoding(ZXing::CharacterSet::UTF8).setEccLevel(4).setMargin(2);
        code = writer.encode(ZXing::TextUtfEncoding::FromUtf8(text), side, side);
    } catch (const std::exception& error) {
        return Failure(error.what());
    }
    // The size comes from what the writer made, not from `side`, so the loops stay within the
    // code.
    Image picture(code.width(), code.height());
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            std::uint8_t* pixel = picture.At(x, y);
            std::fill_n(pixel, 3, std::uint8_t(code.get(x, y) ? 0 : 255));
            pixel[3] = 255;
        }
    return picture;
}

} // namespace engine
