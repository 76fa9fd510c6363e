// TriggerPairs: which triggers something stands in, and who hears when that changes.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "engine/physics/Simulation.h"

namespace engine {

class TriggerPairs {
public:
    void Find(const Simulation& simulation); // as things stand after a step
    void Tell();

private:
    struct Pair {
        std::uint64_t key; // of both numbers
        Ref<Collider> a, b;
        bool operator<(const Pair& other) const { return key < other.key; }
        bool IsThere() const; // neither was switched off meanwhile
    };
    void FindFor(PlacedShape& shape, const Simulation& simulation);
    void Compare(const std::vector<Pair>& from, const std::vector<Pair>& to,
                 ContactHandler::Call call);

    std::vector<Pair> pairs_, before_; // by rising keys
    std::vector<std::pair<Pair, ContactHandler::Call>> news_;
};

} // namespace engine
