#include "engine/Classes.h"
#include "engine/device/Device.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

class AnnouncerTest : protected OwnData, public World {};

} // namespace

TEST_F(AnnouncerTest, SpeaksAsTheTextsAreWritten) {
    for (auto [phone, clip] : {std::pair("en-GB", "wolf_open_en"), {"zh-CN", "wolf_open"}}) {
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
