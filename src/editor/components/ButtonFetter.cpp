/*
 * Wires the buttons so that a tap first marks the button as chosen and then hands its index,
 * counted from 0, to callback.
 */
#include "editor/components/ButtonFetter.h"

#include "engine/controls/Button.h"

void ButtonFetter::EventBut(Behaviour* panel, const std::vector<Ref<engine::Button>>& buttons) {
    for (int i = 0; i < int(buttons.size()); ++i) {
        const auto& button = buttons[std::size_t(i)];
        button->clicked.Add({panel, [this, i, button] {
                                 SetCurrentBut(button);
                                 callback(i);
                             }});
    }
}
