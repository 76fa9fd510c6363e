// Assets: things of content/ that templates and code take by name, such as pictures. Each is loaded
// when it is first asked for, once for all who ask.
//
//   auto coin = FindAsset<Sprite>("goods/coin");
//
// An asset lives as long as something uses it: see LetGoOfUnusedAssets() in AssetUse.h. Keep it where that
// finds it, in a widget, a renderer, a source or a described field; elsewhere as a Held<Sprite>.
#pragma once

#include "engine/base/Errors.h"
#include "engine/base/Ref.h"
#include "engine/files/Content.h"

#include <string>
#include <string_view>

namespace engine {

class Type;

// How the assets of a class are found and made.
struct AssetKind {
    std::string_view word;                 // for messages: "icon"
    std::string_view folder;               // in content/, with "/" at its end
    std::vector<std::string_view> endings; // in the order to try them; "/" for folders
    Result<Ref<Object>> (*load)(const std::string& name, const ContentFile& file);
    bool stays = false; // small, and kept by whoever likes
};

void RegisterAssets(const Type& type, AssetKind kind);
bool IsAsset(const Type& type);

Result<Ref<Object>> FindAsset(const Type& type, std::string_view name);
// The one of that file, whatever other sources of content/ have under this name.
Result<Ref<Object>> LoadAsset(const Type& type, const std::string& name, const ContentFile& file);
const AssetKind* FindAssetKind(const Type& type); // none when the class has no assets

template <class T>
Result<Ref<T>> FindAsset(std::string_view name) {
    auto found = FindAsset(T::StaticType(), name);
    if (!found)
        return std::unexpected(found.error());
    return found->template As<T>();
}

// For what is made of its file beside the running frames: the one that is there already, or none, and the new one.
Ref<Object> LoadedAssetOf(const Type& type, const ContentFile& file);
void AddAsset(const Type& type, const ContentFile& file, const Ref<Object>& asset);

// For AssetUse.
struct LoadedAsset {
    Ref<Object> asset;
    bool stays = false;
    long askedFor = 0; // last in this frame
};
std::vector<LoadedAsset> LoadedAssets();

} // namespace engine
