/*
 * Puts the user's avatar beside a board and has it play a clip there, until Leave makes it stand.
 * Take ends what the avatar was doing before it moves it. Both methods raise `visits`, by which a
 * clip that arrives late is recognised.
 */
#include "components/boards/BoardPlace.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"

static PerWorld<int> visits; // counted, to drop a clip that comes after its visit

static bool IsSane(Vector3 v) {
    return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z);
}

void BoardPlace::Take(const Ref<SceneElement>& board, Vector3 pos, Vector3 rot,
                      const std::string& clip) {
    auto player = OwnPlayer();
    if (!player)
        return;
    const Node& node = board->ThisNode();
    PlayerController::GetInstance()->EndUse();
    PlayerController::GetInstance()->PutGunAway();
    player->StopMove();
    if (IsSane(pos))
        PlayerController::GetInstance()->SetRolePosition(FreePlace::At(node.PointToWorld(pos)));
    // Only the turn about the upright axis is kept. Angles that aren't finite count as zero, which
    // leaves the board's own yaw.
    float yaw =
        (node.Rotation() * Quaternion::FromAngles(IsSane(rot) ? rot : Vector3())).Angles().y;
    PlayerController::GetInstance()->SetRoleEuler({0, yaw, 0}); // upright, whatever the board is
    const int visit = ++*visits;
    if (!clip.empty())
        AiController::GetInstance()->AiPlayAni(
            clip, {player, [=](const Shared<engine::Clip>& action) {
                       // If Take made it visit 5 and Leave made it 6 before the clip came, 5 is no
                       // longer current and nothing plays.
                       if (visit == *visits)
                           PlayerController::GetInstance()->PlayerReserved(action);
                   }});
}

void BoardPlace::Leave() {
    ++*visits;
    // Not while somebody else moves them.
    if (OwnPlayer() && !CLoadComponent::GetInstance()->IsInteraction_ing())
        PlayerController::GetInstance()->Stand();
}
