/*
 * A row of three text fields edits one vector: SetValue fills them, and when typing ends in one,
 * that component alone is parsed, stored and passed on with the whole vector. The stored value
 * stays unrounded, while the fields show two digits.
 */
#include "editor/modelbuilder/TransFrom.h"

#include "engine/controls/InputField.h"

TransFrom::TransFrom(const Ref<Node>& row, const Changed& callback, GameTransformType kind)
    : m_commonType(kind), m_callback(callback) {
    for (int axis = 0; axis < 3; ++axis) {
        inputs_[axis] = row->Find(std::string(1, "xyz"[axis]))->Get<engine::InputField>();
        inputs_[axis]->ended.Add(
            {row, [=, this](const std::string& text) { OnEnded(axis, text); }});
    }
}

static float& Part(Vector3& value, int axis) {
    return axis == 0 ? value.x : axis == 1 ? value.y : value.z;
}

void TransFrom::SetValue(Vector3 value) {
    value_ = value;
    for (int axis = 0; axis < 3; ++axis)
        if (!inputs_[axis]->IsFocused())
            inputs_[axis]->SetTextSilently(engine::ToFixed(Part(value, axis), 2));
}

// What is no number, or no size, leaves the model as it was.
void TransFrom::OnEnded(int axis, const std::string& text) {
    auto number = engine::ParseNumber(text);
    const bool isSize = m_commonType == GameTransformType::Scale;
    // Leaving a field untouched must not round the value: 1.004 shows as 1.00, and when that text
    // comes back, 1.004 stays.
    const bool isKept = text == engine::ToFixed(Part(value_, axis), 2);
    if (number && std::isfinite(float(*number)) && !(isSize && *number == 0) && !isKept) {
        Part(value_, axis) = float(*number);
        m_callback(m_commonType, value_);
    }
    inputs_[axis]->SetTextSilently(engine::ToFixed(Part(value_, axis), 2));
}
