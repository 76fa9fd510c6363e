#include "games/spacewolf/meeting/SKVoteBtn.h"

#include "engine/draw/Camera.h"
#include "games/spacewolf/SKUser.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "util/ConstantUtils.h"

DESCRIBE(SKVoteBtn, Behaviour, METHODS(Click))

void SKVoteBtn::SetData(const Shared<SKUser>& user, const Callback<Shared<SKUser>>& chosen) {
    kUser = user;
    action = chosen;
    Follow();
}

std::optional<Vector3> SKVoteBtn::Above() const {
    Ref<RoleBase> avatar;
    if (kUser && kUser->isself)
        avatar = OwnPlayer();
    else if (kUser)
        avatar = AiController::GetInstance()->GetAi(kUser->UserId);
    if (!avatar)
        return std::nullopt;
    return avatar->ThisNode().Position() + Vector3{0, 1.3f, 0};
}

void SKVoteBtn::Follow() {
    constexpr Vector3 OutOfSight{0, 1080, 0};
    auto camera = engine::Camera::Main();
    auto point = Above();
    if (!camera || !point || !ConstantUtils::IsInView(*point, camera))
        return ThisNode().SetLocalPosition(OutOfSight);
    Vector2 place = ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), *point, camera);
    ThisNode().SetLocalPosition({place.x, place.y, 0});
}
