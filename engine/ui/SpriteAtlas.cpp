/*
 * Finds sprites by joining the folder and a short name into one asset name; the atlas holds no
 * pictures itself.
 */
#include "engine/ui/SpriteAtlas.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(SpriteAtlas, Object)

Ref<Sprite> SpriteAtlas::GetSprite(std::string_view name) const {
    auto sprite = FindAsset<Sprite>(folder_ + "/" + std::string(name));
    if (!sprite)
        Log::Warning(sprite.error());
    return sprite ? *sprite : Ref<Sprite>();
}

Result<Ref<Object>> SpriteAtlas::Load(const std::string& name, const ContentFile&) {
    // Only the name is kept; pictures are sought in GetSprite().
    return Create<SpriteAtlas>(name);
}

} // namespace engine
