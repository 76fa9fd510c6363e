/*
 * Moves the dark look from one button to another. The earlier button is restored first, since a
 * single look_ serves both; with no new button, it is only restored.
 */
#include "editor/components/ChosenButton.h"

#include "engine/controls/Button.h"
#include "engine/ui/Theme.h"

void ChosenButton::Set(const Ref<engine::Button>& button) {
    if (button == button_)
        return;
    if (auto before = std::exchange(button_, button)) // gets its own colours back
        look_.Show(before->ThisNode(), {}, std::nullopt);
    if (button)
        look_.Show(button->ThisNode(), button->Shape(),
                   engine::ControlLook::Colours{
                       .fill = "night", .ink = engine::Theme::Current().colours["on_night"]});
}
