/*
 * Reports to its listeners where a node stands after a handle drag, and lets code place the node
 * without any report. The drag-end methods read the node afresh and call the local callback before
 * the global one.
 */
#include "components/lighting/UniversityModelData.h"

DESCRIBE(UniversityModelData, PTCMoveGameBase)

void UniversityModelData::EnterLocalEvent(const Hear& position, const Hear& rotation,
                                          const Hear& scale) {
    // A later call replaces all three, so a callback left out this time drops the one set before.
    m_localPosition = position;
    m_localRotate = rotation;
    m_localScale = scale;
}
void UniversityModelData::EnterGlobalEvent(const Hear& position, const Hear& rotation,
                                           const Hear& scale) {
    m_globalPosition = position;
    m_globalRotate = rotation;
    m_globalScale = scale;
}

void UniversityModelData::UpdataLocalValue(Vector3 position, Vector3 rotation, Vector3 scale) {
    UpdataLocalPosition(position);
    UpdataLocalRotate(rotation);
    UpdataScale(scale);
}
void UniversityModelData::UpdataGlobalValue(Vector3 position, Vector3 rotation, Vector3 scale) {
    UpdataGlobalPosition(position);
    UpdataGlobalRotate(rotation);
    UpdataScale(scale);
}

void UniversityModelData::OnMoveGizmoDragEnd() {
    m_localPosition(ThisNode().LocalPosition());
    m_globalPosition(ThisNode().Position());
}
void UniversityModelData::OnRotateGizmoDragEnd() {
    m_localRotate(ThisNode().LocalAngles());
    m_globalRotate(ThisNode().Angles());
}
void UniversityModelData::OnScaleGizmoDragEnd() {
    m_localScale(ThisNode().LocalScale());
    // This is the node's world scale, while UpdataGlobalValue sets the local one, so the two
    // differ under a scaled parent.
    m_globalScale(ThisNode().Scale());
}
