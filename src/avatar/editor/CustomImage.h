// CustomImage: a picture that fills, or empties, over a time.
#pragma once

#include "engine/scene/Tween.h"
#include "engine/ui/Picture.h"

ENUM(eFilleOrder, ZeroToOne, OneToZero, Max)

class CustomImage final : public engine::Picture {
    DESCRIBED(CustomImage)

protected:
    void Enabled() override;
    void PerFrame() override;

private:
    float m_Delay = 0, m_Duration = 1; // seconds
    eFilleOrder m_FilleOrder = eFilleOrder::ZeroToOne;
    engine::Ease m_AnimationCurve = engine::Ease::Linear;
    bool m_RestartWhenEnable = false;
    float m_Time = 0;
    bool m_Stop = false;
};
