// MakerPlay: the show runs, on the whole screen, and may be made faster or slower as a whole.
#pragma once

namespace engine {
class Label;
class Progress;
} // namespace engine
class UIAnimationMaker;

class MakerPlay final : public Behaviour {
    DESCRIBED(MakerPlay)

    void Init(const Ref<UIAnimationMaker>& view);
    void PlayBtnFun_New();
    void StopPlayBtnFun();
    void PlayOrStopFun(bool isPlay);
    void ProgressViewChange(float part);
    void BackFromPlay(bool save); // `save`: everything stays as long as it is now
    void AniSpeedAdd(bool longer);

private:
    void ShowSpeed();
    Ref<UIAnimationMaker> view_;
    int nowAniSpeed = 100; // percent of its own length
};
