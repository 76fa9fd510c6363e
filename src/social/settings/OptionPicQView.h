// OptionPicQView: how good the world looks. A preset sets all the details below it; those can also be set one by one.
// Nothing changes before it is saved.
#pragma once

#include "util/CustomUtils.h"

namespace engine {
class Label;
class Slider;
class Toggle;
class ToggleGroup;
} // namespace engine

class OptionPicQView final : public Behaviour {
    DESCRIBED(OptionPicQView)

    void SetAct(const Callback<>& back) { backAct = back; }
    void Sure();
    void BackFun();
    void ListShow(); // folds the details, or shows them again

    void FirstRun() override; // when the toggles below it know their groups

private:
    struct Detail {
        ESystemSetting setting;
        Ref<engine::ToggleGroup> levels;
    };
    std::vector<Detail> Details() const;
    bool IsPreset(int level) const;
    void MarkPreset(); // marks it, unless a detail differs from it
    void ShowPreset(int level);
    void ShowPeople(float value);

    // From the template.
    Ref<engine::ToggleGroup> toggle_qual, toggle_res, toggle_shadow, toggle_view, toggle_zhen;
    Ref<engine::Slider> bar;
    Ref<engine::Label> txt_humanNum;
    Ref<engine::Toggle> Post_Proces;
    Ref<Node> obj_List, open, close;

    Callback<> backAct;
    int preset_ = 0; // the one from which the details were set
};
