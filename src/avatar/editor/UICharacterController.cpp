#include "avatar/editor/UICharacterController.h"

#include "avatar/editor/ElementListData.h"
#include "engine/controls/Toggle.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(UICharacterController, brask::uikit::BaseController)

void UICharacterController::Init() {
    BaseController::Init();
    instance = this;
}

void UICharacterController::SelectElement(const Shared<ElementListData>&,
                                          const Ref<engine::Toggle>&) {
    FeatureDoor::NotYetBuilt();
}

void UICharacterController::UnselectElement(const Shared<ElementListData>&) {
    FeatureDoor::NotYetBuilt();
}
