// Moves that an avatar makes one after the other: where each of them counts, and how they fade.
#include "media/recording/AnimsLine.h"

#include "engine/scene/Clip.h"

using namespace AnimationsPlayer;

// Checks which clips, weights and times a Line gives for a progress from 0 to 1. Lasting() makes
// clips of a known length, Of() parses a line over them, and Name() turns a clip of a frame back
// into its name, so that the cases can be written as text.
static Shared<engine::Clip> Lasting(float seconds) {
    auto clip = Create<engine::Clip>();
    clip->length = seconds;
    return clip;
}

struct AnimsLineTest : testing::Test {
    Line Of(const std::string& json) const {
        return Line(engine::FromJson<LineData>(*Json::Parse(json)), clips);
    }
    std::string Name(const Shared<engine::Clip>& clip) const {
        for (const auto& [name, one] : clips)
            if (one == clip)
                return name;
        // Also stands for no clip, as neither clip in the map is null.
        return "-";
    }
    const Clips clips{{"wave", Lasting(2)}, {"hop", Lasting(1)}};
};

TEST_F(AnimsLineTest, EachFadesIntoTheNext) {
    const Line line = Of(R"({"anims": [{"name": "wave"}, {"name": "hop"}]})");
    // Two seconds and one second at 30 frames each: 60 + 30.
    EXPECT_EQ(line.TotalFrameCount(), 90);
    const struct {
        int frame;
        std::string first, second;
        float weight1, weight2;
    } cases[] = {
        {30, "wave", "-", 1, 0},
        {60, "wave", "hop", 1 / 3.f, 2 / 3.f},
        {65, "hop", "wave", 0.852f, 0.148f},
        {72, "hop", "-", 1, 0},
        {0, "wave", "hop", 1 / 3.f, 2 / 3.f}, // from the round before
    };
    for (const auto& wanted : cases) {
        // Progress 1 is the last frame, so 90 frames are divided by 89: frame 60 lies at about
        // 0.674.
        const Frame* frame = line.GetFrame(float(wanted.frame) / 89);
        ASSERT_TRUE(frame) << wanted.frame;
        EXPECT_EQ(frame->index, wanted.frame);
        EXPECT_EQ(Name(frame->clip1), wanted.first) << wanted.frame;
        EXPECT_EQ(Name(frame->clip2), wanted.second) << wanted.frame;
        EXPECT_NEAR(frame->weight1, wanted.weight1, 0.02f) << wanted.frame;
        EXPECT_NEAR(frame->weight2, wanted.weight2, 0.02f) << wanted.frame;
    }
    EXPECT_FALSE(line.GetFrame(1.5f));
}

TEST_F(AnimsLineTest, OneAloneFadesOnlyIntoItself) {
    const Line once = Of(R"({"anims": [{"name": "wave"}], "isLoop": false})");
    EXPECT_FALSE(once.GetFrame(0)->clip2);
    // Time is a share of the clip, not seconds: half of the two seconds reads 0.5.
    EXPECT_NEAR(once.GetFrame(0.5f)->time1, 0.5f, 0.02f);
    const Line again = Of(R"({"anims": [{"name": "wave", "start_offset": 0.25}]})");
    // The offset skips a quarter of the clip: 2 s * 0.75 * 30 = 45 frames.
    EXPECT_EQ(again.TotalFrameCount(), 45);
    EXPECT_EQ(Name(again.GetFrame(1)->clip2), "wave");
    // What fades in at the end has to start at the offset, where the next round goes on.
    EXPECT_NEAR(again.GetFrame(1)->time2, 0.25f, 0.001f) << "its own beginning";
    EXPECT_NEAR(again.GetFrame(1)->weight1 + again.GetFrame(1)->weight2, 1, 0.001f);
    EXPECT_EQ(Of("{}").TotalFrameCount(), 0);
}
