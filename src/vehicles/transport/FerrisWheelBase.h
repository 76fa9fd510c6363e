// FerrisWheelBase: a Ferris wheel that stands the same for everybody.
#pragma once

namespace FerrisWheel {

class FerrisWheelBase : public Behaviour {
    DESCRIBED(FerrisWheelBase)

    static void UpdateTrafficList(std::uint64_t nowTime); // the server's time, for all there are
};

} // namespace FerrisWheel
