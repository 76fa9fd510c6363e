// Sprite: a picture for the UI: a texture or a part of one, and where it is sliced when it
// stretches.
#pragma once

#include "engine/base/Callback.h"
#include "engine/files/Content.h"
#include "engine/gfx/PaintShape.h"

namespace engine {

class Sprite final : public Object {
    DESCRIBED(Sprite)

    explicit Sprite(const Ref<Texture>& texture = {}) : texture(texture) {}

    std::string name;
    Ref<Texture> texture;
    Rect part{0, 0, 1, 1}; // of the texture, from its lower left corner
    Borders borders;       // in pixels of the texture; their parts keep their size

    Vector2 Size() const { return texture ? texture->Size() * part.Size() : Vector2(); }
};

// Large ones are unpacked beside the running frames: `done` hears of them in a later one, or at once while it is still
// loaded. Otherwise the same as FindAsset.
void FindSpriteLater(const std::string& name, const Callback<Result<Ref<Sprite>>>& done);

// For Assets.h: the files of content/pictures, by their names without the ending.
Result<Ref<Object>> LoadSprite(const std::string& name, const ContentFile& file);
Result<Ref<Object>> LoadTexture(const std::string& name, const ContentFile& file);

} // namespace engine
