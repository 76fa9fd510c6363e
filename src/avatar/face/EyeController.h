// EyeController: moves and tilts an avatar's eyes in its face. It stands on the node that holds both, the
// right one first.
#pragma once

class EyeController final : public Behaviour {
    DESCRIBED(EyeController)

    void SetOffsetValue(float x, float y); // -1 to 1: further apart, tilted
    Vector2 offsetValue() const { return changeValue; }

    Vector2 range{0.3f, 3}; // centimetres and degrees

protected:
    void Created() override;
    void LateFrame() override;

private:
    Vector2 changeValue, offset;
    Ref<Node> mLeftEye, mRightEye;
    Vector3 mOrginLocalEular, mOrginLeftPos, mOrginRightPos;
};
