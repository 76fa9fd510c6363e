/*
 * Gives an empty reference and an empty list, so callers must cope with no manager and no shapes.
 */
#include "games/framework/GameComponentManager.h"

namespace Mox_HL {

DESCRIBE(GameComponentManager, ManagerBase)

Ref<GameComponentManager> GameComponentManager::Instance() {
    NotYetBuilt();
    return {};
}
List<Ref<SceneElement>> GameComponentManager::GetDMMShapeComponents() const {
    NotYetBuilt();
    return {};
}

} // namespace Mox_HL
