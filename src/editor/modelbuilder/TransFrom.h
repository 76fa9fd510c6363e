// TransFrom: a row with three numbers: the place, turn or size of the chosen model. It shows two digits, and changes only the
// number that the user wrote.
// Not in use yet: RetValue.
#pragma once

namespace engine {
class InputField;
}

ENUM(GameTransformType, Position, Rotate, Scale)

class TransFrom {
public:
    using Changed = Callback<GameTransformType, Vector3>;
    TransFrom(const Ref<Node>& row, const Changed& callback, GameTransformType kind);

    void SetValue(Vector3 value); // shows it; tells nobody
    Vector3 RetValue() const { return value_; }

private:
    void OnEnded(int axis, const std::string& text);

    Ref<engine::InputField> inputs_[3]; // x, y and z
    GameTransformType m_commonType;
    Changed m_callback;
    Vector3 value_;
};
