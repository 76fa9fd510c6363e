// PersonModelRTC: marks the figure of a person as something that the component editor's handle moves and turns.
#pragma once

#include "components/lighting/PTCMoveGameBase.h"

class PersonModelRTC final : public PTCMoveGameBase {
    DESCRIBED(PersonModelRTC)
};
