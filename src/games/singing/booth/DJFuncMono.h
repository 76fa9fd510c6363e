// DJFuncMono: the panel of a DJ booth: the song that plays, the record, and either the pads or what changes the music.
#pragma once

#include "games/singing/SongQueue.h"
#include "ui/widgets/SingleTaps.h"

class DJDisk;
class DJPads;
class SubJoinBPM;
namespace engine {
class Button;
class Icon;
class Label;
class Slider;
} // namespace engine

class DJFuncMono final : public Behaviour {
    DESCRIBED(DJFuncMono)

    static inline Ref<DJFuncMono> Instance;
    static bool IsOpen(); // it is open, and nothing hides it

    enum class Part { Effects, Pads };
    void Open(Part part);
    void OnBlockClick(); // beside the panel: it closes, and the music goes on

    static std::string STimer(std::uint64_t milliseconds); // "01:05"

protected:
    void Created() override;

private:
    void ChangeSong(const SongQueue::Song& song);
    void Follow();
    void MusicEnd();
    void ShowNothing();
    void AddKRcPrograss(const std::uint64_t& position);
    void ShowTime(float progress);
    void ShowTempo();
    void ShowPaused(bool isPaused);
    void OfferButtons(bool plays);

    void selectSong();
    void playButton();
    void Nextsong();
    void SetVolume(const float& volume);
    void SetSpeed(const float& speed);
    void Slide(bool isOpening);

    bool isplayButton = false; // paused
    int m_SongTime_int = 0;    // milliseconds
    int bpm_num = 0;           // 0: unknown
    SingleTaps taps_;

    // From the template.
    Ref<engine::Label> SongInof_Txt, Singer, Tempo, singTime_Txt;
    Ref<engine::Icon> PlayIcon;
    Ref<engine::Button> Play, Next;
    Ref<engine::Slider> volumeSlider, seekSlider;
    Ref<DJDisk> DragRect;
    Ref<DJPads> TiaoYin_Canvas;
    Ref<Node> Over, BgParent_rect, Fx_Canvas;
};
