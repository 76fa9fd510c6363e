// Ai: the avatar of somebody else in the room. What they send some ten times a second becomes smooth
// movement here, a little behind the truth.
#pragma once

#include "player/RoleBase.h"

class PlayerSet;
class Player;
class PreloadRoleModel;
class TakeRideComponent;
namespace engine {
struct Clip;
}

class Ai : public RoleBase {
    DESCRIBED(Ai)

    void AddSyncState(const Protos::SyncUserPosition& record); // when its turn comes
    void SyncState(const Protos::SyncUserPosition& record);    // now
    void SetSyncPosition(Vector3 position, float yaw, const std::string& trafficId, Vector3 local);
    void SetSyncAniState(const std::string& name);
    void ReservedLoadAnimator(const Shared<engine::Clip>& clip);
    void SetIsNeedDelay(bool delay); // false: records count when they come
    bool InLoading() const;          // a placeholder still stands for it

    virtual void Interpolate();
    virtual void VehicleEnterFun();
    virtual void VehicleExitFun();

    void StartLookTarget(const Ref<Player>& player); // for some seconds, once
    void StartLookTarget(const Ref<Node>& target);
    void EndLookToTarget();

    // -- Actions of two people -----------------------------------------------------------------------------
    void SelectSend(int kind); // the user has invited them
    void AiInterState(const std::string& uid);
    void AiDoingInter(const std::string& uid);
    void AiCancelState();
    void ClearDestroyFront(); // before it goes: lets go of whom it carries

    std::string AiUserId;
    Ref<PlayerSet> playerSet;
    bool IsStopUpdata = false;         // something else moves it
    bool IsAnimatorStopUpdata = false; // something else animates it
    Ref<TakeRideComponent> trc;
    bool mIsUseVehicle = false;
    bool isSugarAni = false;
    std::string uiddouble; // of the other person of an action
    bool isdong = false;
    bool isselectDo = false;
    int ActionType = 0;
};
