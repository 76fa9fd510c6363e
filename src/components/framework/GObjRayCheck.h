// GObjRayCheck: feels which editable object stands before or below its node, and tells that one.
#pragma once

namespace engine {
class Collider;
}

class GObjRayCheck final : public Behaviour {
    DESCRIBED(GObjRayCheck)

protected:
    void PerFrame() override;
    void Disabled() override { LetGo(); }

private:
    void LetGo();
    Ref<engine::Collider> curtriggercollider; // what it touches
};
