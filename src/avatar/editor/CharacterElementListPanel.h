// CharacterElementListPanel: what there is to choose of one kind in the avatar editor: garments, parts of a face,
// backgrounds or poses, page by page.
#pragma once

#include "ui/older/PageListPanel.h"

class ElementListData;
namespace VantaClient {
enum class ECustomStyple;
}

class CharacterElementListPanel : public PageListPanel {
    DESCRIBED(CharacterElementListPanel)

    // Before Init. Some kinds begin with a cell that takes off what is worn.
    void SetKind(VantaClient::ECustomStyple type, int typeid_);

    Listeners<Shared<ElementListData>, bool> Chosen; // false: given up again
    Listeners<> TakenOff;

    void UnSelectAll();
    bool HasChosen() const;
    void Mark(const std::function<bool(const ElementListData&)>& isChosen);

    void Created() override;

protected:
    void BeforeRenderList() override;
    void RenderList(const Ref<Node>& item, const Any& data) override;

private:
    void TakeOff();
    void ShowOffers();

    Ref<Node> DeleteBtn;
    VantaClient::ECustomStyple type_{};
    int typeid_ = 0;
};
