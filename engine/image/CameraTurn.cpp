/*
 * Finds out from a JPEG's own notes how its photo must be turned, and turns the pixels. Of walks
 * the parts of the file to the Exif one, looks up the turn in its list and maps the values 2 to 8
 * to three flags, by which Upright copies pixel by pixel. Missing notes or an unknown value give
 * no turn, and the photo comes back as it was.
 */
#include "engine/image/CameraTurn.h"

#include <cstring>

namespace engine {

using namespace std::string_view_literals;

// Beyond the end there are zeros.
static std::size_t Number(std::string_view bytes, std::size_t at, std::size_t length,
                          bool isLowFirst = false) {
    std::size_t number = 0;
    for (std::size_t i = 0; i < length; ++i) {
        // Low byte first, the bytes 12 01 are taken from the last: 0x01, then 0x12, which gives
        // 0x0112.
        const std::size_t place = at + (isLowFirst ? length - 1 - i : i);
        number = number << 8 | (place < bytes.size() ? std::uint8_t(bytes[place]) : 0);
    }
    return number;
}

// The camera's notes: a list of numbered values, of 12 bytes each.
static std::size_t TurnIn(std::string_view notes) {
    constexpr std::size_t Turn = 0x112;
    const bool isLowFirst = notes.starts_with("II");
    const std::size_t list = Number(notes, 4, 4, isLowFirst),
                      count = Number(notes, list, 2, isLowFirst);
    for (std::size_t i = 0, at = list + 2; i < count && at < notes.size(); ++i, at += 12)
        if (Number(notes, at, 2, isLowFirst) == Turn)
            return Number(notes, at + 8, 2, isLowFirst);
    return 1;
}

static std::size_t TurnOf(std::string_view jpeg) {
    constexpr std::size_t Notes = 0xFFE1, Picture = 0xFFDA;
    for (std::size_t at = 2; at + 4 <= jpeg.size();) {
        const std::size_t kind = Number(jpeg, at, 2), length = Number(jpeg, at + 2, 2);
        if (kind < 0xFF00 || kind == Picture)
            break;
        const auto part = jpeg.substr(at + 4, length);
        // The sv literal keeps its two zeros, so six bytes are compared. The same six are cut off,
        // as offsets in the notes count from behind them.
        if (kind == Notes && part.starts_with("Exif\0\0"sv))
            return TurnIn(part.substr(6));
        // The length counts its own two bytes, but not the two of the kind.
        at += 2 + length;
    }
    return 1;
}

CameraTurn CameraTurn::Of(std::string_view jpeg) {
    switch (TurnOf(jpeg)) {
    case 2: return {false, true, false};
    case 3: return {false, true, true};
    case 4: return {false, false, true};
    case 5: return {true, false, false};
    case 6: return {true, false, true};
    case 7: return {true, true, true};
    case 8: return {true, true, false};
    default: return {};
    }
}

Image CameraTurn::Upright(Image photo) const {
    if (!IsNeeded())
        return photo;
    const int width = photo.Width(), height = photo.Height();
    Image upright(isOnItsSide ? height : width, isOnItsSide ? width : height);
    for (int y = 0; y < upright.Height(); ++y)
        for (int x = 0; x < upright.Width(); ++x) {
            // With value 6 a stored photo of 4 x 3 becomes 3 x 4, and its upper left pixel comes
            // from column 0, row 3 - 1 - 0 = 2: the stored lower left corner.
            const int column = isOnItsSide ? y : x, row = isOnItsSide ? x : y;
            std::memcpy(upright.At(x, y),
                        photo.At(isFromTheRight ? width - 1 - column : column,
                                 isFromBelow ? height - 1 - row : row),
                        4);
        }
    return upright;
}

} // namespace engine
