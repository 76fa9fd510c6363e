#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/web/HTMLLinkComponent.h"
#include "games/web/MiniGameController.h"
#include "games/web/MiniGameForm.h"

void GameClasses::Web() {
    engine::RegisterTypes<MiniGameController, MiniGameView, MiniGameForm,
                          ObjComponentConfig::HTMLLinkSaveData>();
    SceneElement::Make(ComponentClass::HTMLLinkSave, &HTMLLinkComponent::InitObject);
}
