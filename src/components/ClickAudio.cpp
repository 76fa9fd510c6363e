/*
 * Plays one fixed sound as an effect through the shared PlayerAudioMgr.
 */
#include "components/ClickAudio.h"

#include "player/PlayerAudioMgr.h"

DESCRIBE(ClickAudio, Behaviour)

void ClickAudio::OnPointerClick(const engine::PointerEvent&) {
    PlayerAudioMgr::instance()->PlayAudio("Audio/select", "effect");
}
