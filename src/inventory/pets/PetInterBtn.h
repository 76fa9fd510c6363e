// PetInterBtn: the paw over the user's pet, which opens its card. It is there while they stand near each other.
#pragma once

class PetInterBtn final : public Behaviour {
    DESCRIBED(PetInterBtn)
    void SwitchState(bool interacting) { isOpen_ = interacting; }

protected:
    void Created() override;
    void LateFrame() override;

private:
    // In the world; none while it isn't offered.
    static std::optional<Vector3> Place(const Node& camera);
    bool isOpen_ = false;
};
