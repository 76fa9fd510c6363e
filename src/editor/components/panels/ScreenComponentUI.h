// ScreenComponentUI: the films of a screen, and how it plays them.
#pragma once

#include "components/screens/VideoBinderSaveData.h"
#include "editor/components/ButtonFetter.h"
#include "editor/components/FlodUiBase.h"

namespace engine {
class DropDown;
class Label;
class Slider;
} // namespace engine

class ScreenComponentUI final : public FlodUiBase<ObjComponentConfig::VideoBinderSaveData> {
    DESCRIBED(ScreenComponentUI)
    void DataSet() override;

protected:
    void Created() override;
    std::vector<ComponentClass> Relations() const override {
        return {ComponentClass::BoxExtendSave, ComponentClass::IconPositonSave};
    }

private:
    using Film = Shared<AnimatorEditor::ScreenVideoSelect>;
    void OnFilms(int count, const Film& film, bool isRemoved);
    void ShowState();

    std::shared_ptr<std::vector<Film>> films_;
    ButtonFetter buttonFetter;

    // From the template.
    Ref<engine::Button> AddVideoAction, oldButton;
    Ref<engine::DropDown> PlayType;
    Ref<engine::Slider> VolumeSlider;
    Ref<engine::Label> CountTrans_Text, Percent;
    List<Ref<engine::Button>> buttonFetters; // who may use the remote control
};
