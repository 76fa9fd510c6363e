/*
 * Keeps the one sprite source that all texts share, and calls ShapedText::Forget after each
 * exchange, once the new source is in place.
 */
#include "engine/text/TextSprites.h"

#include "engine/text/ShapedText.h"

namespace engine {

static std::shared_ptr<const TextSprites>& Sprites() {
    static auto& sprites = *new std::shared_ptr<const TextSprites>; // outlives its users
    return sprites;
}

void TextSprites::Use(std::shared_ptr<const TextSprites> sprites) {
    Sprites() = std::move(sprites);
    ShapedText::Forget();
}

const TextSprites* TextSprites::Current() { return Sprites().get(); }

} // namespace engine
