/*
 * Shows a notice with one button, reusing the one already there or loading it into the Guide
 * layer. The translating overload passes its texts to the plain one and then labels the button.
 * Pressing the button hides the notice before the stored action runs.
 */
#include "chat/RoomBlackList.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(RoomBlackList, AnimatorEditor::AddGroupBase, FIELDS(title, description, sure),
         METHODS(OnSure))

void RoomBlackList::RoomBlackSet(const std::string& title, const std::string& description,
                                 const std::string& buttonText, const Callback<>& action) {
    auto language = MultipleLanguage::MultipleLanguageManager::GetInstance();
    RoomBlackSet(language->MultipleLanguageText_Get(title),
                 language->MultipleLanguageText_Get(description), action);
    // Looked up again because the plain overload returns nothing; it is null if the notice
    // couldn't be loaded.
    if (auto notice = Node::FindBehaviour<RoomBlackList>())
        notice->sure->SetText(language->MultipleLanguageText_Get(buttonText));
}

void RoomBlackList::RoomBlackSet(const std::string& title, const std::string& description,
                                 const Callback<>& action) {
    auto notice = Node::FindBehaviour<RoomBlackList>();
    if (!notice) {
        notice = ConstantUtils::LoadResouces<RoomBlackList>(
            "UI/Common/Black", brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Guide));
        if (!notice)
            return;
        notice->ThisNode().SetName("Custom");
    }
    notice->title->SetText(title);
    notice->description->SetText(description);
    // A call while the notice is up replaces the texts and the action, so the earlier action is
    // dropped.
    notice->SureAction = action;
    notice->Group_Show();
}

void RoomBlackList::OnSure() {
    Group_Hide();
    SureAction();
}
