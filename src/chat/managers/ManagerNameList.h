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
    void Group_Hide() override;
    void Hide() { Group_Hide(); }
    bool IsOpen() const { return isOPen; }
    void SetManager(const std::string& userId, bool isManager); // whoever decided it, and where
    void SelectAll(bool on);
    void Remove();

protected:
    void Created() override;

private:
    void ShowSelectAll();

    Ref<VerctorMangerScroll> verctorMangerScroll;
    Ref<HorizonMangeScroll> horizonMangeScroll;
    Ref<engine::Toggle> SelectButton;
    bool isOPen = false;
};
