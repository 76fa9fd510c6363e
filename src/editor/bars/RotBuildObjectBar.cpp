/*
 * Ties three buttons to the axes 0, 1 and 2. With tilepan off, OnAxis turns the thing once at the
 * press; with it on, PerFrame turns it about the axes marked in down_.
 */
#include "editor/bars/RotBuildObjectBar.h"

#include "building/BuildObject.h"
#include "engine/controls/Toggle.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(RotBuildObjectBar, EditBar, FIELDS(x, y, z, tilepan))

void RotBuildObjectBar::Created() {
    int axis = 0;
    for (const auto& button : {x, y, z}) {
        button->held.Add({this, [this, axis](bool isHeld) { OnAxis(axis, isHeld); }});
        ++axis;
    }
}

void RotBuildObjectBar::OnAxis(int axis, bool isHeld) {
    down_[axis] = isHeld;
    // Before the turn, so that the step to undo starts from the old angles.
    Hold(isHeld);
    if (isHeld && !tilepan->IsOn() && m_mbuild)
        m_mbuild->RightRot(axis);
}

void RotBuildObjectBar::PerFrame() {
    FollowBar::PerFrame();
    if (!tilepan->IsOn() || !m_mbuild)
        return;
    for (int axis = 0; axis < 3; ++axis)
        if (down_[axis])
            m_mbuild->RightLerpRot(axis);
}
