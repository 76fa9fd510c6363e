/*
 * Compares with the user's own id first, and asks AiController for the avatar of everybody else.
 */
#include "player/others/AvatarOf.h"

#include "config/account/MainAccountData.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

Ref<RoleBase> AvatarOf(const std::string& userId) {
    if (userId == OwnId())
        return OwnPlayer();
    return AiController::GetInstance()->GetAi(userId);
}
