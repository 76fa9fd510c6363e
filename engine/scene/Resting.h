// A routine ends when its node is switched off, as a page is while another one covers it. What the user still waits for
// then rests instead, and goes on where it was. It may also begin meanwhile:
//
//   StartRoutine(Resting(RunLight(opening)));
#pragma once

#include "engine/scene/Routine.h"

namespace engine {

Routine Resting(Routine routine); // one that hasn't started

} // namespace engine
