/*
 * Moves a camera along a path of poses, blends it between perspective and orthographic, and turns
 * its node by input. A path is walked by GoOn, which starts three tweens for one pose and is
 * called again when the last of them ends, until the callback runs. The change of projection
 * begins when PerFrame finds ChangeProjection set, and LateFrame carries it on frame by frame.
 * SetCamera has to come first, as travelling and projection both use _camera.
 */
#include "avatar/create/stage/SceneRoleCamera.h"

#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "engine/draw/Camera.h"

#include <algorithm>
#include <cmath>

DESCRIBE(SceneRoleCamera, Behaviour)

using engine::Matrix4;

void SceneRoleCamera::SetCamera(const Ref<engine::Camera>& camera) {
    if (!_camera)
        _camera = camera;
}

void SceneRoleCamera::SetCameraEnable(bool enable) { _camera->SetEnabled(enable); }

void SceneRoleCamera::_Destroy() {
    Stop();
    Destroy(&ThisNode());
}

// -- Travelling ----------------------------------------------------------------------------------------------

void SceneRoleCamera::SetStartPosition(const Pose& pose) {
    ThisNode().SetPosition(pose.position);
    ThisNode().SetAngles(pose.angles);
    _camera->fieldOfView = pose.fieldOfView;
}

void SceneRoleCamera::SetMovePosition(const Path& path, const Callback<>& action, bool isTween) {
    if (path.empty())
        return action();
    Stop();
    SetStartPosition(path.front());
    datas = path;
    mMoveCallBack = action;
    // The camera is already at pose 0, so GoOn begins with 1; a path of one pose goes straight to
    // the callback.
    index = 0;
    if (isTween)
        GoOn();
}

void SceneRoleCamera::SetMovePositionTween(const Path& path, const Callback<>& action,
                                           bool isTween) {
    Stop();
    datas = path;
    mMoveCallBack = action;
    // Here pose 0 is travelled to as well, from wherever the camera is.
    index = -1;
    if (isTween)
        GoOn();
}

void SceneRoleCamera::GoOn() {
    do
        ++index;
    while (index < int(datas.size()) && datas[index].time <= 0);
    Stop();
    // The callback is taken out before it runs, so it can start a new path whose own callback
    // isn't lost.
    if (index >= int(datas.size()))
        return std::exchange(mMoveCallBack, {})();
    const Pose& to = datas[index];
    t1 = engine::MoveTo(&ThisNode(), to.position, to.time);
    t2 = engine::TurnTo(&ThisNode(), Quaternion::FromAngles(to.angles), to.time);
    t3 = engine::StartTween(_camera, to.time,
                            [camera = _camera, from = _camera->fieldOfView, field = to.fieldOfView](
                                float t) { camera->fieldOfView = engine::Mix(from, field, t); });
    t3.OnComplete({this, &SceneRoleCamera::GoOn}); // begun last, it ends last
}

void SceneRoleCamera::Stop() {
    for (auto* tween : {&t1, &t2, &t3})
        std::exchange(*tween, {}).Kill();
}

// -- Seeing perspective or none --------------------------------------------------------------------------------

void SceneRoleCamera::SetPerspective(float fieldOfView) {
    _camera->projection = engine::Projection::Perspective;
    _camera->fieldOfView = fieldOfView;
}

void SceneRoleCamera::SetOrthographic(float size) {
    _camera->projection = engine::Projection::Orthographic;
    _camera->size = size;
}

void SceneRoleCamera::PerFrame() {
    // A request made during a change is used up here and doesn't restart it.
    if (std::exchange(ChangeProjection, false) && !_changing && _camera) {
        _changing = true;
        _currentT = 0;
    }
}

void SceneRoleCamera::LateFrame() {
    if (!_changing)
        return;
    using enum engine::Projection;
    const bool toPerspective = _camera->projection == Orthographic;
    auto seenAs = [this](engine::Projection projection) {
        _camera->blend.reset();
        _camera->projection = projection;
        return _camera->CameraToPicture();
    };
    // The target is looked at first: when the time is up, the camera simply stays in it, without a
    // blend. Until then the second look puts the old projection back, so toPerspective comes out
    // the same in the next frame.
    const Matrix4 to = seenAs(toPerspective ? Perspective : Orthographic);
    _currentT += Clock::FrameTime() / std::max(ProjectionChangeTime, 0.001f);
    if (_currentT >= 1) {
        _changing = false;
        return;
    }
    const Matrix4 from = seenAs(toPerspective ? Orthographic : Perspective);
    // Halfway, perspective has a share of 0.25 when it comes (0.5 squared) and about 0.29 when it
    // goes (1 - 0.71).
    const float t = toPerspective ? _currentT * _currentT : std::sqrt(_currentT);
    Matrix4 between;
    for (int i = 0; i < 16; ++i)
        between.m[i] = engine::Mix(from.m[i], to.m[i], t);
    _camera->blend = between;
}

// -- Turning round -----------------------------------------------------------------------------------------------

void SceneRoleCamera::InitRotate() {
    Watcher::On(MessageTypes::camerahandle, {this, &SceneRoleCamera::SetInput});
}

void SceneRoleCamera::SetInput(float x, float y) {
    R_H = x;
    R_V = y;
}

void SceneRoleCamera::HandleCameraRotate() {
    constexpr float Down = 20, Up = 50; // degrees
    const float speed = DataController::CustomArg->CameraTurnRotate;
    lookAngle += R_H * speed;
    ThisNode().SetLocalAngles({0, lookAngle, 0});
    // With a tilt of 45, R_V at -1 and a speed of 10, the sum of 55 is cut to 50.
    tiltAngle = std::clamp(tiltAngle - R_V * speed, -Down, Up);
    if (lookNode) {
        const Vector3 angles = lookNode->LocalAngles();
        lookNode->SetLocalAngles({tiltAngle, angles.y, angles.z});
    }
}
