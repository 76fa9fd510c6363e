// TextPictures: the sprites that may stand in texts as <sprite=NAME>. Those of content/pictures/emoji
// are there by their names.
#pragma once

#include "engine/ui/Sprite.h"

#include <functional>
#include <string_view>

namespace engine {

class TextPictures {
public:
    // Replaces one of the same name.
    static void Add(std::string_view name, const Ref<Sprite>& sprite);
    static Ref<Sprite> Get(int number); // for labels: see TextSprite::picture
    static void Each(const std::function<void(const Ref<Sprite>&)>& visit);
    static void OfferToTexts();         // the UI does it
};

} // namespace engine
