/*
 * Binds the script class Football to mQiu each time the key A goes down.
 */
#include "games/scripted/FallCont.h"

#include "engine/input/Keys.h"
#include "util/ConstantUtils.h"

DESCRIBE(FallCont, Behaviour, FIELDS(mQiu))
DESCRIBE(Fallboot, FallCont)

void FallCont::PerFrame() {
    if (engine::Keys::WentDown(engine::Key::A))
        ConstantUtils::ADDClassBinder(mQiu, "FootballBase", "Football");
}
