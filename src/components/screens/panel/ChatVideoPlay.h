// ChatVideoPlay: what a room's screen plays, over the whole phone. Swipes go to the films before and after it, here
// only; the covers of these slide in. ChatSliderVideoRefresh is the part that one swipes over.
#pragma once

#include "components/screens/ScreenVideoSelect.h"
#include "engine/input/PointerEvent.h"

class ChatVideoPlay;
class ScreenItemUI;
class VideoAppGirdScroll;
class VideoBinderComponent;
namespace engine {
class Icon;
class Slider;
class Toggle;
class VideoPlayer;
} // namespace engine

class ChatSliderVideoRefresh final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ChatSliderVideoRefresh)

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;
    void EndDrag() { finger_.reset(); } // what is left of it does nothing

protected:
    void Created() override;
    void Disabled() override { EndDrag(); }

private:
    Ref<ChatVideoPlay> chatVideoPlay;
    float start1 = 0, start2 = 0; // where it began, and was last
    double timeStart = 0;
    std::optional<int> finger_; // the one that swipes
};

class ChatVideoPlay final : public Behaviour {
    DESCRIBED(ChatVideoPlay)

    void Show(const Ref<VideoBinderComponent>& screen);
    void Hide();
    bool IsShown() const { return ThisNode().IsSwitchedOn(); }
    const Ref<VideoBinderComponent>& Screen() const { return currentVideo; }
    void Play(const Shared<AnimatorEditor::ScreenVideoSelect>& film); // one of its list

    // The template's.
    void ShowShort(bool isOn); // the film, or the list
    void SetPlayIcon();
    void OnVolume(float volume);

    // The swipe; upwards is above 0.
    void RefreshDistance(float total, float step);
    void ChangeList();
    void UIRecover();

protected:
    void PerFrame() override;

private:
    using Film = Shared<AnimatorEditor::ScreenVideoSelect>;
    void CurrentSeleVideo();
    void Arrange(const std::string& above, const std::string& below);
    void PErsonalShowList();
    void ShowPlayIcon();
    void OnStarted(const Ref<engine::VideoPlayer>& player, const Film& film);

    Ref<VideoBinderComponent> currentVideo;
    Film m_currentVideos;      // the swipe goes there
    Ref<ScreenItemUI> nextUI_; // and this one comes with it

    // From the template.
    Ref<ScreenItemUI> UIZero, UIFirst, UISecond;
    Ref<ScreenItemUI> userUI, canUpUSerUI, canDownUSerUI; // of a swipe: in the middle, above, below
    Ref<ChatSliderVideoRefresh> swipe;
    Ref<engine::Slider> VolumeSlider;
    Ref<engine::Icon> PlaySetButton;
    Ref<engine::Toggle> m_videoShort_button;
    Ref<Node> FirstCanvs, SecondCanvas;
    Ref<VideoAppGirdScroll> videoAppGirdScroll;
};
