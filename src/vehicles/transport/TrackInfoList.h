// TrackInfoList: the way of a train, as places that it passes one after the other in equal times.
#pragma once

namespace Track {

class TrackInfoList final : public Record {
public:
    // As JSON, {"l": [{"p": "x|y|z", "r": "x|y|z"}...], "t": seconds of one round}, or short: "p$r&p$r...*t".
    static Shared<TrackInfoList> Read(const std::string& text); // none when nothing can go there

    struct TrackInfo {
        Vector3 pos, rot;
    };
    // `ahead` places before the one where the train's end is.
    TrackInfo At(double second, int ahead) const;

private:
    std::vector<TrackInfo> l;
    double t = 0;
};

} // namespace Track
