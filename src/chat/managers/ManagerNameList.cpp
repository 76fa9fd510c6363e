/*
 * Joins the list of a room's managers to the row of heads that are ticked, and asks the server to
 * take the role from those. Group_Show fills the list from the room, and each change of ticks
 * there redraws the row. Remove only sends the request and leaves the list as it is; SetManager
 * changes it while the panel is open.
 */
#include "chat/managers/ManagerNameList.h"

#include "chat/managers/HorizonMangeScroll.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "engine/controls/Toggle.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ManagerNameList, AnimatorEditor::AddGroupBase,
         FIELDS(verctorMangerScroll, horizonMangeScroll, SelectButton),
         METHODS(Hide, SelectAll, Remove))

void ManagerNameList::Created() {
    AddGroupBase::Created();
    verctorMangerScroll->changed.Add(
        {this, [this] { horizonMangeScroll->Show(verctorMangerScroll->Ticked()); }});
}

void ManagerNameList::Group_Show() {
    auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView;
    if (!chat)
        return;
    AddGroupBase::Group_Show();
    verctorMangerScroll->OnClick(chat->people->customScenes->manager);
    ShowSelectAll();
    isOPen = true;
}
void ManagerNameList::Group_Hide() {
    AddGroupBase::Group_Hide();
    isOPen = false;
}

void ManagerNameList::SetManager(const std::string& userId, bool isManager) {
    // A closed panel can skip this, as Group_Show reads the managers afresh.
    if (!isOPen)
        return;
    if (isManager)
        verctorMangerScroll->Add(userId);
    else
        verctorMangerScroll->RemoveList({userId});
    ShowSelectAll();
}

void ManagerNameList::ShowSelectAll() {
    // Silently, so that resetting the box doesn't act as a request to untick everybody.
    SelectButton->SetOnSilently(false);
    SelectButton->ThisNode().SetActive(!verctorMangerScroll->IsEmpty());
}

void ManagerNameList::SelectAll(bool on) { verctorMangerScroll->SetUserStatus(on); }

void ManagerNameList::Remove() {
    List<std::string> ids;
    for (const auto& user : verctorMangerScroll->Ticked())
        if (!CommonChatSystemProxy::IsDeciding(user.userid)) // the server is being asked already
            ids.push_back(user.userid);
    // If nobody is ticked, or all who are ticked are being decided already, no request is sent and
    // no message appears.
    if (!ids.empty())
        CommonChatSystemProxy::UndoManager(ids, {this, [] { Toast("操作成功"); }});
}
