/*
 * Switches three things with one flag: the InterUIParent node under the pop-up canvas, the icon
 * layer that ScreenUIIconSet and ScreenUIIconSet2 share, and VoiceUISet.
 */
#include "components/icons/MousePointInterMouseUI.h"

#include "chat/heads/VoiceUISet.h"
#include "components/icons/ScreenUIIconSet.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

namespace AnimatorEditor {

DESCRIBE(MousePointInterMouseUI, AddGroupBase)

void MousePointInterMouseUI::StateTransform(bool show) {
    auto root = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    ConstantUtils::SetUIparentValue(root, "InterUIParent")->SetActive(show);
    ScreenUIIconSet::ScreenUIState(show);
    VoiceUISet::StateTransform(show);
}

} // namespace AnimatorEditor
