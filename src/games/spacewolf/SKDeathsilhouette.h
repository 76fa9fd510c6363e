// SKDeathsilhouette: the outline on the floor where somebody lay.
#pragma once

#include "games/spacewolf/SKOutline.h"

class SKDeathsilhouette final : public Behaviour {
    DESCRIBED(SKDeathsilhouette)

    void SetPosition(Vector3 position) { ThisNode().SetPosition(position); }
    void ShowOutLinable(bool show) { outlinable.Around(show ? &ThisNode() : nullptr); }

private:
    SKOutline outlinable;
};
