#include "games/race/SugarInputModule.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"

DESCRIBE(SugarInputModule, Behaviour)

void SugarInputModule::Listen(bool on) {
    Hearing change(this, on);
    change(MessageTypes::movehandle, &SugarInputModule::OnMoveInput);
    change(MessageTypes::camerahandle, &SugarInputModule::OnCameraInput);
}
