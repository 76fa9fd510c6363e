/*
 * Keeps an editable history of avatar looks: copies in a list, with an index at the one that is
 * shown. AddState drops what lies after the index and appends; the moves back and forward all end
 * in Show, which loads the chosen look onto the avatar and tells listeners. saved_ points at the
 * same object as one of the states, so comparing pointers tells whether the shown state is the
 * saved one.
 */
#include "avatar/editor/CostomRoleStateManager.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"

DESCRIBE(CostomRoleStateManager, CSingletion<CostomRoleStateManager>)

bool CostomRoleStateManager::IsCurrent(const VantaClient::RoleCustomData& look) const {
    // Looks are compared as the text of their saved form, so a difference that ToSave leaves out
    // doesn't count.
    auto text = [](const VantaClient::RoleCustomData& one) {
        return engine::ToJson(CustomManager::ToSave(one)).Write();
    };
    return !stateList.empty() && text(*stateList[curStateIndex]) == text(look);
}

void CostomRoleStateManager::AddState(const Shared<VantaClient::RoleCustomData>& data) {
    // With five states and index 2, three are kept and the new one gets index 3. An empty list
    // stays empty here and the new state gets index 0.
    stateList.resize(std::min(stateList.size(), curStateIndex + 1));
    stateList.push_back(data->Copy());
    curStateIndex = stateList.size() - 1;
    Watcher::Dispatch(CharacterViewStateUpdate);
}

void CostomRoleStateManager::Undo() {
    if (CanUndo())
        Show(curStateIndex - 1);
}
void CostomRoleStateManager::Redo() {
    if (CanRedo())
        Show(curStateIndex + 1);
}
void CostomRoleStateManager::ToFirstState() {
    if (!stateList.empty())
        Show(0);
}

void CostomRoleStateManager::ShowCurrent() {
    if (!stateList.empty())
        Show(curStateIndex);
}

void CostomRoleStateManager::Show(std::size_t state) {
    auto editor = UICharacterController::GetInstance();
    // ShowCurrent passes the index that is already set: the avatar is loaded again, but the editor
    // isn't told of a change.
    const bool isOther = state != curStateIndex;
    if (isOther && editor)
        editor->Changed();
    curStateIndex = state;
    if (isOther && editor && stateList[state] == saved_)
        editor->BackAtSaved();
    if (auto role = CustomManager::Instance()->testPlayer; role && role->creater)
        role->creater->Reload(role, stateList[state]);
    Watcher::Dispatch(CharacterViewStateUpdate);
}

void CostomRoleStateManager::RemoveAllState() {
    stateList.clear();
    curStateIndex = 0;
    ForgetSaved();
}

// While a garment is on its way, what was saved is none of these states yet.
void CostomRoleStateManager::MarkSaved() {
    auto role = CustomManager::Instance()->testPlayer;
    auto worn = role ? role->Get<VantaClient::CombineSkinMesh>() : nullptr;
    if (worn && !worn->IsAwaiting() && !stateList.empty())
        saved_ = stateList[curStateIndex];
}
