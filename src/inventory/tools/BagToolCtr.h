// BagToolCtr: what the user's avatar holds from the bag, and how it walks with it.
#pragma once

#include "core/Singleton.h"

namespace engine {
struct Clip;
}

class BagToolCtr final : public Singleton<BagToolCtr> {
    DESCRIBED(BagToolCtr)

    bool NeedChangeAni() const; // it has clips of its own
    Shared<engine::Clip> WalkClip() const;
    Shared<engine::Clip> RunClip() const;
    Shared<engine::Clip> IdleClip() const;
    void CleatList(); // puts it away
};
