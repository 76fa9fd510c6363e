#include "engine/physics/TriggerPairs.h"

#include "engine/physics/ContactCalls.h"

namespace engine {

static std::uint64_t KeyOf(const PlacedShape& a, const PlacedShape& b) {
    return std::uint64_t(std::min(a.number, b.number)) << 32 | std::max(a.number, b.number);
}

bool TriggerPairs::Pair::IsThere() const {
    return a && b && a->Placed() && b->Placed() && KeyOf(*a->Placed(), *b->Placed()) == key;
}

void TriggerPairs::Find(const Simulation& simulation) {
    std::swap(pairs_, before_);
    pairs_.clear();
    for (PlacedShape* shape : simulation.Colliders().All())
        if (shape->CanMove())
            FindFor(*shape, simulation);
    std::sort(pairs_.begin(), pairs_.end());

    news_.clear();
    Compare(before_, pairs_, ContactHandler::TriggerExit);
    Compare(pairs_, before_, ContactHandler::TriggerEnter);
    for (const Pair& pair : pairs_)
        news_.emplace_back(pair, ContactHandler::TriggerStay);
}

void TriggerPairs::FindFor(PlacedShape& shape, const Simulation& simulation) {
    const ColliderTable& colliders = simulation.Colliders();
    colliders.EachIn(shape.low, shape.high, [&](PlacedShape& other) {
        bool isAsked = shape.collider.IsTrigger() || other.collider.IsTrigger();
        if (!isAsked || &other == &shape || (shape.body && shape.body == other.body) ||
            (other.CanMove() && other.number < shape.number) || // which finds this one
            !(simulation.layers[shape.layer] & int(1u << other.layer)))
            return;
        Pair pair{KeyOf(shape, other), &shape.collider, &other.collider};
        bool isSettled = std::max(shape.movedIn, other.movedIn) < colliders.Step();
        if (isSettled ? std::binary_search(before_.begin(), before_.end(), pair)
                      : Overlap(shape, other))
            pairs_.push_back(pair);
    });
}

void TriggerPairs::Compare(const std::vector<Pair>& from, const std::vector<Pair>& to,
                           ContactHandler::Call call) {
    for (const Pair& pair : from)
        if (!std::binary_search(to.begin(), to.end(), pair))
            news_.emplace_back(pair, call);
}

void TriggerPairs::Tell() {
    auto news = std::exchange(news_, {});
    for (const auto& [pair, call] : news) {
        auto function = call == ContactHandler::TriggerEnter  ? &ContactHandler::OnTriggerEnter
                        : call == ContactHandler::TriggerStay ? &ContactHandler::OnTriggerStay
                                                              : &ContactHandler::OnTriggerExit;
        auto tell = [&](const Ref<Collider>& one, const Ref<Collider>& other) {
            if (!pair.IsThere())
                return;
            Ref<Node> node = &one->ThisNode();
            Ref<RigidBody> body = one->Body();
            TellContact(node, call, function, other);
            if (body && &body->ThisNode() != node.Get() && pair.IsThere())
                TellContact(Ref<Node>(&body->ThisNode()), call, function, other);
        };
        tell(pair.a, pair.b);
        tell(pair.b, pair.a);
    }
}

} // namespace engine
