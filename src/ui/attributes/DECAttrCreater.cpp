/*
 * Builds rows for settings from templates and ties each to its caller. Create loads the template,
 * picks the parent and sets the name; then come the things that only one kind of row needs, such
 * as options or a range; With puts in the starting value and, last, the action. That order
 * matters, since a value relies on the setup before it and the action must not hear of the start.
 * No list of rows is kept: clearing goes by the children of attrRoot.
 */
#include "ui/attributes/DECAttrCreater.h"

#include "ui/widgets/ColourPicker.h"
#include "util/ConstantUtils.h"

DESCRIBE(DECAttrCreater, Behaviour, FIELDS(attrRoot, colorPicker))

template <class T>
Ref<T> DECAttrCreater::Create(const Name& name, const Ref<Node>& parent) {
    // The type's short name is also the template's name, so a row type can't be renamed without
    // its template.
    auto row = ConstantUtils::LoadResouces<T>("UI/DECRenderSetView/Attr/" +
                                                  std::string(T::StaticType().ShortName()),
                                              parent ? parent : attrRoot);
    row->SetName(name);
    return row;
}

// The value first, so that the action doesn't hear of it.
template <class T, class V>
static Ref<T> With(const Ref<T>& row, const V& value, const Callback<V>& action) {
    // SetValue ends in OnValueChanged, which calls the row's action, and in a new row that is
    // still empty. A row made with 0.5 stores and shows 0.5 and tells nobody.
    row->SetValue(value);
    row->SetValueChangeAction(action);
    return row;
}

Ref<TitleAttr> DECAttrCreater::CreateTitleAttr(const Name& name, const Ref<Node>& parent) {
    return Create<TitleAttr>(name, parent);
}
Ref<ToggleAttr> DECAttrCreater::CreateToggleAttr(const Name& name, bool value,
                                                 const Action<bool>& action,
                                                 const Ref<Node>& parent) {
    return With(Create<ToggleAttr>(name, parent), value, action);
}
Ref<ToggleAttr> DECAttrCreater::CreateGroupToggleAttr(const Name& name, bool value,
                                                      const Action<bool>& action,
                                                      const Ref<Node>& parent) {
    auto row = CreateToggleAttr(name, value, action, parent);
    // The style of the name is all that sets a heading apart from a plain toggle.
    row->SetFont("name");
    return row;
}
Ref<EnumAttr> DECAttrCreater::CreateEnumAttr(const Name& name,
                                             const std::vector<std::string>& options, int value,
                                             const Action<int>& action, const Ref<Node>& parent) {
    auto row = Create<EnumAttr>(name, parent);
    // Options come first, so that the drop-down has the entry that the value picks.
    row->SetOptions(options);
    return With(row, value, action);
}
Ref<ColorAttr> DECAttrCreater::CreateColorAttr(const Name& name, Colour value,
                                               const Action<Colour>& action,
                                               const Ref<Node>& parent) {
    auto row = Create<ColorAttr>(name, parent);
    // The row only keeps the reference; it opens the picker when its image is clicked.
    row->SetColorPicker(colorPicker);
    return With(row, value, action);
}
Ref<RangeFloatAttr> DECAttrCreater::CreateRangeFloatAttr(const Name& name, float min, float max,
                                                         float value, const Action<float>& action,
                                                         const Ref<Node>& parent) {
    auto row = Create<RangeFloatAttr>(name, parent);
    // Before the value, too: for 0 to 2 and a value of 1.5, a slider with another range might stop
    // short of 1.5.
    row->SetRange(min, max);
    return With(row, value, action);
}
Ref<FloatAttr> DECAttrCreater::CreateFloatAttr(const Name& name, float value,
                                               const Action<float>& action,
                                               const Ref<Node>& parent) {
    return With(Create<FloatAttr>(name, parent), value, action);
}
Ref<ButtonAttr> DECAttrCreater::CreateButtonAttr(const std::optional<Name>& name,
                                                 const std::string& btnText,
                                                 const Callback<>& action,
                                                 const Ref<Node>& parent) {
    auto row = Create<ButtonAttr>(name.value_or(""), parent);
    // No name hides the label, while an empty name leaves it active without text.
    row->SetNameActive(name.has_value());
    row->SetBtnText(btnText);
    row->SetClickAction(action);
    return row;
}

void DECAttrCreater::ClearAllAttr() {
    // Rows that were made under a parent elsewhere stay, and whoever chose that parent has to
    // remove them.
    if (attrRoot)
        ConstantUtils::DestroyAllChildren(attrRoot);
}
