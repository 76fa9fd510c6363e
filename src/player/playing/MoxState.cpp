/*
 * Pairs a state's event registration: Enter registers, and Out unregisters, called by Destroyed if
 * still due.
 */
#include "player/playing/MoxState.h"

namespace Mox_HL {

DESCRIBE(MoxState, Behaviour)

void MoxState::Enter(const Any&) {
    RegEvent();
    enter = true;
}
void MoxState::Out() {
    UnRegEvent();
    enter = false;
}
void MoxState::Destroyed() {
    if (enter)
        Out();
}

} // namespace Mox_HL
