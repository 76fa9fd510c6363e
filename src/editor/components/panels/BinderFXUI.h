// BinderFXUI: the effects of a thing. They show while the panel is open, and the last one that was touched can be moved.
#pragma once

#include "components/effects/EffectBinderComponent.h"
#include "core/util/Latest.h"
#include "editor/components/ButtonFetter.h"
#include "editor/components/FlodUiBase.h"
#include "editor/components/panels/SavedEntries.h"

namespace engine {
class InputField;
class Label;
class Toggle;
} // namespace engine

class BinderFXUI final : public FlodUiBase<ObjComponentConfig::EffectBinderSaveData> {
    DESCRIBED(BinderFXUI)
    using Effect = Shared<AnimatorEditor::PersonList>;

    void DataSet() override;
    void Exit() override;

protected:
    void Created() override;
    std::vector<ComponentClass> Relations() const override;

private:
    using Saved = ObjComponentConfig::EffectSubitemData;

    void OnEffects(int count, const Effect& effect, bool isRemoved);
    void Save();
    void InitPartical(const Effect& effect, bool isChosen); // shows it at the thing
    void OnPartical(const Effect& effect, const Ref<Node>& node);
    void Remove(const Effect& effect);
    void ShowAll(); // from their start
    void ShowState();

    SavedEntries<Saved> effects_;
    std::vector<std::pair<Effect, Ref<Node>>> currentParticals;
    Latest shown_{this};
    Effect current_data; // the last one that was touched
    ButtonFetter buttonFetter;

    // From the template.
    Ref<engine::Button> AddFx, Remarksong;
    Ref<engine::Toggle> LoopType;
    Ref<engine::InputField> Delay;
    Ref<engine::Label> CountTrans_Text;
    Ref<Node> Current;
    List<Ref<engine::Button>> buttonFetters; // by TriggerType
};
