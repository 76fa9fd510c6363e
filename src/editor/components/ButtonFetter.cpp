#include "editor/components/ButtonFetter.h"

#include "engine/controls/Button.h"

DESCRIBE(ButtonFetter, Object)

void ButtonFetter::EventBut(const std::vector<Ref<engine::Button>>& buttons) {
    buttonFetters = buttons;
    for (int i = 0; i < int(buttons.size()); ++i)
        buttons[std::size_t(i)]->clicked.Add({this, [this, i] {
                                                  SetCurrentBut(buttonFetters[std::size_t(i)]);
                                                  callback(i);
                                              }});
}
