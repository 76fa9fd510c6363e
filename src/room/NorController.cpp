/*
 * Places the user's avatar at the scene's birth position, or at the origin if there is none. The
 * camera event follows the placing, so its listeners find the new position.
 */
#include "room/NorController.h"

#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "scene/RefreshSceneSpawn.h"

DESCRIBE(NorController, Singleton<NorController>)

void NorController::GoIn(const Ref<RefreshSceneSpawn>& spawn) {
    auto player = PlayerController::GetInstance();
    if (auto born = spawn->GetBornPos()) {
        player->SetRolePosition(born);
        player->SetRoleRandomBornPosition(born->Position());
    } else {
        player->SetRolePosition(Vector3());
    }
    Watcher::Dispatch(MessageTypes::camerastartpos);
    if (auto avatar = player->roles())
        spawn->SetPlayer(&avatar->ThisNode());
}
