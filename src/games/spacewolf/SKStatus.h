// SKStatus: the phases of a game on the starship, each with what it shows on the way in and takes down on the way out.
#pragma once

#include "games/spacewolf/SKStatusCtr.h"

class SKStatus {
public:
    static Ref<SKBaseStatus> Make(eSKGameStatus status); // none: nothing is shown then
};
