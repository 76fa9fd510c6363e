/*
 * Gives texts their inline pictures: a name becomes a number with a size, and Get() turns the
 * number back into the sprite. Sprites come from Add() or, when first asked for, from the emoji
 * assets. The table belongs to a world and is offered to texts by its holder.
 */
#include "engine/ui/TextPictures.h"

#include "engine/base/Map.h"
#include "engine/base/PerWorld.h"
#include "engine/scene/Assets.h"
#include "engine/text/TextSprites.h"

namespace engine {

namespace {

struct Pictures : TextSprites {
    std::optional<TextSprite> Find(std::string_view name) const override {
        int number = NumberOf(name);
        if (number < 0 || !sprites[number])
            return {};
        const Sprite& sprite = *sprites[number];
        TextSprite found{.picture = number, .uv = sprite.part};
        // Keeps the sprite's shape: one of 64 x 32 gets twice the height as its width.
        if (Vector2 size = sprite.Size(); size.y > 0)
            found.width = found.height * size.x / size.y;
        return found;
    }

    int NumberOf(std::string_view name) const {
        if (const int* number = numbers.Get(name))
            return *number;
        if (name.find_first_of("/\\") != name.npos) // texts come from anybody
            return -1;
        auto emoji = FindAsset<Sprite>("emoji/" + std::string(name));
        // A name not found isn't remembered, so it is looked for again next time.
        return emoji ? Add(name, *emoji) : -1;
    }

    int Add(std::string_view name, const Ref<Sprite>& sprite) const {
        // A known name keeps its number and only its sprite is replaced, so numbers handed out
        // before stay valid.
        int number = numbers.emplace(std::string(name), int(sprites.size())).first->second;
        sprites.resize(std::max(sprites.size(), std::size_t(number) + 1));
        sprites[number] = sprite;
        return number;
    }

    // Filled by asking.
    mutable Map<std::string, int> numbers;
    mutable std::vector<Ref<Sprite>> sprites;
};

// Members are made before the constructor's body runs, so `pictures` exists when it is offered.
struct Holder {
    Holder() { TextSprites::Use(pictures); }
    ~Holder() { TextSprites::Use(nullptr); }
    std::shared_ptr<Pictures> pictures = std::make_shared<Pictures>();
};

PerWorld<Holder> holder;

} // namespace

void TextPictures::OfferToTexts() { *holder; }

void TextPictures::Add(std::string_view name, const Ref<Sprite>& sprite) {
    holder->pictures->Add(name, sprite);
}

void TextPictures::Each(const std::function<void(const Ref<Sprite>&)>& visit) {
    // Sprites added as null are visited, too.
    for (const Ref<Sprite>& sprite : holder->pictures->sprites)
        visit(sprite);
}

// Throws if the number was never given out.
Ref<Sprite> TextPictures::Get(int number) { return holder->pictures->sprites.at(number); }

} // namespace engine
