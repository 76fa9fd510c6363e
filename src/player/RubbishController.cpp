/*
 * Adds up the time it is told of and, at each full interval, sets a new piece of litter where the
 * avatar is; a piece logs when the avatar enters or leaves it.
 */
#include "player/RubbishController.h"

#include "assets/cache/ResourceManager.h"
#include "config/GameDefine.h"
#include "engine/physics/Collider.h"
#include "player/PlayerController.h"

DESCRIBE(Rubbish, Behaviour)
DESCRIBE(RubbishController, Singleton<RubbishController>)

static bool IsAvatar(const Ref<engine::Collider>& other) {
    return other->ThisNode().Tag() == GameDefine::Layers::Player;
}
void Rubbish::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (IsAvatar(other))
        Log::Info("OnTriggerEnter");
}
void Rubbish::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsAvatar(other))
        Log::Info("OnTriggerExit");
}

void RubbishController::Timer(float offset) {
    curcreateTime += offset;
    if (curcreateTime < cretateInterval)
        return;
    // The surplus is dropped: at an interval of 1, a call with 3.5 leaves one piece, not three.
    curcreateTime = 0;
    if (auto piece = ResourceManager::GetInstance()->LoadPrefab("Rub"))
        piece->Get<Rubbish>()->SetPosition(PlayerController::GetInstance()->GetRolePosition());
}
