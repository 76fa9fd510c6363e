// SugarGameMap: what makes a built scene a course: where it begins and ends, the walls around both places, its slide, its
// lasers, and where somebody comes back after a fall.
#pragma once

class RefreshSceneSpawn;
class RevivePointComponent;
class StartEndComponent;
class SugarHuashuiPath;

class SugarGameMap final : public Object {
    DESCRIBED(SugarGameMap)
    explicit SugarGameMap(const Ref<RefreshSceneSpawn>& root);

    void ShowStartObstacle(); // keeps all where they begin
    void CloseStartObstacle();
    void ShowEndObstacle(); // keeps the user where the course ends
    void CloseEndObstacle();
    Vector3 WithinEnd(Vector3 place) const; // the nearest one on this side of those walls
    Vector3 RebornPos() const;              // the last gate, else the start
    Vector3 MapDir();                       // from the start to the end
    void RestartTweenComs(float since);     // what moves there is at the same place for everybody
    const Ref<RefreshSceneSpawn>& Root() const { return root_; }

    Ref<StartEndComponent> StartPoint, EndPoint;
    Ref<RevivePointComponent> RevivePoints; // the first one
    Shared<SugarHuashuiPath> HuashuiCom;    // none on a course without a slide

private:
    void FindPoints();
    void AddVerticalWallMat();
    void CheckHuashui();
    void SetLight();

    Ref<RefreshSceneSpawn> root_;
    Ref<Node> StartObstacle, EndObstacle;
    Vector3 startend;
};
