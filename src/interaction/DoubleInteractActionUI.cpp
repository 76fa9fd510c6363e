/*
 * Keeps one floating button per name, places it over a node of the world and calls its callback
 * when tapped.
 */
#include "interaction/DoubleInteractActionUI.h"

#include "ui/mvc/ViewCfgTemplate.h"

DESCRIBE(DoubleInteractActionUI, AnimatorEditor::AddGroupBase)

Ref<DoubleInteractActionUI> DoubleInteractActionUI::Init(const std::string& arg,
                                                         const Ref<Node>& dataTrans,
                                                         const Callback<bool>& Act) {
    // A reference into the map, so assigning button below also stores it. When Build fails the
    // entry stays null, and the next call tries again.
    auto& button = (*SaveItem)[arg];
    // A button that exists keeps its first node and callback; the new arguments are ignored.
    if (button)
        return button;
    auto icon = Build(arg, "action", false);
    button = icon ? icon->Add<DoubleInteractActionUI>() : nullptr;
    if (button) {
        button->IconTrans = dataTrans;
        button->FingerEvent = Act;
    }
    return button;
}

void DoubleInteractActionUI::Clear() {
    for (const auto& [name, button] : std::exchange(*SaveItem, {}))
        if (button)
            Destroy(&button->ThisNode());
}

std::optional<Vector3> DoubleInteractActionUI::Place() const {
    return IconTrans ? std::optional(IconTrans->Position()) : std::nullopt;
}
