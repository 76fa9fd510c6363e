/*
 * Finds the names and avatars of people in the room and fills in their heads on a page. The user's
 * own come from the account data, the others' from the AiController through InfoOf, which
 * remembers whom it has met in the current room. Somebody unknown gives empty text.
 */
#include "games/framework/PlayerNames.h"

#include "config/account/MainAccountData.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Picture.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "room/RoomSync.h"
#include "ui/widgets/PictureLoader.h"

bool PlayerNames::IsOwn(const std::string& userId) {
    return MainAccountData::Instance()->userBase->user_id == userId;
}

// Pages of a game still speak of who has left the room, also after a lost link.
static Shared<AIUserInfo> InfoOf(const std::string& userId) {
    static PerWorld<Map<std::string, Shared<AIUserInfo>>> known;
    static PerWorld<std::string> room; // the server's, where they were met
    // An empty scene id keeps what is known; only the id of another room clears it, so people of
    // one room don't linger in the next.
    if (const std::string now = RoomSync::GetInstance()->sceneId; !now.empty() && now != *room) {
        known->clear();
        *room = now;
    }
    // A fresh answer replaces the remembered one. Only people who were asked about while the
    // controller knew them can still be found later.
    if (auto info = AiController::GetInstance()->GetAIUserInfo(userId))
        (*known)[userId] = info;
    const auto* info = known->Get(userId);
    return info ? *info : nullptr;
}

std::string PlayerNames::PlainNameOf(const std::string& userId) {
    if (IsOwn(userId))
        return MainAccountData::Instance()->userBase->nickname;
    auto other = InfoOf(userId);
    return other ? other->GetName() : "";
}
std::string PlayerNames::NameOf(const std::string& userId) {
    return engine::PeersText(PlainNameOf(userId));
}

std::string PlayerNames::AvatarOf(const std::string& userId) {
    if (IsOwn(userId))
        return MainAccountData::Instance()->userBase->avatar;
    auto other = InfoOf(userId);
    return other ? other->GetAvatar() : "";
}

void PlayerNames::ShowHead(Node& place, const std::string& userId) {
    auto head = place.Find("Head");
    head->SetActive(!userId.empty());
    // The ring is optional, but /Head is used without a check, so the place has to have one.
    if (auto own = place.Find("Own"))
        own->SetActive(IsOwn(userId));
    if (!userId.empty())
        PictureLoader::ShowHead(head->Get<engine::Picture>(), AvatarOf(userId));
}
