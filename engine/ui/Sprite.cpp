#include "engine/ui/Sprite.h"

#include "engine/base/Type.h"
#include "engine/files/Files.h"
#include "engine/image/Image.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(Sprite, Object, FIELDS(name))

Result<Ref<Object>> LoadTexture(const std::string& name) {
    for (std::string_view ending : {".png", ".jpg", ".webp"}) {
        auto path = Files::Below(Files::ContentFolder() + "/pictures", name + std::string(ending));
        if (!path)
            return Failure(path.error());
        if (!Files::IsFile(*path))
            continue;
        auto bytes = Files::Read(*path);
        auto image = bytes ? Image::Decode(*bytes) : Failure(bytes.error());
        if (!image)
            return Failure("the picture \"" + name + "\" can't be read: " + image.error());
        TextureInfo info{.width = image->Width(), .height = image->Height(), .mipMaps = true};
        auto texture = Create<Texture>(info, image->Pixels(), Rows::FromTop);
        texture->SetName(name);
        return texture;
    }
    return Failure("there is no picture \"" + name + "\"");
}

Result<Ref<Object>> LoadSprite(const std::string& name) {
    auto texture = FindAsset<Texture>(name);
    if (!texture)
        return Failure(texture.error());
    auto sprite = Create<Sprite>(*texture);
    sprite->name = name;
    return sprite;
}

} // namespace engine
