/*
 * Shows a notice of which one copy is used again: RoomBlackSet looks for a living one and loads it
 * under the popup layer only if there is none. Then it replaces the text and lets the group show
 * itself.
 */
#include "ui/older/NoticePrefab.h"

#include "engine/ui/Label.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(NoticePrefab, AnimatorEditor::AddGroupBase, FIELDS(description), METHODS(OnRead))

Ref<NoticePrefab> NoticePrefab::RoomBlackSet(const std::string&, const std::string& description) {
    auto notice = Node::FindBehaviour<NoticePrefab>();
    if (!notice) {
        notice = ConstantUtils::LoadResouces<NoticePrefab>(
            "UI/Common/NoticePrefab",
            brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup));
        if (!notice)
            return {};
        notice->ThisNode().SetName("NoticePrefab");
    }
    notice->description->SetText(description);
    notice->Group_Show();
    return notice;
}
