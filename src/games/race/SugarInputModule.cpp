/*
 * Listens for the stick and the camera drag and keeps the latest value of each for others to read.
 */
#include "games/race/SugarInputModule.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"

DESCRIBE(SugarInputModule, Behaviour)

void SugarInputModule::Created() {
    Hearing hears(this);
    hears(MessageTypes::movehandle, &SugarInputModule::OnMoveInput);
    hears(MessageTypes::camerahandle, &SugarInputModule::OnCameraInput);
}
