/*
 * Keeps a flag for each button and changes the size in PerFrame while it is set. Presses and
 * releases also go to Hold, so that EditBar makes one step of the whole change.
 */
#include "editor/bars/ScaleBuildObjectBar.h"

#include "building/BuildObject.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(ScaleBuildObjectBar, EditBar, FIELDS(up, down))

void ScaleBuildObjectBar::Created() {
    auto hear = [this](const Ref<HoldButton>& button, bool& isHeld) {
        button->held.Add({this, [this, &isHeld](bool now) {
                              isHeld = now;
                              Hold(now);
                          }});
    };
    hear(up, pointup);
    hear(down, pointdown);
}

void ScaleBuildObjectBar::PerFrame() {
    FollowBar::PerFrame();
    if (!m_mbuild)
        return;
    if (pointup)
        m_mbuild->UpLerpScale();
    if (pointdown)
        m_mbuild->DownLerpScale();
}
