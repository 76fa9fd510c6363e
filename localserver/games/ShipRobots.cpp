// What robots do on the ship, by the places where their client lets them walk.
#include "localserver/games/ShipWolves.h"

static constexpr double step = 0.5; // seconds from one look round to the next

void ShipWolves::LiveAsRobots() {
    if (!mayWalk_)
        return;
    BiteAsRobots();
    LookForBodiesAsRobots();
    After(step, [this] { LiveAsRobots(); });
}

static float Distance(const std::string& one, const std::string& other) {
    constexpr float far = 1000; // for who hasn't told where they are
    auto from = Rooms::Get().PlaceOf(one), to = Rooms::Get().PlaceOf(other);
    return from && to ? Vector3::Distance(*from, *to) : far;
}

// The nearest one. The longer a wolf waits, the further it jumps: robots' ways don't always meet.
void ShipWolves::BiteAsRobots() {
    constexpr double reach = 1.5, furthest = 12; // metres
    constexpr double impatience = 0.3;           // how many more each second
    for (const std::string& wolf : crew_.Awake(eSKIdentity::Bader)) {
        if (!IsOwn(wolf) || now_ < rested_[wolf])
            continue;
        const double far = std::min(reach + (now_ - rested_[wolf]) * impatience, furthest);
        std::string prey;
        float nearest = float(far);
        for (const std::string& other : crew_.Awake(eSKIdentity::Gooder)) {
            if (round_ == 1 && !IsOwn(other)) // nobody comes to play a single round
                continue;
            if (float distance = Distance(wolf, other); distance < nearest) {
                nearest = distance;
                prey = other;
            }
        }
        if (!prey.empty())
            Bite(wolf, prey);
    }
}

// People find most of them: robots look closely only at who has slept for a while.
void ShipWolves::LookForBodiesAsRobots() {
    constexpr double unseen = 25;
    constexpr float near = 3;
    for (const auto& [body, since] : bodies_)
        for (const std::string& finder : crew_.Awake(eSKIdentity::Gooder))
            if (IsOwn(finder) && now_ > since + unseen && Distance(finder, body) < near)
                return void(Call(finder, SKAlarmType::Body));
}

// Also when a person bites.
void ShipWolves::WitnessAsRobots(const std::string& wolf, const std::string& victim) {
    constexpr float sight = 6;
    for (const std::string& other : crew_.Awake(eSKIdentity::Gooder))
        if (IsOwn(other) && Distance(other, victim) < sight)
            seen_[other] = wolf;
}

// Who has seen a wolf is sure of it. The others believe people, or mostly name nobody. Wolves never name each other.
void ShipWolves::VoteAsRobots() {
    Ids named;
    for (const auto& [voter, target] : ballot_.choices)
        if (!IsOwn(voter) && !target.empty())
            named.push_back(target);
    auto any = [](const Ids& ids) {
        return ids.empty() ? "" : ids[std::size_t(Random(0, int(ids.size()) - 1))];
    };
    for (const std::string& voter : ballot_.voters) {
        if (!IsOwn(voter) || !crew_.IsAwake(voter))
            continue;
        if (auto seen = seen_.find(voter); seen != seen_.end() && crew_.IsAwake(seen->second)) {
            ballot_.choices[voter] = seen->second;
            continue;
        }
        auto isSpared = [&](const std::string& target) {
            return target == voter || (crew_.IsWolf(voter) && crew_.IsWolf(target));
        };
        Ids believed = named, others = ballot_.targets;
        std::erase_if(believed, isSpared);
        std::erase_if(others, isSpared);
        const bool names = named.empty() && Random(0, 3) == 0;
        ballot_.choices[voter] = names ? any(others) : any(believed);
    }
}
