// TrackBase: a car of a train that follows its track.
#pragma once

namespace Track {

class TrackBase : public Behaviour {
    DESCRIBED(TrackBase)

    static void UpdateTrafficList(std::uint64_t nowTime); // the server's time, for all there are
};

} // namespace Track
