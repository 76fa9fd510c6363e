// RevivePointComponent: checkpoints of a course. Who falls later comes back to the last one.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class RevivePoint final : public Record {
    DESCRIBED(RevivePoint)

    Vector3 revivepoint; // from the object
    bool istrigger = true;
    Vector3 triggercenter, triggerrot, triggerscale{1, 1, 1}; // of its box
};

class RevivePointComponentData final : public ComponentData {
    DESCRIBED(RevivePointComponentData)

    List<Shared<RevivePoint>> points;
    Text reviveNumber = "0"; // the game's
};

} // namespace ObjComponentConfig

class RevivePointComponent final : public GameObjComponent {
    DESCRIBED(RevivePointComponent)

    static std::vector<Vector3> GetRevivePoints();     // where somebody was, in that order
    static std::vector<Vector3> GetInitRevivePoints(); // all of the scene
    static void ClearRevivePoint();                    // a course begins

    void OnInit() override;
    void OnClear() override;
    void TriggerGObj(const Ref<Node>&, const Ref<Collider>& collider) override { Reach(collider); }
    void ColliderTrigger(const Ref<Node>&, const Ref<Collider>& collider) override {
        Reach(collider);
    }
    void InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>& collider) override;
    void UserIsLedThrough() override;

private:
    struct Point {
        Ref<Collider> box;
        Vector3 place;
    };
    void Reach(const Ref<Collider>& collider);
    static bool IsReached(const Ref<Collider>& collider);

    Ref<Node> pointnode;
    std::vector<Point> points_;
    static inline PerWorld<std::vector<Point>> reached_;
};
