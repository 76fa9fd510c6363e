#include "player/PlayerGameComponentManager.h"

#include "components/framework/GObjRayCheckComponent.h"
#include "player/Player.h"

DESCRIBE(PlayerGameComponentManager, ManagerBase)

void PlayerGameComponentManager::OnAwake() {
    ManagerBase::OnAwake();
    instance_ = this;
}

void PlayerGameComponentManager::OnInit(const Any& player) {
    ManagerBase::OnInit(player);
    mplayer = player.As<Ref<Player>>();
    componentcheck = Create<GObjRayCheckComponent>(&mplayer->ThisNode());
}

void PlayerGameComponentManager::LateFrame() {
    if (componentcheck && mplayer)
        componentcheck->Loop();
}

void PlayerGameComponentManager::OnClear() {
    ManagerBase::OnClear();
    componentcheck = nullptr;
}
