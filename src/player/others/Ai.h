// Ai: the avatar of somebody else in the room. What they send some ten times a second becomes smooth
// movement here, a little behind the truth.
// Not in use yet: StopSugarSync, GetResiduBloom.
#pragma once

#include "core/util/Latest.h"
#include "player/RoleBase.h"

#include <deque>

class PlayerSet;
class Player;
class PreloadRoleModel;
class RoleHeadLookAt;
class SugarEffectCtr;
class SugarRBModule;
class TakeRideComponent;
namespace Protos {
struct BulletDirect;
struct FpsAnimatorState;
struct FpsIKTarget;
struct FpsWeapon;
struct HoldNodeGobjSync;
struct MoxClipSync;
struct MoxEffectSync;
struct MoxFpsClipSync;
struct MoxFpsFireSync;
struct MoxFpsSync;
struct MoxTpsSync;
struct ShapeShiftSync;
struct SyncSugarAniState;
} // namespace Protos
namespace ObjComponentConfig {
class FPSWeaponComponentData;
}
namespace engine {
struct Clip;
}

class Ai : public RoleBase {
    DESCRIBED(Ai)

    bool IsBot() const { return AiUserId.contains("uid"); } // of a game; it holds nothing

    // -- Where they are -----------------------------------------------------------------------------------
    void AddSyncState(const Protos::SyncUserPosition& record); // when its turn comes
    void SyncState(const Protos::SyncUserPosition& record);    // now
    void SetSyncPosition(Vector3 position, float yaw, const std::string& trafficId, Vector3 local);
    // How long each record takes from now on.
    void SetInterval(float seconds) { interval = seconds; }
    void PutTo(Vector3 position, float yaw); // at once; what they sent before counts no more
    void SetIsNeedDelay(bool delay) {
        m_isNeedDelay = delay;
    } // false: records count when they come
    virtual void Interpolate();
    virtual void VehicleEnterFun();
    virtual void VehicleExitFun();
    void GetOff(); // what held them lets go: they stand there until they tell where they are

    // -- What they do -------------------------------------------------------------------------------------
    void SetSyncAniState(const std::string& name);         // what they are at, told again and again
    void Do(const std::string& name);                      // now, if need be once more
    void Dribble(const std::string& clip, float from = 0); // a basketball
    // Where they are by the newest record, which is shown a moment later. None on a ride, and before the first one.
    std::optional<std::pair<Vector3, Quaternion>> NewestPlace() const;
    Vector3 NewestPosition() const override;
    void ReservedLoadAnimator(const Shared<engine::Clip>& clip);
    bool InLoading() const;                          // a placeholder still stands for them
    void StartLookTarget(const Ref<Player>& player); // for some seconds, once
    void StartLookTarget(const Ref<Node>& target);
    void EndLookToTarget();

    // -- Actions of two people -----------------------------------------------------------------------------
    void SelectSend(int kind); // the user has invited them
    void AiInterState(const std::string& uid);
    void AiDoingInter(const std::string& uid);
    void AiCancelState();
    void ClearDestroyFront(); // before they go: lets go of whom they carry

    // -- Games and props -------------------------------------------------------------------------------------
    void SyncSugarAni(const Protos::SyncSugarAniState& state); // of the obstacle race
    void StopSugarSync();
    void TryAddRbModule();
    void ResetRbModule(); // it stands up
    void UpdataProp(const Protos::ShapeShiftSync& record);
    void PlayerShapeShift(bool on, const std::string& key); // "" is the nearest thing of the scene
    void SyncMoxEffect(const Protos::MoxEffectSync& record);
    void UpdataSetNodeGobj(const Protos::HoldNodeGobjSync& record);
    void SetGobjToNode(const std::string& key, const std::string& mes); // a HoldPlace
    void UpDataMoxClip(const Protos::MoxClipSync& record); // somebody's in a party game

    // -- Toy guns --------------------------------------------------------------------------------------------
    void UpdataTps(const Protos::MoxTpsSync& record);
    void PlayTPS(const Ref<Node>& model, const Shared<DANGame::TPSWeaponData>& data);
    void ExitTPS();
    void UpdataFps(const Protos::MoxFpsSync& record);
    void PlayFPS(const Ref<Node>& model,
                 const Shared<ObjComponentConfig::FPSWeaponComponentData>& data);
    void ExitFPS();
    void UpdataFpsFire(const Protos::MoxFpsFireSync& record);
    void UpdataFpsClip(const Protos::MoxFpsClipSync& record);
    void BeHitByBullet(const Shared<DANGame::TPSWeaponData>& gun);
    // One that stands in the room, too, and was taken from there.
    void PushFpsWeapon(const Protos::FpsWeapon& record);
    void FpsAnimatorStateFun(const Protos::FpsAnimatorState& record);
    void FpsIKSet(const Protos::FpsIKTarget& record);
    void Fire(const Protos::BulletDirect& record);
    void BulletHarm(float harm);
    float GetResiduBloom() const; // of 100

    std::string AiUserId;
    Ref<PlayerSet> playerSet;
    bool IsStopUpdata = false;         // something else moves them
    bool IsAnimatorStopUpdata = false; // something else animates them
    Ref<TakeRideComponent> trc;
    bool mIsUseVehicle = false;
    bool isSugarAni = false;
    std::string uiddouble; // of the other person of an action
    bool isdong = false;
    bool isselectDo = false;
    int ActionType = 0;

protected:
    void Created() override;
    void Enabled() override;
    void PerFrame() override;
    void Disabled() override;
    void Destroyed() override;

private:
    struct Pose {
        Vector3 position; // on a ride, relative to it
        float yaw = 0;
    };

    struct Boarding {
        std::string ride;
        Pose place; // in it
    };

    struct Ground {
        Ref<Node> thing; // none where nothing is that near
        Vector3 place;   // on it
        float height;
    };

    void ChoosePace(float time);
    void Replay(float time);
    void GoWithGround();
    void Board();
    Pose Now() const;
    void GoTo(const Pose& pose);
    void TrafficIDJupde(const std::string& trafficId);
    void ReservedLoadOk(const Shared<engine::Clip>& clip);
    void SetRace(const Protos::SyncSugarAniState& state);
    Routine IDelayIdle(std::string hit);
    Routine IETakeFromRoom(std::string guid, std::function<bool()> isWanted);
    enum class Gun { None, OverShoulder, ThroughEyes };
    void FetchGun(Gun kind, const std::string& model, const Callback<Ref<Node>>& came);
    void PutAway(Gun kind);
    void LoadComplete();

    std::optional<Boarding> boarding_; // what they are in, while that isn't here yet
    std::optional<Ground> ground_;     // what they stand on, since their last record
    Pose before, receive;              // it moves from one to the other in `interval` seconds
    bool issync = false;
    float elapsed = 0, interval = 0.1f;
    float pace_ = 1; // how fast that time goes
    bool m_isNeedDelay = true;
    std::deque<Protos::SyncUserPosition> mSyncStateCache;
    bool stoppedWithBall_ = false; // a lost link has stopped them on their way

    Shared<SugarEffectCtr> effectCtr; // both in the race only
    Ref<SugarRBModule> rbModule;
    // Counts changes, so that a gun that was put away while it loaded doesn't come.
    Latest gun_{this};
    Latest roomGun_{this};    // the same for those that stand in the room
    Gun lastGun_ = Gun::None; // which they have, or will have once it is there
    Ref<PreloadRoleModel> preloadModel;
    Ref<RoleHeadLookAt> lookTargetCom;
    bool looking = false, canlook = true;
    Routine lookTimer_;
};
