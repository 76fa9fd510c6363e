/*
 * Adds one thing to the usual page controller: leaving the scene closes the page.
 */
#include "home/musicbox/MusicBoxController.h"

#include "core/events/MessageTypes.h"

DESCRIBE(MusicBoxController, PageController)

void MusicBoxController::Init() {
    PageController::Init();
    Watcher::On(MessageTypes::SceneQuit, {this, &MusicBoxController::Close});
}
