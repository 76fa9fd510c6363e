/*
 * Makes the user's avatar, places it, steers it and exchanges its body. CreateRole clears the old
 * avatar and asks for a body, and OnBuilt wraps that in a "Player" node, sets _role and only then
 * calls back. Stick and keys both arrive in SetInput, which notes the stick in stick_ even when
 * the avatar may not walk, so that PerFrame can start or redirect the walk later. IsContorl says
 * whether the stick steers, isinput whether it does so at the moment, and isResting_ that a held
 * stick is ignored until it is let go. CreateRole and PlayerRoload share body_, so a body that was
 * overtaken by a newer request is destroyed on arrival.
 */
#include "player/PlayerController.h"

#include "assets/download/Fetch.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/UserFaceData.h"
#include "components/framework/SceneElement.h"
#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/input/Keys.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Tween.h"
#include "inventory/pets/PetManager.h"
#include "inventory/tools/BagToolCtr.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "player/Footing.h"
#include "player/FreeView.h"
#include "player/PlayerCamera.h"
#include "player/PlayerGameComponentManager.h"
#include "player/PlayerSet.h"
#include "player/ShownFrom.h"
#include "player/hud/MoveHandle.h"
#include "room/PlayerSync.h"
#include "scene/light/LightShowControll.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(PlayerController, Singleton<PlayerController>, FIELDS(_role))

using engine::CharacterController;
using VantaClient::CustomRoleController, VantaClient::SaveData;

void PlayerController::Created() {
    Singleton::Created();
    ThisNode().Add<PlayerSync>();
    IsContorl.taken.Add({this, &PlayerController::OnTaken});
}

// Stops the avatar, since the stick no longer can.
void PlayerController::OnTaken() {
    // With this false and the stick still held, PerFrame starts the walk again as soon as
    // IsContorl allows it.
    isinput = false;
    if (_role)
        _role->StopMove();
}

// -- Making it -------------------------------------------------------------------------------------------

void PlayerController::CreateRole(const Callback<>& action, const Ref<Node>& par) {
    Watcher::Dispatch(MessageTypes::loadprogressdes, Translated("Create player..."));
    PalluSDK::PalluPlatformSDK::GetInstance()->scene_startcreate_player();
    EndUse(); // whatever holds the old avatar lets go
    Listen(false);
    Destroy(playerModel);
    playerModel = nullptr;
    // Until OnBuilt sets it again, the methods that test _role leave the avatar alone.
    _role = nullptr;

    // When it is asked for again meanwhile, only the last request gives an avatar.
    body_.Next();
    // The question whether the body is still wanted is asked on arrival, not now. An overtaken one
    // is destroyed, and its action is never called.
    Callback<Ref<Node>> built = [=, this, isWanted = body_.StillWanted()](const Ref<Node>& avatar) {
        if (isWanted() && avatar)
            OnBuilt(avatar, par, action);
        else
            Destroy(avatar);
    };
    // Takes the same callback, so the plain avatar, too, is dropped when a newer request has
    // overtaken it.
    auto asPlain = [built](const Json&) { // a plain avatar, when the user's own look can't be had
        CustomManager::Instance()->CreatePlayerModel(Gender::Woman, built, {.showload = true});
    };
    CustomManager::Instance()->CreatePlayer(built, {.showload = true}, asPlain);
}

// Runs in two steps: `place` as soon as the avatar is built, `enter` in a later call. Between them
// the avatar can be replaced, so `go` keeps the one it was made for and compares it with
// playerModel.
void PlayerController::BringIn(const Callback<>& place, const Callback<>& enter) {
    auto stands = [=, this] {
        place();
        EnableCharacterController(false); // the page that hears what it touches isn't open yet
        auto go = [=, this, avatar = playerModel] {
            // Not if the user is on the way to another place by now.
            if (avatar && avatar == playerModel)
                enter();
        };
        engine::CallLater(this, 0, {this, go});
    };
    CreateRole({this, stands});
}

