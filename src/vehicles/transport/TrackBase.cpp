#include "vehicles/transport/TrackBase.h"

#include "net/ServerDay.h"
#include "vehicles/transport/TrackInfoList.h"

namespace Track {

DESCRIBE(TrackBase, Behaviour)

void TrackBase::InitTrack(const Shared<TrackInfoList>& track, int ahead) {
    mTrackInfoList = track;
    ahead_ = ahead;
    PerFrame();
}

// After a hold-up the train leaps, which has to come before people take their steps: they would fall off it.
void TrackBase::FixedStep() {
    constexpr float Seen = 0.1f;
    if (Clock::RealFrameTime() > Seen)
        PerFrame();
}

void TrackBase::PerFrame() {
    auto now = mTrackInfoList->At(ServerDay::Now(), ahead_);
    ThisNode().SetPosition(now.pos);
    ThisNode().SetAngles(now.rot);
}

} // namespace Track
