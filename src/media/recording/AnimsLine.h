// AnimsLine: moves that an avatar makes one after the other, each fading into the next one. A Line is worked out once, 30
// frames a second, from what was saved of it and the clips; its places go from 0 to 1.
#pragma once

#include "avatar/record/UserMouldCustomData.h"

namespace engine {
struct Clip;
}

namespace AnimationsPlayer {

// -- What is saved -----------------------------------------------------------------------------------------------------

class AnimData final : public Record {
    DESCRIBED(AnimData)

    Text name;                              // of the clip
    float fade_length = -1;                 // part of its own place; below 0 the line's
    float start_offset = 0, end_offset = 0; // parts of the clip that are left out
};

class LineData final : public Record {
    DESCRIBED(LineData)

    List<Shared<AnimData>> anims;
    float fadeLength = 0.3f;
    bool isLoop = true;
};

// A stretch of a line; the end lies beyond 1 if it went over the line's end.
class RecordData final : public Record {
    DESCRIBED(RecordData)

    Shared<LineData> line;
    float startProgress = 0, endProgress = 0;
    Shared<VantaClient::UserMouldCustomData> mouldData; // how the avatar looked
    Text music, background;
};

// -- What plays --------------------------------------------------------------------------------------------------------

using Clips = Map<std::string, Shared<engine::Clip>>;

struct Anim {
    Shared<engine::Clip> clip;
    float startOffset = 0, endOffset = 0, fadeLength = -1;
    float startProgress = 0, endProgress = 0; // its place on the line

    float Time() const; // seconds
    float ClipTime(float progress) const;
};

struct Frame {
    int index = 0;
    // The second fades out or in beside the first, if there is one.
    Shared<engine::Clip> clip1, clip2;
    float time1 = 0, weight1 = 1, time2 = 0, weight2 = 0; // from 0 to 1
};

class Line {
public:
    static constexpr int frameRate = 30;

    Line() = default;
    Line(const Shared<LineData>& data, const Clips& clipDict);

    Shared<LineData> data;
    float totalTime = 0; // seconds
    int TotalFrameCount() const { return int(frameList.size()); }
    const Frame* GetFrame(float progress) const; // none where there is none

private:
    std::optional<Frame> CalculateFrame(float progress) const;
    float CalculateAnimWeight(int index, float progress) const;
    float FadedIn(const Anim& anim) const;  // where it has faded in
    float FadesOut(const Anim& anim) const; // where it begins to fade out

    std::vector<Anim> animList;
    std::vector<Frame> frameList;
    float fadeLength = 0.3f;
    bool isLoop = true;
};

} // namespace AnimationsPlayer
