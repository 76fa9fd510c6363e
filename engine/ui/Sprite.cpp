#include "engine/ui/Sprite.h"

#include "engine/base/Type.h"
#include "engine/gfx/TextureImage.h"
#include "engine/image/Image.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(Sprite, Object, FIELDS(name))

static Ref<Texture> MakePicture(const std::string& name, const Image& image) {
    auto texture = MakeTexture(image, {.mipMaps = true});
    texture->SetName(name);
    return texture;
}

Result<Ref<Object>> LoadTexture(const std::string& name, const ContentFile& file) {
    auto bytes = file.Read();
    auto image = bytes ? Image::Decode(*bytes) : Failure(bytes.error());
    if (!image)
        return Failure(image.error());
    return MakePicture(name, *image);
}

void FindSpriteLater(const std::string& name, const Callback<Result<Ref<Sprite>>>& done) {
    const Type& type = Texture::StaticType();
    const AssetKind& kind = *FindAssetKind(type);
    auto file = Content::Find(std::string(kind.folder) + name, kind.endings);
    auto bytes = file && !LoadedAssetOf(type, *file) ? file->Read() : Failure("");
    if (!bytes)
        return done(FindAsset<Sprite>(name));
    Image::DecodeLater(std::move(*bytes), [=, file = *file](const Result<Image>& image) {
        if (!done.IsAlive())
            return;
        if (image && !LoadedAssetOf(Texture::StaticType(), file)) // nobody was faster
            AddAsset(Texture::StaticType(), file, MakePicture(name, *image));
        done(FindAsset<Sprite>(name));
    });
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
