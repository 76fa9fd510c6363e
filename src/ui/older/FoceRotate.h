// FoceRotate: holds its node at one angle, whatever else turned it. UIRotate turns it clockwise.
#pragma once

class FoceRotate final : public Behaviour {
    DESCRIBED(FoceRotate)

    void LateFrame() override { ThisNode().SetLocalAngles({0, angle, 0}); }

private:
    float angle = 0;
};

class UIRotate final : public Behaviour {
    DESCRIBED(UIRotate)

    void PerFrame() override { ThisNode().Turn({0, 0, -1}); }
};
