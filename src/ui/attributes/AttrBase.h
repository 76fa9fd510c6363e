// AttrBase: the base of a row with a name and a control that changes a value of type T. DECAttrCreater makes them.
//
//   DESCRIBE(ToggleAttr, AttrRow, FIELDS(tgl))
#pragma once

namespace engine {
class Label;
}

// What they share whatever their values.
class AttrRow : public Behaviour {
    DESCRIBED(AttrRow)

    void SetName(const std::string& name); // translated
    void SetFont(std::string_view style);  // one of the theme's

protected:
    Ref<engine::Label> nameText; // from the template; or none
};

template <class T>
class AttrBase : public AttrRow {
public:
    // The control shows it, and whoever changes the value hears of it.
    virtual void SetValue(const T& newValue) { OnValueChanged(newValue); }
    virtual void OnValueChanged(const T& newValue) {
        value = newValue;
        valueChangeAction(newValue);
    }
    void SetValueChangeAction(const Callback<T>& action) { valueChangeAction = action; }
    const T& Value() const { return value; }

protected:
    T value{};

private:
    Callback<T> valueChangeAction;
};
