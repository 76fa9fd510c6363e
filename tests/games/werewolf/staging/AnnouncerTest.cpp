/*
 * Checks which recording a phone's language leads to, and which cues are still heard when several
 * are asked for at once. Both tests set the pretended language before they take LRSAudioCtr's
 * instance. One then looks at the clip it plays, the other lets time pass with Run and compares
 * what Heard returns.
 */
#include "engine/Classes.h"
#include "engine/device/Device.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/games/werewolf/Heard.h"

namespace {

class AnnouncerTest : protected OwnData, public World {};

} // namespace

TEST_F(AnnouncerTest, SpeaksAsTheTextsAreWritten) {
    for (auto [phone, clip] : {std::pair("en-GB", "wolf_open_en"), {"zh-CN", "wolf_open"}}) {
        // Without this the second language would meet the announcer made for the first.
        engine::DestroyEverything();
        engine::RegisterClasses();
        engine::Device::Pretend().language = phone;
        auto announcer = LRSAudioCtr::GetInstance();
        announcer->PlayAudio(LRSAudioName::wolf_open, LRSAudioCtr::Fire);
        auto source = announcer->Get<engine::SoundSource>();
        ASSERT_TRUE(source);
        EXPECT_TRUE(source->Clip()->Name().ends_with(clip)) << source->Clip()->Name();
    }
}

// The announcer speaks over the music of the night, but ends each sentence.
TEST_F(AnnouncerTest, EndsASentenceBeforeTheNextOne) {
    engine::Device::Pretend().language = "zh-CN";
    auto announcer = LRSAudioCtr::GetInstance();
    for (auto cue : {LRSAudioName::wolf_open, LRSAudioName::wolf_bkg, LRSAudioName::seer_open,
                     LRSAudioName::wolf_kill})
        announcer->PlayAudio(cue, LRSAudioCtr::Fire);
    Run(4);
    EXPECT_EQ(Heard(), "LRS/wolf_open;LRS/wolf_bkg;");
    Run(1);
    // seer_open waited too, but wolf_kill was asked for after it and took its place.
    EXPECT_EQ(Heard(), "LRS/wolf_bkg;LRS/wolf_kill;") << "the newest of those that waited";
    announcer->PlayAudio(LRSAudioName::people_win, LRSAudioCtr::Fire);
    // With false the sentence goes on sounding; with true, below, it falls silent.
    announcer->Reset(false);
    Run(0.1);
    EXPECT_EQ(Heard(), "LRS/people_win;");
    announcer->PlayAudio(LRSAudioName::wellcom, LRSAudioCtr::Fire);
    announcer->Reset(true);
    Run(4);
    EXPECT_EQ(Heard(), "");
}
