// RoundCorona: a wheel of equal parts that turns for a while, slower and slower, until one of them is at the top. Part 0
// is there at first, the others follow clockwise.
#pragma once

#include "engine/scene/Tween.h"

class RoundCorona final : public Behaviour {
    DESCRIBED(RoundCorona)

    void Turn(int part, const Callback<>& stopped);
    void Stop(); // at once, wherever it is; nobody hears
    bool Turns() const { return turn_.IsRunning(); }
    int PartAtTop() const;

private:
    void SetAngle(float angle);

    int rotateTableNumber = 8; // parts
    float offoset = 5;         // degrees at the edges of a part where it never stops
    Ref<Node> Pointer;         // nods at each edge
    engine::Tween turn_;
    float angle_ = 0; // degrees, to the left
};
