// What Player does in each frame. All of it comes to the same at any rate of frames.
#include "player/Player.h"

#include "avatar/body/CustomRoleController.h"
#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "player/PlayerAudioMgr.h"
#include "player/PlayerController.h"
#include "ui/widgets/ScreenPart.h"

using enum animatorStateId;
using engine::Physics, engine::Triggers;

// How much of the way to its goal something has gone after `time`, when it goes `pace` of it in a second.
static float Part(float pace, float time) { return 1 - std::exp(-pace * time); }

static int Ground() { return ~engine::Layers::Mask({"player"}); }

// Whatever hangs over the world keeps off it, also where nobody has a name.
static void SpareOwnFace(const Player& player) {
    static PerWorld<Ref<Node>> top;
    if (!*top || !(*top)->IsUnder(player.ThisNode()))
        *top = player.ThisNode().FindDeep("Bip001 HeadNub");
    if (*top && player.Shown() == 1)
        ScreenPart::SpareFace((*top)->Position());
}

void Player::PerFrame() {
    // It has got another body.
    if (!animator && ThisNode().GetBelow<engine::Animator>(Inactive::Include)) {
        animatorstate = {};
        Created();
        FirstRun();
    }
    float time = Clock::FrameTime();
    if (iscontromoveing)
        Steer(time);
    else if (_movespeed > 0)
        Coast(time);
    if (HasBody()) {
        FeelGround(time);
        Fall(time);
    }
    CheckWater();
    if (movetarget)
        AutoMoveStep(time);
    LoseForce(time);
    left_ = ThisNode().Position();
    SpareOwnFace(*this);
}

void Player::TurnTo(Vector3 direction, float time) {
    if (direction.LengthSquared() > 0)
        ThisNode().SetRotation(Quaternion::Slerp(
            ThisNode().Rotation(), Quaternion::LookAlong(direction), Part(_rotateoffset, time)));
}

// How fast its way follows the stick, and how fast it comes to rest: within two hand's breadths.
constexpr float TurnPace = 16, StopPace = 16;

void Player::Steer(float time) {
    float pace = Part(DataController::CustomArg->AcceleratedSpeed, time);
    if (_movespeed <= 0)
        heading = dir;
    _movespeed += (_movetargetspeed - _movespeed) * pace;
    heading += (dir - heading) * Part(TurnPace, time);
    if (HasBody())
        _CharacterController->Move((heading * _movespeed + force + continueForce) * time);
    if (iscontroroting)
        TurnTo(dir, time);
    Watcher::Dispatch(MessageTypes::PlayerMoveVelocity,
                      _CharacterController ? _CharacterController->Velocity() : Vector3());
}

void Player::Coast(float time) {
    if ((ThisNode().Position() - left_).LengthSquared() > 1e-6f) // it was put elsewhere
        _movespeed = 0;
    float before = _movespeed;
    _movespeed -= _movespeed * Part(StopPace, time);
    if (_movespeed < 0.1f)
        _movespeed = 0;
    if (HasBody())
        _CharacterController->Move(heading * ((before + _movespeed) / 2 * time));
}

void Player::FeelGround(float time) {
    if (velocity.y >= 0)
        return;
    Node& node = ThisNode();
    if (isjump) {
        if (Physics::FindInSphere(node.Position() + Vector3::Up * 0.22f, 0.26f, Ground(),
                                  Triggers::Skip)
                .empty())
            return;
        force.y = 0;
        JundgerJump(false);
        return;
    }
    constexpr float Hold = -2;    // onto slopes and steps that go down
    constexpr float Step = 0.45f; // a longer fall looks like a jump, and lands like one
    bool wasOnGround = isOnGround;
    isOnGround = Physics::CastRay(node.Position() + Vector3::Up * 0.5f, node.Up() * -1, 0.6f,
                                  Ground(), Triggers::Skip)
                     .has_value() ||
                 _CharacterController->IsGrounded(); // the ray may miss an edge
    fallen_ = isOnGround ? 0 : fallen_ + time;
    if (isOnGround)
        velocity.y = useGravity ? Hold : 0;
    else if (wasOnGround && velocity.y <= Hold)
        velocity.y = 0; // over an edge the fall begins without speed
    else if (fallen_ > Step && useGravity && !isInWater && !isNoAction)
        JundgerJump(true);
}

void Player::Fall(float time) {
    float before = velocity.y;
    if (useGravity)
        velocity.y += gravity * time;
    else if (isInWater)
        Float(time);
    Vector3 way = (velocity + force + continueForce) * time;
    way.y -= (velocity.y - before) / 2 * time;
    _CharacterController->Move(way);
}

