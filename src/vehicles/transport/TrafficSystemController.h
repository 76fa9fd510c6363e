// TrafficSystemController: a bus that keeps to its timetable.
#pragma once

namespace TrafficSystem {

class TrafficSystemController : public Behaviour {
    DESCRIBED(TrafficSystemController)

    static void UpdateTrafficList(std::uint64_t nowTime); // the server's time, for all there are
};

} // namespace TrafficSystem
