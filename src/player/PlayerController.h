// PlayerController: the one way to the user's own avatar. It makes one for each scene that asks, and
// brings it the joystick, the buttons and the camera.
//
//   PlayerController::GetInstance()->CreateRole({this, &HomeController::OnPlayer});
//   if (auto player = OwnPlayer()) player->Jump();
//
// Not in use yet: IsCreateRole, GetCustomRoleOffsetHigh, SetInteration.
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"
#include "player/Player.h"

class PlayerCamera;
class RoleHeadLookAt;
enum class UseInteractionState : int;
namespace VantaClient {
enum class FaceType;
}

enum class OldClip { Ends, GoesOn }; // of who begins or ends to swim

// Whether joystick and jump button steer the avatar. What takes them away, such as a game or a slide, is heard by
// whoever has them just then.
class Steering {
public:
    operator bool() const { return isOn_ && !isTaken_; }
    bool IsOn() const { return isOn_; } // no game or story rests it, whoever has the avatar
    Steering& operator=(bool on) {
        if (!on)
            taken();
        isOn_ = on;
        return *this;
    }
    Listeners<> taken;

private:
    friend class PlayerController;
    bool isOn_ = true;
    bool isTaken_ = false; // with the avatar
};

class PlayerController final : public Singleton<PlayerController> {
    DESCRIBED(PlayerController)

    // A new one in place of an earlier one; `action` runs when it stands there.
    void CreateRole(const Callback<>& action, const Ref<Node>& par = {});
    // The same on the way into a place. An avatar takes long to make, and so does the page that `enter` opens: that
    // runs a frame later. Until `enter` gives the avatar its body back, it meets nothing where `place` puts it.
    void BringIn(const Callback<>& place, const Callback<>& enter);
    bool IsCreateRole() const { return _iscreate; }    // ever
    const Ref<Player>& roles() const { return _role; } // none before it is made
    void SetRole(const Ref<Player>& newPlayer) { _role = newPlayer; }
    void HidePlayer();

    // -- Its place; without an avatar these do nothing ------------------------------------------------------
    // Takes over the direction, too, and brings it back into sight.
    void SetRolePosition(const Ref<Node>& at);
    void SetRolePosition(Vector3 position);
    void SetRoleEuler(Vector3 angles);
    static constexpr Vector3 Away{-1000, -100, -100}; // out of every picture
    void Park();                                  // there, hidden, until a place makes a new one
    void SetRoleRandomBornPosition(Vector3 near); // within 2 steps
    // As far as there is no wall: behind it there may be no floor.
    static Vector3 FreeWay(Vector3 from, Vector3 way);
    Vector3 GetRolePosition() const;
    void EnableCharacterController(bool enable);
    float GetCustomRoleOffsetHigh() const { return _role ? OffsetHigh(*_role) : 0; }
    static float OffsetHigh(const RoleBase& avatar); // from its toes up to its place

    // -- Who has it -------------------------------------------------------------------------------------------
    // Whoever moves the avatar, or holds it, takes it before anything else. `end` ends that at once, for
    // whoever takes it next.
    //
    //   controller->Take({this, &LadderComponent::Release});
    //   controller->GiveBack({this, &LadderComponent::Release}); // nothing, once another one has it
    //
    // With a kind the user is busy, and CLoadComponent::IsInteraction_ing() keeps others away. Without one,
    // as on a ladder or a slide, anything else may have the avatar.
    enum class Stick { Taken, Free }; // Free: as on a bench, where moving ends it, or in a car
    void Take(const Callback<>& end, UseInteractionState as = {}, Stick stick = Stick::Taken);
    void GiveBack(const Callback<>& end);
    void EndUse();                        // whoever has it
    void SetIdle(UseInteractionState as); // at what they are while nobody has it: Game, in a round

    // -- What it does -----------------------------------------------------------------------------------------
    Steering IsContorl;
    void PutGunAway() { IsContorl.taken(); } // a gun has the camera and the stick
    void SetInput(float x, float y);
    void LetGo();                       // stands; the stick counts again once it was let go
    Vector3 WayOf(Vector2 stick) const; // where it leads in the world, as the camera sees it
    void Jump();
    void Dance();
    void Stand(); // walks on if the stick is held
    void GoOn();  // after something that has stopped it
    void Swing(bool isswing, OldClip clip = OldClip::Ends);
    void SwimUpDown(float v);
    void MoveToTarGet(Vector3 target, const Callback<>& action);
    void StopMoveToTarGet();
    void SetInteration();
    void SetAnidefType(AniDefType aniDefType);
    void PlayerReserved(const Shared<engine::Clip>& clip, ClipEnd end = ClipEnd::Stands);
    void PlayerReserved(const std::string& face_blendshape, VantaClient::FaceType faceType);
    void PlayerRoload();                      // wears what the account does, with a face of its own
    void CameraNearPlayer(Vector3 camerapos); // see HideFrom

    int itemid = 1; // of the door that the user came through
    bool iscutscening = false;

    void PlayerFootballShootAimation(const Any& animation);

protected:
    void Created() override;
    void PerFrame() override;

private:
    void OnBuilt(const Ref<Node>& avatar, const Ref<Node>& par, const Callback<>& action);
    void Listen(bool on);
    void OnTaken();
    void UpdateHead(float time);
    void TakeKeys();
    Ref<RoleHeadLookAt> Head();
    Routine TellOfShot(float seconds);

    Callback<> end_;                    // of whoever has the avatar
    UseInteractionState as_{}, idle_{}; // what the user is at with them, and without

    Ref<PlayerCamera> _playerCamera;
    Ref<Player> _role;
    Ref<Node> playerModel; // carries the avatar
    bool _iscreate = false;
    Latest body_{this};
    bool isListening_ = false;
    Vector2 keys_; // where the held ones pointed in the last frame

    // While nobody steers it, it looks around.
    Ref<RoleHeadLookAt> lookTargetCom;
    bool isinput = false;
    bool isResting_ = false; // a thumb, on the stick
    Vector2 stick_;
    bool inLook = false;
    float randomNowTime = 0;
    std::optional<float> randomKeepNowTime; // while it looks aside
};

// The user's own avatar; none before it is made.
inline const Ref<Player>& OwnPlayer() { return PlayerController::GetInstance()->roles(); }
