/*
 * Finds name and picture for a user id: the user's own from the account data, those of others from
 * what AiController knows of them. If it knows nothing yet, both are empty strings, so pages ask
 * again when an avatar arrives.
 */
#include "games/stage/pages/PlayerNames.h"

#include "config/account/MainAccountData.h"
#include "engine/ui/Picture.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "ui/widgets/PictureLoader.h"

bool PlayerNames::IsOwn(const std::string& userId) {
    return MainAccountData::Instance()->userBase->user_id == userId;
}

std::string PlayerNames::NameOf(const std::string& userId) {
    if (IsOwn(userId))
        return MainAccountData::Instance()->userBase->nickname;
    auto other = AiController::GetInstance()->GetAIUserInfo(userId);
    return other ? other->GetName() : "";
}

// An empty id stands for a free place and hides the head. The place must have a child "Head",
// while "Own" may be missing.
void PlayerNames::ShowHead(Node& place, const std::string& userId) {
    auto head = place.Find("Head");
    head->SetActive(!userId.empty());
    if (auto own = place.Find("Own"))
        own->SetActive(IsOwn(userId));
    if (userId.empty())
        return;
    auto other = AiController::GetInstance()->GetAIUserInfo(userId);
    PictureLoader::ShowHead(head->Get<engine::Picture>(),
                            IsOwn(userId) ? MainAccountData::Instance()->userBase->avatar
                            : other       ? other->GetAvatar()
                                          : "");
}
