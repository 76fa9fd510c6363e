/*
 * Flies the camera along a path made for this node. OnStart creates the CPC_CameraPath, fills it
 * from the node's data and takes the camera; Fly then glides to the first point and hands over to
 * PlayPath, and onPathEnd ends the node. If another flight follows, OnEnd takes the camera for the
 * line as well, and the next OnStart gives that hold back.
 */
#include "npc/timeline/nodes/CameraPathActionNode.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "npc/timeline/path/CPC_CameraPath.h"
#include "player/CameraController.h"

DESCRIBE(CameraPathPointData, PathPointData)
DESCRIBE(CameraPathActionNodeData, NodeData, FIELDS(points, time, lookAtId))
DESCRIBE(CameraPathActionNode, ActionNodeBase)

void CameraPathActionNode::OnStart(const Any&) {
    Log::Info("timeline 摄像机轨道 开始！nodeId:" + ToText(nodeData->id));
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return Fail("no camera");
    auto path = Create<Node>("CameraPath" + ToText(nodeData->id))->Add<CPC_CameraPath>();
    taken.Own(&path->ThisNode());
    // Stops at once: a further step in this frame would leave the camera crooked.
    taken.Until({path, [path] { path->StopAllRoutines(); }});
    TimeLineManager::GetInstance()->SetPathByData(*path, About<CameraPathActionNodeData>());
    // Before the line's hold is given back, so that the camera is held without a break between two
    // flights.
    taken.Take(Taken::Camera);
    timeLine->taken.GiveBack(Taken::Camera); // the last flight's hold isn't needed any more
    path->onPathEnd.Add(Now([this] { End(); }));
    StartRoutine(Fly(path, &camera->ThisNode()));
}

// It begins wherever the camera is.
Routine CameraPathActionNode::Fly(Ref<CPC_CameraPath> path, Ref<Node> eye) {
    if (!path->points.empty()) {
        constexpr float Glide = 0.8f, Near = 0.1f;
        const CPC_Point& first = path->points[0];
        const Vector3 from = eye->Position(), way = first.position - from;
        const Quaternion look = eye->Rotation(),
                         then =
                             path->lookAtTarget
                                 ? Quaternion::LookAlong(path->target->Position() - first.position)
                                 : first.rotation;
        // A rotation and its negative are the same, hence abs. 0.999 allows about 5 degrees of
        // difference.
        const bool isThere = way.Length() < Near && std::abs(Quaternion::Dot(look, then)) > 0.999f;
        for (float time = 0; !isThere && time < Glide && eye;) {
            co_await NextFrame();
            time += Clock::FrameTime();
            // Capped at 1, so the last step lands exactly on the first point: 0.82 s of 0.8 counts
            // as 1.
            const float part = engine::Eased(engine::Ease::InOutSine, std::min(time / Glide, 1.f));
            eye->SetPosition(from + way * part);
            eye->SetRotation(Quaternion::Slerp(look, then, part));
        }
    }
    path->PlayPath(eye);
}

void CameraPathActionNode::OnEnd(const Any&) {
    bool goesOn = timeLine->isStarted && timeLine->LeadsTo<CameraPathActionNode>(nodeData->id);
    Log::Info(Format("timeline 摄像机轨道 shouldEnableCamera:{0}", !goesOn));
    if (goesOn)
        timeLine->taken.Take(Taken::Camera);
}
