// TextSprites: the pictures that may stand in texts, such as the chat's emoji. The owner of the
// pictures implements it and gives it to all texts:
//
//   TextSprites::Use(std::make_shared<EmojiSheet>());
#pragma once

#include "engine/math/Rect.h"

#include <memory>
#include <optional>
#include <string_view>

namespace engine {

struct TextSprite {
    int picture = 0;     // the owner's number for its texture; comes back in TextQuad::page
    Rect uv{0, 0, 1, 1}; // the part of the texture
    float width = 1.2f;  // in parts of the font size
    float height = 1.2f;
    float below = 0.24f; // how far it reaches below the baseline
};

class TextSprites {
public:
    virtual ~TextSprites() = default;
    // `name` is what stands in the tag: "3" or "smile". None: the tag shows as text.
    virtual std::optional<TextSprite> Find(std::string_view name) const = 0;

    // Call it again when Find begins to answer otherwise. Texts laid out before stay as they are
    // until something of theirs changes.
    static void Use(std::shared_ptr<const TextSprites> sprites);
    static const TextSprites* Current();
};

} // namespace engine
