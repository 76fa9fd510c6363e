// Meadow: the picture at the foot of a page, seen while what stands beside it ends above it.
#pragma once

class Meadow final : public Behaviour {
    DESCRIBED(Meadow)

protected:
    void LateFrame() override;

private:
    bool isSeen_ = false;
};
