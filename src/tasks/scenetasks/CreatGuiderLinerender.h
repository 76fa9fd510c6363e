// CreatGuiderLinerender: dots on the ground that lead along a path, from wherever the user is by now.
//
//   guide = std::make_unique<CreatGuiderLinerender>(path, 1.5f);
//   guide->SetStartIndexPath(feet); // in each frame
//   if (guide->HasArrived()) ...    // nearer to the end than that distance
//
// Not in use yet: SetIndexPath.
#pragma once

namespace engine {
class Polyline;
}

class CreatGuiderLinerender final {
public:
    explicit CreatGuiderLinerender(std::vector<Vector3> path, float distance = 0);
    ~CreatGuiderLinerender() { Destory(); }
    CreatGuiderLinerender(const CreatGuiderLinerender&) = delete;

    void SetPaths(std::vector<Vector3> path, float distance = 0);
    void SetIndexPath(int index, Vector3 point); // one point of what shows
    void SetStartIndexPath(Vector3 point);
    bool PointBothDistance(int i, int j) const; // of what shows
    bool HasArrived() const;
    void Destory(); // nothing shows any more

private:
    Ref<engine::Polyline> m_setRender;
    float Distance = 0;
    std::vector<Vector3> oriPaths;
};
