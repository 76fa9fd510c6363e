// MakerTimeline: the lower half of the maker: a ruler over rows that all scroll together, and the marker of the
// current time, which may stand anywhere along it. Whatever is drawn in a row asks here where a tick lies.
#pragma once

#include "animaker/view/MakerModes.h"
#include "engine/input/PointerEvent.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Visual.h"

namespace engine {
class Label;
class ScrollView;
} // namespace engine
class AniKeyBtn;
class UIAnimationMaker;

class MakerTimeline final : public Behaviour {
    DESCRIBED(MakerTimeline)

    void Init(const Ref<UIAnimationMaker>& view);

    // -- Where a tick lies, from the left edge of the tracks ------------------------------------------------
    float PerTick() const { return scale_ * Cell / float(nowNumBiLi); }
    float XOf(double tick) const {
        return float(tick * double(PerTick()) - double(Offset())) + Inset;
    }
    double TickAt(float x) const {
        return (double(x - Inset) + double(Offset())) / double(PerTick());
    }
    float Width() const;
    Listeners<> moved; // they lie elsewhere now

    // -- The current time -------------------------------------------------------------------------------------
    void ChangeAniKeyChange(int tick); // the marker goes there, or the rows come to it
    void ChangeAnimationNoeKey();      // the stage goes where the marker is
    void SetText(int tick);
    void InputToNum(int count) {
        maxCount = std::max(maxCount, count);
    } // there is room for so many
    void DragMarker(float way);

    // -- How wide a tick is -------------------------------------------------------------------------------------
    void ChangeViewBiLi(int direction); // 1: wider
    void SetBiLi(float scale);
    void SetBodyBiLi(int level);
    int GetNowBiLi() const { return nowNumBiLi; } // ticks in a cell of the ruler

    void RefeshKey(); // the rows show other keys
    void ShowRows();  // of the present style

protected:
    void Created() override;
    void PerFrame() override;

private:
    static constexpr float Cell = 60, Inset = 24; // the first key shows whole
    float GetPosX() const;                        // of the marker
    void SetPosX(float x);
    float Offset() const;
    void SetOffset(float offset);
    void FitLength();
    void OnScrolled();

    Ref<UIAnimationMaker> view_;
    int maxCount = 50;
    int nowNumBiLi = 1;
    float scale_ = 1;
    double steppedAt_ = 0; // when the cells got wider or narrower
    float shownOffset_ = 0;
    std::optional<float> apart_; // two fingers that stretch time
    std::vector<Ref<AniKeyBtn>> rows_;

    Ref<engine::ScrollView> KeyView;
    Ref<Node> Length, Now, Part, Moves;
    Ref<engine::Label> Number;
};

// The numbers above the rows, from 1. Only those in sight are drawn.
class MakerRuler final : public engine::Visual {
    DESCRIBED(MakerRuler)
    void Init(const Ref<MakerTimeline>& timeline);

protected:
    void Draw(engine::Paint& paint) override;

private:
    Ref<MakerTimeline> timeline_;
    std::vector<engine::TextLayout> numbers_;
};

// The marker. A drag that would take it off the ruler leaves it where it is.
class AniMoveKey final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(AniMoveKey)
    void OnBeginDrag(const engine::PointerEvent&) override {}
    void OnDrag(const engine::PointerEvent& event) override;
};

// One end of what lies in a row, as long as a finger drags it. The other end may be under another one.
class BlockEnd : public Behaviour, public engine::PointerHandler {
    DESCRIBED(BlockEnd)
    void OnBeginDrag(const engine::PointerEvent&) override { dragged_ = Tick(); }
    void OnDrag(const engine::PointerEvent& event) override;

protected:
    virtual float Tick() const = 0;
    virtual void SetTick(float tick) = 0; // as near as may be
    bool IsLast() const { return end == EUIAniClipPicMoveTyple::Right; }
    float PerTick() const { return ThisNode().GetAbove<MakerTimeline>()->PerTick(); }

private:
    EUIAniClipPicMoveTyple end = EUIAniClipPicMoveTyple::Left;
    float dragged_ = 0; // where the finger has it
};
