// AniKeyBtn: the keys of one part of the avatar, of its face, or of the camera, in a row of the timeline. A tap on one
// chooses it. Only those in sight are drawn.
#pragma once

#include "animaker/ClassAniBtn.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Visual.h"

class MakerTimeline;
class UIAnimationMaker;

class AniKeyBtn final : public engine::Visual, public engine::PointerHandler {
    DESCRIBED(AniKeyBtn)

    void Init(const Ref<UIAnimationMaker>& view, const Ref<MakerTimeline>& timeline);
    EAniBodyPart part = EAniBodyPart::None;

    void OnPointerClick(const engine::PointerEvent& event) override;

protected:
    void Draw(engine::Paint& paint) override;

private:
    std::vector<int> KeysIn(double from, double to) const; // their times

    Ref<UIAnimationMaker> view_;
    Ref<MakerTimeline> timeline_;
};
