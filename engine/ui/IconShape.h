// IconShape: an icon of content/icons, kept as distances to its edge, so that it is sharp at any
// size. All of them share one texture.
#pragma once

#include "engine/files/Content.h"
#include "engine/gfx/PaintShape.h"

namespace engine {

class IconShape final : public Object {
    DESCRIBED(IconShape)

    // For Assets.h. An icon's file holds one path of absolute M, L, C and Z on a grid of 96.
    static Result<Ref<Object>> Load(const std::string& name, const ContentFile& file);

    const std::string& Name() const { return name_; }
    PaintShape Shape(const Rect& area, Colour colour) const; // as large as fits the middle

private:
    std::string name_;
    Ref<Texture> texture_;
    Rect part_;
};

} // namespace engine
