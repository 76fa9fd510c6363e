#include "avatar/editor/UICharacterController.h"

#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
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

void UICharacterController::SelectElemntType(const Shared<ElementTypeListData>&, bool) {
    FeatureDoor::NotYetBuilt();
}
