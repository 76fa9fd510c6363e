/*
 * Compares the level of one music band with a threshold each frame and tells the animator only
 * when the answer changes.
 */
#include "avatar/editor/CharacterAnimControl.h"

#include "components/music/AudioController.h"
#include "engine/animation/Animator.h"

DESCRIBE(CharacterAnimControl, Behaviour, FIELDS(audioController, bandFrequency, threshold))

void CharacterAnimControl::FirstRun() {
    animator = ThisNode().GetBelow<engine::Animator>();
    if (!audioController)
        Log::Warning("An Audio Controller must be attached to the object.");
}

void CharacterAnimControl::PerFrame() {
    if (!animator || !audioController)
        return;
    float level = audioController->Level(bandFrequency);
    // A level equal to the threshold changes nothing: at a threshold of 0.5, exactly 0.5 neither
    // starts nor stops it.
    if (isPlaying ? level < threshold : level > threshold) {
        isPlaying = !isPlaying;
        animator->SetBool("Check", isPlaying);
    }
}
