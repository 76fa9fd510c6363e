// AreaStarBar: what an area costs, over the place where it can stand.
#pragma once

#include "editor/tools/FollowBar.h"

namespace engine {
class Label;
}

class AreaStarBar final : public FollowBar {
    DESCRIBED(AreaStarBar)
    void SetStar(int num);

private:
    Ref<engine::Label> numtext; // from the template
};
