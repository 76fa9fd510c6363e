// Splash: drops that hit the glass in front of one's eyes, run down and go.
#pragma once

#include "engine/ui/Visual.h"

class Splash final : public engine::Visual {
    DESCRIBED(Splash)
    Splash() { SetTakesPointer(false); }

    void SetPart(float part); // of its time, 0 to 1

protected:
    void Draw(engine::Paint& paint) override;

private:
    void AddDrop(engine::Paint& paint, Vector2 at, float size, float runs) const;

    float part_ = 0;
};
