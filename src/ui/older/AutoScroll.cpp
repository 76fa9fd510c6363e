#include "ui/older/AutoScroll.h"

#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"

DESCRIBE(AutoScroll, Behaviour, FIELDS(canAutoMove))

void AutoScroll::FirstRun() { engine::LayOutMarked(); } // without a layout its end seems in sight

void AutoScroll::PerFrame() {
    auto view = Get<engine::ScrollView>();
    if (view->IsDragged())
        return;
    float position = view->Position().y;
    canAutoMove |= position <= 0;
    bool isThere = position * view->Room().y < 0.5f; // without this it would crawl on for ever
    if (canAutoMove && position != 0)
        view->SetVerticalPosition(isThere ? 0 : position * 0.9f);
}
