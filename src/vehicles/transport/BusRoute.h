// BusRoute: where a bus is at any time of the day, by the timetable that the server sends.
#pragma once

namespace TrafficSystem {

// -- What the server sends; all of them texts ----------------------------------------------------------------------

class RoomVehicleLineList final : public Record { // a point of a route
    DESCRIBED(RoomVehicleLineList)
    Text scene_vehicle_line_point_id,
        scene_vehicle_line_point_nid;     // the next one's; "0": it ends here
    Text scene_vehicle_line_point_pos;    // "x;y;z"
    Text scene_vehicle_line_point_tonext; // seconds to the next one
    Text scene_vehicle_line_point_tostop; // seconds for which the bus stands there
};

class RoomVehicleDataList final : public Record {
    DESCRIBED(RoomVehicleDataList)
    Text vehicle_id, vehicle_prefab;
    Text vehicle_stime, vehicle_etime;                   // "HH:mm:ss": it runs from then until then
    List<Shared<RoomVehicleLineList>> vehicle_line_list; // from the first one
};

class RoomVehicleData final : public Record {
    DESCRIBED(RoomVehicleData)
    long long t = 0; // the server's time
    List<Shared<RoomVehicleDataList>> vehicle_list;
};

// -- What becomes of it --------------------------------------------------------------------------------------------

ENUM(TrafficMoveType, NoStart, Move, Stop, End)

class BusRoute {
public:
    BusRoute() = default;
    explicit BusRoute(const RoomVehicleDataList& timetable);

    struct Place {
        TrafficMoveType state = TrafficMoveType::End;
        Vector3 position, direction; // which is zero if it never goes anywhere
    };
    Place At(double second) const; // of the server's day

    static double HMStoS(const std::string& text);
    static Vector3 StringToV3(const std::string& text, std::string_view separator);

private:
    struct Leg { // from one point to the next; seconds since the bus left the first
        double leaves, arrives, goesOn;
        Vector3 from, to, direction;
    };
    std::vector<Leg> legs_;
    double starts_ = 0, ends_ = 0; // seconds of the day
    bool isRound_ = false;         // false: it goes there once a day
};

} // namespace TrafficSystem
