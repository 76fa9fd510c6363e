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
}

void ManagerNameList::ShowSelectAll() {
    SelectButton->SetOnSilently(false);
    SelectButton->ThisNode().SetActive(!verctorMangerScroll->IsEmpty());
}

void ManagerNameList::SelectAll(bool on) { verctorMangerScroll->SetUserStatus(on); }

void ManagerNameList::Remove() {
    horizonMangeScroll->RemoveUserLists({this, &ManagerNameList::OnRemoved});
}
void ManagerNameList::OnRemoved(const std::vector<std::string>& userIds) {
    Toast("操作成功");
    verctorMangerScroll->RemoveList(userIds); // who was ticked since stays so
    ShowSelectAll();
}
