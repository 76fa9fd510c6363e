#include "components/boards/BoardPlace.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"

static PerWorld<int> visits; // a clip that comes later is for nobody

static bool IsSane(Vector3 v) {
    return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z);
}

// Whether somebody took the user's place in the same moment, and keeps it. Who only walks by isn't that near.
static bool MakesRoom(Vector3 place) {
    constexpr float Same = 0.2f;
    return std::ranges::any_of(AiController::GetInstance()->All(), [&](const auto& other) {
        const auto& [id, ai] = other;
        return ai && id < OwnId() && Vector3::Distance(ai->ThisNode().Position(), place) < Same;
    });
}

// Who comes later stands in front of those who are at the board.
static Vector3 PlaceAt(const Node& board, Vector3 pos) {
    const Vector3 place = board.PointToWorld(pos), on = board.Forward() * FreePlace::Width;
    return FreePlace::First({place, place + on, place + on * 2, place + on * 3});
}

void BoardPlace::Take(const Ref<SceneElement>& board, Vector3 pos, Vector3 rot,
                      const std::string& clip) {
    auto player = OwnPlayer();
    if (!player)
        return;
    const Node& node = board->ThisNode();
    PlayerController::GetInstance()->EndUse();
    PlayerController::GetInstance()->IsContorl.taken(); // a gun goes before the clip begins
    player->StopMove();
    if (IsSane(pos))
        PlayerController::GetInstance()->SetRolePosition(PlaceAt(node, pos));
    float yaw =
        (node.Rotation() * Quaternion::FromAngles(IsSane(rot) ? rot : Vector3())).Angles().y;
    PlayerController::GetInstance()->SetRoleEuler({0, yaw, 0}); // upright, whatever the board is
    int visit = ++*visits;
    auto makeRoom = [=] { // of two who came at once, one of them
        if (visit == *visits && board && IsSane(pos) && MakesRoom(player->ThisNode().Position()))
            PlayerController::GetInstance()->SetRolePosition(PlaceAt(board->ThisNode(), pos));
    };
    engine::CallLater(player, 1, {player, makeRoom});
    if (!clip.empty())
        AiController::GetInstance()->AiPlayAni(
            clip, {player, [=](const Shared<engine::Clip>& action) {
                       if (visit == *visits)
                           PlayerController::GetInstance()->PlayerReserved(action);
                   }});
}

void BoardPlace::Leave() {
    ++*visits;
    if (OwnPlayer() && !CLoadComponent::GetInstance()->IsInteraction_ing()) // nobody carries them
        PlayerController::GetInstance()->Stand();
}
