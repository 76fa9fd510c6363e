// DJPads: the eight pads of a DJ booth. One bank is as it is; into the other one the user puts sounds from the list.
#pragma once

#include "games/singing/DJFuncController.h"

namespace engine {
class Icon;
class Label;
class Toggle;
} // namespace engine

class PreviewItem final : public Behaviour { // a sound of the list
    DESCRIBED(PreviewItem)

    void SetItemData(const Shared<DJMusicData>& sound, int pad); // -1: on none
    Listeners<Shared<DJMusicData>> chosen;

private:
    void Tap() { chosen(itemData); }

    Shared<DJMusicData> itemData;
    Ref<engine::Label> MusicName, IndexIcon;
};

class DJPads final : public Behaviour {
    DESCRIBED(DJPads)
    static constexpr std::size_t Count = 8;

    void ShowPreset();

protected:
    void Created() override;

private:
    void ShowBank(const bool& isPreset);
    void openScrollView();
    void PresetMouseClick(int pad);
    void Choose(const Shared<DJMusicData>& sound);
    void ShowNames();
    void RefreshAudioEffectScrollView();
    int FindPresetIndex(const DJMusicData& sound) const;

    List<Shared<DJMusicData>> defualeffrcts, customEffecteffrcts;
    bool isPreset_ = true, isListOpen_ = false;
    int chosen_ = -1; // the pad that gets a sound

    // From the template.
    Ref<engine::Toggle> defualtEffect_but;
    Ref<engine::Icon> Fold;
    Ref<Node> presetEffects, openScroll, m_PreviewScrollView, PreviewItemNode;
};
