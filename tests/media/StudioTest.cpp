// The studio: the words of a song, and the sound of a take.
#include "engine/input/Pointers.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "games/singing/ReadKRCFile.h"
#include "media/studio/TakeSound.h"
#include "tests/ui/UiRoots.h"

// Checks that a song's words follow the music, and that a recorded voice is mixed with its song at
// the right time. The fixture builds four lines, beginning 1500 ms apart, hands them to a
// ReadKRCFile from the template, and collects each reported line in `shown` as
// before/current/after. Tests set the time with KrcPrograss and compare `shown` or the sung text.
// The TakeSound test stands apart: it feeds in pieces of voice and reads the mix back in small
// steps.
struct SongWordsTest : UiRoots {
    SongWordsTest() {
        words->KRCEffect.Add(
            Callback<std::array<std::string, 3>>([this](const std::array<std::string, 3>& lines) {
                shown += lines[0] + "/" + lines[1] + "/" + lines[2] + " ";
            }));
        // Each takes a second, and the next one begins half a second later.
        for (int i = 0; i < 4; ++i) {
            auto line = Create<SongKrcData::KrcLines>();
            line->begin_time = 1000 + 1500 * i;
            line->duration = 1000;
            line->content = "la" + ToText(i) + "la";
            for (const std::string& part : {"la" + ToText(i), std::string("la")}) {
                auto word = Create<SongKrcData::KRCWords>();
                // Taken before the word is added, so the first word begins at 0 and the second at
                // 500 ms, counted from the beginning of their line.
                word->offset = 500 * int(line->words.size());
                word->duration = 500;
                word->word = part;
                line->words.push_back(word);
            }
            song->lines.push_back(line);
        }
        words->GetKrcData(song, "", false, true);
    }
    std::string Sung() { return TextAt("Sung"); }

    const Ref<ReadKRCFile> words =
        engine::BuildTemplate("Media/SongWords", At("UGUI/UGUIRoot"))->Get<ReadKRCFile>();
    const Shared<SongKrcData> song = Create<SongKrcData>();
    std::string shown;
};

TEST_F(SongWordsTest, FollowTheMusic) {
    words->KrcPrograss(900);
    EXPECT_EQ(shown, "") << "the song has hardly begun";
    words->KrcPrograss(1000);
    EXPECT_EQ(Sung(), "la0") << "a word counts from its beginning";
    words->KrcPrograss(1600);
    EXPECT_EQ(Sung(), "la0la");
    words->KrcPrograss(2000); // between two lines
    // The times 1000, 1600 and 2000 all belong to the first line, so it is reported once. Nothing
    // stands before the first slash because no line precedes it.
    EXPECT_EQ(shown, "/la0la/la1la ");
    for (int time : {2500, 4000, 5500})
        words->KrcPrograss(std::uint64_t(time));
    EXPECT_EQ(shown, "/la0la/la1la /la1la/la2la la1la/la2la/la3la la2la/la3la/ ");
    EXPECT_EQ(words->GetProgressTime(), 5500u);

    words->Clear(true);
    EXPECT_EQ(Sung(), "");
    shown.clear();
    words->KrcPrograss(5600);
    EXPECT_EQ(shown, "la2la/la3la/ ") << "the same line shows again";
}

TEST_F(SongWordsTest, TakeNoTapsFromTheRoom) {
    for (bool shows : {false, true}) {
        words->ShowCanvasKRC(shows);
        Run(0.3);
        const Node& line = *words->ThisNode().Find("Line");
        EXPECT_FALSE(
            engine::Pointers::At(engine::Canvas::ToPixel(line, line.Rectangle().Area().Centre())))
            << shows;
    }
}

TEST_F(SongWordsTest, BelongToTheWholeSongWhenAPartPlays) {
    words->GetKrcData(song, "", 2500, 5000, true, false);
    // Time 0 is the beginning of the part, 2500 ms into the song, so la1la shows at once. The line
    // before it is blank because la0la lies outside the part.
    words->KrcPrograss(0);
    EXPECT_EQ(shown, "/la1la/la2la ");
    const auto lead = words->GetCurrentLine();
    EXPECT_EQ(lead.wait, 1500);
    EXPECT_EQ(lead.all, 2500);
}

TEST(TakeSound, KeepsVoiceAndSongTogether) {
    // The song says when it comes, in tenths; half as loud.
    std::vector<float> song;
    // A ramp that tells its own time: at second t it is t / 10, or t / 20 at half volume, so 0.025
    // at 0.5 s.
    for (int i = 0; i < 4 * 1000; ++i)
        song.push_back(float(i) / 10'000);
    const auto clip = Create<engine::SoundClip>("song", song, 1, 1000);
    TakeSound sound({{.sound = clip->Data(), .seconds = clip->Length()}}, 0.5f);

    // The microphone begins after a second, and stands still for another one later.
    const std::vector<std::int16_t> loud(TakeSound::Rate / 10 * TakeSound::Channels, 16'384);
    const std::string_view tenth(reinterpret_cast<const char*>(loud.data()), loud.size() * 2);
    // The time given is where the piece ends: this tenth sounds from 1.0 to 1.1. Its samples are
    // half of full scale, so at 1.05 the mix is 0.5 + 0.0525.
    sound.AddVoice(tenth, 1.1);
    sound.AddVoice(tenth, 1.2);
    sound.AddVoice(tenth, 2.3);

    for (int again = 0; again < 2; ++again) {
        std::vector<float> heard; // 20 times a second
        for (int i = 0; i < 60; ++i)
            heard.push_back(sound.Read(TakeSound::Rate / 20)[0]);
        auto at = [&](double seconds) { return heard[std::size_t(std::lround(seconds * 20))]; };
        EXPECT_NEAR(at(0.5), 0.025, 1e-3);
        EXPECT_NEAR(at(1.05), 0.5 + 0.0525, 1e-3);
        EXPECT_NEAR(at(1.15), 0.5 + 0.0575, 1e-3);
        EXPECT_NEAR(at(1.5), 0.075, 1e-3) << "nobody was heard";
        EXPECT_NEAR(at(2.25), 0.5 + 0.1125, 1e-3);
        EXPECT_NEAR(at(2.9), 0.145, 1e-3);
        sound.Rewind();
    }
}
