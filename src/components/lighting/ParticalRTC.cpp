/*
 * Copies the node's local position, angles or scale into the shared record when a drag ends, then
 * calls moved_, even without a record.
 */
#include "components/lighting/ParticalRTC.h"

#include "proto/records/PersonList.h"

DESCRIBE(ParticalRTC, PTCMoveGameBase)

void ParticalRTC::OnMoveGizmoDragEnd() {
    if (data)
        data->Fx_Position = ThisNode().LocalPosition();
    moved_();
}
void ParticalRTC::OnRotateGizmoDragEnd() {
    if (data)
        data->FX_Rotate = ThisNode().LocalAngles();
    moved_();
}
void ParticalRTC::OnScaleGizmoDragEnd() {
    if (data)
        data->Fx_Scale = ThisNode().LocalScale();
    moved_();
}
