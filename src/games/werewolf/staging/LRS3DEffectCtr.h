// LRS3DEffectCtr: what the game looks like round the fire: who stands up, strikes, falls and rises again, where one looks,
// and when eyes close and open.
#pragma once

#include "core/Singleton.h"
#include "engine/scene/Tween.h"
#include "games/framework/StepTimer.h"
#include "games/werewolf/LRSTypes.h"

#include <set>

class Ai;
class RoleBase;

class LRS3DEffectCtr final : public CSingletion<LRS3DEffectCtr> {
    DESCRIBED(LRS3DEffectCtr)
    LRS3DEffectCtr();

    // -- Where one looks; who only watches looks where they like -------------------------------------------------------
    void StartCominGame();
    void ToSelfMoveView(bool openfristcamera); // through one's own eyes
    void ThirdCameraSelf();
    void ThirdCameraOther(const std::string& userid);

    // -- Night and day -------------------------------------------------------------------------------------------------
    void EyEDayNight();
    void EyeDayLight(const Callback<>& action); // once the eyes are open
    void WakeAtOnce();                          // who hears late that it is day
    void WolfOperaCom();
    void GodStartOpera(const std::string& targetid); // the wolves' prey, or ""
    void ShowHouQi(bool isshow);                     // the world of who sleeps
    void SetAwake(bool isawake);                     // at once, whatever the eyes were at

    // -- People --------------------------------------------------------------------------------------------------------
    void TalkPlayAni(const std::string& userid, bool isplay);
    void PlayDead(const std::string& userid, bool isreconnect = false); // true: lies there already
    // A ring below who is chosen, also the user.
    void PlayerEffectGuangHuan(const std::string& userid);
    void HidePlayerEffectGuangHuan();

    void PlayWolf(const std::string& userid); // a claw, for a wolf's vote
    void PlayWolfAni(const std::string& targetid);
    void PlayWolfSure(const std::string& userid);
    void PlayWolfHurtDone(const std::string& userid);
    void ClearWolfEffect();

    void PlayYuYanJia(const std::string& userid);
    void YuYanJiaPlayAni();
    void NvPlayAni(bool isduyao);
    void ShowPrey(const std::string& userid);      // lies there for the witch, until it is day
    void NvEasterAni(const std::string& userid);   // is saved
    void NvDuTargetAni(const std::string& userid); // is poisoned

    void Reset(bool isdestory);

private:
    // What follows an overlay. It comes once, also when nobody draws that, or when the next one comes first.
    class Afterwards {
    public:
        Callback<> Expect(const Ref<Object>& owner,
                          const Callback<>& then); // to be called at the overlay's end
        void Come();
        void Forget();

    private:
        Callback<> then_;
        StepTimer late_;
        int number_ = 0;
    };
    void PlayZhenYan(ZhenYanType iszhenyan, const Callback<>& action = {});
    void PlayBiaoXue(const Callback<>& action);
    void FallAsleep();
    void SitUp();

    enum class Change { Softly, AtOnce };
    Ref<RoleBase> Switch(const std::string& userid, const char* state, Change change);
    // Calls `next` after that time, unless they do something else before.
    void Then(const std::string& userid, float seconds, const std::function<void()>& next);
    void RaiseGhost(const std::string& userid, bool isreconnect);
    void OnAvatar(const Ref<Ai>& ai);

    bool IsSelfDead = false;
    std::set<std::string> fallen_; // for good, in this game
    std::string talker_, prey_;
    Map<std::string, engine::Tween> next_; // what people do after what they do now
    Afterwards eyes_, blood_;

    Ref<Node> guanghuangeffect, yuyanjiaeffect, wolfsureobj;
    List<Ref<Node>> wolfeffect;
    std::set<std::string> hurt_; // by the wolves' votes
    StepTimer ring_, claw_;
};
