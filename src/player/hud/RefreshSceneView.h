// RefreshSceneView: the page over a room: joystick, jump, the buttons of what can be done there.
#pragma once

#include "ui/mvc/BaseView.h"

class RefreshSceneView final : public brask::uikit::BaseView {
    DESCRIBED(RefreshSceneView)

    void Allcount(int people);
    void UpdateSort();
};
