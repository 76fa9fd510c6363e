/*
 * Loads textures and sprites by name, at once or with the decoding done beside the running frames.
 * FindSpriteLater() joins a request under way, answers directly if the texture is loaded or its
 * file can't be read, and otherwise starts one. Add() finishes it: it files the texture as an
 * asset, then answers all who still wait through FindAsset().
 */
#include "engine/ui/Sprite.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/gfx/TextureImage.h"
#include "engine/image/Image.h"
#include "engine/scene/Assets.h"

#include <map>

namespace engine {

DESCRIBE(Sprite, Object, FIELDS(name))

static constexpr TextureInfo Info{.mipMaps = true};

Result<Ref<Object>> LoadTexture(const std::string& name, const ContentFile& file) {
    auto bytes = file.Read();
    auto image = bytes ? Image::Decode(*bytes) : Failure(bytes.error());
    if (!image)
        return Failure(image.error());
    auto texture = MakeTexture(*image, Info);
    texture->SetName(name);
    return texture;
}

using Found = Callback<Result<Ref<Sprite>>>;
static PerWorld<std::map<std::string, std::vector<Found>>> underWay; // who waits, by name

static void Add(const std::string& name, const ContentFile& file,
                const Result<Ref<Texture>>& made) {
    // Empty if a new world has begun meanwhile.
    const auto waiting = std::exchange((*underWay)[name], {});
    // Erased before anybody is called, so that a callback asking for the same name doesn't join a
    // finished request.
    underWay->erase(name);
    // Also dropped if the file's texture was loaded by another way meanwhile, so that the first
    // one stays the asset.
    if (made && (waiting.empty() || LoadedAssetOf(Texture::StaticType(), file))) {
        Destroy(*made);
    } else if (made) { // kept even if all who waited have gone: they may come again
        (*made)->SetName(name);
        AddAsset(Texture::StaticType(), file, *made);
    }
    for (const Found& done : waiting)
        if (done.IsAlive())
            done(FindAsset<Sprite>(name));
}

void FindSpriteLater(const std::string& name, const Found& done) {
    if (auto first = underWay->find(name); first != underWay->end())
        return first->second.push_back(done);
    const Type& type = Texture::StaticType();
    const AssetKind& kind = *FindAssetKind(type);
    auto file = Content::Find(std::string(kind.folder) + name, kind.endings);
    // This failure only leads to the direct way below; FindAsset() gives the answer that `done`
    // hears.
    auto bytes = file && !LoadedAssetOf(type, *file) ? file->Read() : Failure("");
    if (!bytes)
        return done(FindAsset<Sprite>(name));
    (*underWay)[name] = {done};
    // Both functions run later, so they own what they use: the bytes are moved in, name and file
    // copied.
    MakeTextureLater([bytes = std::move(*bytes)] { return Image::Decode(bytes); }, Info,
                     [=, file = *file](const auto& made) { Add(name, file, made); });
}

Result<Ref<Object>> LoadSprite(const std::string& name, const ContentFile& file) {
    auto texture = LoadAsset(Texture::StaticType(), name, file);
    // Goes through the assets, so that the sprite shares the texture filed for this file.
    if (!texture)
        return texture;
    auto sprite = Create<Sprite>(texture->As<Texture>());
    sprite->name = name;
    return sprite;
}

} // namespace engine
