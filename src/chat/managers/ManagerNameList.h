// ManagerNameList: where the owner of a room sees who helps there, and takes the role from some of them.
#pragma once

#include "ui/widgets/AddGroupBase.h"

class HorizonMangeScroll;
class VerctorMangerScroll;
namespace engine {
class Toggle;
}

class ManagerNameList final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(ManagerNameList)

    void Group_Show() override;
    void Hide() { Group_Hide(); }
    void SelectAll(bool on);
    void Remove();

protected:
    void Created() override;

private:
    void OnRemoved(const std::vector<std::string>& userIds);
    void ShowSelectAll();

    Ref<VerctorMangerScroll> verctorMangerScroll;
    Ref<HorizonMangeScroll> horizonMangeScroll;
    Ref<engine::Toggle> SelectButton;
};
