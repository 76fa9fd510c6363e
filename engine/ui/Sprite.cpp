#include "engine/ui/Sprite.h"

#include "engine/base/Type.h"
#include "engine/image/Image.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(Sprite, Object, FIELDS(name))

Result<Ref<Object>> LoadTexture(const std::string& name, const ContentFile& file) {
    auto bytes = file.Read();
    auto image = bytes ? Image::Decode(*bytes) : Failure(bytes.error());
    if (!image)
        return Failure(image.error());
    TextureInfo info{.width = image->Width(), .height = image->Height(), .mipMaps = true};
    auto texture = Create<Texture>(info, image->Pixels(), Rows::FromTop);
    texture->SetName(name);
    return texture;
}

Result<Ref<Object>> LoadSprite(const std::string& name, const ContentFile& file) {
    auto texture = LoadAsset(Texture::StaticType(), name, file);
    if (!texture)
        return texture;
    auto sprite = Create<Sprite>(texture->As<Texture>());
    sprite->name = name;
    return sprite;
}

} // namespace engine
