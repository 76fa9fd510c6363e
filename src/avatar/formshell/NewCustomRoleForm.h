// NewCustomRoleForm: the avatar editor as a form: faces, clothes and bodies, what there is of each kind, sliders and
// colours.
#pragma once

#include "avatar/formshell/AvatarForm.h"

class ColorPick;
class ElementTypeListData;
class ElementTypeListPanel;
namespace engine {
class Toggle;
}

namespace VantaClient {

class ElementArea;

class NewCustomRoleForm final : public AvatarForm {
    DESCRIBED(NewCustomRoleForm)

    void OnOpen(const Any& userData) override;
    void ClickBackBtn(); // to the hub

    void OpenColours();
    void ConfirmColor();
    void CancelColor();

protected:
    void Created() override;

private:
    void SelectTopType(const std::string& name);
    void OpenElementTypeList(const Any& kinds);
    void SelectElementType(const Shared<ElementTypeListData>& kind);
    void SwitchIsCustom(bool isCustom);

    Ref<Node> topTypeToggleGroup, colorBtn, colorPanel;
    Ref<ElementTypeListPanel> elementTypeList;
    Ref<ElementArea> elementList;
    Ref<engine::Toggle> zidingyiBtn;
    Ref<ColorPick> picker;
    Shared<ElementTypeListData> curSelectElementType;
};

} // namespace VantaClient
