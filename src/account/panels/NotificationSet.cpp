/*
 * Shows a short message on a banner that is made once and then used again. A call looks for a
 * banner in the scene, loads one if there is none, and then sets the texts and plays the "in"
 * clip.
 */
#include "account/panels/NotificationSet.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(NotificationSet, Behaviour, FIELDS(title_text, description_text, thisAnimator))

void NotificationSet::NotificationUp(const std::string& title, const std::string& description,
                                     const NodeOf& parent) {
    // Hidden banners count too, or a second one would be made. Once a banner is found, the parent
    // argument has no effect.
    auto banner = Node::FindBehaviour<NotificationSet>(Inactive::Include);
    if (!banner) {
        Ref<Node> root = parent;
        if (!root)
            root = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
        banner = ConstantUtils::LoadResouces<NotificationSet>("UI/Common/ReminderUI", root);
        banner->ThisNode().SetName("reminderui");
    }
    banner->ThisNode().SetLastSibling();
    banner->title_text->SetText(Translated(title));
    banner->description_text->SetText(Translated(description));
    banner->thisAnimator->Play("in");
}
