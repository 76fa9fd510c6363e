// UICharacterController: the avatar editor: what is chosen in its lists goes onto the avatar.
#pragma once

#include "ui/mvc/BaseController.h"

class ElementListData;
class ElementTypeListData;
namespace engine {
class Toggle;
}

class UICharacterController final : public brask::uikit::BaseController {
    DESCRIBED(UICharacterController)

    static Ref<UICharacterController> GetInstance() { return instance; }

    void Init() override;
    // `toggle` is that of the element's cell.
    void SelectElement(const Shared<ElementListData>& element, const Ref<engine::Toggle>& toggle);
    // Shows what there is of this kind; `change` begins its list anew.
    void SelectElemntType(const Shared<ElementTypeListData>& type, bool change);
    void UnselectElement(const Shared<ElementListData>& element);

private:
    static inline Ref<UICharacterController> instance;
};
