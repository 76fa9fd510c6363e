// TriggerPairs: which triggers something stands in, and who hears when that changes.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "engine/physics/Simulation.h"

namespace engine {

class TriggerPairs {
public:
    void Find(const Simulation& simulation); // as things stand after a step
    void Tell();
    void Leave(const Collider& gone); // ends what it stands in; while it can still be asked

private:
    struct Pair {
        std::uint64_t key; // of both numbers
        Ref<Collider> a, b;
        bool operator<(const Pair& other) const { return key < other.key; }
    };
    struct News { // for one of the two
        Ref<Collider> listener, other;
        ContactHandler::Call call;
    };
    void FindFor(PlacedShape& shape, const Simulation& simulation);
    void Compare(const std::vector<Pair>& from, const std::vector<Pair>& to,
                 ContactHandler::Call call);
    void Add(const Pair& pair, ContactHandler::Call call);
    static void Tell(const News& news);

    std::vector<Pair> pairs_, before_; // by rising keys
    std::vector<News> news_;
    std::size_t told_ = 0; // of the news
};

} // namespace engine
