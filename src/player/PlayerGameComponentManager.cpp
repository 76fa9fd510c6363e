#include "player/PlayerGameComponentManager.h"

DESCRIBE(PlayerGameComponentManager, ManagerBase)

void PlayerGameComponentManager::OnAwake() {
    ManagerBase::OnAwake();
    instance_ = this;
}
void PlayerGameComponentManager::OnInit(const Any& player) {
    ManagerBase::OnInit(player);
    NotYetBuilt();
}
