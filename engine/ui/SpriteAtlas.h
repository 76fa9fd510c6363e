// SpriteAtlas: a folder of pictures that belong together, found by their short names.
//
//   auto coins = FindAsset<SpriteAtlas>("UISpriteAtlas/Common"); // content/pictures/UISpriteAtlas/Common
//   price->SetSprite((*coins)->GetSprite("coin"));
#pragma once

#include "engine/ui/Sprite.h"

namespace engine {

class SpriteAtlas final : public Object {
    DESCRIBED(SpriteAtlas)

    explicit SpriteAtlas(std::string folder = {}) : folder_(std::move(folder)) {}

    const std::string& Name() const { return folder_; }
    // None, with a line in the log, when missing.
    Ref<Sprite> GetSprite(std::string_view name) const;

    static Result<Ref<Object>> Load(const std::string& name, const ContentFile&); // for Assets.h

private:
    std::string folder_;
};

} // namespace engine
