/*
 * Turns a timetable into legs once, and then answers from them where the bus is at a given second.
 * The constructor follows the points from id to id and adds up the times, counted from the
 * departure. At takes the departure off the time of day, folds it into one lap if the route is
 * round, finds the leg and places the bus along it. Nothing changes after construction, so At may
 * be asked in any order.
 */
#include "vehicles/transport/BusRoute.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace TrafficSystem {

DESCRIBE(RoomVehicleLineList, Record,
         FIELDS(scene_vehicle_line_point_id, scene_vehicle_line_point_nid,
                scene_vehicle_line_point_pos, scene_vehicle_line_point_tonext,
                scene_vehicle_line_point_tostop))
DESCRIBE(RoomVehicleDataList, Record,
         FIELDS(vehicle_id, vehicle_prefab, vehicle_stime, vehicle_etime, vehicle_line_list))
DESCRIBE(RoomVehicleData, Record, FIELDS(t, vehicle_list))

double BusRoute::HMStoS(const std::string& text) {
    auto parts = engine::Split(text, ":");
    // A text with too few parts is filled up with empty ones, so that the indices below hold.
    // "07:30:15" gives 27015.
    parts.resize(3);
    return engine::ToInt(parts[0]) * 3600. + engine::ToInt(parts[1]) * 60. +
           engine::ToInt(parts[2]);
}

Vector3 BusRoute::StringToV3(const std::string& text, std::string_view separator) {
    auto parts = engine::Split(text, separator);
    parts.resize(3);
    Vector3 point{engine::ToFloat(parts[0]), engine::ToFloat(parts[1]), engine::ToFloat(parts[2])};
    // One endless or invalid number would spoil the whole position, so the point becomes zero.
    return std::isfinite(point.LengthSquared()) ? point : Vector3();
}

BusRoute::BusRoute(const RoomVehicleDataList& timetable)
    : starts_(HMStoS(timetable.vehicle_stime)), ends_(HMStoS(timetable.vehicle_etime)) {
    Map<std::string, Shared<RoomVehicleLineList>> points; // the last one of an id counts
    for (const auto& point : timetable.vehicle_line_list)
        if (point)
            points[point->scene_vehicle_line_point_id] = point;
    if (points.empty())
        return;
    auto place = [](const RoomVehicleLineList& point) {
        return StringToV3(point.scene_vehicle_line_point_pos, ";");
    };
    // Negative times count as zero, so that no leg ends before it begins.
    auto seconds = [](const std::string& text) { return double(std::max(engine::ToInt(text), 0)); };
    const std::string first = points.begin()->first;
    std::set<std::string> seen;
    double time = 0;
    // Stops at the first id that comes up again; a ring of points would otherwise never end.
    for (std::string id = first; seen.insert(id).second;) {
        const auto& point = *points.at(id);
        id = point.scene_vehicle_line_point_nid;
        // The last point has no leg of its own, so its times aren't used.
        const auto* next = id == "0" ? nullptr : points.Get(id);
        if (!next)
            break;
        Leg leg{time,
                time + seconds(point.scene_vehicle_line_point_tonext),
                0,
                place(point),
                place(**next),
                {}};
        // With 60 seconds of driving and 20 of standing, the first leg leaves at 0, arrives at 60
        // and goes on at 80, when the second leaves.
        time = leg.goesOn = leg.arrives + seconds(point.scene_vehicle_line_point_tostop);
        Vector3 way = leg.to - leg.from;
        // Two points at the same place give no direction; the bus keeps the one it had.
        leg.direction = way.LengthSquared() > 0 ? way.Normalised()
                        : legs_.empty()         ? Vector3()
                                                : legs_.back().direction;
        legs_.push_back(leg);
        // Set anew by each leg, so the last one decides: a route that runs back into its middle
        // isn't round.
        isRound_ = id == first;
    }
    if (legs_.empty()) // with a single point the bus stands there all day
        legs_.push_back({0, 0, 0, place(*points.at(first)), place(*points.at(first)), {}});
}

BusRoute::Place BusRoute::At(double second) const {
    if (legs_.empty())
        return {};
    if (second < starts_)
        return {TrafficMoveType::NoStart, legs_[0].from, legs_[0].direction};
    bool isOver = second > ends_;
    // After closing time the bus stays where it was at ends_.
    double time = std::max((isOver ? ends_ : second) - starts_, 0.0), lap = legs_.back().goesOn;
    // A lap of 200 puts second 450 at 50. A lap of zero has no remainder.
    if (isRound_ && lap > 0)
        time = std::fmod(time, lap);
    // Legs are in order of time, so the first that isn't over is the current one. Those that take
    // no time are passed over.
    auto leg = std::ranges::find_if(legs_, [&](const Leg& leg) { return time < leg.goesOn; });
    if (leg == legs_.end()) // it has arrived at the last point
        return {TrafficMoveType::End, legs_.back().to, legs_.back().direction};
    bool isOnItsWay = time < leg->arrives;
    // On its way `arrives` is later than `leaves`, so this can't divide by zero.
    float part = isOnItsWay ? float((time - leg->leaves) / (leg->arrives - leg->leaves)) : 1;
    return {isOver       ? TrafficMoveType::End
            : isOnItsWay ? TrafficMoveType::Move
                         : TrafficMoveType::Stop,
            Vector3::Lerp(leg->from, leg->to, part), leg->direction};
}

} // namespace TrafficSystem
