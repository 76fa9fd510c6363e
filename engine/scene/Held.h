// Held: a reference that keeps an asset while it stands, for arguments of routines, lambdas and fields that
// aren't described. See AssetUse.h.
//
//   std::vector<Held<SoundClip>> clips;
#pragma once

#include "engine/base/Ref.h"

#include <functional>
#include <utility>

namespace engine {

class AssetHold {
public:
    AssetHold() = default;
    explicit AssetHold(ObjectId asset);
    AssetHold(const AssetHold& other) : AssetHold(other.asset_) {}
    AssetHold& operator=(AssetHold other) noexcept {
        std::swap(asset_, other.asset_);
        return *this;
    }
    ~AssetHold();

    static void Each(const std::function<void(const Object&)>& visit);

private:
    ObjectId asset_;
};

template <class T>
class Held : public Ref<T> {
public:
    Held() = default;
    Held(const Ref<T>& asset) : Ref<T>(asset), hold_(asset.Id()) {}

private:
    AssetHold hold_;
};

} // namespace engine
