// Saved shows: what servers keep of them, and what comes back.
#include "animaker/stage/ShowTexts.h"

#include "animaker/stage/AniPicMgrTool.h"
#include "engine/base/MainThread.h"
#include "engine/files/Files.h"
#include "util/ZipClass.h"

#include <gtest/gtest.h>

namespace {

// An avatar is its number and @, then its clips, and ends with %. A clip ends with #, a bone with
// &, its name and each key with ]. A key is the time, three numbers for the place and four for the
// turn, separated by ^.
TEST(ShowTextsTest, PosesAreWrittenAsAllClientsReadThem) {
    const AniClipData byHand = {
        {"Bip_01", AniKeys({{0, {}}, {30, {{0, 0.5f, 0}, {0, 0.7071068f, 0, 0.7071068f}}}})}};
    auto walk = Create<UIAniClipInfo>(60, 1, AniClipData());
    walk->path = "walk";
    const struct {
        // Avatars are written in the order of their numbers: 2 is put in first here, yet 0@ comes
        // first in the text. Poses by hand are a clip without a path that lasts until their last
        // key, 30 in one case and 0 when there are none.
        Map<int, AniClips> avatars;
        std::string text;
    } cases[] = {
        {{}, "[]"},
        {{{0, {ShowTexts::ByHand(byHand)}}},
         "0@30|30|0|2|1||Bip_01]0^0^0^0^0^0^0^1]30^0^0.5^0^0^0.7071068^0^0.7071068]&#%"},
        {{{2, {ShowTexts::ByHand({})}}, {0, {walk, ShowTexts::ByHand({})}}},
         "0@60|60|0|2|1|walk|#0|0|0|2|1||#%2@0|0|0|2|1||#%"},
    };
    for (const auto& [avatars, text] : cases) {
        EXPECT_EQ(ShowTexts::Poses(avatars), text);
        auto read = ShowTexts::ReadPoses(text);
        ASSERT_TRUE(read) << read.error();
        // Writing again what was read must give the same text, so nothing may be lost or reordered
        // on the way.
        EXPECT_EQ(ShowTexts::Poses(*read), text);
    }
}

// The user may go on with a show while it is written.
TEST(ShowTextsTest, WhatChangesWhileAShowIsWrittenIsntInThere) {
    auto walk = Create<UIAniClipInfo>(9, 1, AniClipData{{"Head", AniKeys({{0, {}}, {9, {}}})}});
    const Map<int, AniClips> avatars{{1, {walk, ShowTexts::ByHand({})}}};
    const std::string before = ShowTexts::Poses(avatars);

    std::optional<ShowTexts::Written> written;
    // The clips are shared, and the lines below change them before the result is in. WriteAside
    // therefore has to take what it needs before it returns. `written` is set through a reference
    // and must live until the main thread has been drained.
    ShowTexts::WriteAside(avatars, avatars.at(1), [&](const auto& show) { written = show; });
    walk->endTime = 5;
    walk->data["Head"].Set(4, {{1, 2, 3}, {}});
    walk->data["Head"].Remove(9);
    ASSERT_TRUE(engine::MainThread::DrainUntil([&] { return written.has_value(); }));
    const std::string& poses = written->poses.Fields()[0]->value;
    EXPECT_EQ(poses, before);
    // The move is stored zipped, unlike the poses. It must have the keys at 0 and 9 and not the
    // one at 4, as it was when writing began.
    auto move =
        AniPicMgrTool::ReadMove(ZipClass::UnZipByte(written->move.Fields()[0]->value).value(), 1);
    ASSERT_TRUE(move) << move.error();
    EXPECT_EQ(move->at("Head").size(), 2u);
    EXPECT_EQ(move->at("Head")[1].time, 9);

    std::optional<std::string> read;
    ShowTexts::ReadPosesAside(poses,
                              [&](const auto& back) { read = ShowTexts::Poses(back.value()); });
    ASSERT_TRUE(engine::MainThread::DrainUntil([&] { return read.has_value(); }));
    EXPECT_EQ(*read, before);
}

// The path contains %, which also ends an avatar. Written as it is, it would cut the text in the
// middle of the clip, so the path is given up while the poses and the clip behind it stay.
TEST(ShowTextsTest, APictureWithSignsOfTheFormatCostsNothingElse) {
    auto clip = Create<UIAniClipInfo>(5, 1, AniClipData{{"Head", AniKeys({{5, {}}})}});
    clip->path = "actions/a%20b.png";
    auto read = ShowTexts::ReadPoses(ShowTexts::Poses({{1, {clip, ShowTexts::ByHand({})}}}));
    ASSERT_TRUE(read && read->contains(1));
    ASSERT_EQ(read->at(1).size(), 2u);
    EXPECT_EQ(read->at(1)[0]->path, "");
    EXPECT_TRUE(read->at(1)[0]->data.at("Head").GetAniRoPos(5));
}

// What can be passed over costs no more than itself: end marks that are missing, a place that
// doesn't exist, an avatar without clips. A text whose numbers or lengths can't be used is refused
// as a whole, and the caller gets an error instead of half a show.
TEST(ShowTextsTest, PosesFromAnybody) {
    const std::string key = "^0^0^0^0^0^0^1]";
    const struct {
        const char* what;
        std::string text;
        int avatars; // how many come; -1: refused
    } cases[] = {
        {"no end marks", "0@5|5|0|2|1||Head]5^0^0^0^0^0^0^1", 1},
        {"a place that no stage has", "7@5|5|0|2|1||#%", 0},
        {"an avatar that does nothing", "1@%", 0},
        {"a clip without an end", "0@5|-1|0|2|1||Head]9^0^0^0^0^0^0^1]&#%", 1},
        {"no place", "x@5|5|0|2|1||#%", -1},
        {"half a key", "0@5|5|0|2|1||Head]5^0^0]&#%", -1},
        {"a number that is none", "0@5|5|0|2|1||Head]5^nan" + key + "&#%", -1},
        {"a time beyond all numbers", "0@5|5|0|2|1||Head]99999999999^0" + key + "&#%", -1},
        {"a time that overflows", "0@5|5|0|2|1||Head]2147483647^0" + key + "&#%", -1},
        {"an endless show", "0@5000000|5000000|0|2|1||#5000000|5000000|0|2|1||#%", -1},
        {"a reply that is no show", "<html>", -1},
    };
    for (const auto& [what, text, avatars] : cases) {
        auto read = ShowTexts::ReadPoses(text);
        // Tells a refusal (-1) from a text that was read but brought nobody (0).
        EXPECT_EQ(read ? int(read->size()) : -1, avatars) << what;
    }
    // What an older client left behind a cut, with nothing in it, costs nothing else.
    auto cut = ShowTexts::ReadPoses("0@9|9|0|2|1|a|#-42|-42|0|2|1|walk|#9|9|0|2|1|b|#" +
                                    std::string("0|-8|0|2|1||Head]7^0") + key + "&#%");
    ASSERT_TRUE(cut) << cut.error();
    // Four clips are written and three come back. The one ending at -42 has no poses and drops
    // out, which moves b up to index 1. The last one also ends before it starts, at -8, but it
    // holds the poses by hand and has to stay.
    ASSERT_EQ(cut->at(0).size(), 3u);
    EXPECT_EQ(cut->at(0)[1]->path, "b");
    EXPECT_TRUE(cut->at(0)[2]->data.at("Head").GetAniRoPos(7)) << "the poses by hand are gone";
    // A bone that was never turned used to be stored as four zeros; one that comes twice counts as it comes last.
    auto read = ShowTexts::ReadPoses(
        "0@5|5|0|2|1||Head]9^0^0^0^0^0^0^0]&Neck_01]&Head]7^1^0^0^0^0^0^0]3^0^0^0^0^0^0^0]&#%");
    const AniClipData& data = read.value().at(0)[0]->data;
    EXPECT_TRUE(data.at("Neck_01").empty());
    // The second Head replaces the first as a whole, so the key at 9 is gone and those at 7 and 3
    // are left. They are sorted by time, though the text has 7 first.
    ASSERT_EQ(data.at("Head").size(), 2u);
    EXPECT_EQ(data.at("Head").begin()->time, 3);
    // Four zeros are no rotation and couldn't be used to turn anything, so they are read as
    // Identity.
    EXPECT_EQ(data.at("Head").begin()->pose.ro, Quaternion::Identity);
}

TEST(ShowTextsTest, TheCameraAndTheRest) {
    // Here the turn is written before the place, the other way round than in the poses of avatars,
    // and the times are the names of the JSON fields.
    const AniKeys camera({{0, {{0, 1.5f, 4}, {}}}, {90, {{1, 2, 3}, {0, 1, 0, 0}}}});
    const std::string written = R"({"0":"0,0,0,1|0,1.5,4","90":"0,1,0,0|1,2,3"})";
    EXPECT_EQ(ShowTexts::Camera(camera), written);
    EXPECT_EQ(ShowTexts::Camera(ShowTexts::ReadCamera(written).value()), written);
    // user_id is passed over, and the keys are put in order, so 5 comes before 90.
    EXPECT_EQ(ShowTexts::ReadCamera(R"({"user_id":"7","90":"0,0,0,1|1,2,3","5":"0,0,0,1|1,2,3"})")
                  .value()
                  .begin()
                  ->time,
              5);
    // Any other name that isn't a number is refused, and so are a value that isn't text, a place
    // with two numbers and one that is infinite.
    for (const char* damaged : {"{", "[1]", R"({"a":"0,0,0,1|1,2,3"})", R"({"0":"0,0,0,1|1,2"})",
                                R"({"0":"0,0,0,1|1,2,inf"})", R"({"0":{}})"})
        EXPECT_FALSE(ShowTexts::ReadCamera(damaged)) << damaged;

    EXPECT_EQ(ShowTexts::Music("15"), R"({"Music":"15"})");
    EXPECT_EQ(ShowTexts::ReadMusic(R"({"Music":"15"})").value(), "15");
    EXPECT_EQ(ShowTexts::Scene("harbour"), R"({"room_id":"harbour"})");
    // A show without a scene may have an empty list or nothing at all there. Both count as no
    // scene and not as an error.
    for (const char* none : {"[]", ""})
        EXPECT_EQ(ShowTexts::ReadScene(none).value(), "");
    // Names count from P1 while places count from 0, so place 2 becomes P3. Moulds are text
    // themselves, and their quotes have to be escaped.
    EXPECT_EQ(ShowTexts::Moulds({{2, "{\"a\":1}"}, {0, "b"}}), R"({"P1":"b","P3":"{\"a\":1}"})");
    // Names that fit no place, such as P9 or None, are skipped without refusing the rest.
    EXPECT_EQ(ShowTexts::ReadMoulds(R"({"P3":"c","user_id":"7","P9":"x","None":"x"})").value(),
              (Map<int, std::string>{{2, "c"}}));
}

TEST(ShowTextsTest, FacesAndMusicComeBack) {
    ShowTexts::Extras extras;
    extras.faces[3].Set({.time = 0});
    extras.faces[3].Set({.time = 40, .ZUOYANKAIHE = 100, .ZUI_A = 35});
    auto piece = Create<SaveKeyAudioClip>();
    piece->startTime = 1.25;
    piece->endTime = 61.5;
    piece->path = "Paper Lanterns.ogg";
    extras.pieces = {piece};

    auto read = ShowTexts::ReadExtend(ShowTexts::Extend(extras)).value();
    ASSERT_TRUE(read.faces.contains(3));
    EXPECT_EQ(read.faces[3].size(), 2u);
    // Halfway between the keys at 0 and 40 the value is half of 35. After the last key the face
    // stays as it was there, so 99 still gives 100.
    EXPECT_FLOAT_EQ(read.faces[3].GetFaceDate(20).ZUI_A, 17.5f);
    EXPECT_FLOAT_EQ(read.faces[3].GetFaceDate(99).ZUOYANKAIHE, 100);
    ASSERT_EQ(read.pieces.size(), 1u);
    EXPECT_DOUBLE_EQ(read.pieces[0]->endTime, 61.5);
    EXPECT_EQ(read.pieces[0]->path, "Paper Lanterns.ogg");

    EXPECT_EQ(ShowTexts::Extend({}), "[]");
    EXPECT_TRUE(ShowTexts::ReadExtend("[]").value().faces.empty());
    // A face without a time and a piece that ends before it starts are refused, as neither has a
    // place in a show.
    for (const char* damaged :
         {R"({"faces":{"P1":[{"ZUI_A":1}]}})", R"({"pieces":[{"startTime":5,"endTime":1}]})"})
        EXPECT_FALSE(ShowTexts::ReadExtend(damaged)) << damaged;
}

// Older shows have the pieces where newer ones name a song.
TEST(ShowTextsTest, MusicOfOlderShows) {
    // Each piece is JSON inside a JSON text, hence the double quoting, and a number in it may
    // itself be text, as "12.5" is.
    const std::string text =
        R"({"user_id":"7","0":"{\"startTime\":0,\"endTime\":\"12.5\",\"path\":\"a.ogg\"}",)"
        R"("1":"{\"startTime\":3,\"endTime\":4,\"index\":1,\"path\":\"b.ogg\"}"})";
    auto pieces = ShowTexts::ReadPieces(text).value();
    ASSERT_EQ(pieces.size(), 2u);
    EXPECT_DOUBLE_EQ(pieces[0]->endTime, 12.5);
    EXPECT_EQ(pieces[1]->path, "b.ogg");
    // The two forms share one field. Each reader gives an empty result for the other's form, so a
    // caller can try both without an error.
    EXPECT_EQ(ShowTexts::ReadMusic(text).value(), "");
    EXPECT_TRUE(ShowTexts::ReadPieces(R"({"Music":"15"})").value().empty());
    EXPECT_FALSE(ShowTexts::ReadPieces(R"({"0":"x"})"));
}

