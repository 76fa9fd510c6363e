// How well somebody sings: a word for each line, and a letter for the song.
#include "config/account/MainAccountData.h"
#include "core/timers/TimeManager.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/picker/GradeSystemUi.h"
#include "games/singing/picker/MusicHnitSong.h"
#include "games/singing/picker/MusicProSettlementUI.h"
#include "games/singing/picker/ReadLRCFile.h"
#include "tests/ui/UiRoots.h"
#include "ui/widgets/BackKey.h"

// Sends scores to the song's words, as if lines had been sung, and reads what the grades make of
// them. The constructor ties the grades to the words and enters them, so each test starts within a
// running song; both members are built before its body runs.
struct GradesTest : UiRoots {
    GradesTest() {
        Create<Node>("Timers")->Add<brask::TimeManager>();
        grades->Follow(words);
        grades->Enter();
    }
    template <class T>
    static Ref<T> Build(const char* name) {
        return engine::BuildTemplate(name, At("UGUI/UGUIRoot"))->Get<T>();
    }
    // What shows after a line of that score.
    std::string Sing(int score) {
        words->callBackScore(score);
        // Visibility is asked first: a text that still stands in a hidden plate doesn't count.
        auto group = grades->Get<engine::CanvasGroup>();
        if (group->Alpha() == 0)
            return "";
        auto times = grades->ThisNode().Find("Times");
        return TextAt("Word") + (times->IsActive() ? " " + TextAt("Times") : "");
    }
    const Ref<ReadKRCFile> words = Build<ReadKRCFile>("Media/SongWords");
    const Ref<GradeSystemUi> grades = Build<GradeSystemUi>("UI/MusicSong/Grade");
};

TEST_F(GradesTest, LinesHaveAWordAndCountInARow) {
    // 30 to 50 is Good, 51 to 80 Great, 81 to 100 Perfect; below and above there is no word. The
    // count shows from the second equal word on, and a line without a word ends the row: 90 after
    // 101 is a plain "Perfect" again.
    const std::pair<int, const char*> lines[] = {
        {29, ""},         {30, "Good"},    {50, "Good x2"},     {51, "Great"},
        {80, "Great x2"}, {81, "Perfect"}, {100, "Perfect x2"}, {99, "Perfect x3"},
        {101, ""},        {90, "Perfect"}, {40, "Good"}};
    for (const auto& [score, word] : lines)
        EXPECT_EQ(Sing(score), word) << score;
    // Of the eleven lines, two have no word (29 and 101), three are Good, two Great and four
    // Perfect.
    EXPECT_EQ(grades->Counts(), (std::array{2, 3, 2, 4}));
    EXPECT_EQ(grades->sorceTotal.size(), 11u);

    Run(0.5);
    // Each word has its own time: half a second after this one it must still show in full, and
    // after a whole second it is gone.
    EXPECT_EQ(Sing(60), "Great");
    Run(0.5); // by now the word before would be over
    EXPECT_EQ(grades->Get<engine::CanvasGroup>()->Alpha(), 1);
    Run(0.5);
    EXPECT_EQ(grades->Get<engine::CanvasGroup>()->Alpha(), 0);

    grades->Exit();
    grades->Enter();
    // Had the row gone on from the song before, this would read "Great x2".
    EXPECT_EQ(Sing(60), "Great") << "another song begins anew";
}

// Who drags at that place turns the room.
TEST_F(GradesTest, NoFingerMeetsThemBeforeSomebodySings) {
    // This plate is neither entered nor given a score, unlike the one of the fixture.
    const Node& plate = Build<GradeSystemUi>("UI/MusicSong/Grade")->ThisNode();
    Run(0.1);
    EXPECT_FALSE(
        engine::Pointers::At(engine::Canvas::ToPixel(plate, plate.Rectangle().Area().Centre())));
}

TEST_F(GradesTest, ASongHasALetterAndItsResultsClose) {
    // The pairs stand at the edges: S from 86, A from 71, B from 41, and C below. An average above
    // 100 gives C as well.
    for (auto [average, letter] : {std::pair(100, "S"),
                                   {86, "S"},
                                   {85, "A"},
                                   {71, "A"},
                                   {70, "B"},
                                   {41, "B"},
                                   {40, "C"},
                                   {0, "C"},
                                   {101, "C"}})
        EXPECT_STREQ(MusicProSettlementUI::AvaScore(average), letter) << average;

    MainAccountData::Instance() = Create<MainAccountData>();
    auto results = Build<MusicProSettlementUI>("UI/MusicSong/Results");
    // Two Perfect, one Great, no Good and one without a word make the "2101" below. The sum is 255
    // and the average 63.75, given as 64, which is a B.
    for (int score : {90, 95, 60, 10})
        Sing(score);
    results->Enter({255, 64}, *grades);
    // The results must keep their numbers although the grades end here.
    grades->Exit();
    EXPECT_EQ(TextAt("AllSorce") + TextAt("pfIcon"), "255B");
    EXPECT_EQ(TextAt("perfectText") + TextAt("greatText") + TextAt("goodText") + TextAt("missText"),
              "2101");
    // They close by themselves between 8.5 and 9.5 seconds.
    Run(8.5);
    EXPECT_TRUE(results->ThisNode().IsActive());
    Run(1);
    EXPECT_FALSE(results->ThisNode().IsActive());
}

TEST_F(GradesTest, WhoeverSaysNothingSings) {
    auto question = Build<MusicHnitSong>("UI/MusicSong/YourTurn");
    std::string answers;
    const Callback<bool> answer([&](bool sings) { answers += sings ? "yes " : "no "; });
    question->StartSet(14, answer);
    // Just short of the 14 seconds nothing may be answered; a second later silence has become a
    // yes.
    Run(13.5);
    EXPECT_EQ(answers, "");
    Run(1);
    EXPECT_EQ(answers, "yes ");

    question->StartSet(14, answer);
    Run(0.2);
    EXPECT_TRUE(BackKey::Button()) << "the phone's key would lead out of the room";
    Tap("cancelBt");
    question->StartSet(14, answer);
    // A question taken back gives no answer at all, not even when its 14 seconds have long passed.
    question->TakeBack();
    Run(20);
    EXPECT_EQ(answers, "yes no ");
}

TEST(ReadLRCFile, LinesStandByTheirTimes) {
    std::string all;
    // The byte order mark, both kinds of line end, the tags and the line without a time leave no
    // trace; the offset moves nothing. A line with two times appears twice, at 2.25 and 65. Equal
    // times keep their order, Four before Five. An empty line stays, a text of digits alone is
    // emptied (55), but "1, 2" is kept.
    for (const auto& line : ReadLRCFile::Parse(
             "\xEF\xBB\xBF[00:01]One\r\n[ti:Rain]\r\n[offset:500]\n\nno time\n[00:40.5]Four\r\n"
             "[01:05] [00:02.25]Again [x]\n[00:50]\n[00:40.5]Five\n[00:55]1999\n[00:56]1, 2"))
        all += ToText(line.time) + line.text + "|";
    EXPECT_EQ(all, "1One|2.25Again [x]|40.5Four|40.5Five|50|55|561, 2|65Again [x]|");
}
