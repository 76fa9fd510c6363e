#include "games/scripted/FallCont.h"

#include "engine/input/Pointers.h"
#include "util/ConstantUtils.h"

DESCRIBE(FallCont, Behaviour, FIELDS(mQiu))
DESCRIBE(Fallboot, FallCont)

void FallCont::PerFrame() {
    const auto& keys = engine::Pointers::KeysDown();
    if (std::ranges::find(keys, engine::Key::A) != keys.end())
        ConstantUtils::ADDClassBinder(mQiu, "FootballBase", "Football");
}
