// The short sounds of the user's avatar: each group plays one at a time.
#include "player/PlayerAudioMgr.h"
#include "engine/Classes.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "tests/World.h"

namespace {

// Asks the shared PlayerAudioMgr for sources, plays clips through it and reads the state back from
// the sources themselves. A source fetched by group name is the one that later PlayAudio calls for
// that group use, so a test can keep it and watch it. Sources fetched without a name belong to
// whoever asked.
class PlayerAudioMgrTest : public World {
protected:
    PlayerAudioMgrTest() { engine::RegisterClasses(); }
    Ref<PlayerAudioMgr> sounds = PlayerAudioMgr::instance();
};

} // namespace

TEST_F(PlayerAudioMgrTest, AStepThatComesTooSoonIsDropped) {
    auto steps = sounds->GetAudioSources("jiaobu");
    // A path without a clip must leave the group free, or the foot1 request below would be
    // dropped.
    sounds->PlayAudio("Audio/unknown", "jiaobu");
    EXPECT_FALSE(steps->IsPlaying());
    sounds->PlayAudio("Audio/foot1", "jiaobu", {.isSourceLoop = true});
    ASSERT_TRUE(steps->IsPlaying()) << "what there isn't holds the group";
    auto first = steps->Clip();
    sounds->PlayAudio("Audio/foot2", "jiaobu");
    EXPECT_EQ(steps->Clip(), first);
    // With foot1 over, the group must take foot2, although isSourceLoop was set.
    Run(first->Length() + 0.1);
    EXPECT_FALSE(steps->IsPlaying()) << "it loops for ever";
    sounds->PlayAudio("Audio/foot2", "jiaobu");
    EXPECT_TRUE(steps->IsPlaying());
    EXPECT_NE(steps->Clip(), first);
}

TEST_F(PlayerAudioMgrTest, StoppingAllLeavesSourcesThatWereLent) {
    auto lent = sounds->GetAudioSources(), other = sounds->GetAudioSources();
    EXPECT_NE(lent, other);
    lent->SetClip(*engine::FindAsset<engine::SoundClip>("Audio/jump"));
    lent->loops = true;
    lent->Play();
    for (const char* group : {"jump", "underwater"})
        sounds->PlayAudio("Audio/jump", group, {.isListLoop = true});
    // Naming "jump" with true must silence "underwater" too, but not the looping lent source.
    sounds->StopAudio("jump", true);
    EXPECT_FALSE(sounds->GetAudioSources("underwater")->IsPlaying());
    EXPECT_TRUE(lent->IsPlaying());
}
