/*
 * Reads a train's round from either of two text forms and tells where a car is at a given second.
 * Read refuses a list without places or without a positive time, because At divides by both.
 * Places take equal shares of the round, and the last leads back to the first.
 */
#include "vehicles/transport/TrackInfoList.h"

#include "engine/scene/Tween.h"
#include "vehicles/transport/BusRoute.h"

#include <cmath>

namespace Track {

Shared<TrackInfoList> TrackInfoList::Read(const std::string& text) {
    auto list = Create<TrackInfoList>();
    auto add = [&](const std::string& place, const std::string& angles) {
        using TrafficSystem::BusRoute;
        list->l.push_back({BusRoute::StringToV3(place, "|"), BusRoute::StringToV3(angles, "|")});
    };
    std::string seconds;
    if (text.starts_with('{') && !text.contains('$')) {
        Json json = Json::Parse(text).value_or(Json());
        for (const Json& point : json["l"].Items())
            add(point["p"].AsText(), point["r"].AsText());
        seconds = json["t"].AsText();
    } else {
        auto parts = engine::Split(text, "*");
        // Makes sure of a second part, even if the text has no "*".
        parts.resize(2);
        for (const std::string& point : engine::Split(parts[0], "&"))
            if (auto both = engine::Split(point, "$"); both.size() == 2)
                add(both[0], both[1]);
        seconds = parts[1];
    }
    list->t = engine::ToFloat(seconds);
    // Written this way round, the test also refuses a time that is not a number.
    return list->l.empty() || !(list->t > 0) ? nullptr : list;
}

TrackInfoList::TrackInfo TrackInfoList::At(double second, int ahead) const {
    // With 4 places in 60 seconds, second 80 is 20 into the round: a third of the way from place 1
    // to place 2.
    double count = double(l.size()), place = std::fmod(second, t) / t * count;
    auto index = std::size_t(place);
    float part = float(place - double(index));
    std::size_t first = (index + std::size_t(std::max(ahead, 0))) % l.size();
    const TrackInfo &from = l[first], &to = l[(first + 1) % l.size()];
    // Turns the shorter way: halfway from 350 to 10 is 360, not 180.
    auto turned = [&](float a, float b) { return a + std::remainder(b - a, 360.f) * part; };
    return {
        engine::Mix(from.pos, to.pos, part),
        {turned(from.rot.x, to.rot.x), turned(from.rot.y, to.rot.y), turned(from.rot.z, to.rot.z)}};
}

} // namespace Track
