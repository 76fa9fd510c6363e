// DECAttrCreater: fills a panel with rows for settings. Names and options are translated; a row's action hears only of what
// changes later.
//
//   rows->ClearAllAttr();
//   rows->CreateRangeFloatAttr("强度", 0, 2, sky->intensity, {this, &SkyPanel::OnIntensity});
#pragma once

#include "ui/attributes/Rows.h"

class DECAttrCreater final : public Behaviour {
    DESCRIBED(DECAttrCreater)
    using Name = std::string;
    template <class T>
    using Action = Callback<T>;

    // They stand in `attrRoot` unless they get another parent.
    Ref<TitleAttr> CreateTitleAttr(const Name& name, const Ref<Node>& parent = {});
    Ref<ToggleAttr> CreateToggleAttr(const Name& name, bool value, const Action<bool>& action,
                                     const Ref<Node>& parent = {});
    // As a heading, for what the rows below it belong to.
    Ref<ToggleAttr> CreateGroupToggleAttr(const Name& name, bool value, const Action<bool>& action,
                                          const Ref<Node>& parent = {});
    Ref<EnumAttr> CreateEnumAttr(const Name& name, const std::vector<std::string>& options,
                                 int value, const Action<int>& action,
                                 const Ref<Node>& parent = {});
    Ref<ColorAttr> CreateColorAttr(const Name& name, Colour value, const Action<Colour>& action,
                                   const Ref<Node>& parent = {});
    Ref<RangeFloatAttr> CreateRangeFloatAttr(const Name& name, float min, float max, float value,
                                             const Action<float>& action,
                                             const Ref<Node>& parent = {});
    Ref<FloatAttr> CreateFloatAttr(const Name& name, float value, const Action<float>& action,
                                   const Ref<Node>& parent = {});
    Ref<ButtonAttr> CreateButtonAttr(const std::optional<Name>& name, const std::string& btnText,
                                     const Callback<>& action, const Ref<Node>& parent = {});

    void ClearAllAttr();

    Ref<ColourPicker> colorPicker; // that the colours share; from the template

private:
    template <class T>
    Ref<T> Create(const Name& name, const Ref<Node>& parent);

    Ref<Node> attrRoot;
};
