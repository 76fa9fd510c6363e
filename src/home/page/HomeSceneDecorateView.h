// HomeSceneDecorateView: the tools of the home's screen, which covers all of a room's wall at once.
#pragma once

#include "editor/page/DecorateView.h"

class HomeSceneDecorateView final : public DecorateView {
    DESCRIBED(HomeSceneDecorateView)

protected:
    void OnAwake() override;
};
