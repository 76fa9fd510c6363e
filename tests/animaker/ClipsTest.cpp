// What avatars of a show do at a time, out of their clips and what was keyed by hand.
#include "animaker/stage/AniPicMgr.h"
#include "animaker/stage/AniPicMgrTool.h"

#include <gtest/gtest.h>

namespace {

// Keys whose height is ten times their time, unless `heights` says otherwise.
AniKeys Keys(std::initializer_list<int> times, std::vector<float> heights = {}) {
    // The argument of push_back is built before the vector grows, so keys.size() is the index of
    // the key being made. Unless `heights` is empty it needs an entry for each time.
    std::vector<AniKey> keys;
    for (int time : times)
        keys.push_back(
            {time, {{0, heights.empty() ? float(time) * 10 : heights[keys.size()], 0}, {}}});
    return AniKeys(std::move(keys));
}

Shared<UIAniClipInfo> Clip(int length, AniKeys keys = {}, const char* name = "") {
    // Hand_L gets its entry even when no keys were given, so Clip(9) is a clip that lists the bone
    // but has no pose for it.
    auto clip = Create<UIAniClipInfo>(length, 1, AniClipData{{"Hand_L", std::move(keys)}});
    clip->path = name;
    return clip;
}

// NAN is near no number, so a missing pose fails the comparisons below instead of passing for
// height 0.
float Height(const AniClips& clips, const AniClipData& base, int time) {
    auto pose = AniPicMgrTool::GetAniRo_N(clips, base, "Hand_L", time);
    return pose ? pose->pos.y : NAN;
}

std::string Names(const AniPicMgr& clips) {
    std::string names;
    for (const auto& clip : clips.MItemDataList())
        names += Format("{0}:{1}-{2} ", clip->path, clip->startTime, clip->endTime);
    return names;
}

// Both ends of a clip are played, so one from 10 to 30 takes 21 ticks. The first clip fills ticks
// 0 to 20, the one without keys 21 to 30, the third 31 to 50, and the poses keyed by hand begin at
// 51. The third clip's keys at 5 and 15 are therefore met at 36 and 46.
TEST(ClipsTest, ABoneIsBetweenItsKeysWhicheverClipHasThem) {
    auto trimmed = Clip(40, Keys({0, 10, 20, 30, 40}));
    trimmed->startTime = 10;
    trimmed->endTime = 30; // 21 ticks
    const AniClips clips = {trimmed, Clip(9), Clip(19, Keys({5, 15}, {1000, 2000}))};
    const AniClipData base = {{"Hand_L", Keys({0, 10}, {3000, 4000})}};

    // At 28 the bone is halfway from 300 at tick 20 to 1000 at tick 36: 300 + 700 * 8 / 16 = 650.
    // Tick 47 is a fifth of the way from 2000 at 46 to 3000 at 51, which gives 2200.
    const struct {
        int time;
        float height;
    } cases[] = {
        {-5, 100},      {0, 100},   {5, 150},   {20, 300},  // the first, from its tenth tick on
        {28, 650},      {36, 1000}, {41, 1500}, {46, 2000}, // a clip in between says nothing
        {46 + 1, 2200}, {51, 3000}, {56, 3500}, {61, 4000},
        {999, 4000}, // keyed by hand, and then it stays
    };
    for (auto [time, height] : cases)
        EXPECT_NEAR(Height(clips, base, time), height, 0.1f) << time;

    EXPECT_FALSE(AniPicMgrTool::GetAniRo_N(clips, base, "Hand_R", 5)) << "nobody moves it";
    EXPECT_FLOAT_EQ(Height({}, base, 5), 3500);
    // The same for a bone that is looked up once and played on and on.
    std::vector<BoneClipAniRoPos> hand;
    for (const auto& clip : clips)
        hand.push_back({clip->data.Get("Hand_L"), clip->startTime, clip->endTime});
    // The poses keyed by hand have to be the last entry, since the entries are played in their
    // order. With 0 and -1 for start and end they must still begin at tick 51 and hold to 999.
    hand.push_back({base.Get("Hand_L"), 0, -1});
    for (auto [time, height] : cases)
        EXPECT_NEAR(AniPicMgrTool::GetAniRo_N(hand, time)->pos.y, height, 0.1f) << time;
}

TEST(ClipsTest, ABoneTurnsTheShorterWay) {
    // From 350 to 30 degrees it is 40 degrees through zero, or 320 the other way. A quarter of the
    // way must therefore be 0 degrees, and t beyond 1 stops at 30.
    const AniRoPos from{{}, Quaternion::FromAngles({0, 350, 0})},
        to{{}, Quaternion::FromAngles({0, 30, 0})};
    for (float t : {0.0f, 0.25f, 1.0f, 1.5f})
        EXPECT_LT(Quaternion::Angle(AniRoPos(from, to, t).ro,
                                    Quaternion::FromAngles({0, -10 + 40 * std::min(t, 1.0f), 0})),
                  0.1f)
            << t;
}

// When a list is built with two keys for time 1, the first stays (10, not 99). Set does the
// opposite and replaces what is there, so 3 ends up with 33. Removing a time that has no key
// returns false and changes nothing.
TEST(ClipsTest, KeysStayInOrderAndTakeEachTimeOnce) {
    AniKeys keys = Keys({5, 1, 3, 1}, {50, 10, 30, 99});
    keys.Set(4, {{0, 40, 0}, {}});
    keys.Set(3, {{0, 33, 0}, {}});
    EXPECT_TRUE(keys.Remove(5));
    EXPECT_FALSE(keys.Remove(5));
    std::string written;
    for (const auto& [time, pose] : keys)
        written += Format("{0}:{1} ", time, pose.pos.y);
    EXPECT_EQ(written, "1:10 3:33 4:40 ");
}

// On the first tick of a clip the new one goes before it, on the last tick behind it, and anywhere
// else the clip is cut after that tick. The rest counts from 0 again: b plays from tick 101, so
// 106 is its own time 15, which leaves 10 to 15 in front and turns 16 to 30 into 0 to 14.
TEST(ClipsTest, AClipGoesWhereTheTimeIsAndPartsWhatPlaysThere) {
    const struct {
        int time;
        std::string clips;
    } cases[] = {
        {0, "new:0-9 a:0-100 b:10-30 "},   {50, "a:0-50 new:0-9 a:0-49 b:10-30 "},
        {100, "a:0-100 new:0-9 b:10-30 "}, // the last tick: nothing is left to part
        {101, "a:0-100 new:0-9 b:10-30 "}, {106, "a:0-100 b:10-15 new:0-9 b:0-14 "},
        {122, "a:0-100 b:10-30 new:0-9 "}, {9999, "a:0-100 b:10-30 new:0-9 "},
    };
    for (const auto& wanted : cases) {
        auto trimmed = Clip(40, Keys({0, 20, 40}), "b");
        trimmed->startTime = 10;
        trimmed->endTime = 30;
        AniPicMgr clips({Clip(100, Keys({0, 50, 51, 100}), "a"), trimmed});
        clips.InsertByTime(Clip(9, {}, "new"), wanted.time);
        EXPECT_EQ(Names(clips), wanted.clips) << wanted.time;
    }
    // What came after the cut goes on as it was.
    AniPicMgr clips({Clip(100, Keys({0, 50, 51, 100}), "a")});
    // Keys at 50 and 51 lie on both sides of the cut, so each half has a pose right at its edge.
    clips.InsertByTime(Clip(9, {}, "new"), 50);
    for (int time : {0, 50})
        EXPECT_FLOAT_EQ(Height(clips.MItemDataList(), {}, time), float(time) * 10);
    // The new clip lasts ten ticks, so what was at 51 is now at 61 with the same height.
    for (int time : {51, 80, 100})
        EXPECT_NEAR(Height(clips.MItemDataList(), {}, time + 10), float(time) * 10, 0.1f) << time;
}

TEST(ClipsTest, AStretchedClipStillReachesItsLastPose) {
    auto clip = Clip(100, Keys({0, 50, 100}));
    // Factor 2 gives the clip its own length of 100, and the end grows in proportion: 100 * 3 / 2
    // = 150. The span is one more than the end because tick 0 counts too.
    for (auto [factor, end] : {std::pair(1.0f, 50), {2.0f, 100}, {3.0f, 150}, {4.0f, 200}}) {
        const AniClips clips = {AniPicMgrTool::Clone(*clip, factor)};
        EXPECT_EQ(clips[0]->Span(), end + 1);
        EXPECT_FLOAT_EQ(Height(clips, {}, 0), 0) << factor;
        EXPECT_NEAR(Height(clips, {}, end / 2), 500, 0.1f) << factor;
        EXPECT_FLOAT_EQ(Height(clips, {}, end), 1000) << factor;
    }
}

TEST(ClipsTest, PastedPosesReplaceAKeyAndMayClearTheOthers) {
    for (bool all : {false, true}) {
        AniClipData data = {{"Hand_L", Keys({0, 7})}, {"Hand_R", Keys({0, 7})}};
        // Hand_L has a key at 7 already, so its count stays 2 and only the pose changes. With
        // `all`, Hand_R loses its key at 7 because no pose was pasted for it. Head isn't in the
        // data and must not be added.
        AniPicMgrTool::AddAniRoPos({{"Hand_L", {{0, 1, 0}, {}}}, {"Head", {}}}, 7, data, all);
        EXPECT_EQ(data.at("Hand_L").size(), 2u);
        EXPECT_FLOAT_EQ(data.at("Hand_L").GetAniRoPos(7)->pos.y, 1);
        EXPECT_EQ(data.at("Hand_R").size(), all ? 1u : 2u);
        EXPECT_FALSE(data.contains("Head"));
    }
}

// The spelling has to fit exactly, capitals included, and a name that doesn't fit gives None.
// Finger numbers have limits: Finger42 belongs to a hand, Finger43 and Finger5 don't, and Nub is
// taken after Finger4 but not after Finger41.
TEST(ClipsTest, BonesBelongToPartsOfTheBody) {
    for (auto [bone, part] : std::initializer_list<std::pair<const char*, EAniBodyPart>>{
             {"Root", EAniBodyPart::All},
             {"Spine_03", EAniBodyPart::Yao},
             {"spine_03", EAniBodyPart::None},
             {"Toe_0_L", EAniBodyPart::RightArm},
             {"R Finger0", EAniBodyPart::RightHand},
             {"L Finger42", EAniBodyPart::LefftHand},
             {"L Finger43", EAniBodyPart::None},
             {"L Finger5", EAniBodyPart::None},
             {"Bip001 R Finger4Nub", EAniBodyPart::RightHand},
             {"Bip001 R Finger41Nub", EAniBodyPart::None},
             {"Chest_L", EAniBodyPart::None}})
        EXPECT_EQ(AniPicMgrTool::EAniBodyPartByName(bone), part) << bone;
}

} // namespace
