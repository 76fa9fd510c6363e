/*
 * Scales and turns a node by the loudness of one band. FirstRun keeps the starting scale and finds
 * the levels if none are set; after that Drive reads the level and Move applies it.
 */
#include "components/music/MusicMover.h"

#include "components/music/AudioController.h"
#include "components/music/AudioPatCommonMono.h"

DESCRIBE(MusicMover, Behaviour,
         FIELDS(audioController, bandFrequency, threshold, X, Y, Z, scaleMultiplier, rotate,
                RotateX, RotateY, RotateZ, speedMultiplier))
DESCRIBE(AudioReactor, MusicMover, FIELDS(enable))

void MusicMover::FirstRun() {
    startScale = ThisNode().LocalScale();
    if (!audioController)
        audioController = AudioPatCommonMono::GetInstance()->Levels();
}

// Needs audioController, so callers check it first. With a threshold of 0.3, a level of 0.3 passes
// and 0.29 gives 0.
float MusicMover::Drive() const {
    float level = audioController->Level(bandFrequency);
    return level >= threshold ? level : 0;
}

void MusicMover::Move(float drive) {
    // Counted from startScale, so growth doesn't add up over frames and a drive of 0 restores the
    // size.
    ThisNode().SetLocalScale(startScale +
                             Vector3{float(X), float(Y), float(Z)} * (drive * scaleMultiplier));
    if (rotate) {
        // Independent of the frame rate: a frame of 1/30 second counts as two steps.
        float angle = speedMultiplier * drive * Clock::FrameTime() * 60;
        ThisNode().SetLocalRotation(
            ThisNode().LocalRotation() *
            Quaternion::FromAngles(Vector3{float(RotateX), float(RotateY), float(RotateZ)} *
                                   angle));
    }
}

void AudioReactor::PerFrame() {
    if (enable && audioController)
        Move(Drive());
}
