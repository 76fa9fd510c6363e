// OwnFace: lies over the user's head and chest on the screen, so that signs of things stand beside them.
#pragma once

class OwnFace final : public Behaviour {
    DESCRIBED(OwnFace)

    static std::optional<Vector3> Place(); // its middle in the world, if it is to be seen

protected:
    void LateFrame() override;
};
