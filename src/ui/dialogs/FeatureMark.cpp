#include "ui/dialogs/FeatureMark.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(FeatureMark, Behaviour, FIELDS(opens))

void FeatureMark::Enabled() { Show(ThisNode(), FeatureDoor::IsOpen(opens)); }

// What is on the button: its own shape stays whole.
void FeatureMark::Show(Node& button, bool isOpen) {
    for (Node* part : button.Children())
        if (!isOpen || part->Get<engine::CanvasGroup>())
            part->GetOrAdd<engine::CanvasGroup>()->SetAlpha(isOpen ? 1 : 0.4f);
}
