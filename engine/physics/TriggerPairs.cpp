/*
 * Finds after a step which colliders stand in triggers, compares that with the step before, and
 * tells both sides of each pair what began, goes on or ended. Find fills the news and Tell hands
 * them out, so Find has to come first. The pairs lie sorted by key, which the binary searches rely
 * on. Leave can come in the middle of Tell, and told_ shows it which news are still unheard.
 */
#include "engine/physics/TriggerPairs.h"

#include "engine/physics/ContactCalls.h"

namespace engine {

// The smaller number goes into the upper half, so 7 with 3 gives the same key as 3 with 7. Numbers
// must fit into 32 bits.
static std::uint64_t KeyOf(const PlacedShape& a, const PlacedShape& b) {
    return std::uint64_t(std::min(a.number, b.number)) << 32 | std::max(a.number, b.number);
}

void TriggerPairs::Find(const Simulation& simulation) {
    std::swap(pairs_, before_);
    pairs_.clear();
    // Only characters and the colliders of bodies search, so two that are neither form no pair.
    for (PlacedShape* shape : simulation.Colliders().Characters())
        FindFor(*shape, simulation);
    for (const SimulatedBody* body : simulation.Bodies())
        for (PlacedShape* shape : body->shapes)
            FindFor(*shape, simulation);
    std::sort(pairs_.begin(), pairs_.end());

    news_.clear();
    // Ends are told before beginnings, and a pair that has just begun gets its stay in the same
    // step too.
    Compare(before_, pairs_, ContactHandler::TriggerExit);
    Compare(pairs_, before_, ContactHandler::TriggerEnter);
    for (const Pair& pair : pairs_)
        Add(pair, ContactHandler::TriggerStay);
}

void TriggerPairs::FindFor(PlacedShape& shape, const Simulation& simulation) {
    const ColliderTable& colliders = simulation.Colliders();
    colliders.EachIn(shape.low, shape.high, [&](PlacedShape& other) {
        bool isAsked = shape.collider.IsTrigger() || other.collider.IsTrigger();
        if (!isAsked || &other == &shape || (shape.body && shape.body == other.body) ||
            (other.CanMove() && other.number < shape.number) || // found from the other side
            !(simulation.layers[shape.layer] & int(1u << other.layer)))
            return;
        Pair pair{KeyOf(shape, other), &shape.collider, &other.collider};
        // When neither moved in this step the last answer still holds, which saves the exact test.
        // Simulation::TakeLayer sets movedIn for this reason: a new layer needs a new answer.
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
            Add(pair, call);
}

void TriggerPairs::Add(const Pair& pair, ContactHandler::Call call) {
    news_.push_back({pair.a, pair.b, call});
    news_.push_back({pair.b, pair.a, call});
}

void TriggerPairs::Tell() {
    told_ = 0;
    while (told_ < news_.size()) {
        // Copied, and counted before it is told, since a handler may lead to Leave, which reads on
        // from told_.
        News news = news_[told_++];
        Tell(news);
    }
    news_.clear();
}

// Whoever was switched off hears nothing more. The other one may have been since: what it began, it
// ends with the next step.
void TriggerPairs::Tell(const News& news) {
    auto function = news.call == ContactHandler::TriggerEnter  ? &ContactHandler::OnTriggerEnter
                    : news.call == ContactHandler::TriggerStay ? &ContactHandler::OnTriggerStay
                                                               : &ContactHandler::OnTriggerExit;
    // Asked a second time before the body's node is told, since the first handlers may have
    // switched one of the two off.
    auto isThere = [&] { return news.listener && news.listener->IsRunning() && news.other; };
    if (!isThere())
        return;
    Ref<Node> node = &news.listener->ThisNode();
    Ref<RigidBody> body = news.listener->Body();
    TellContact(node, news.call, function, news.other);
    if (body && &body->ThisNode() != node.Get() && isThere())
        TellContact(Ref<Node>(&body->ThisNode()), news.call, function, news.other);
}

void TriggerPairs::Leave(const Collider& gone) {
    std::vector<News> ends;
    std::erase_if(pairs_, [&](const Pair& pair) {
        if (pair.a != &gone && pair.b != &gone)
            return false;
        // The one that stays is the listener; `gone` itself hears nothing from here.
        ends.push_back({pair.a == &gone ? pair.b : pair.a, pair.a == &gone ? pair.a : pair.b,
                        ContactHandler::TriggerExit});
        return true;
    });
    // Who hasn't heard yet that it came won't hear of it; who hasn't heard yet that it left hears it now.
    for (std::size_t i = told_; i < news_.size(); ++i) {
        const News& news = news_[i];
        if (news.other != &gone)
            continue;
        if (news.call == ContactHandler::TriggerEnter)
            std::erase_if(ends, [&](const News& end) { return end.listener == news.listener; });
        else if (news.call == ContactHandler::TriggerExit)
            ends.push_back(news);
    }
    // Told only now, from a list of its own, since a handler may come back in here and change
    // pairs_.
    for (const News& end : ends)
        Tell(end);
}

} // namespace engine
