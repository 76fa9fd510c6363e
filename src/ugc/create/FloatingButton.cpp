/*
 * Takes the scroll view from the enclosing form's list, then hides the label in each frame where
 * the vertical speed, up or down, exceeds 100.
 */
#include "ugc/create/FloatingButton.h"

#include "core/module/MoxForm.h"
#include "engine/controls/ListView.h"

DESCRIBE(FloatingButton, Behaviour, FIELDS(Label))

void FloatingButton::Created() {
    list = ThisNode().GetAbove<MoxForm>()->ThisNode().GetBelow<engine::ListView>()->Scroll();
}

void FloatingButton::PerFrame() {
    constexpr float fast = 100; // units a second
    Label->SetActive(std::abs(list->Speed().y) <= fast);
}
