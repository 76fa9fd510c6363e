// GamePlayer: somebody who plays a game: an avatar, the user's own or another one, with what the game knows of them.
#pragma once

#include "core/module/HEventMain.h"
#include "engine/scene/Clip.h"
#include "player/playing/DMMClip.h"

class Ai;
class Player;
class RoleBase;
namespace engine {
class Animator;
}

namespace Mox_HL {

class AnimatorManager;

class GameUserData : public Record {
    DESCRIBED(GameUserData)

    Text UserId;
    unsigned Sit = 0, Status = 0, offline = 0, Score = 0;
};

class GamePlayerData : public Record {
    DESCRIBED(GamePlayerData)
    GamePlayerData() = default;
    explicit GamePlayerData(const Shared<GameUserData>& user) : gameUserData(user) {}

    Shared<GameUserData> gameUserData;
};

class GamePlayer : public Object {
    DESCRIBED(GamePlayer)
    GamePlayer(const Ref<Player>& avatar, const Shared<GamePlayerData>& record);
    GamePlayer(const Ref<Ai>& avatar, const Shared<GamePlayerData>& record);

    virtual void PlayerInit();
    void Init();
    void Clear(); // once; it is gone afterwards
    void HideModel(bool hide);
    virtual void ToState(bool open); // into what the game makes of them, and back

    // The room is told.
    virtual void PlayDefault();
    virtual void PlayMove(bool walk);
    using Events = List<Shared<engine::ClipEvent>>;
    virtual void PlayClip(DMMClip clip, bool loop, const Events& events, bool isidle);
    virtual void CrossFadeClip(DMMClip clip, bool loop, const Events& events, bool isidle);

    const Ref<engine::Animator>& GetAnimator() const { return getAnimator; }
    const Ref<AnimatorManager>& Clips() const { return manimatormanger; }
    Ref<RoleBase> Avatar() const;
    Ref<Node> playergobj() const; // the avatar's; none when that is gone

    Ref<Player> mplayer; // one of the two
    Ref<Ai> mai;
    Shared<GamePlayerData> mplayerData;
    bool playing = false;

protected:
    virtual void OnRegEvent() {}
    virtual void OnDisRegEvent() {}
    virtual void OnClear() {}
    virtual void OnClipEnd(const std::string&) {}

    Ref<engine::Animator> getAnimator;

private:
    void Begin();
    void Play(DMMClip clip, bool loop, const Events& events, bool isidle, bool fades);
    void ToOrigin() const;

    Ref<AnimatorManager> manimatormanger;
    bool reg = false, clear = false;
};

} // namespace Mox_HL
