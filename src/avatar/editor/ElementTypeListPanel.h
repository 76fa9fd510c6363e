// ElementTypeListPanel: the avatar editor's strip of tabs, one for each kind of things to choose. The first one is
// chosen at once.
//
//   types->Init(records); // Shared<ElementTypeListData>
#pragma once

#include "ui/older/BaseListPanel.h"

class ElementTypeListData;
namespace engine {
class ToggleGroup;
}

class ElementTypeListPanel final : public BaseListPanel {
    DESCRIBED(ElementTypeListPanel)

    void Choose(int index); // nothing when there is no such tab
    void ChooseAgain();
    void ShowNew(); // marks the kinds of which the user hasn't seen all
    int first = 0;  // the one that Init chooses
    Callback<Shared<ElementTypeListData>> Selected; // unset: the editor's page shows what there is

protected:
    void RenderList(const Ref<Node>& item, const Any& data) override;
    void AfterRenderList() override;

private:
    void OnSelect(const Ref<Node>& item, const Shared<ElementTypeListData>& data, bool isOn);

    Ref<engine::ToggleGroup> ToggleGroup;
};
