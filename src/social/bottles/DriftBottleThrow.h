// DriftBottleThrow: somebody throws a bottle into the sea, and everybody in the room sees it.
#pragma once

class RoleBase;
namespace engine {
struct Clip;
}

class DriftBottleThrow final : public Behaviour {
    DESCRIBED(DriftBottleThrow)

    static void Share();    // hears of those of others
    static void ThrowOwn(); // and tells them
    static void Begin(const Ref<RoleBase>& who);

protected:
    void Disabled() override { End(); }

private:
    Routine IEThrow(Ref<RoleBase> who, Shared<engine::Clip> clip);
    void End(); // the avatar is free again

    Routine throwing_;
};
