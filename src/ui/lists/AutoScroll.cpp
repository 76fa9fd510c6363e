/*
 * Draws a scroll view's vertical position towards zero, frame by frame, while nobody drags it.
 */
#include "ui/lists/AutoScroll.h"

#include "engine/ui/ScrollView.h"

DESCRIBE(AutoScroll, Behaviour, FIELDS(canAutoMove))

void AutoScroll::PerFrame() {
    auto view = Get<engine::ScrollView>();
    if (view->IsDragged())
        return;
    float position = view->Position().y;
    // Stays set once the position was zero or less. From then on 100 becomes 90, then 81.
    canAutoMove |= position <= 0;
    if (canAutoMove)
        view->SetVerticalPosition(position * 0.9f);
}
