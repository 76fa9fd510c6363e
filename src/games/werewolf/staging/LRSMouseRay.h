// LRSMouseRay: what the user taps in the world. Keep one; it looks until StopRay(), or as long as it lives:
//
//   ray_.StartRay(2, {this, &SKKillCtr::OnTap}); // people, with at most two things of the UI in front of them
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class Camera;
}

class LRSMouseRay {
public:
    static constexpr int People = -1;

    void StartRay(int uimask, const Callback<Ref<Node>>& action, int laymask = People);
    void StopRay();

private:
    void Updata();
    Ref<Node> Raycast() const;

    StepTimer readygameTimer;
    Callback<Ref<Node>> Action;
    int uimask = 0, laymask = People;
    Ref<engine::Camera> camera;
};
