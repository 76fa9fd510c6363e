// GamePlayerManager: who plays in a game or a stage of one, by their user ids.
#pragma once

namespace Mox_HL {

class GamePlayer;

class GamePlayerManager final : public Object {
    DESCRIBED(GamePlayerManager)
    GamePlayerManager();

    static Ref<GamePlayerManager> Instance() { return *newest_; } // none when that is gone

    void SetMainPlayer(const Ref<GamePlayer>& player); // the user
    void AddPlayer(const Ref<GamePlayer>& player);
    void RemovePlayer(const std::string& userId);
    void Clear();

    const Ref<GamePlayer>& mainplayer() const { return main_; }
    Ref<GamePlayer> Find(const std::string& userId) const;
    const Map<std::string, Ref<GamePlayer>>& playerdic() const { return players_; }

private:
    void OnPlayerReady(bool ready, const std::string& userId);

    static inline PerWorld<Ref<GamePlayerManager>> newest_;
    Ref<GamePlayer> main_;
    Map<std::string, Ref<GamePlayer>> players_;
};

} // namespace Mox_HL
