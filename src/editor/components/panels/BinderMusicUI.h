// BinderMusicUI: the songs of a thing. The last one that was touched plays from it while the panel is open.
#pragma once

#include "components/music/MusicBinderComponent.h"
#include "editor/components/ButtonFetter.h"
#include "editor/components/FlodUiBase.h"
#include "editor/components/panels/SavedEntries.h"

namespace engine {
class DropDown;
class InputField;
class Label;
class Slider;
} // namespace engine

class BinderMusicUI final : public FlodUiBase<ObjComponentConfig::MusicBinderSaveData> {
    DESCRIBED(BinderMusicUI)
    using Song = Shared<AnimatorEditor::PersonList>;

    void DataSet() override;
    void Exit() override;
    void Vedioevent(const Song& song); // plays it

protected:
    void Created() override;
    std::vector<ComponentClass> Relations() const override {
        return {ComponentClass::BoxExtendSave, ComponentClass::IconPositonSave};
    }

private:
    void OnSongs(int count, const Song& song, bool isRemoved);
    void Save();
    void ShowState();

    SavedEntries<ObjComponentConfig::MusicSubitemData> songs_;
    Song current_data; // the last one that was touched
    Ref<MusicLoopControl> current_audio;
    ButtonFetter buttonFetter;

    // From the template.
    Ref<engine::Button> AddMusic, Remarksong;
    Ref<engine::DropDown> LoopType, Space; // Space: whether it comes from the thing
    Ref<engine::Slider> Volume;
    Ref<engine::InputField> Delay; // of the last song that was touched
    Ref<engine::Label> CountTrans_Text, Percent;
    Ref<Node> Current;
    List<Ref<engine::Button>> buttonFetters; // by TriggerType
};
