/*
 * Taps a box that carries ClickAudio twice, and checks that the shared "effect" source plays each
 * time and is silent again half a second later.
 */
#include "components/ClickAudio.h"

#include "engine/sound/SoundSource.h"
#include "player/PlayerAudioMgr.h"
#include "tests/ui/Screen.h"

struct ClickAudioTest : Screen {};

TEST_F(ClickAudioTest, ATapIsHeard) {
    auto box = Make("Box", top, {0, 0, 100, 100});
    box->ThisNode().Add<ClickAudio>();
    Run(0.1);
    auto effect = PlayerAudioMgr::instance()->GetAudioSources("effect");
    for (int i = 0; i < 2; ++i) {
        Tap(&box->ThisNode());
        EXPECT_TRUE(effect->IsPlaying());
        Run(0.5);
        EXPECT_FALSE(effect->IsPlaying());
    }
}
