/*
 * Plays the clips for a kill and for being killed on the user's own avatar, with a delayed sound
 * and a delayed return to normal movement. Both delays sit in inGameTimers, so Reset drops
 * whatever is still pending.
 */
#include "games/spacewolf/SKAniCtr.h"

#include "avatar/face/ExpressionManager.h"
#include "games/spacewolf/SKmessages.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "player/PlayerController.h"
#include "server/NetworkController.h"

DESCRIBE(SKAniCtr, CSingletion<SKAniCtr>)

SKAniCtr::SKAniCtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKAniCtr::Reset}); }

void SKAniCtr::Reset(bool) { inGameTimers.Close(); }

void SKAniCtr::PlayerKill() {
    static const std::string clip = "wolfspace_kill";
    if (auto avatar = OwnPlayer()) {
        avatar->StopMove(); // a thumb may rest on the stick
        avatar->SwitchState(clip, 0, RoleBase::SameClip::Restarts);
        // Runs when the clip should be over. If the avatar is gone or another clip has taken over,
        // such as Falls, nothing is cut short.
        inGameTimers.After(avatar->GetAnimationClipLength(clip), [avatar] {
            if (avatar &&
                // The others would otherwise see the clip again when they come by.
                avatar->curClipname == clip)
                PlayerController::GetInstance()->GoOn();
        });
    }
    inGameTimers.After(0.3f, [] { // when the hand comes down
        LRSAudioCtr::GetInstance()->PlayAudio(LRSAudioName::SK_sound_riothit1, LRSAudioCtr::Ship);
    });
}

void SKAniCtr::Killed(bool issync) {
    if (auto avatar = OwnPlayer()) {
        avatar->SwitchState(Falls);
        ExpressionManager::Instance()->CloseEyes(&avatar->ThisNode());
    }
    // Sent even if there is no avatar here to animate.
    if (issync)
        NetworkController::GetInstance()->SyncAni(Falls);
}
