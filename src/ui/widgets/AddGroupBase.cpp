/*
 * Fades a panel in or out through the CanvasGroup on its own node. Created finds or adds that
 * group, so it has to run before either fade.
 */
#include "ui/widgets/AddGroupBase.h"

#include "engine/ui/CanvasGroup.h"
#include "util/ConstantUtils.h"

namespace AnimatorEditor {

DESCRIBE(AddGroupBase, Behaviour, FIELDS(_isFirstShowGroup, alphaTime))

void AddGroupBase::Created() { this_canvasGrounp = ThisNode().GetOrAdd<engine::CanvasGroup>(); }

void AddGroupBase::Group_Show() {
    ThisNode().SetLastSibling();
    ConstantUtils::SetCanvasGroup(this_canvasGrounp, true, 1, alphaTime);
}

void AddGroupBase::Group_Hide() {
    ConstantUtils::SetCanvasGroup(this_canvasGrounp, false, 0, alphaTime);
}

} // namespace AnimatorEditor
