/*
 * Turns one animation into a clip of curves, one for each animated property of a node. Read first
 * finds the earliest key time and keeps it in start_, as TrackOf takes it off all times. Each
 * channel then goes through AddCurves, which mirrors the track and has KeysOf make its keys;
 * weights go on to AddShapes, with a curve for each shape. A mistake is kept in the file and ends
 * the loop, so the clip can come back half filled.
 */
#include "engine/models/ClipReader.h"

#include "engine/models/Conversions.h"

namespace engine {

Shared<Clip> ClipReader::Read(const Json& animation) {
    auto clip = Create<Clip>();
    clip->name = animation["name"].AsText();
    clip->loop = animation["extras"]["loop"].AsBool() ? ClipLoop::Loop : ClipLoop::Once;

    for (const Json& event : animation["extras"]["events"].Items())
        clip->events.push_back(FromJson<ClipEvent>(event));

    // Some tools begin at their first frame, which isn't at 0.
    float end = start_ = std::numeric_limits<float>::max();
    // The largest float means no time yet; without keys both stay there and the length is 0. Keys
    // from 0.5 to 2.5 make a length of 2.
    for (const Json& sampler : animation["samplers"].Items())
        if (auto times = file_.Floats(sampler["input"], 1); !times.empty()) {
            start_ = std::min(start_, times.front());
            end = end == std::numeric_limits<float>::max() ? times.back()
                                                           : std::max(end, times.back());
        }
    clip->length = std::max(0.0f, end - start_);

    for (const Json& channel : animation["channels"].Items()) {
        const Json& target = channel["target"];
        auto path = paths_.find(target["node"].AsLong(-1));
        const Json& samplers = animation["samplers"];
        // A missing number, -1, becomes the largest size and so fails the check below.
        std::size_t sampler = std::size_t(channel["sampler"].AsLong(-1));
        if (sampler >= samplers.Size())
            file_.Fail("an animation has too few samplers");
        else if (path != paths_.end())
            AddCurves(*clip, file_.Entry("nodes", target["node"]), path->second, target["path"],
                      samplers[sampler]);
        if (!file_.Mistake().empty())
            break;
    }
    return clip;
}

ClipReader::Track ClipReader::TrackOf(const Json& sampler, int parts) {
    Track track;
    track.parts = parts;
    track.times = file_.Floats(sampler["input"], 1);
    // Read by the parts the file names, as weights are single numbers there: 10 times with 3
    // shapes are 30 of them, and a curved track has three times as many.
    track.numbers = file_.Floats(sampler["output"], file_.PartsOf(sampler["output"]));
    std::string between = sampler["interpolation"].AsText();
    track.isStepped = between == "STEP";
    track.isCurved = between == "CUBICSPLINE";
    if (track.numbers.size() != track.times.size() * parts * (track.isCurved ? 3 : 1))
        file_.Fail("an animation has lists of several lengths");
    if (!std::ranges::is_sorted(track.times))
        file_.Fail("an animation goes back in time");
    for (float& time : track.times)
        time -= start_;
    return track;
}

// An empty track counts as constant. A curved one must also have slopes near 0, as it can swing
// between equal values.
bool ClipReader::Track::IsConstant() const {
    for (std::size_t key = 0; key < times.size(); ++key)
        for (int part = 0; part < parts; ++part)
            if (std::abs(At(key)[part] - At(0)[part]) > 1e-5f ||
                (isCurved && (std::abs(At(key)[part - parts]) > 1e-5f ||
                              std::abs(At(key)[part + parts]) > 1e-5f)))
                return false;
    return true;
}

ClipKeys ClipReader::KeysOf(const Track& track) const {
    auto take = [&](ClipValue& value, const float* numbers) {
        value.count = track.parts;
        std::copy_n(numbers, track.parts, value.numbers);
    };
    ClipKeys keys;
    std::size_t count =
        track.IsConstant() ? std::min<std::size_t>(1, track.times.size()) : track.times.size();
    for (std::size_t i = 0; i < count; ++i) {
        ClipKey key;
        key.at = track.times[i];
        key.ease = Ease::Linear;
        // Values 1 at time 0 and 5 at time 2 become the keys 1 at 0, 1 at 2 and 5 at 2, so that
        // linear keys make a step.
        if (track.isStepped && i > 0) { // what was there holds until now
            take(key.value, track.At(i - 1));
            keys.Add(key);
        }
        take(key.value, track.At(i));
        if (track.isCurved) {
            take(key.arrive, track.At(i) - track.parts);
            take(key.leave, track.At(i) + track.parts);
        }
        keys.Add(key);
    }
    return keys;
}

// Keys that lie far apart get others between them, as curves go from number to number and not round
// a circle.
static void RoundOut(std::vector<float>& times, std::vector<float>& numbers) {
    std::vector<float> newTimes;
    std::vector<Quaternion> turns;
    for (std::size_t i = 0; i < times.size(); ++i) {
        Quaternion to{numbers[i * 4], numbers[i * 4 + 1], numbers[i * 4 + 2], numbers[i * 4 + 3]};
        if (i > 0) {
            // Already flipped where needed, so that signs agree along the whole track.
            Quaternion from = turns.back();
            if (Quaternion::Dot(from, to) < 0) // the shorter way round
                to = {-to.x, -to.y, -to.z, -to.w};
            // An angle of 100 gives int(3.33) + 1 = 4 steps and so three keys between, 25 apart.
            int steps = int(Quaternion::Angle(from, to) / 30) + 1;
            for (int step = 1; step < steps; ++step) {
                float share = float(step) / float(steps);
                newTimes.push_back(times[i - 1] + (times[i] - times[i - 1]) * share);
                turns.push_back(Quaternion::Slerp(from, to, share));
            }
        }
        newTimes.push_back(times[i]);
        turns.push_back(to);
    }
    times = std::move(newTimes);
    numbers.resize(turns.size() * 4);
    // Needs a Quaternion to be just four floats in the order x, y, z, w.
    std::memcpy(numbers.data(), turns.data(), numbers.size() * sizeof(float));
}

void ClipReader::AddCurves(Clip& clip, const Json& node, const std::string& path,
                           const Json& channel, const Json& sampler) {
    std::string what = channel.AsText();
    if (what == "weights") {
        const Json& mesh = file_.Entry("meshes", node["mesh"]);
        return AddShapes(clip, node, path,
                         TrackOf(sampler, int(mesh["primitives"][0]["targets"].Size())));
    }
    bool isTurn = what == "rotation", isPlace = what == "translation";
    if (!isTurn && !isPlace && what != "scale")
        return; // an extension animates more
    Track track = TrackOf(sampler, isTurn ? 4 : 3);
    // An empty track has no first key for the comparison below.
    if (!file_.Mistake().empty() || track.times.empty())
        return;

    // Tools write the places and sizes of all bones, also of those that only turn. They are left to
    // others: each avatar has sizes of its own.
    const Json& rest = node[what];
    // Compared as the file has them, thus before the mirroring; a node that names none rests at
    // place 0 and size 1.
    if (!isTurn && track.IsConstant()) {
        bool isRest = true;
        for (int part = 0; part < 3; ++part)
            isRest &= std::abs(rest[part].AsFloat(isPlace ? 0 : 1) - track.At(0)[part]) < 1e-4f;
        if (isRest)
            return;
    }
    // Slopes are mirrored too, as they come in the same groups of 3 or 4.
    for (std::size_t i = 0; i < track.numbers.size(); ++i)
        if (isTurn ? i % 4 == 1 || i % 4 == 2 : isPlace && i % 3 == 0)
            track.numbers[i] = -track.numbers[i]; // see Conversions.h
    // Keys between would soften a stepped track, and a curved one has three groups for each time
    // where RoundOut counts on one.
    if (isTurn && !track.isStepped && !track.isCurved)
        RoundOut(track.times, track.numbers);

    auto curve = Create<ClipCurve>();
    curve->node = path;
    curve->field = isTurn ? "rotation" : isPlace ? "position" : "scale";
    curve->keys = KeysOf(track);
    clip.curves.push_back(curve);
}

void ClipReader::AddShapes(Clip& clip, const Json& node, const std::string& path,
                           const Track& all) {
    const Json& names = file_.Entry("meshes", node["mesh"])["extras"]["targetNames"];
    // TrackOf may have failed as well, and then the lengths of the lists may not fit.
    if (!file_.Mistake().empty())
        return;
    for (int shape = 0; shape < all.parts; ++shape) {
        Track one;
        one.times = all.times;
        one.parts = 1;
        one.isStepped = all.isStepped;
        one.isCurved = all.isCurved;
        // With 2 shapes, shape 1 takes numbers 1, 3, 5 and so on; in a curved track these are its
        // slope, value and slope. A weight of 0.5 becomes 50.
        for (std::size_t i = std::size_t(shape); i < all.numbers.size(); i += all.parts)
            one.numbers.push_back(all.numbers[i] * 100);
        auto curve = Create<ClipCurve>();
        curve->node = path;
        curve->field = "blendShape." + names[shape].AsText(ToText(shape));
        curve->keys = KeysOf(one);
        clip.curves.push_back(curve);
    }
}

} // namespace engine