void PlayerController::OnBuilt(const Ref<Node>& avatar, const Ref<Node>& par,
                               const Callback<>& action) {
    PalluSDK::PalluPlatformSDK::GetInstance()->scene_create_playerCom();
    playerModel = Create<Node>("Player", par);
    playerModel->SetLayer(engine::Layers::Number("player"));
    playerModel->SetTag(GameDefine::Layers::Player);
    playerModel->Persist();
    avatar->SetParent(playerModel, Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalRotation({});

    auto mover = playerModel->Add<CharacterController>();
    // The middle at 0.8 is half of the height of 1.6, so the shape stands with its foot on the
    // node's origin. Whoever changes one of the numbers has to change the other.
    mover->SetCentre({0, 0.8f, 0});
    mover->SetSize(0.26f, 1.6f);
    mover->minMoveDistance = 0.001f;
    mover->slopeLimit = 90;
    mover->stepOffset = 0.15f;
    mover->skinWidth = 0.01f;
    _role = playerModel->Add<Player>(); // needs the two parts above
    playerModel->Add<PlayerGameComponentManager>()->Init(_role);
    playerModel->Add<Footing>();

    Listen(true);
    // Hearers find _role set and the avatar listening, but the camera is told to follow it only
    // afterwards.
    Watcher::Dispatch(MessageTypes::createplayer, _role);
    _iscreate = true;
    _playerCamera = CameraController::GetInstance()->GetPlayerCamera();
    CameraController::GetInstance()->SetCharactor(playerModel);
    Log::Info("玩家创建完成");
    // Comes last, so that the caller can already place the avatar and use the camera.
    action();
}

void PlayerController::Listen(bool on) {
    // Without this test a repeated call would register the handlers twice and forget a stick that
    // is being held.
    if (isListening_ == on)
        return;
    isListening_ = on;
    stick_ = {}; // nothing tells the stick's end while this doesn't listen
    isResting_ = false;
    Hearing change(this, on);
    change(MessageTypes::movehandle, &PlayerController::SetInput);
    change(MessageTypes::jumphandle, &PlayerController::Jump);
    change(MessageTypes::dancehandle, &PlayerController::Dance);
    change(MessageTypes::PlayerFootballShootAimation,
           &PlayerController::PlayerFootballShootAimation);
}

void PlayerController::HidePlayer() {
    if (_role)
        _role->ThisNode().SetActive(false);
}

// -- Its place ---------------------------------------------------------------------------------------------

void PlayerController::SetRolePosition(const Ref<Node>& at) {
    if (!_role)
        return;
    _role->ThisNode().SetActive(true);
    // Without a node the avatar is only shown again, where it stands.
    if (!at)
        return;
    SetRolePosition(at->Position());
    SetRoleEuler(at->Angles());
}
void PlayerController::SetRolePosition(Vector3 position) {
    if (!_role)
        return;
    engine::KillTweens(_role); // ends a step aside after a hug
    _role->ThisNode().SetPosition(position);
}
// The camera lets go first, or it would follow the avatar to Away. SetRolePosition with a node
// shows the avatar again, but the character controller has to be enabled separately.
void PlayerController::Park() {
    if (_playerCamera &&
        _playerCamera->Charactor() == playerModel) // or somebody on the maker's stage
        _playerCamera->SetCharactor({}, 0);
    SetRolePosition(Away);
    EnableCharacterController(false);
    Stand();
    HidePlayer();
}
void PlayerController::SetRoleEuler(Vector3 angles) {
    if (_role)
        _role->ThisNode().SetAngles(angles);
}

// Tries up to 20 random spots, at most 2 to each side of `near` on both axes, and keeps the one
// with the longest free view ahead. It ends early once a view reaches 4. When no spot can be
// stepped to with a view above 0, the avatar lands on `near` itself.
void PlayerController::SetRoleRandomBornPosition(Vector3 near) {
    constexpr int Tries = 20;
    constexpr float View = 4; // as far the camera is before the face
    const Vector3 ahead = _role ? _role->ThisNode().Forward() : Vector3::Forward;
    Vector3 place = near;
    float best = 0;
    for (int i = 0; i < Tries && best < View; ++i) {
        Vector3 way(GameTool::Random(-2.f, 2.f), 0, GameTool::Random(-2.f, 2.f));
        // FreeWay shortens the step at a wall, so the spot is tested where the avatar would really
        // end up.
        Vector3 chosen = near + FreeWay(near, way), eyes = chosen + Vector3::Up * 1.4f;
        if (!Footing::CanStepTo(chosen, near))
            continue;
        float view = FreeView(eyes, ahead * View + Vector3::Up * 0.8f);
        if (view <= best)
            continue;
        best = view;
        place = chosen;
    }
    SetRolePosition(place);
}
// Gives the part of `way` that a body can go before it hits something. With a way of length 2 and
// a hit at 1.2, it returns the same direction with length 1.15; the 0.05 keeps a gap. A hit nearer
// than 0.05 gives a zero step, not one backwards.
Vector3 PlayerController::FreeWay(Vector3 from, Vector3 way) {
    // Thinner than a body, so that a thing it already touches doesn't stop it.
    constexpr float Wide = 0.25f;
    if (auto hit =
            engine::Physics::CastSphere(from + Vector3::Up * 0.7f, Wide, way.Normalised(),
                                        way.Length(), Surroundings(), engine::Triggers::Skip))
        return way.Normalised() * std::max(hit->distance - 0.05f, 0.f);
    return way;
}
// Without an avatar this is the origin, which a caller can't tell from a real place there.
Vector3 PlayerController::GetRolePosition() const {
    return _role ? _role->ThisNode().Position() : Vector3();
}
void PlayerController::EnableCharacterController(bool enable) {
    if (_role)
        _role->SetEnableCharacterController(enable);
}
// How far the avatar's origin lies above its toe: an origin at 1.0 and a toe at 0.9 give 0.1. It
// is 0 when there is no body or no such toe.
float PlayerController::OffsetHigh(const RoleBase& avatar) {
    auto body = avatar.ThisNode().GetBelow<CustomRoleController>();
    auto toe = body ? body->ThisNode().FindDeep("Toe_0_L 1") : nullptr;
    return toe ? avatar.ThisNode().Position().y - toe->Position().y : 0;
}

// -- Steering ------------------------------------------------------------------------------------------------

static Vector3 Flat(Vector3 direction) { return Vector3(direction.x, 0, direction.z).Normalised(); }

// Where the stick leads: what is up on it is ahead for the camera.
Vector3 PlayerController::WayOf(Vector2 stick) const {
    // Only the direction counts here: (0, 0.5) and (0, 1) both lead straight ahead. How far the
    // stick is pushed goes to the avatar separately, as the test for a length below 1. Flat takes
    // the camera's tilt out, so looking down doesn't shorten the way. Without a camera the axes of
    // the world serve.
    Vector2 way = stick.Normalised();
    auto camera = _playerCamera ? _playerCamera->GetCameraTran() : nullptr;
    Vector3 right = camera ? Flat(camera->Right()) : Vector3::Right;
    Vector3 ahead = camera ? Flat(camera->Forward()) : Vector3::Forward;
    return right * way.x + ahead * way.y;
}

// Stops the avatar until the stick is let go: a thumb that rests there while the other one taps means nothing.
void PlayerController::LetGo() {
    isinput = false;
    // Either sign of a held stick is enough, as stick_ is emptied by Listen while the thumb may
    // still be down.
    isResting_ = stick_ != Vector2() || MoveHandle::Way() != Vector2();
    if (_role)
        _role->StopMove();
}

void PlayerController::SetInput(float x, float y) {
    bool moves = x != 0 || y != 0;
    // Noted before the returns below, as PerFrame reads it to start a walk that isn't possible
    // yet.
    stick_ = {x, y};
    if (isResting_) {
        // Not every (0, 0) comes from the thumb.
        isResting_ = moves || MoveHandle::Way() != Vector2();
        return;
    }
    if (moves)
        SceneElement::PlayAction();
    if (!IsContorl || !_role)
        return;
    // True only when walking starts or ends. From (0, 0) to (0, 1) the head goes back to the
    // middle and the timers of UpdateHead restart; from (0, 1) to (1, 0) nothing here happens.
    if (moves != std::exchange(isinput, moves)) {
        inLook = !moves; // looks around once it stands
        if (moves && Head())
            Head()->SetOffset({});
        randomNowTime = 0;
        randomKeepNowTime.reset();
    }
    if (!moves)
        return _role->StopMove();
    Watcher::Dispatch("playermove", true);
    Vector3 to = WayOf(stick_);
    // The last argument is true for a stick that isn't pushed all the way: (0.6, 0.6) has a
    // squared length of 0.72, while (0, 1) has exactly 1 and gives false.
    _role->SetInput(to.x, to.z, stick_.LengthSquared() < 1);
}

void PlayerController::Jump() {
    if (!IsContorl || !_role)
        return;
    SceneElement::PlayAction();
    _role->Jump();
}
void PlayerController::Dance() {
    if (!_role)
        return;
    SceneElement::PlayAction();
    _role->Dance();
}
void PlayerController::Stand() {
    if (!_role)
        return;
    _role->isswimming = false;
    if (_role->IsMoving()) // goes on walking, as a held stick tells nothing new
        return _role->ActionCom();
    _role->Stand(Player::Softly);
}
// For the end of something that interrupted the walk: the stick tells only changes, so its last
// position is sent once more.
void PlayerController::GoOn() {
    if (isinput && IsContorl)
        SetInput(stick_.x, stick_.y);
    else
        Stand();
}

void PlayerController::Swing(bool isswing, OldClip clip) {
    if (!_role)
        return;
    // Swimming and gravity exclude each other, so both are set even when the old clip goes on.
    // Otherwise the new state follows from two questions: in water swrun or swidle, on land run or
    // idle, the first of each pair while the avatar moves.
    _role->isswimming = isswing;
    _role->useGravity = !isswing;
    if (clip == OldClip::GoesOn)
        return;
    using enum animatorStateId;
    bool moves = _role->IsMoving();
    _role->SwitchState(isswing ? (moves ? swrun : swidle) : (moves ? run : idle), Player::Softly);
}
void PlayerController::SwimUpDown(float v) {
    // Down is possible at any time, up only with canSwimUpDown. A v of 0.5 gives a force of 1
    // upwards, or none without that flag; a v of 0 sets the force to zero.
    if (_role)
        _role->SetContinueForce(v <= 0 || _role->canSwimUpDown ? Vector3(0, 2 * v, 0) : Vector3());
}
void PlayerController::MoveToTarGet(Vector3 target, const Callback<>& action) {
    // Whatever holds the avatar lets go before the walk begins.
    EndUse();
    if (_role)
        _role->AutoMove(target, action);
}
void PlayerController::StopMoveToTarGet() {
    if (_role)
        _role->StopAutoMove();
}
void PlayerController::SetInteration() {
    if (_role)
        _role->StopMove();
    IsContorl = true;
}

// -- How it looks ----------------------------------------------------------------------------------------------

void PlayerController::SetAnidefType(AniDefType aniDefType) {
    if (_role)
        _role->SetDefAni(aniDefType);
}
void PlayerController::PlayerReserved(const Shared<engine::Clip>& clip, ClipEnd end) {
    if (_role)
        _role->PlayReserved(clip, end);
}
void PlayerController::PlayerReserved(const std::string& face_blendshape,
                                      VantaClient::FaceType faceType) {
    auto body = _role ? _role->ThisNode().GetBelow<CustomRoleController>() : nullptr;
    if (!body)
        return;
    // A record made just for this call, in which only the blendshape is filled in.
    auto face = Create<VantaClient::UserFaceData>();
    face->face_blendshape = face_blendshape;
    CustomManager::Instance()->ChangeFace(body, faceType, face);
}
// Whether the present body can take on the look by a mere reload. It can't if it is special
// itself, if only one of the two is a man, or if a piece of the look is a whole model of its own.
// PlayerRoload builds a new body then.
static bool Fits(const SaveData& look, int gender, const CustomRoleController& body) {
    auto isWhole = [](const auto& cloth) {
        return VantaClient::ClothType(cloth->id) == VantaClient::ClothType::SpecialModel;
    };
    return body.creater && !body.creater->isSpecial &&
           (body.creater->Gender == Gender::Man) == (gender == Gender::Man) &&
           std::ranges::none_of(look.clothSave, isWhole);
}

// Replaces the body below the player, which notices the new one by itself.
static void ChangeBody(const Player& player, const Ref<Node>& body) {
    PlayerController::GetInstance()->EndUse();
    OwnPlayerSet()->ClearHold(); // things on the old hands would be destroyed
    PetManager::GetInstance()->PutDown();
    BagToolCtr::GetInstance()->CleatList();
    Watcher::Dispatch(MessageTypes::FireworkOnQuit);
    Watcher::Dispatch(MessageTypes::OnClickExitProp); // a gun or a wand
    Ref<Node> model = &player.ThisNode(), old = &player.animator->ThisNode();
    // Climbs from the animator to the node directly below the player: with Player, Body, Rig and
    // the animator on Rig, it ends at Body. The animator must sit somewhere below the player's
    // node, not on it, or the climb would miss its end.
    while (old->Parent() != model)
        old = old->Parent();
    // Taken out first, so that nobody who searches below the player finds the old body beside the
    // new one.
    old->SetParent(nullptr);
    Destroy(old);
    body->SetParent(model, Keep::LocalPlace);
    body->SetLocalPosition({});
    body->SetLocalRotation({});
    if (LightShowControll::GetInstance()->LightShowData)
        OwnPlayerSet()->AddHnadLight(true);
}

// Both functions come by value, because the wait lasts longer than the call.
static Routine WhenTrue(std::function<bool()> isTrue, std::function<void()> then) {
    co_await Until(isTrue);
    then();
}

// Applies the saved look in one of two ways. A body that Fits is reloaded in place; otherwise a
// new one is made and ChangeBody puts it below the same player node, so _role and its place stay.
void PlayerController::PlayerRoload() {
    if (!_role)
        return;
    const auto worn = VantaClient::ElementModule::Instance()->CustomData;
    auto look = VantaClient::CustomRoleCreater::Read(worn->mould_wear);
    // Inactive ones count, too, as HidePlayer may have switched the avatar off.
    auto body = _role->ThisNode().GetBelow<CustomRoleController>(Inactive::Include);
    if (!look)
        return Log::Warning("the avatar's look could not be loaded anew");
    // Also before a reload in place, so that a body still on its way from an earlier call can't
    // replace the result.
    body_.Next();
    if (body && Fits(*look, worn->mould_gender, *body))
        return body->creater->Reload(body, look, {}, false);
    // Decides when the body arrives. If it is wanted and nothing uses the avatar, it is put on. If
    // it is wanted but the avatar is in use, it is destroyed, and PlayerRoload runs again from the
    // start once the avatar is free, with the look as saved by then. If it was overtaken, it is
    // just destroyed.
    auto change = [this, isLast = body_.StillWanted()](const Ref<Node>& avatar) {
        auto isFree = [this] { return idle_ == UseInteractionState(); };
        const bool isWanted = isLast() && avatar && _role && _role->animator;
        if (isWanted && isFree())
            return ChangeBody(*_role, avatar);
        Destroy(avatar);
        if (isWanted) // not during a game, which holds on to the old body
            StartRoutine(WhenTrue(isFree, body_.IfWanted(this, &PlayerController::PlayerRoload)));
    };
    CustomManager::Instance()->CreatePlayer(Callback<Ref<Node>>(change), {});
}

void PlayerController::PlayerFootballShootAimation(const Any& animation) {
    std::string name = animation.As<std::string>();
    auto shoot = [this](const Shared<engine::Clip>& clip) {
        // The clip arrives later, and the avatar may be gone by then.
        if (!clip || !_role)
            return;
        _role->PlayReserved(clip);
        // The message goes out after three tenths of the clip: 0.6 seconds into one of 2 seconds.
        StartRoutine(TellOfShot(0.3f * clip->Length()));
    };
    FetchClip(name, {this, shoot});
}
Routine PlayerController::TellOfShot(float seconds) {
    co_await Seconds(seconds);
    Watcher::Dispatch(MessageTypes::PlayerFootballShootAimationCall);
}

// As one's own camera does, also before a wall.
static bool LooksInTheFace(const Node& eye, const Node& person) {
    constexpr float Height = 1.5f, Inside = 0.6f, Most = 0.7f; // the cosine
    const Vector3 way = eye.Position() - (person.Position() + Vector3::Up * Height);
    const float length = way.Length();
    // Both products are compared with a share of the length, which saves normalising `way`. A
    // cosine of 0.7 allows about 45 degrees: the eye must be that close to straight in front of
    // the person, and must look back at them as directly. At a distance of 2, each product has to
    // exceed 1.4. Nearer than 0.6 to the head's height it doesn't count as a look in the face.
    return length > Inside && Vector3::Dot(way, person.Forward()) > Most * length &&
           Vector3::Dot(way, eye.Forward()) < -Most * length;
}

void PlayerController::CameraNearPlayer(Vector3 camerapos) {
    if (!_role)
        return;
    // PlayerCamera sets `watched` anew just before it calls this, so the first case follows what
    // that camera shows in the same frame.
    auto camera = CameraController::GetInstance()->GetCamera();
    if (camera && camera->watched) // the camera watches the user, or what carries them
        _role->HideFrom(camerapos, _role->ThisNode().Position() + Vector3::Up);
    else if (camera && LooksInTheFace(camera->ThisNode(), _role->ThisNode()))
        _role->HideFrom(FarCamera); // so near that it takes a picture of them: they stay
    else
        _role->HideFrom(camerapos);
}

// -- Each frame ----------------------------------------------------------------------------------------------

Ref<RoleHeadLookAt> PlayerController::Head() {
    // Looked up only while the kept one is empty, since UpdateHead asks for it in each frame.
    // Inactive ones count, as the avatar may be hidden.
    if (!lookTargetCom && _role)
        lookTargetCom = _role->ThisNode().GetBelow<RoleHeadLookAt>(Inactive::Include);
    return lookTargetCom;
}

// After 10 seconds of standing the head turns aside for about a second, then back to the middle.
// The 10 seconds restart when a glance begins, not when it ends. inLook is set when the stick is
// let go and cleared when it moves.
void PlayerController::UpdateHead(float time) {
    constexpr float Rest = 10, Glance = 1;
    if (!inLook || !Head())
        return;
    if (randomKeepNowTime && (*randomKeepNowTime += time) > Glance) {
        randomKeepNowTime.reset();
        Head()->SetOffset({});
    }
    if ((randomNowTime += time) <= Rest)
        return;
    randomNowTime = 0;
    randomKeepNowTime = 0;
    constexpr Vector3 asides[] = {{2, 0, 0}, {-2, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    Head()->SetEnabled(true);
    // The 4 is the number of entries above and has to change with them.
    Head()->SetOffset(asides[GameTool::Random(0, 4)]);
}

// As the joystick does, all the way out, and the button beside it.
void PlayerController::TakeKeys() {
    bool jumps = engine::Keys::WentDown(engine::Key::Space);
    Vector2 way = engine::Keys::Direction();
    // Emptied rather than skipped: if a key is held when the stick gets covered, the change to (0,
    // 0) is still sent below and ends the walk.
    if ((jumps || way != Vector2()) && MoveHandle::IsCovered()) {
        jumps = false;
        way = {};
    }
    // Sent as a message rather than straight to SetInput, so that others who hear the stick, such
    // as PlayerCamera, notice the keys as well.
    if (way != std::exchange(keys_, way))
        Watcher::Dispatch(MessageTypes::movehandle, way.x, way.y);
    if (jumps)
        Jump();
}

void PlayerController::PerFrame() {
    if (!end_.IsAlive()) // whoever had the avatar was destroyed
        GiveBack(end_);
    if (!_role)
        return;
    TakeKeys();
    // The stick only tells changes, but a thumb may hold it from before the avatar could walk.
    if (IsContorl && !isinput && !isResting_ && stick_ != Vector2())
        SetInput(stick_.x, stick_.y);
    // In each frame, as the camera may turn while the stick is still.
    if (_role->IsMoving() && stick_ != Vector2()) {
        // Only corrects the direction, without the "playermove" message and the scene's action
        // that SetInput sets off. With the stick held ahead, a camera that turns by 90 degrees
        // takes the avatar round with it.
        Vector3 to = WayOf(stick_);
        if (isinput && IsContorl)
            _role->SetInputNoAction(to.x, to.z, stick_.LengthSquared() < 1);
        else if (_role->HasNoActions()) // such as while carrying somebody
            _role->SetWay(to);
    }
    // After the steering, so that a walk that began in this frame has already ended the glances.
    UpdateHead(Clock::FrameTime());
}
