// AssetUse: which of the things that were loaded by name (see Assets.h) are still needed.
//
//   LetGoOfUnusedAssets(); // after a scene was left
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Type.h"

#include <functional>

namespace engine {

// At the end of this frame, when nobody is in the middle of something, assets end that nothing uses. In use
// is what shows or sounds, what a described field of a living object refers to (or a list of them), what
// an open bundle gave, and what was just asked for. Costs a few milliseconds.
void LetGoOfUnusedAssets();

// For what was made from a file otherwise, such as a downloaded picture, by whoever kept it and doesn't need
// it any more: it ends like the others, at once or whenever its last user has gone.
void LetGoOf(const Ref<Object>& asset);

// For classes that keep assets in fields that aren't described; once for each class.
//
//   TellAssets<ResourceManager>([](const ResourceManager& cache, const UseAsset& use) { ... });
using UseAsset = std::function<void(const Ref<Object>& asset)>;
void TellAssets(const Type& type, std::function<void(const Object&, const UseAsset&)> tell);
template <class T>
void TellAssets(void (*tell)(const T& user, const UseAsset& use)) {
    TellAssets(T::StaticType(), [tell](const Object& user, const UseAsset& use) {
        tell(static_cast<const T&>(user), use);
    });
}

} // namespace engine
