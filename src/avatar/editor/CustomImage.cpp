/*
 * Changes the filled part of a picture each frame until its time is over; with
 * m_RestartWhenEnable, it starts again whenever it is enabled.
 */
#include "avatar/editor/CustomImage.h"

DESCRIBE(CustomImage, engine::Picture,
         FIELDS(m_Delay, m_Duration, m_FilleOrder, m_AnimationCurve, m_RestartWhenEnable))

void CustomImage::Enabled() {
    Picture::Enabled();
    if (!m_RestartWhenEnable)
        return;
    m_Time = 0;
    m_Stop = false;
}

void CustomImage::PerFrame() {
    if (m_Stop)
        return;
    m_Time += Clock::FrameTime();
    // With a delay of 1 and a duration of 2, part is 0.5 after 2 seconds. A duration of 0 fills at
    // once after the delay, without a division by zero.
    const float part = m_Time < m_Delay ? 0
                       : m_Duration > 0 ? (m_Time - m_Delay) / m_Duration
                                        : 1.f;
    const float filled = engine::Eased(m_AnimationCurve, part);
    SetFillAmount(m_FilleOrder == eFilleOrder::OneToZero ? 1 - filled : filled);
    m_Stop = part >= 1;
}
