/*
 * Passes a click on to the button of another node at the same position, found by its name.
 */
#include "ui/emoji/InputFieldClickEvent.h"

#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"

DESCRIBE(InputFieldClickEvent, Behaviour)

void InputFieldClickEvent::OnPointerClick(const engine::PointerEvent& event) {
    for (const Ref<Node>& hit : engine::Pointers::AllAt(event.position))
        if (hit != event.over && hit->Name() == "fasongBtn") {
            if (auto button = hit->Get<engine::Button>())
                button->OnPointerClick(event);
            // The first node of that name ends the search, even if it has no button.
            return;
        }
}
