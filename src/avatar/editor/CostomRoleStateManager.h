// CostomRoleStateManager: the changes that were made to the avatar in the editor, to go back and forward
// among them.
#pragma once

#include "core/Singleton.h"
#include "core/events/Watcher.h"

namespace VantaClient {
class RoleCustomData;
}

class CostomRoleStateManager final : public CSingletion<CostomRoleStateManager> {
    DESCRIBED(CostomRoleStateManager)

    static constexpr Event<> CharacterViewStateUpdate{"CharacterViewStateUpdate"};

    bool CanUndo() const { return curStateIndex > 0; }
    bool CanRedo() const { return curStateIndex + 1 < stateList.size(); }
    bool IsCurrent(const VantaClient::RoleCustomData& look) const;

    void AddState(const Shared<VantaClient::RoleCustomData>& data); // what was undone is gone then
    void Undo();
    void Redo();
    void ToFirstState();
    void ShowCurrent(); // what was tried since isn't kept
    void RemoveAllState();

    void MarkSaved();                        // the current one
    void ForgetSaved() { saved_ = nullptr; } // until it is known how a save ends

private:
    void Show(std::size_t state);

    std::vector<Shared<VantaClient::RoleCustomData>> stateList; // the oldest first
    std::size_t curStateIndex = 0;
    Shared<VantaClient::RoleCustomData> saved_; // if it is known, and was one of them
};
