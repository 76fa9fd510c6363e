/*
 * Builds a closed round of legs from the settings and tells for any second where somebody is on
 * it. Each leg is a wait at its start and then a walk to the next leg's start, the last one
 * leading back to the first. The constructor makes the legs from named places or at random, and
 * Close adds up the length. After that nothing changes, so equal settings and seconds give equal
 * answers on each client.
 */
#include "npc/ai/NPCRoute.h"

#include <algorithm>
#include <random>
#include <set>

using ObjComponentConfig::NPCRoleAiStateComponentDataList1;

// The settings may be anybody's.
static double Limited(double seconds) { return std::clamp(seconds, 0., 3600.); }
// Is above zero in any case, as walking times are divided by it.
static double Pace(float speed) {
    constexpr float usual = 1.2f;
    return speed > 0 ? speed : usual;
}

NPCRoute::NPCRoute(const Settings& settings, Vector3 home) {
    bool wanders = settings.mMoveState == "Radius" || settings.mMoveState == "1";
    if (wanders && settings.mState2)
        AddWandering(settings, home);
    else
        AddPlaces(settings);
    // One leg without any time: the length is 0, and At then always gives home.
    if (legs_.empty())
        legs_.push_back({.from = home});
    Close();
}

// Follows the names from place to place, and closes the round where a name leads nowhere.
void NPCRoute::AddPlaces(const Settings& settings) {
    auto find = [&](const std::string& id) -> Shared<NPCRoleAiStateComponentDataList1> {
        for (const auto& state : settings.mState1)
            if (state && state->Id == id)
                return state;
        return {};
    };
    auto state = find(settings.mStartState1Id);
    if (!state && !settings.mState1.empty())
        state = settings.mState1[0];
    // A name seen before ends the list too, and the last place leads to the first: A, B, C and
    // back to B gives the round A, B, C, A.
    for (std::set<std::string> been; state && been.insert(state->Id).second;
         state = find(state->NextId))
        legs_.push_back({.id = state->Id,
                         .from = state->Pos,
                         .wait = Limited(state->DelayTime),
                         .walk = Pace(state->MoveSp), // until the round is closed
                         .waitActions = engine::Split(state->DelayAction, ","),
                         .walkActions = engine::Split(state->MoveAction, ",")});
    for (std::size_t i = 0; i < legs_.size(); ++i) {
        Leg& leg = legs_[i];
        leg.to = legs_[(i + 1) % legs_.size()].from;
        // From here on walk is in seconds: 6 units at a pace of 1.2 take 5. Beyond an hour it is
        // cut, and they go faster instead.
        leg.walk = Limited((leg.to - leg.from).Length() / leg.walk);
    }
}

// Places are random, but the same on all clients, as the name decides.
void NPCRoute::AddWandering(const Settings& settings, Vector3 home) {
    constexpr int places = 32;
    const auto& about = *settings.mState2;
    std::uint32_t seed = 2166136261u;
    // The cast gives the same seed whether char is signed or not.
    for (char letter : settings.onlyId)
        seed = (seed ^ std::uint8_t(letter)) * 16777619u;
    std::mt19937 chance(seed);
    // From -1 to 1 in steps of a thousandth, times the radius: 500 with a radius of 5 gives -2.5.
    // The remainder is used because the standard's distributions may differ between libraries,
    // while mt19937 itself may not.
    auto aside = [&] { return std::abs(about.Radius) * (float(chance() % 2001) / 1000 - 1); };
    for (int i = 0; i < places; ++i) {
        // Drawn for home as well, though unused there. Each draw moves all later places, so
        // clients must agree on their number and order.
        float x = aside(), z = aside();
        legs_.push_back({.from = i ? home + Vector3{x, 0, z} : home,
                         .wait = Limited(about.DelayTime),
                         .waitActions = engine::Split(about.DelayAction, ","),
                         .walkActions = engine::Split(about.MoveAction, ",")});
    }
    double least = Limited(about.MoveMinTime), most = Limited(about.MoveMaxTime);
    for (std::size_t i = 0; i < legs_.size(); ++i) {
        Leg& leg = legs_[i];
        leg.to = legs_[(i + 1) % legs_.size()].from;
        // With limits of 3 and 8 a walk of 2 seconds takes 3, and one of 12 takes 8. A maximum of
        // 0 sets no limit, and one below the minimum counts as the minimum.
        leg.walk = std::max(Limited((leg.to - leg.from).Length() / Pace(about.MoveSp)), least);
        if (most > 0)
            leg.walk = std::min(leg.walk, std::max(least, most));
    }
}

void NPCRoute::Close() {
    for (Leg& leg : legs_) {
        // Otherwise the minimum time would have them walk on the spot.
        if (leg.from == leg.to)
            leg.walk = 0;
        length_ += leg.wait + leg.walk;
    }
}

double NPCRoute::InRound(double second) const {
    if (length_ <= 0)
        return 0;
    double rest = std::fmod(second, length_);
    // fmod keeps the sign: -30 in a round of 100 becomes 70.
    return rest < 0 ? rest + length_ : rest;
}

NPCRoute::Moment NPCRoute::At(double second) const {
    if (legs_.empty())
        return {};
    auto one = [&](const std::vector<std::string>& actions) -> std::string {
        if (actions.empty())
            return "";
        // Each round takes the next action: second 250 of a 100-second round is round 2, the third
        // of three.
        auto round = length_ > 0 ? std::size_t(std::abs(std::floor(second / length_))) : 0;
        return std::string(engine::Trim(actions[round % actions.size()]));
    };
    double left = InRound(second);
    for (const Leg& leg : legs_) {
        if (left < leg.wait || length_ <= 0)
            return {leg.from, {}, one(leg.waitActions), leg.id, leg.wait - left};
        left -= leg.wait;
        // With a wait of 10 and a walk of 5, second 12 is 2 / 5 = 0.4 of the way.
        if (left < leg.walk)
            return {Vector3::Lerp(leg.from, leg.to, float(left / leg.walk)), leg.to - leg.from,
                    one(leg.walkActions), leg.id, 0};
        left -= leg.walk;
    }
    // Reached if rounding leaves the second at the very end of the round, which is its beginning
    // again.
    return {legs_[0].from, {}, one(legs_[0].waitActions), legs_[0].id, legs_[0].wait};
}
