// GameComponentManager: finds the placed things of a game's scene by what they are for.
#pragma once

#include "core/module/ManagerBase.h"

class SceneElement;

namespace Mox_HL {

class GameComponentManager final : public ManagerBase {
    DESCRIBED(GameComponentManager)

    static Ref<GameComponentManager> Instance(); // of the newest scene; none without a game
    List<Ref<SceneElement>> GetDMMShapeComponents() const; // what people can hide as
};

} // namespace Mox_HL