// What somebody made can be had by others as a move: it plays as it did in the show.
TEST(ShowTextsTest, AShowIsAMoveForOthers) {
    // The first clip plays its ticks 5 to 10, which are 0 to 5 of the show. Its key at 0 lies
    // before the start and is dropped, the one at 10 becomes 5, and the pose by hand, which begins
    // after the clip, becomes 6.
    auto first = Create<UIAniClipInfo>(10, 1, AniClipData{{"Head", AniKeys({{0, {}}, {10, {}}})}});
    first->startTime = 5;
    auto second = ShowTexts::ByHand({{"Head", AniKeys({{0, {{1, 2, 3}, {0, 1, 0, 0}}}})}});
    auto move = AniPicMgrTool::ReadMove(AniPicMgrTool::ACDToDicToStr({first, second}), 1).value();
    ASSERT_EQ(move.at("Head").size(), 2u);
    EXPECT_EQ(move.at("Head")[0].time, 5);
    EXPECT_EQ(move.at("Head")[1].time, 6);
    EXPECT_EQ(move.at("Head")[1].pos, Vector3(1, 2, 3));
    EXPECT_TRUE(move.at("Head")[1].hasRo && move.at("Head")[1].hasPos);
    EXPECT_EQ(AniPicMgrTool::ACDToDicToStr({ShowTexts::ByHand({})}), "[]");
    // A time below 0 or too large for a number is refused, as are texts that aren't a list and
    // bones whose value isn't JSON.
    for (const char* damaged : {"", "{}", R"([{"key":"Head","value":"x"}])",
                                R"([{"key":"Head","value":"[{\"time\":-3}]"}])",
                                R"([{"key":"Head","value":"[{\"time\":99999999999}]"}])"})
        EXPECT_FALSE(AniPicMgrTool::ReadMove(damaged, 2)) << damaged;
}

} // namespace
