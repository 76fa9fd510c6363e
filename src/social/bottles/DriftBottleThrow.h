// DriftBottleThrow: somebody throws a bottle into the sea, and everybody in the room sees it.
#pragma once

class RoleBase;
namespace engine {
struct Clip;
}

class DriftBottleThrow final : public Behaviour {
    DESCRIBED(DriftBottleThrow)

    static void Share();    // shows the bottles that others throw
    static void ThrowOwn(); // throws the user's own, which the others see
    static void Begin(const Ref<RoleBase>& who);

protected:
    void Disabled() override { End(); }

private:
    Routine IEThrow(Ref<RoleBase> who, Shared<engine::Clip> clip);
    void End(); // the avatar is free again

    Routine throwing_;
};
