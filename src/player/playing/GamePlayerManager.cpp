/*
 * Keeps the players of a game by user id and clears each one it drops, whether another takes its
 * id, it is reported as not ready or the whole map goes. The constructor registers for
 * PlayerReady, and Clear takes that registration back.
 */
#include "player/playing/GamePlayerManager.h"

#include "player/playing/GamePlayer.h"

namespace Mox_HL {

DESCRIBE(GamePlayerManager, Object)

GamePlayerManager::GamePlayerManager() {
    *newest_ = this;
    HEventMain::Register<bool, std::string>(EventType::PlayerReady,
                                            {this, &GamePlayerManager::OnPlayerReady});
}

void GamePlayerManager::SetMainPlayer(const Ref<GamePlayer>& player) {
    main_ = player;
    AddPlayer(player);
}

void GamePlayerManager::AddPlayer(const Ref<GamePlayer>& player) {
    if (!player)
        return;
    const std::string userId = player->mplayerData->gameUserData->UserId;
    // The same player may be added again and must not be cleared then, as it stays in use.
    if (auto before = Find(userId); before && before != player)
        before->Clear();
    players_[userId] = player;
    player->PlayerInit();
}

void GamePlayerManager::RemovePlayer(const std::string& userId) {
    auto player = Find(userId);
    players_.erase(userId);
    if (player)
        player->Clear();
}

Ref<GamePlayer> GamePlayerManager::Find(const std::string& userId) const {
    const auto* player = players_.Get(userId);
    return player ? *player : nullptr;
}

void GamePlayerManager::OnPlayerReady(bool ready, const std::string& userId) {
    if (!ready)
        RemovePlayer(userId);
}

void GamePlayerManager::Clear() {
    HEventMain::UnRegister<bool, std::string>(EventType::PlayerReady,
                                              {this, &GamePlayerManager::OnPlayerReady});
    // The map is emptied before the loop, so a player whose Clear leads back here can't change
    // what is being walked.
    for (const auto& [id, player] : std::exchange(players_, {}))
        if (player)
            player->Clear();
}

} // namespace Mox_HL
