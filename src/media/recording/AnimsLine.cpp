/*
 * Turns a saved list of clips into a table of ready frames, each naming one or two clips with
 * their times and weights. The Line constructor gives every usable clip a place between 0 and 1 in
 * proportion to its seconds, then samples the line with CalculateFrame. After that GetFrame only
 * looks up the table, so later changes to the saved data have no effect on it.
 */
#include "media/recording/AnimsLine.h"

#include "engine/scene/Clip.h"

#include <cmath>

namespace AnimationsPlayer {

DESCRIBE(AnimData, Record, FIELDS(name, fade_length, start_offset, end_offset))
DESCRIBE(LineData, Record, FIELDS(anims, fadeLength, isLoop))
DESCRIBE(RecordData, Record, FIELDS(line, startProgress, endProgress, mouldData, music, background))

static float Part(float value) { return std::clamp(value, 0.f, 1.f); }

float Anim::Time() const { return clip ? clip->Length() * Part(1 - startOffset - endOffset) : 0; }
// Maps a place on the line to a time in the clip, both from 0 to 1. With a place of 0.2 to 0.6 and
// offsets 0.1 and 0.3, progress 0.4 is halfway, so 0.5 * 0.6 + 0.1 = 0.4. Outside its place the
// clip holds its first or last used moment.
float Anim::ClipTime(float progress) const {
    return Part((progress - startProgress) / (endProgress - startProgress)) *
               Part(1 - startOffset - endOffset) +
           startOffset;
}

Line::Line(const Shared<LineData>& saved, const Clips& clipDict) : data(saved) {
    if (!data)
        return;
    fadeLength = data->fadeLength;
    isLoop = data->isLoop;
    for (const auto& anim : data->anims) {
        const auto* clip = clipDict.Get(anim->name);
        if (!clip)
            continue;
        animList.push_back({*clip, anim->start_offset, anim->end_offset, anim->fade_length});
        // Dropping these also keeps endProgress above startProgress, by which ClipTime divides.
        if (animList.back().Time() <= 0) // takes no place
            animList.pop_back();
        else
            totalTime += animList.back().Time();
    }
    float sum = 0;
    for (Anim& anim : animList) {
        anim.startProgress = sum;
        anim.endProgress = sum += anim.Time() / totalTime;
    }
    if (!animList.empty())
        animList.back().endProgress = 1; // rounding may have lost a little
    // Two seconds give 60 frames, at 0/60 to 59/60. Place 1 gets no frame of its own, because in a
    // loop it is the start again.
    const int count = int(std::nearbyint(totalTime * frameRate));
    for (int i = 0; i < count; ++i)
        if (auto frame = CalculateFrame(float(i) / float(count))) {
            frame->index = i;
            frameList.push_back(*frame);
        }
}

const Frame* Line::GetFrame(float progress) const {
    const int index = int(std::nearbyint(float(TotalFrameCount() - 1) * progress));
    return index >= 0 && index < TotalFrameCount() ? &frameList[std::size_t(index)] : nullptr;
}

float Line::FadedIn(const Anim& anim) const {
    return anim.startProgress + (anim.endProgress - anim.startProgress) *
                                    (anim.fadeLength >= 0 ? anim.fadeLength : fadeLength);
}
// Mirrors FadedIn: a place of 0.2 to 0.6 with a fade of 0.25 has faded in at 0.3 and begins to
// fade out at 0.5.
float Line::FadesOut(const Anim& anim) const {
    return anim.startProgress + anim.endProgress - FadedIn(anim);
}

std::optional<Frame> Line::CalculateFrame(float progress) const {
    const int count = int(animList.size());
    int now = 0;
    while (now < count && progress > animList[std::size_t(now)].endProgress)
        ++now;
    if (now == count)
        return std::nullopt;
    const Anim& anim = animList[std::size_t(now)];
    Frame frame;
    frame.clip1 = anim.clip;
    frame.time1 = anim.ClipTime(progress);
    if (count == 1 && !isLoop)
        return frame;
    frame.weight1 = CalculateAnimWeight(now, progress);
    const bool isEarly = progress<FadedIn(anim), isLate = progress> FadesOut(anim);
    if (!isEarly && !isLate)
        return frame;
    int other = isEarly ? now - 1 : now + 1;
    if (!isLoop && (other < 0 || other >= count))
        return frame;
    // In a loop the neighbours wrap: of three clips, -1 becomes 2 and 3 becomes 0.
    other = (other + count) % count;
    const Anim& beside = animList[std::size_t(other)];
    frame.clip2 = beside.clip;
    // A clip alone in a loop fades from its end into its own start.
    frame.weight2 = count == 1 ? 1 - frame.weight1 : CalculateAnimWeight(other, progress);
    // In a line that ends, ClipTime's clamp already gives the neighbour's nearest end. Over the
    // seam of a loop it would give the wrong one, as the last clip lies far ahead of progress
    // 0.05, so the end is picked by direction.
    if (!isLoop)
        frame.time2 = beside.ClipTime(progress);
    else
        frame.time2 = isEarly ? 1 - beside.endOffset : beside.startOffset;
    return frame;
}

// A fade runs from where the earlier clip begins to fade out to where the later one has faded in.
// With places 0 to 0.5 and 0.5 to 1 and a fade of 0.2, that is 0.4 to 0.6: at 0.45 the first
// weighs 0.75 and the second 0.25, together 1.
float Line::CalculateAnimWeight(int index, float progress) const {
    const int count = int(animList.size()), last = count - 1;
    const Anim& anim = animList[std::size_t(index)];
    const float in = FadedIn(anim), out = FadesOut(anim);
    if (isLoop && (index == 0 || index == last)) {
        const float first = FadedIn(animList.front()), end = FadesOut(animList.back());
        if (progress < first || progress > end) { // over the end into the next round
            // Counts on through the end of the line. With first 0.1 and end 0.9 the seam is 0.2
            // long: progress 0.95 gives 0.25 and progress 0.05 gives 0.75.
            const float seam =
                (progress - end + (progress < first ? 1.f : 0.f)) / (first + 1 - end);
            const bool isComing = count > 1 ? index == 0 : progress < first;
            return isComing ? seam : 1 - seam;
        }
    }
    if (progress < in && index > 0) {
        const float before = FadesOut(animList[std::size_t(index - 1)]);
        return (progress - before) / (in - before);
    }
    if (progress > out && index < last) {
        const float next = FadedIn(animList[std::size_t(index + 1)]);
        return (next - progress) / (next - out);
    }
    return 1;
}

} // namespace AnimationsPlayer
