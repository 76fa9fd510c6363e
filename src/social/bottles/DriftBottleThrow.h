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
    void Disabled() override { SetStick(true); }

private:
    Routine IEThrow(Ref<RoleBase> who, Shared<engine::Clip> clip);
    void SetStick(bool takesTouches) const; // the user's own, while they throw

    Routine throwing_;
    bool isOwn_ = false;
};
