/*
 * Keeps a node turning while the mask is up. Showing and rendering each start the endless routine,
 * which makes one small turn about z every 0.05 seconds; hiding stops all routines.
 */
#include "ui/older/LoadMaskUi.h"

DESCRIBE(LoadMaskUi, BaseView)

void LoadMaskUi::InitUIOnAwake() {
    BaseView::InitUIOnAwake();
    rotate = ThisNode().Find("rotate");
}

void LoadMaskUi::ShowUI(const Any& content) {
    BaseView::ShowUI(content);
    StartRoutine(IETurn());
}

void LoadMaskUi::Render(const Any& content) {
    BaseView::Render(content);
    StartRoutine(IETurn());
}

void LoadMaskUi::HideUI() {
    BaseView::HideUI();
    StopAllRoutines();
}

Routine LoadMaskUi::IETurn() {
    while (true) {
        co_await Seconds(0.05f);
        rotate->Turn({0, 0, 0.5f});
    }
}
