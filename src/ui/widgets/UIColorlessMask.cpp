/*
 * Switches a mask node on until a time stamp has passed, which is checked once a frame.
 */
#include "ui/widgets/UIColorlessMask.h"

DESCRIBE(UIColorlessMask, brask::MonoSingleton<UIColorlessMask>, FIELDS(m_mask))

void UIColorlessMask::Show(float time) {
    // Show(2) at 10 seconds ends after 12.5. A later call replaces the end, even with an earlier
    // one.
    m_timeOutStamp = Clock::Now() + time + 0.5;
    m_mask->SetActive(true);
}

void UIColorlessMask::Hide() {
    m_mask->SetActive(false);
    m_timeOutStamp = 0;
}

void UIColorlessMask::PerFrame() {
    if (m_timeOutStamp != 0 && Clock::Now() > m_timeOutStamp)
        Hide();
}
