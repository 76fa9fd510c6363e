// SugarAutoRotate: turns a thing of a course, always at the same speed.
#pragma once

namespace engine {
class RigidBody;
}

class SugarAutoRotate final : public Behaviour {
    DESCRIBED(SugarAutoRotate)

    bool usePhysic = true; // as a body, which takes along what it meets

protected:
    void Created() override;
    void FixedStep() override;

private:
    Ref<engine::RigidBody> rigid;
    float curAngle = 0;
};
