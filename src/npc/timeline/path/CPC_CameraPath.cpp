/*
 * Moves a node along a chain of curved segments, turns it on the way and raises events at its
 * points. PlayPath starts the routine Follow, which gets places and rotations from
 * GetBezierPosition and GetLerpRotation. Follow reads paused in each frame, so PausePath and
 * ResumePath act on a running flight. A path that runs out or is stopped goes through StopPath,
 * which raises onPathEnd.
 */
#include "npc/timeline/path/CPC_CameraPath.h"

#include "components/motion/BezierCurve.h"
#include "engine/draw/Camera.h"

DESCRIBE(CPC_CameraPath, Behaviour)

Vector3 CPC_CameraPath::GetBezierPosition(int index, float time) const {
    const CPC_Point& from = points[std::size_t(index)];
    const CPC_Point& to = points[std::size_t(GetNextIndex(index))];
    // Handles are offsets from their points. The eased share is held to 0 to 1, so neither an
    // overshooting curve nor a late frame leaves the segment.
    return BezierCurve::Bezier(from.position, from.position + from.handlenext,
                               to.position + to.handleprev, to.position,
                               std::clamp(Eased(from.curveTypePosition, time), 0.0f, 1.0f));
}

Quaternion CPC_CameraPath::GetLerpRotation(int index, float time) const {
    const CPC_Point& from = points[std::size_t(index)];
    const Quaternion a = from.rotation, b = points[std::size_t(GetNextIndex(index))].rotation;
    const float share = Eased(from.curveTypeRotation, time); // may overshoot
    // A quaternion and its negative are the same rotation, and a negative dot product means the
    // other sign is nearer. At share 0.25 the mix is then 0.75 a - 0.25 b, and normalising brings
    // its length back to 1.
    const float there = Quaternion::Dot(a, b) < 0 ? -share : share;
    auto mix = [&](float x, float y) { return x * (1 - share) + y * there; };
    return Quaternion{mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w)}.Normalised();
}

engine::ClipKeys CPC_CameraPath::GetCurve(CPC_ECurveType type) {
    // Makes two keys, at 0 and 1, the second with the value 1; leave and arrive are the slopes
    // there. EaseIn starts flat and arrives at slope 2, while Constant is 1 from the start and so
    // jumps.
    auto curve = [](float from, float leave, float arrive) {
        auto number = [](float value) { return engine::ClipValue{{value}, 1}; };
        engine::ClipKey first, last;
        first.value = number(from);
        last.at = 1;
        last.value = number(1);
        first.arrive = first.leave = number(leave);
        last.arrive = last.leave = number(arrive);
        return engine::ClipKeys{first, last};
    };
    switch (type) {
    case CPC_ECurveType::Constant: return curve(1, 0, 0);
    case CPC_ECurveType::EaseInAndOut: return curve(0, 0, 0);
    case CPC_ECurveType::Linear: return curve(0, 1, 1);
    case CPC_ECurveType::EaseIn: return curve(0, 0, 2);
    case CPC_ECurveType::EaseOut: return curve(0, 2, 0);
    case CPC_ECurveType::FastInAndOut: return curve(0, 2, 2);
    default: return {};
    }
}

// -- Playing ---------------------------------------------------------------------------------------------------------

void CPC_CameraPath::PlayPath() {
    if (useMainCamera || !selectedCamera)
        selectedCamera = engine::Camera::Main();
    if (!selectedCamera)
        throw Error("There is no main camera in the scene!");
    PlayPath(&selectedCamera->ThisNode());
}

void CPC_CameraPath::PlayPath(const Ref<Node>& moved) {
    // Tells an unknown kind now, instead of in the middle of the flight.
    for (const CPC_Point& point : points) {
        Eased(point.curveTypePosition, 0);
        Eased(point.curveTypeRotation, 0);
    }
    // An earlier flight is dropped here without raising onPathEnd.
    StopRoutine(following_);
    paused = false;
    playing = true;
    following_ = StartRoutine(Follow(moved));
}

void CPC_CameraPath::StopPath() {
    paused = playing = false;
    StopRoutine(following_);
    // Raised last, so that a handler may start the path again without being undone.
    onPathEnd();
}

void CPC_CameraPath::PausePath() {
    paused = true;
    playing = false;
}
void CPC_CameraPath::ResumePath() {
    // Takes effect after a pause alone: a stopped path has paused false and stays stopped.
    playing = playing || paused;
    paused = false;
}

