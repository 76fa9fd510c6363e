// TrackBase: a car of a train that follows its track.
#pragma once

namespace Track {

class TrackInfoList;

class TrackBase final : public Behaviour {
    DESCRIBED(TrackBase)

    void InitTrack(const Shared<TrackInfoList>& track, int ahead); // of the last car, in places

protected:
    void FixedStep() override;
    void PerFrame() override;

private:
    Shared<TrackInfoList> mTrackInfoList;
    int ahead_ = 0;
};

} // namespace Track
