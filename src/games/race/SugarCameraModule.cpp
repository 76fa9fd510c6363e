/*
 * Moves a camera around a watched node in fixed steps: Turn adds the input to the angles, then
 * Place finds the distance and sets the camera. FirstRun takes the camera of CameraController, or
 * makes one if there is none. The hold on held_ lasts from there until Destroyed.
 */
#include "games/race/SugarCameraModule.h"

#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "games/race/SugarInputModule.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"

DESCRIBE(SugarCameraModule, Behaviour, FIELDS(lookSensitivity, invertX, invertY, smooth))

constexpr Vector2 StartRotation{0, 30};
constexpr float MinVerticalAngle = 0, MaxVerticalAngle = 60, InitialDistance = 13;

void SugarCameraModule::FirstRun() {
    inputModule = Get<SugarInputModule>();
    auto camera = CameraController::GetInstance()->GetCamera();
    // Remembered for Destroyed, which may only destroy a camera that was made here.
    isOwnCamera_ = !camera;
    if (isOwnCamera_)
        camera = Create<Node>("StartCamera")->Add<engine::Camera>();
    Camera = &camera->ThisNode();
    held_.Hold();
    auto racer = OwnPlayer();
    LookPoint = orginLookPoint = racer ? &racer->ThisNode() : &ThisNode();
    _smoothedLookPoint = LookPoint->Position();
    _startDirection = LookPoint->Forward();
    _currentDistance = InitialDistance;
    _cameraRotation = StartRotation;
}

void SugarCameraModule::Destroyed() {
    held_.GiveBack();
    if (isOwnCamera_ && Camera)
        Destroy(Camera);
}

void SugarCameraModule::ChangeToOtherPlayerView(const Ref<Node>& otherPlayer) {
    LookPoint = otherPlayer;
    _cameraRotation = StartRotation;
}

void SugarCameraModule::FixedStep() {
    if (!LookPoint)
        ResetSelfView(); // who was watched has left
    if (!Camera || !LookPoint)
        return;
    Turn();
    Place();
}

// What stands in between dissolves.
void SugarCameraModule::LateFrame() {
    if (Camera && LookPoint)
        Camera->Get<engine::Camera>()->watched = LookPoint->Position() + Vector3::Up * 1.1f;
}

void SugarCameraModule::Turn() {
    Vector2 input = inputModule ? inputModule->CameraInput * lookSensitivity : Vector2();
    float& yaw = _cameraRotation.x;
    // The added 360 keeps small negative sums in range: 5 - 10 + 360 gives 355.
    yaw = std::fmod(yaw + (invertX ? -input.x : input.x) + 360, 360.f);
    _cameraRotation.y = std::clamp(_cameraRotation.y + (invertY ? input.y : -input.y),
                                   MinVerticalAngle, MaxVerticalAngle);
}

void SugarCameraModule::Place() {
    constexpr int Obstacles = 1 << 10;
    constexpr float Room = 0.15f, SmoothSpeed = 10, Approach = 0.05f;
    const Vector3 target = LookPoint->Position();
    // The ray goes the full distance, past a camera that has come nearer, so it also notices when
    // there is room again. With something at 4, wanted is 4.15, and the first step goes from 13 to
    // about 12.56.
    auto obstacle = engine::Physics::CastRay(target, (Camera->Position() - target).Normalised(),
                                             InitialDistance, Obstacles);
    float wanted = obstacle ? obstacle->distance + Room : InitialDistance;
    _currentDistance += (wanted - _currentDistance) * Approach;

    float part = smooth ? std::min(SmoothSpeed * Clock::FixedStep, 1.f) : 1;
    _smoothedLookPoint = Vector3::Lerp(_smoothedLookPoint, target, part);
    // The right factor acts first: the tilt is about an axis square to the start direction, so it
    // has to come before the turn to the side. A vertical start direction would leave no such
    // axis.
    auto turn =
        Quaternion::FromAxis(Vector3::Up, _cameraRotation.x) *
        Quaternion::FromAxis(Vector3::Cross(Vector3::Up, _startDirection), _cameraRotation.y);
    Camera->SetPosition(_smoothedLookPoint - turn * (_startDirection * _currentDistance));
    Camera->LookAt(_smoothedLookPoint);
}
