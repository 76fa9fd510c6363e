/*
 * Edits the graphics settings in toggle groups and a slider, and writes them only in Sure.
 * FirstRun fills the controls from CustomUtils and listens to them. A tap on a preset sets the
 * detail groups through ShowPreset; a tap on a detail has MarkPreset check whether the preset
 * still fits. ShowLevel sets toggles silently, so that these two don't set each other off.
 */
#include "social/settings/OptionPicQView.h"

#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(OptionPicQView, Behaviour,
         FIELDS(toggle_qual, toggle_res, toggle_shadow, toggle_view, toggle_zhen, bar, txt_humanNum,
                Post_Proces, obj_List, open, close),
         METHODS(Sure, BackFun, ListShow))

using enum ESystemSetting;

using Levels = Ref<engine::ToggleGroup>;

// Groups may have fewer levels than there are presets, so the level is clamped: 2 in a group of
// two toggles sets toggle 1, and -1 sets toggle 0. The group needs at least one toggle.
static void ShowLevel(const Levels& levels, int level) {
    const auto& toggles = levels->Toggles();
    toggles[std::size_t(std::clamp(level, 0, int(toggles.size()) - 1))]->SetOnSilently(true);
}

static int LevelOf(const Levels& levels) { // -1 for none
    const auto& toggles = levels->Toggles();
    auto chosen = std::ranges::find(toggles, levels->Chosen());
    return chosen == toggles.end() ? -1 : int(chosen - toggles.begin());
}

std::vector<OptionPicQView::Detail> OptionPicQView::Details() const {
    return {{Qesolution, toggle_res},
            {Shadow, toggle_shadow},
            {ViewLink, toggle_view},
            {ZhenLink, toggle_zhen}};
}

void OptionPicQView::FirstRun() {
    for (const auto& preset : toggle_qual->Toggles())
        preset->changed.Add({this, [this](bool on) {
                                 // Only a toggle that goes on counts. One that goes off, as when a
                                 // changed detail unmarks the preset, must leave the details
                                 // alone.
                                 if (on)
                                     ShowPreset(LevelOf(toggle_qual));
                             }});
    for (const Detail& detail : Details()) {
        ShowLevel(detail.levels, CustomUtils::GetESetting(detail.setting));
        for (const auto& level : detail.levels->Toggles())
            level->changed.Add({this, [this](bool) { MarkPreset(); }});
    }
    preset_ = CustomUtils::GetESetting(Quality);
    // No toggle has the index -1, so the third preset stands in for it.
    if (preset_ == -1)
        preset_ = 2;
    // Comes after the details are shown, because it compares them with preset_.
    MarkPreset();
    Post_Proces->SetOnSilently(CustomUtils::GetESetting(Reprocess) == 1);
    bar->changed.Add({this, &OptionPicQView::ShowPeople});
    bar->SetValueSilently(float(CustomUtils::GetESetting(HumanNum)) / 10);
    ShowPeople(bar->Value());
    // Flips the state that the template has: a list that starts open is folded here.
    ListShow();
}

// Whether the details are still as it sets them. How many frames there are is a matter of the battery.
bool OptionPicQView::IsPreset(int level) const {
    return std::ranges::all_of(Details(), [=](const Detail& detail) {
        // The same limit as in ShowLevel; without it, preset 2 could never match a group of two
        // toggles, where it sets toggle 1.
        int most = int(detail.levels->Toggles().size()) - 1;
        return detail.setting == ZhenLink || LevelOf(detail.levels) == std::min(level, most);
    });
}

void OptionPicQView::MarkPreset() {
    // preset_ stays as it is when the mark goes, so putting the detail back marks the preset
    // again.
    if (IsPreset(preset_))
        ShowLevel(toggle_qual, preset_);
    else
        toggle_qual->SetAllOff();
}

void OptionPicQView::ShowPreset(int level) {
    preset_ = level;
    for (const Detail& detail : Details())
        ShowLevel(detail.levels, level);
}

// The settings keep this number.
static int StepOf(float value) { return int(std::nearbyint(value * 10)); }

// As CustomUtils::GetESettingHuman counts them.
void OptionPicQView::ShowPeople(float value) {
    // A slider at 0.34 gives step 3 and so shows 16 people.
    txt_humanNum->SetText(ToText(10 + 2 * StepOf(value)));
}

void OptionPicQView::ListShow() {
    obj_List->SetActive(!obj_List->IsSwitchedOn());
    open->SetActive(!obj_List->IsSwitchedOn());
    close->SetActive(obj_List->IsSwitchedOn());
}

void OptionPicQView::Sure() {
    CustomUtils::SetESetting(HumanNum, StepOf(bar->Value()));
    CustomUtils::SetESetting(Reprocess, Post_Proces->IsOn());
    // These have no detail group here, so they follow the last preset even when single details
    // differ from it.
    for (ESystemSetting setting : {Quality, Texture, Material})
        CustomUtils::SetESetting(setting, preset_);
    // A group with nothing chosen gives -1 and keeps the value saved before.
    for (const Detail& detail : Details())
        if (int level = LevelOf(detail.levels); level >= 0)
            CustomUtils::SetESetting(detail.setting, level);
    BackFun();
}

void OptionPicQView::BackFun() {
    if (backAct)
        backAct();
    else
        SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_Pic_VIEW);
}
