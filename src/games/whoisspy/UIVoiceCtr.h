// UIVoiceCtr: how loud somebody talks, as the part of its ring that is full.
#pragma once

namespace engine {
class TimeRing;
}

class UIVoiceCtr final : public Behaviour {
    DESCRIBED(UIVoiceCtr)

    void Refresh(float value); // 0 to 1

protected:
    void Created() override;

private:
    Ref<engine::TimeRing> mSlider;
    float value_ = 0; // until it is there
};
