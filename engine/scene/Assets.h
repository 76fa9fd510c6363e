// Assets: things of content/ that templates and code take by name, such as pictures. Each is loaded
// when it is first asked for, and kept.
//
//   auto coin = FindAsset<Sprite>("goods/coin");
#pragma once

#include "engine/base/Errors.h"
#include "engine/base/Ref.h"

#include <string>
#include <string_view>

namespace engine {

class Type;

using AssetLoader = Result<Ref<Object>> (*)(const std::string& name);

// One loader for each class.
void RegisterAssets(const Type& type, AssetLoader loader);
bool IsAsset(const Type& type);

Result<Ref<Object>> FindAsset(const Type& type, std::string_view name);
template <class T>
Result<Ref<T>> FindAsset(std::string_view name) {
    auto found = FindAsset(T::StaticType(), name);
    if (!found)
        return std::unexpected(found.error());
    return found->template As<T>();
}

} // namespace engine
