// SkierController: the skis that carry an avatar down a slope.
#pragma once

class RoleBase;

class SkierController final : public Behaviour {
    DESCRIBED(SkierController)

    // Off them, the skis go.
    void EnableControl(bool enable, bool isAi, const Ref<RoleBase>& role);
    bool IsJumping() const { return isjumping; }

private:
    bool isjumping = false;
};
