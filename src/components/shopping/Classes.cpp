/*
 * Registers the shopping types with the engine and ties two kinds of saved components to the code
 * that makes them.
 */
#include "components/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "components/shopping/SceneShopBuyClothController.h"
#include "components/shopping/ShopBuyItem.h"
#include "components/shopping/ShopBuyUI.h"
#include "components/shopping/WearClothComponent.h"

using namespace ObjComponentConfig;

void ComponentClasses::Shopping() {
    engine::RegisterTypes<GeneralBuySaveData, SceneShopBuyClothController, SceneShopBuyClothView,
                          ShopBuyItem, ShopBuyUI, WearClothSaveData>();
    // This kind brings its own InitObject, because its trigger depends on what else the element
    // carries; the clothes kind below gets by with fixed options.
    SceneElement::Make(ComponentClass::GeneralBuySave, &GeneralBuyComponent::InitObject);
    PAEditorComponentExtension::Make<WearClothComponent>(ComponentClass::WearClothSave,
                                                         {.icon = "wardrobe", .goesOff = true});
}
