/*
 * Adds and removes an event's listeners by building a new chain and putting it in place of the old
 * one. A running broadcast holds its own pointer to the old chain, so listeners may change the
 * list meanwhile. Hash mixes the same fields that equality compares.
 */
#include "engine/base/Callback.h"

#include <algorithm>

namespace engine {

int CallbackBase::Hash() const {
    std::size_t hash = std::hash<ObjectId>()(receiver_);
    for (const void* word :
         {static_cast<const void*>(target_), static_cast<const void*>(method_.words[0]),
          static_cast<const void*>(method_.words[1])})
        hash = hash * 31 + std::hash<const void*>()(word);
    return int(hash & 0x7FFFFFFF);
}

void ListenersBase::AddBase(const CallbackBase& callback) {
    auto chain = chain_ ? std::make_shared<Chain>(*chain_) : std::make_shared<Chain>();
    // Most receivers end without removing their listeners, which would pile up with each page and room.
    std::erase_if(*chain, [](const CallbackBase& other) { return !other.IsAlive(); });
    chain->push_back(callback);
    chain_ = std::move(chain);
}

void ListenersBase::RemoveBase(const CallbackBase& callback) {
    if (!chain_)
        return;
    // Searching backwards finds the newest: removing a from [a, b, a] finds index 2.
    auto found = std::find(chain_->rbegin(), chain_->rend(), callback);
    if (found == chain_->rend())
        return;
    // IsEmpty tests only the pointer, so an empty chain must not be kept.
    if (chain_->size() == 1) {
        chain_ = nullptr;
        return;
    }
    auto chain = std::make_shared<Chain>(*chain_);
    chain->erase(chain->begin() + (std::prev(found.base()) - chain_->begin()));
    chain_ = std::move(chain);
}

} // namespace engine
