// MousePointInterMouseUI: all that stands on the screen for things and people of the world: icons and names.
// Whoever takes the screen over hides it for that time.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace AnimatorEditor {

class MousePointInterMouseUI final : public AddGroupBase {
    DESCRIBED(MousePointInterMouseUI)

    static void StateTransform(bool show);
};

} // namespace AnimatorEditor
