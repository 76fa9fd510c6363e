// Player: the user's own avatar in a room: it walks, jumps, swims and dives, is pushed by what is there,
// and shows it all. PlayerController is the way to it; the obstacle race has an avatar of its own kind.
// Not in use yet: PlayReservedLoop, getmovespeed, getmovedir.
#pragma once

#include "core/module/MoxEventType.h"
#include "player/RoleBase.h"

namespace engine {
class CharacterController;
struct Clip;
} // namespace engine

namespace VantaClient {
class CustomRoleController;
}
namespace DANGame {
class TPSWeaponData;
}
namespace ObjComponentConfig {
class ComponentData;
class FPSWeaponComponentData;
} // namespace ObjComponentConfig
namespace Protos {
struct MoxFpsHitSync;
}

enum class ActionIdleExecute { Default, Song };
enum class ClipEnd { Stands, Stays }; // what somebody does after it

class Player : public RoleBase {
    DESCRIBED(Player)

    // -- Moving ------------------------------------------------------------------------------------------
    void SetInput(float x, float z, bool iswalk); // a direction in the world
    void SetInputNoAction(float x, float z, bool iswalk);
    virtual void StopMove();
    virtual void StopMoveNoAciton();
    virtual void Jump();
    void SetNoActions(bool on) { noActions_ = isNoAction = on; } // somebody else chooses its clips
    bool HasNoActions() const { return noActions_; }
    void SetWay(Vector3 way) { dir = {way.x, 0, way.z}; } // while it moves
    void JumpNoAction();
    virtual void JumpByForce(Vector3 force); // not while it rises
    void EndJump(); // at once, without a landing: something takes it out of the air
    void AutoMove(Vector3 target, const Callback<>& callback); // walks there by itself
    void StopAutoMove();
    void AddSpeed(float speed); // from things in the room
    void SetPlayerRot(bool can);
    void SetEnableCharacterController(bool on) override;
    virtual bool HasBody() const; // false while something else holds or moves it
    void SwimUpDown(bool on);

    // -- Forces: a push fades, a current lasts --------------------------------------------------------------
    virtual void AddForce(Vector3 add);
    virtual void SetContinueForce(Vector3 force);
    virtual void ClearAllForce();

    // -- How it looks ----------------------------------------------------------------------------------------
    void Dance();
    void Stand(float blend = 0);
    void ToStandAni();
    void EndClip(); // a dance, say: something else moves the legs now
    void PlayReserved(const Shared<engine::Clip>& clip, ClipEnd end = ClipEnd::Stands);
    void PlayReservedLoop(const Shared<engine::Clip>& clip);
    void ActionCom() override;
    void RegistState() override;
    virtual void ToMoveAni(bool iswalk);
    virtual void ToBagToolAni(bool iswalk);
    virtual void BagToolIdle();
    void SetDefAni(AniDefType aniDefType);

    // -- What it holds and turns into, told to the room ------------------------------------------------------
    void PlayTPS(const Ref<Node>& weaponmodel, const Shared<DANGame::TPSWeaponData>& data);
    void ExitTPS();
    void PlayFPS(const Ref<Node>& weaponmodel,
                 const Shared<ObjComponentConfig::FPSWeaponComponentData>& data);
    void ExitFPS();
    // The thing of a loaded bundle, at a HoldPlace.
    Ref<Node> SetGobjToNode(const std::string& key, const std::string& place);
    void ClearNodeGobj(const std::string& key) override;
    void PlayerShapeShift(bool on, const std::string& shapekey); // "": what stands near

    // -- What happens to it in games ---------------------------------------------------------------------------
    using Trigger = MoxEventType::GameComponentTrigger;
    virtual void TriggerGameComponent(Trigger trigger,
                                      const Shared<ObjComponentConfig::ComponentData>& data);
    void TriggerTrap(); // back to where it last revived
    // From now on traps send it there: to the first child of its "pointnode".
    void TriggerRevivePoint(const Ref<Behaviour>& component);
    const Ref<Behaviour>& RevivePoint() const { return curRevivePointComponent; } // the last one
    void SyncBeHitByBullet(const Protos::MoxFpsHitSync& hit);
    void BeHitByBullet(const Shared<DANGame::TPSWeaponData>& gun);

    const Ref<engine::CharacterController>& characterController() const {
        return _CharacterController;
    }
    bool IsJump() const { return isjump; }
    bool IsMoving() const { return iscontromoveing; }
    float UnderWaterDepth() const { return underWaterDepth; } // of its feet
    float getmovespeed() const { return _movespeed; }
    Vector3 getmovedir() const { return dir; }

    float jumpToolSpeed = 1, moveToolSpeed = 1; // of what it holds
    float jumpSpeed = 30; // the square of the speed at which it leaves the ground
    bool useGravity = true;
    float gravity = -12;
    float friction = 0.1f;
    bool isswimming = false;   // at the surface
    bool isSwimUpDown = false; // under it
    bool isInWater = false;
    bool isInAir = false; // in a pocket of air under water
    bool canSwimUpDown = false;
    bool isOnGround = false;
    ActionIdleExecute actionIdle = ActionIdleExecute::Default;
    List<animatorStateId> songIdel{animatorStateId::songDefault4};
    Ref<Behaviour> JumpComponent; // the platform that it stands on, which wants to know of jumps

protected:
    void Created() override;
    void FirstRun() override;
    void PerFrame() override;
    void Enabled() override;
    void Disabled() override;

    Ref<engine::CharacterController> _CharacterController;
    float _movespeed = 0, _movetargetspeed = 0, _extracomponentspeed = 0;
    Vector3 dir;      // where it is steered to
    Vector3 heading;  // where it goes: it needs a moment to follow
    Vector3 velocity; // its own, up and down
    Vector3 force, continueForce;
    bool iscontromoveing = false;
    bool iscontroroting = true;
    bool isjump = false;

private:
    void Steer(float time);
    void Coast(float time);
    void FeelGround(float time);
    void Land();
    void Fall(float time);
    void Float(float time);
    void AutoMoveStep(float time);
    void LoseForce(float time);
    void CheckWater();
    enum class Water { None, Surface, Under };
    void SetWater(Water now);
    void TurnTo(Vector3 direction, float time);
    void Begin(float speed, bool isNoAction);
    void JundgerJump(bool isstart);
    void JumpToGroundStand();
    Routine IELand(std::string clip);
    void Rest(animatorStateId idle, float blend);
    void TellPlatform();
    Routine IDelayIdle(std::string hit);
    void FreeHands();
    void TellGun();
    void PutGunAway();

    Ref<VantaClient::CustomRoleController> roleController;
    float _rotateoffset = 8.5f;
    std::optional<Vector3> movetarget; // while it walks by itself
    Callback<> automove;
    bool isNoAction = false;
    bool noActions_ = false;     // no jumps or falls, either
    bool walks_ = false;         // rather than runs, while it is steered
    std::optional<float> startP; // the height from which it jumped
    Routine landing_;
    float fallen_ = 0; // seconds without ground
    Vector3 left_;     // its place at the end of the last frame
    int SongIdelIndex = 0;
    Water water_ = Water::None;
    bool comesUp_ = false;              // after a plunge
    float shoulder_ = 1, mouth_ = 1.3f; // their heights while it stands
    float underWaterDepth = 0;
    Ref<Behaviour> curRevivePointComponent;
    std::string toldGun_; // as the others know it
};
