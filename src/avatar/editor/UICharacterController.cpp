#include "avatar/editor/UICharacterController.h"

#include "avatar/editor/ElementListData.h"
#include "engine/controls/Toggle.h"

DESCRIBE(UICharacterController, brask::uikit::BaseController)

void UICharacterController::Init() {
    BaseController::Init();
    instance = this;
}

void UICharacterController::SelectElement(const Shared<ElementListData>&,
                                          const Ref<engine::Toggle>&) {
    NotYetBuilt();
}

void UICharacterController::UnselectElement(const Shared<ElementListData>&) { NotYetBuilt(); }
