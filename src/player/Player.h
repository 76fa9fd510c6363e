// Player: the user's own avatar in a room: it walks, jumps, swims and dives, is pushed by what is there,
// and shows it all. PlayerController is the way to it; the obstacle race has an avatar of its own kind.
#pragma once

#include "core/events/Watcher.h"
#include "player/RoleBase.h"

namespace engine {
class CharacterController;
struct Clip;
} // namespace engine

enum class ActionIdleExecute { Default, Song };

class Player : public RoleBase {
    DESCRIBED(Player)

    static constexpr Event<Vector3> PlayerMoveVelocity{"PlayerMoveVelocity"};
    static constexpr Event<bool> showswing{"showswing"}; // in the water, or out of it
    static constexpr Event<bool, bool> waterStateChange{"waterStateChange"}; // on it, under it
    static constexpr Event<Ref<Player>> jumponplatform{"jumponplatform"};
    static constexpr Event<Ref<Player>> jumponDown{"jumponDown"};

    // -- Moving ------------------------------------------------------------------------------------------
    void SetInput(float x, float z, bool iswalk); // a direction in the world
    void SetInputNoAction(float x, float z, bool iswalk);
    virtual void StopMove();
    virtual void StopMoveNoAciton();
    virtual void Jump();
    void JumpNoAction();
    void JumpByForce(Vector3 force);
    void AutoMove(Vector3 target, const Callback<>& callback); // walks there by itself
    void StopAutoMove();
    void AddSpeed(float speed); // from things in the room
    void SetPlayerRot(bool can);
    void SetEnableCharacterController(bool on);
    void SwimUpDown(bool on);

    // -- Forces: a push fades, a current lasts --------------------------------------------------------------
    virtual void AddForce(Vector3 add);
    virtual void SetContinueForce(Vector3 force);
    virtual void ClearAllForce();

    // -- How it looks ----------------------------------------------------------------------------------------
    void Dance();
    void Stand(float blend, bool iscross);
    void ToStandAni();
    void PlayReserved(const Shared<engine::Clip>& clip, bool playcomtostand);
    void PlayReservedLoop(const Shared<engine::Clip>& clip, bool playcomtostand);
    void ActionCom() override;
    void RegistState() override;
    virtual void ToMoveAni(bool iswalk);
    virtual void ToBagToolAni(bool iswalk);
    virtual void BagToolIdle();
    virtual void TriggerGameComponent();
    void SetDefAni(int aniDefType);

    const Ref<engine::CharacterController>& characterController() const {
        return _CharacterController;
    }
    bool IsJump() const { return isjump; }
    bool IsMoving() const { return iscontromoveing; }
    float getmovespeed() const { return _movespeed; }
    Vector3 getmovedir() const { return dir; }

    float jumpToolSpeed = 1, moveToolSpeed = 1; // of what it holds
    bool useGravity = true;
    float gravity = -12;
    bool isswimming = false;
    bool isSwimUpDown = false; // under the surface
    bool isInWater = false;
    bool isInAir = false; // in a pocket of air under water
    bool canSwimUpDown = false;
    ActionIdleExecute actionIdle = ActionIdleExecute::Default;

protected:
    Ref<engine::CharacterController> _CharacterController;
    float _movespeed = 0;
    Vector3 dir, velocity;
    bool iscontromoveing = false;
    bool isjump = false;
};
