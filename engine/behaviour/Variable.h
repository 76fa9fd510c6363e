// Variable: a field of a task that the tree's file may tie to a variable of the tree, so that tasks and
// code outside see the same value: `WalkForwardAction: {Speed: 1.2, CanMove: $CanMove}`. Without a "$" it
// is the task's own. T is a truth value, a number, a text or a Ref.
#pragma once

#include "engine/base/Create.h"
#include "engine/base/Value.h"

namespace engine {

class TreeValue final : public Record {
    DESCRIBED(TreeValue)

    double number = 0;
    std::string text;
    Ref<Object> object;

    template <class T>
    T As() const {
        if constexpr (std::same_as<T, bool>)
            return number != 0;
        else if constexpr (std::is_arithmetic_v<T>)
            return T(number);
        else if constexpr (std::derived_from<T, std::string>)
            return T(text);
        else
            return object.As<typename T::Target>();
    }
    template <class T>
    void Take(const T& value) {
        if constexpr (std::is_arithmetic_v<T>)
            number = double(value);
        else if constexpr (std::convertible_to<T, std::string>)
            text = value;
        else
            object = value;
    }
    void Read(const std::string& written); // as a file has it
};

class AnyVariable {
public:
    const std::string& Name() const { return name_; } // in the tree; "" for a task's own
    void Tie(const Shared<TreeValue>& value) { value_ = value; }

protected:
    friend class VariableValue;
    Shared<TreeValue> value_ = Create<TreeValue>();
    std::string name_;
};

template <class T>
class Variable final : public AnyVariable {
public:
    Variable(const T& first = T()) { value_->Take(first); }
    operator T() const { return value_->As<T>(); }
    Variable& operator=(const T& value) {
        value_->Take(value);
        return *this;
    }
    T operator*() const { return value_->As<T>(); }
};

class VariableValue final : public ValueType {
public:
    static AnyVariable& In(void* field) { return *static_cast<AnyVariable*>(field); }
    static const AnyVariable& In(const void* field) {
        return *static_cast<const AnyVariable*>(field);
    }

    Json Write(const void* field) const override;
    bool Read(void* field, const Json& json) const override;
    void Copy(void* to, const void* from) const override;
    Any Get(const void* field) const override;
    bool Set(void* field, const Any& from) const override;
};

template <class T>
struct ValueTypeFor<Variable<T>> {
    static const ValueType& Instance() {
        static const VariableValue value;
        return value;
    }
};

} // namespace engine
