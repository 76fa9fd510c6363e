#include "engine/ui/TextPictures.h"

#include "engine/base/Map.h"
#include "engine/base/PerWorld.h"
#include "engine/text/TextSprites.h"

namespace engine {

namespace {

struct Pictures : TextSprites {
    std::optional<TextSprite> Find(std::string_view name) const override {
        const int* number = numbers.Get(name);
        if (!number || !sprites[*number])
            return {};
        const Sprite& sprite = *sprites[*number];
        TextSprite found{.picture = *number, .uv = sprite.part};
        if (Vector2 size = sprite.Size(); size.y > 0)
            found.width = found.height * size.x / size.y;
        return found;
    }
    Map<std::string, int> numbers;
    std::vector<Ref<Sprite>> sprites;
};

struct Holder {
    Holder() { TextSprites::Use(pictures); }
    ~Holder() { TextSprites::Use(nullptr); }
    std::shared_ptr<Pictures> pictures = std::make_shared<Pictures>();
};

PerWorld<Holder> holder;

} // namespace

void TextPictures::Add(std::string_view name, const Ref<Sprite>& sprite) {
    Pictures& pictures = *holder->pictures;
    auto [entry, isNew] = pictures.numbers.emplace(std::string(name), int(pictures.sprites.size()));
    if (isNew)
        pictures.sprites.push_back(sprite);
    else
        pictures.sprites[entry->second] = sprite;
}

Ref<Sprite> TextPictures::Get(int number) { return holder->pictures->sprites.at(number); }

} // namespace engine
