// ChosenButton: which of some buttons is chosen; it is dark.
#pragma once

#include "engine/controls/ControlLook.h"

namespace engine {
class Button;
}

class ChosenButton {
public:
    const Ref<engine::Button>& Get() const { return button_; }
    void Set(const Ref<engine::Button>& button); // or none

private:
    Ref<engine::Button> button_;
    engine::ControlLook look_;
};
