// EyeLids: two lids that lie over the whole node, like the world seen from behind one's own eyes.
#pragma once

#include "engine/ui/Visual.h"

class EyeLids final : public engine::Visual {
    DESCRIBED(EyeLids)
    EyeLids() { SetTakesPointer(false); }

    float Open() const { return open_; }
    void SetOpen(float open); // 0 closed, 1 wide: nothing is seen of them

protected:
    void Draw(engine::Paint& paint) override;

private:
    float open_ = 1;
};