void CPC_CameraPath::UpdateTimeInSeconds(float seconds) {
    // A loop of 5 points has 5 segments, an open path 4, so 20 seconds give 4 or 5 each. An open
    // path of one point gets 0 instead of a division by zero.
    const int segments = int(points.size()) - (looped ? 0 : 1);
    timePerSegment = segments > 0 ? seconds / float(segments) : 0;
}

void CPC_CameraPath::RefreshTransform() {
    if (!selectedCamera || currentWaypointIndex < 0 || currentWaypointIndex >= int(points.size()))
        return;
    Node& camera = selectedCamera->ThisNode();
    camera.SetPosition(GetBezierPosition(currentWaypointIndex, currentTimeInWaypoint));
    if (lookAtTarget && target)
        camera.LookAt(target->Position());
    else
        camera.SetRotation(GetLerpRotation(currentWaypointIndex, currentTimeInWaypoint));
}

Routine CPC_CameraPath::Rest(float seconds) {
    for (float rested = 0; rested < seconds;) {
        co_await NextFrame();
        if (!paused)
            rested += Clock::FrameTime();
    }
}

void CPC_CameraPath::Turn(Node& moved, const CPC_Point& point, Quaternion rotation) {
    const Vector3 place = moved.Position(), way = place - prePos;
    // A point's lookForward goes before lookAtTarget. A step too short to have a direction falls
    // through to the target, or leaves the rotation as it is.
    if (!lookAtTarget && !point.lookForward)
        moved.SetRotation(rotation);
    else if (point.lookForward && way.Length() > 1e-5f)
        moved.SetRotation(Quaternion::LookAlong(way));
    else if (lookAtTarget && target)
        moved.LookAt(target->Position());
    prePos = place;
}

Routine CPC_CameraPath::Follow(Ref<Node> moved) {
    // What the last frame had left of its time, or there would be a jolt at each point.
    float late = 0;
    for (currentWaypointIndex = 0; moved && currentWaypointIndex < int(points.size());) {
        onPointStart(currentWaypointIndex);
        // A handler may have moved the index, so it is checked again before use.
        if (currentWaypointIndex < 0 || currentWaypointIndex >= int(points.size()))
            break;
        const int index = currentWaypointIndex;
        const CPC_Point point = points[std::size_t(index)];
        prePos = point.position;
        // With time left over the node is already in motion, and setting it on the point would
        // hold it up.
        if (late == 0) {
            moved->SetPosition(point.position);
            Turn(*moved, {}, point.rotation);
            if (lookAtTarget && target)
                moved->LookAt(target->Position());
        }
        if (point.startTime > 0) {
            co_await Rest(point.startTime);
            late = 0;
        }
        onPointStartRun(index);
        timePerSegment = point.time;
        for (currentTimeInWaypoint = 0; currentTimeInWaypoint < 1 && moved;) {
            co_await NextFrame();
            if (paused || !moved)
                continue;
            // With 2 s per segment, a frame of 0.1 s adds 0.05. Ending at 1.03 leaves 0.03 * 2 =
            // 0.06 s in late, which the next segment's first frame uses up unless a rest clears
            // it. A segment with a time of 0 is done in one frame.
            currentTimeInWaypoint +=
                timePerSegment > 0 ? (Clock::FrameTime() + std::exchange(late, 0)) / timePerSegment
                                   : 1;
            moved->SetPosition(GetBezierPosition(index, currentTimeInWaypoint));
            Turn(*moved, point, GetLerpRotation(index, currentTimeInWaypoint));
        }
        late = timePerSegment > 0 ? (currentTimeInWaypoint - 1) * timePerSegment : 0;
        onPointEndRun(index);
        if (point.stopTime > 0) {
            co_await Rest(point.stopTime);
            late = 0;
        }
        onPointEnd(index);
        ++currentWaypointIndex;
        // In an open path of several points the last is only a goal: 3 points run as segments 0
        // and 1, and point 2 raises no events.
        if (!looped && currentWaypointIndex >= int(points.size()) - 1)
            break;
        if (currentWaypointIndex == int(points.size()) && afterLoop == CPC_EAfterLoop::Continue)
            currentWaypointIndex = 0;
    }
    StopPath();
}
