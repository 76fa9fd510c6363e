// MakerClips: the moves of the avatar that is edited, side by side in a row of the timeline. A tap chooses one; its ends
// can be dragged then.
#pragma once

#include "animaker/stage/UIAniClipInfo.h"
#include "animaker/view/MakerTimeline.h"

namespace engine {
class Picture;
}
class AniPicMgr;
class UIAnimationMaker;

class MakerClips final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(MakerClips)

    void Init(const Ref<UIAnimationMaker>& view);
    void SetAniPicMgr(const Shared<AniPicMgr>& clips);
    void ShowAniClip(); // follows the avatar's clips

    void ChooseAniClipFun(const Shared<UIAniClipInfo>& clip); // a second time: none is chosen
    void Forget();                                            // nothing is chosen or copied
    const Shared<UIAniClipInfo>& Chosen() const { return chooseUIAniClipInfo; }
    void ChangeAniClipBiLi(bool longer); // the chosen one: 50 to 200 %

    // The marker stands at the end of that one, so that the next one follows it, until the user moves it.
    // Music doesn't begin there because of that, but at its tick.
    void Follow(const Shared<UIAniClipInfo>& clip, int music);
    void Follow();                         // its end may be elsewhere now
    void Cut();                            // a clip has another length now
    void MarkerMoved() { followed_ = {}; } // by the user

    // What was to be done with a clip; false: none is chosen, or copied.
    bool Copy();
    bool Paste();
    bool DelectAniClip();
    void ForgetCopy() { copyUIAniClipInfo = nullptr; }

    void OnPointerClick(const engine::PointerEvent&) override; // where nothing lies

private:
    void Place();
    void Show(const Ref<Node>& block, const Shared<UIAniClipInfo>& clip, int index);
    void Changed();

    Ref<UIAnimationMaker> view_;
    Shared<AniPicMgr> aniPicMgr;
    Shared<UIAniClipInfo> chooseUIAniClipInfo, copyUIAniClipInfo, followed_;
    std::vector<Ref<Node>> blocks_;
    Ref<Node> PicItem, Hint;
};

// One end of a clip.
class UIAniClipPicMove final : public BlockEnd {
    DESCRIBED(UIAniClipPicMove)
    void Init(const Ref<MakerClips>& row, const Shared<UIAniClipInfo>& clip);
    void OnEndDrag(const engine::PointerEvent&) override;

private:
    float Tick() const override;
    void SetTick(float tick) override;

    Ref<MakerClips> row_;
    Shared<UIAniClipInfo> clip_;
};
