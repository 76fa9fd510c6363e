// FerrisWheelBase: a big wheel whose turning animation stands the same for everybody.
#pragma once

namespace engine {
class Animator;
}

namespace FerrisWheel {

class FerrisWheelBase final : public Behaviour {
    DESCRIBED(FerrisWheelBase)

    void InitFerrisWheel();

protected:
    void PerFrame() override;

private:
    Ref<engine::Animator> mAnior;
};

} // namespace FerrisWheel
