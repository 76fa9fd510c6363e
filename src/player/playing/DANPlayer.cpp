/*
 * Adds a state manager to the avatar's node and hands it the player, which each new state gets as
 * its caller.
 */
#include "player/playing/DANPlayer.h"

#include "player/Player.h"

namespace Mox_HL {

DESCRIBE(DANBehaviorManager, MoxStateManager)

void DANBehaviorManager::BehaviorInit(const Ref<GamePlayer>& player, MoxStateType type) {
    // Set before Init, so that a state made in there already gets its caller from OnMade.
    mplayer = player;
    Init(type);
}

} // namespace Mox_HL

namespace DANGame {

DESCRIBE(DANPlayer, Mox_HL::GamePlayer)

void DANPlayer::ReadyBehavior() {
    if (!mplayer)
        return;
    statemanager = playergobj()->Add<Mox_HL::DANBehaviorManager>();
    statemanager->BehaviorInit(this, MoxStateType::DMM_Beh_);
}

void DANPlayer::OnClear() {
    GamePlayer::OnClear();
    // The member is emptied before Clear runs, so a second call finds no manager.
    if (auto manager = std::exchange(statemanager, {}))
        manager->Clear();
}

} // namespace DANGame