// Who fell in plunges, slows down and comes up again until the shoulders are at the surface. Who dives of their
// own will stays down there.
void Player::Float(float time) {
    constexpr float Pace = 7, Drag = 4;
    if (velocity.y < -1)
        comesUp_ = true;
    if (continueForce.y != 0)
        comesUp_ = false;
    if (isjump || continueForce.y != 0 || (water_ == Water::Under && !comesUp_)) {
        velocity.y *= isjump ? 1 : std::exp(-Drag * time);
        return;
    }
    // A spring that doesn't swing: where it pulls to, and how fast that is reached after `time`.
    float above = 0.97f * shoulder_ - underWaterDepth;
    velocity.y = (velocity.y - Pace * (velocity.y + Pace * above) * time) * std::exp(-Pace * time);
}

void Player::AutoMoveStep(float time) {
    constexpr float Pace = 1.8f;
    Vector3 way = *movetarget - ThisNode().Position();
    float step = Pace * time;
    dir = way.Normalised();
    if (way.Length() > std::max(step, 0.05f)) {
        ThisNode().SetPosition(ThisNode().Position() + dir * step);
        TurnTo({dir.x, 0, dir.z}, time);
    } else {
        ThisNode().SetPosition(*movetarget); // the last step of a long frame may be a large one
        StopAutoMove();
    }
}

void Player::LoseForce(float time) {
    float lost = friction * (isOnGround ? 1200 : 120) * time;
    float left = force.Length() - lost;
    force = left > 0 ? force.Normalised() * left : Vector3();
}

// -- Water ---------------------------------------------------------------------------------------------------

void Player::SetWater(Water now) {
    if (std::exchange(water_, now) == now)
        return;
    const bool under = now == Water::Under;
    Watcher::Dispatch(MessageTypes::waterStateChange, now == Water::Surface, under);
    auto sounds = PlayerAudioMgr::instance();
    if (under)
        sounds->PlayAudio("Audio/swimmingunderwater", "underwater",
                          {.isListLoop = true, .isSourceLoop = true});
    else
        sounds->StopAudio("underwater");
}

void Player::CheckWater() {
    Vector3 feet = ThisNode().Position();
    const bool isHeld = !HasBody(); // by a seat or a ride, which may have taken it out of the water
    if (roleController && isOnGround && !isHeld && !isInWater) { // measured only while it stands
        shoulder_ = roleController->GetShoulderY() - feet.y;
        mouth_ = (shoulder_ + roleController->GetHeadTopY() - feet.y) / 2;
    }
    auto surface = isInAir || isHeld ? std::nullopt
                                     : Physics::CastRay(feet, Vector3::Up, Physics::Endless,
                                                        engine::Layers::Mask({"Water"}));
    if (!surface) {
        underWaterDepth = 0;
        SetWater(Water::None);
        if (isInWater)
            continueForce = {};
    } else {
        float depth = underWaterDepth = surface->distance;
        if (depth > mouth_)
            SetWater(Water::Under);
        else if (water_ == Water::Under ? depth <= shoulder_ : depth >= shoulder_)
            SetWater(Water::Surface);
        else if (water_ != Water::Under && depth < 0.8f * shoulder_) {
            if (water_ == Water::Surface)
                continueForce = {};
            SetWater(Water::None);
        }
        canSwimUpDown = depth >= 1.1f * shoulder_;
    }

    const bool inWater = water_ != Water::None, isUnder = water_ == Water::Under;
    if (inWater != isInWater) {
        isInWater = inWater;
        Watcher::Dispatch(MessageTypes::showswing, inWater);
        if (!inWater) {
            const bool goesOn = isjump || isHeld; // it leaps out of the water, or sits
            PlayerController::GetInstance()->Swing(false, goesOn ? OldClip::GoesOn : OldClip::Ends);
            isSwimUpDown = comesUp_ = false;
        }
    }
    if (inWater && velocity.y <= 0)
        isjump = false;
    if (water_ == Water::Surface && !isswimming)
        PlayerController::GetInstance()->Swing(true);
    if (isUnder != isSwimUpDown)
        SwimUpDown(isUnder);
}

void Player::SwimUpDown(bool on) {
    isSwimUpDown = on;
    if (on) {
        useGravity = false;
        if (iscontromoveing)
            SwitchState(downswim, Softly);
        else
            SwitchState(CurState() == downswim ? swimtoswimstand : downswimstand, Softly);
        return;
    }
    useGravity = !isswimming;
    if (isswimming)
        SwitchState(iscontromoveing ? swrun : swidle, Softly);
    else
        SwitchState(iscontromoveing ? run : idle, Softly);
    continueForce = {};
}
