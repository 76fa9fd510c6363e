/*
 * Asks the player on each fixed step and shows the play image while a pause is requested,
 * otherwise the pause image.
 */
#include "components/screens/PauseIcon.h"

#include "media/OnlineVideoPlayer.h"

DESCRIBE(PauseIcon, Behaviour, FIELDS(p, playImage, pauseImage))

void PauseIcon::FixedStep() {
    bool paused = p->IsPauseRequested();
    playImage->SetActive(paused);
    pauseImage->SetActive(!paused);
}
