// CPC_CameraPath: moves a camera, or anything else, from point to point on a smooth way, in each frame.
//
//   auto path = node->Add<CPC_CameraPath>();
//   path->points = {{.position = {0, 2, 0}, .time = 3}, {.position = {0, 2, 9}}};
//   path->onPathEnd.Add({this, &Flight::OnEnd});
//   path->PlayPath(bird);
//
// Not in use yet: PausePath, ResumePath, IsPaused, GetCurrentWayPoint, SetCurrentWayPoint, GetCurrentTimeInWaypoint,
// SetCurrentTimeInWaypoint, UpdateTimeInSeconds, RefreshTransform, GetCurve.
#pragma once

#include "engine/math/Colour.h"
#include "engine/scene/ClipKeys.h"
#include "npc/timeline/path/CPC_Point.h"

namespace engine {
class Camera;
}

ENUM(CPC_EAfterLoop, Continue, Stop)
ENUM(CPC_ECurveType, Constant, EaseInAndOut, Linear, EaseIn, EaseOut, FastInAndOut, Custom)

// For those who draw a path.
struct CPC_Visual {
    Colour pathColor{0, 1, 0}, inactivePathColor{0.5f, 0.5f, 0.5f};
    Colour frustrumColor = Colour::White, handleColor{1, 0.92f, 0.016f};
};

class CPC_CameraPath final : public Behaviour {
    DESCRIBED(CPC_CameraPath)
    std::vector<CPC_Point> points;
    bool useMainCamera = true; // when nothing else is to be moved
    Ref<engine::Camera> selectedCamera;
    bool lookAtTarget = false; // whatever the points say
    Ref<Node> target;
    bool looped = false; // from the last point back to the first
    CPC_EAfterLoop afterLoop = CPC_EAfterLoop::Continue;
    CPC_Visual visual;

    void PlayPath();
    void PlayPath(const Ref<Node>& moved);
    void StopPath();
    void PausePath();
    void ResumePath();
    bool IsPaused() const { return paused; }
    bool IsPlaying() const { return playing; }

    int GetCurrentWayPoint() const { return currentWaypointIndex; }
    void SetCurrentWayPoint(int point) { currentWaypointIndex = point; }
    float GetCurrentTimeInWaypoint() const { return currentTimeInWaypoint; } // 0 to 1
    void SetCurrentTimeInWaypoint(float time) { currentTimeInWaypoint = time; }
    int GetNextIndex(int index) const { return index + 1 < int(points.size()) ? index + 1 : 0; }
    void UpdateTimeInSeconds(float seconds); // for the whole way, until the next point
    void RefreshTransform();                 // puts the camera where it would be now
    static engine::ClipKeys GetCurve(CPC_ECurveType type); // from 0 to 1; none for a custom one
    Vector3 GetBezierPosition(int point, float time) const;
    Quaternion GetLerpRotation(int point, float time) const;

    // With the number of the point whose segment it is.
    Listeners<int> onPointStart, onPointStartRun, onPointEndRun, onPointEnd;
    Listeners<> onPathEnd; // also when it was stopped

private:
    Routine Follow(Ref<Node> moved);
    Routine Rest(float seconds);
    void Turn(Node& moved, const CPC_Point& point, Quaternion rotation);

    int currentWaypointIndex = 0;
    float currentTimeInWaypoint = 0, timePerSegment = 0;
    bool paused = false, playing = false;
    Vector3 prePos; // where the moved one was
    Routine following_;
};
