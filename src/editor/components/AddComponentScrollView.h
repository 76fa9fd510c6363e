// AddComponentScrollView: the list of what the chosen thing can be given in the component editor.
#pragma once

#include "components/framework/ComponentConfig.h"

namespace engine {
class Button;
class ListRow;
class ListView;
} // namespace engine

class AddComponentScrollView final : public Behaviour {
    DESCRIBED(AddComponentScrollView)

    void OnClick(); // opens it
    void Close() { ThisNode().SetActive(false); }
    void IsAddComponnet(int index);

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Ref<engine::ListView> mLoopListView;           // from the template
    ObjComponentConfig::ComponentConfig objConfig; // with the records that are given away
};

class AddComponentItem final : public Behaviour {
    DESCRIBED(AddComponentItem)
    void SetItemData(const ObjComponentConfig::componentinfor& itemData, int index);

protected:
    void Created() override;

private:
    Ref<engine::Button> Addbutton; // from the template
    int m_index = 0;
};
