// QrCode: the square codes that phones read.
//
//   if (auto text = ReadQrCode(photo)) ...
#pragma once

#include "engine/image/Image.h"

#include <optional>

namespace engine {

// What the first one in a picture says, however it lies there. Any thread may ask.
std::optional<std::string> ReadQrCode(const Image& picture);
// Black on white, with its margin; an error when the text is too long for one.
Result<Image> DrawQrCode(const std::string& text, int side);

} // namespace engine
