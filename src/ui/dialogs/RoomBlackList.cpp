/*
 * Fills and shows a notice with one button, loading it when none is found and reusing it
 * otherwise. The overloads that translate, or that work out a waiting time, end in the one that
 * takes finished texts. A press on the button hides the notice and then runs the action given
 * last.
 */
#include "ui/dialogs/RoomBlackList.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(RoomBlackList, AnimatorEditor::AddGroupBase, FIELDS(title, description, sure),
         METHODS(OnSure))

void RoomBlackList::RoomBlackSet(const std::string& title, const std::string& description,
                                 const std::string& buttonText, const Callback<>& action) {
    RoomBlackSet(Translated(title), Translated(description), action);
    // The call above has put "确定" on the button, so its own text has to come after. The notice is
    // looked up again because that call returns nothing, and it may have failed to load.
    if (auto notice = Node::FindBehaviour<RoomBlackList>())
        notice->sure->SetText(Translated(buttonText));
}

void RoomBlackList::RoomBlackSet(const std::string& title, const std::string& description,
                                 const Callback<>& action) {
    // If one still shows, its texts and action are replaced, and the earlier action isn't called.
    auto notice = Node::FindBehaviour<RoomBlackList>();
    if (!notice) {
        notice = ConstantUtils::LoadResouces<RoomBlackList>(
            "UI/Common/Black", brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Guide));
        if (!notice)
            return;
        notice->ThisNode().SetName("Custom");
    }
    AskedNow::InDialog(notice->ThisNode());
    bool isTitled =
        title !=
        Translated("提示"); // "提示" only says that this is a notice: the text takes its place
    notice->title->SetText(isTitled ? title : description);
    notice->description->SetText(description);
    notice->description->ThisNode().SetActive(isTitled);
    notice->sure->SetText(Translated("确定"));
    notice->SureAction = action;
    notice->Group_Show();
}

void RoomBlackList::RoomBlackSet(const std::string& description, long long seconds,
                                 const Callback<>& action, const std::string& title) {
    // 3601 seconds give 3660 / 60 = 61 minutes, shown as 1 hour and 1 minute.
    long long minutes = (seconds + 59) / 60; // rounded up, or the last minute would be 0
    RoomBlackSet(Translated(title),
                 Translated(description) + "\n\n" +
                     Format(Translated("你已被禁入{0}小时{1}分钟"), minutes / 60, minutes % 60),
                 action);
}

void RoomBlackList::OnSure() {
    // Hidden first, since the action may raise the notice again and would see it hidden at once.
    Group_Hide();
    SureAction();
}
