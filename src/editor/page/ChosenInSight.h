// ChosenInSight: for a panel beside the world that somebody edits. When it opens over the chosen thing, the camera moves
// aside until it closes.
#pragma once

class ChosenInSight final : public Behaviour {
    DESCRIBED(ChosenInSight)

protected:
    void Enabled() override;
    void Disabled() override;

private:
    Routine MoveAside();
    void MoveCamera(Vector3 way);

    std::optional<Vector3> before_; // where the camera's rig stood; none: it stayed there
    Vector3 aside_;
};
