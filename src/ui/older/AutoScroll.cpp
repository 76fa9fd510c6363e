#include "ui/older/AutoScroll.h"

#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"

DESCRIBE(AutoScroll, Behaviour, FIELDS(canAutoMove))

void AutoScroll::FirstRun() { engine::LayOutMarked(); } // or its end would seem to be in sight

void AutoScroll::PerFrame() {
    auto view = Get<engine::ScrollView>();
    if (view->IsDragged())
        return;
    float position = view->Position().y;
    canAutoMove |= position <= 0;
    bool isThere = position * view->Room().y < 0.5f; // or it would crawl on, and be drawn, for ever
    if (canAutoMove && position != 0)
        view->SetVerticalPosition(isThere ? 0 : position * 0.9f);
}
