// AniPickOnImage: the mark of a bone. Taps on marks choose a chain of bones, which the pad then drags.
#pragma once

#include "animaker/stage/AniBtn.h"
#include "animaker/stage/AniManager.h"

class UIAnimationMaker;

class AniPickOnImage final : public AniBtn {
    DESCRIBED(AniPickOnImage)

    Ref<AniManager> bonePicture;
    BonePicTarget bonePicTarget;

    void PickOn();
    void Choose();
    void Cancel();

    void Created() override;

private:
    Ref<UIAnimationMaker> View() const;
    void ChangeCameraBoneFun(); // the pad and the camera follow what is chosen
};
