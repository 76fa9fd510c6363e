#include "chat/managers/ManagerNameList.h"

#include "chat/managers/HorizonMangeScroll.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "engine/controls/Toggle.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ManagerNameList, AnimatorEditor::AddGroupBase,
         FIELDS(verctorMangerScroll, horizonMangeScroll, SelectButton),
         METHODS(Hide, SelectAll, Remove))

void ManagerNameList::Created() {
    AddGroupBase::Created();
    verctorMangerScroll->changed.Add({horizonMangeScroll, &HorizonMangeScroll::Change});
}

void ManagerNameList::Group_Show() {
    auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView;
    if (!chat)
        return;
    AddGroupBase::Group_Show();
    verctorMangerScroll->OnClick(chat->people->customScenes->manager);
    horizonMangeScroll->CleatUSer();
    ShowSelectAll();
    isOPen = true;
}
void ManagerNameList::Group_Hide() {
    AddGroupBase::Group_Hide();
    isOPen = false;
}

void ManagerNameList::SetManager(const std::string& userId, bool isManager) {
    if (!isOPen)
        return;
    if (isManager)
        verctorMangerScroll->Add(userId);
    else
        verctorMangerScroll->RemoveList({userId});
    ShowSelectAll();
}

void ManagerNameList::ShowSelectAll() {
    SelectButton->SetOnSilently(false);
    SelectButton->ThisNode().SetActive(!verctorMangerScroll->IsEmpty());
}

void ManagerNameList::SelectAll(bool on) { verctorMangerScroll->SetUserStatus(on); }

void ManagerNameList::Remove() {
    horizonMangeScroll->RemoveUserLists({this, [] { Toast("操作成功"); }});
}
