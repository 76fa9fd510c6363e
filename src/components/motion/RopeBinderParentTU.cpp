/*
 * Copies a sample node for each rope and ties it to the weight's moved event, so that ResetMesh
 * stretches the rope anew with the weight's offset.
 */
#include "components/motion/RopeBinderParentTU.h"

#include "engine/animation/Follower.h"

DESCRIBE(RopeTqvFixed, Behaviour)
DESCRIBE(RopeBinderParentTU, Behaviour, FIELDS(Hook, sample, Weight))

void RopeBinderParentTU::Created() { Weight->target = Hook; }

void RopeBinderParentTU::CreatRope(const Rope& rope) {
    auto node = sample->CopyAs("rope", &ThisNode());
    node->SetActive(true);
    node->SetPosition(rope->StartPoint);
    auto made = node->Add<RopeTqvFixed>();
    made->Init(rope);
    made->ResetMesh(Weight->ThisNode().LocalPosition());
    Weight->moved.Add({made, &RopeTqvFixed::ResetMesh});
}

void RopeTqvFixed::Init(const Shared<ObjComponentConfig::ObiRopeSubitemData>& rope) {
    m_data = rope;
}

// The model is a metre long and one thick.
void RopeTqvFixed::ResetMesh(Vector3 offset) {
    float radius = m_data->size * (1 + std::clamp(m_data->sizethrold, 0.f, 1.f));
    // Sinking is a negative y: with length 1, lengththrold 0.1 and offset.y -2 the rope is 1.2
    // long. The result never goes below 0.
    float length = std::max(m_data->length - offset.y * m_data->lengththrold, 0.f);
    ThisNode().SetLocalScale({2 * radius, length, 2 * radius});
}
