/*
 * Announces the sport features once to the engine, to the editor's component table and to the
 * room's messages. It registers classes first, then ties two component classes to their
 * behaviours, and last lets basketball and skiing set up what they share.
 */
#include "components/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "components/sport/BasketBallController.h"
#include "components/sport/BasketBallReplace.h"
#include "components/sport/RankFireListComponent.h"
#include "components/sport/SkierComponent.h"
#include "components/sport/SkierController.h"

using namespace ObjComponentConfig;

void ComponentClasses::Sport() {
    engine::RegisterTypes<BasketBallController, BasketBallReplace, BasketBallSaveData,
                          RankFireListSaveData, SkierController>();
    PAEditorComponentExtension::Make<BasketBallBinderComponent>(ComponentClass::BasketBallSave,
                                                                {.goesOff = true});
    PAEditorComponentExtension::Make<RankFireListComponent>(ComponentClass::RankFireListSave,
                                                            {.goesOff = true});
    BasketBallBinderComponent::Share();
    // Slopes have no component class in this list: OnPlaced looks at placed elements and adds
    // SkierComponent itself.
    SceneElement::WhenPlaced(&SkierComponent::OnPlaced);
    SkierComponent::Share();
}
