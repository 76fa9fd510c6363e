// PetFollow: goes the way that the user went, from point to point. What is left of it goes on when
// the tree comes back, unless somebody has carried the pet away. It fails where there is no walking on, before a table or
// at its edge.
#pragma once

#include "inventory/pets/PetTasks.h"

class PetFollow final : public PetTask {
    DESCRIBED(PetFollow)
    Status OnUpdate() override;

    engine::Variable<Ref<Node>> Master;
    float moveSpeed = 5, runSpeed = 10;  // near the user, and far away
    engine::Variable<Ref<Node>> Trigger; // what is higher there; none: it goes down

private:
    void StartLeg(Node& master);
    void Stand();
    bool Go(float time);
    bool CanWalk(Vector3 way);

    std::vector<Vector3> mMasterPaths;
    std::size_t curPathIndex = 0;
    bool isMoving = false;
    float speed_ = 0, height_ = 0; // of the ground ahead
    Vector3 left_;                 // where it was last
};
