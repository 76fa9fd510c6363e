#include "engine/scene/Held.h"

#include <unordered_map>

namespace engine {

// How many hold an object. Ids are never used again, so it may outlive a world.
static std::unordered_map<ObjectId, int>& Holds() {
    static auto& holds = *new std::unordered_map<ObjectId, int>; // outlives its users
    return holds;
}

AssetHold::AssetHold(ObjectId asset) : asset_(asset) {
    if (asset != ObjectId())
        ++Holds()[asset];
}

AssetHold::~AssetHold() {
    if (auto hold = Holds().find(asset_); hold != Holds().end() && --hold->second == 0)
        Holds().erase(hold);
}

void AssetHold::Each(const std::function<void(const Object&)>& visit) {
    for (const auto& [asset, count] : Holds())
        if (const Object* object = Object::Find(asset))
            visit(*object);
}

} // namespace engine
