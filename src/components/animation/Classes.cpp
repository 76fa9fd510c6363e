/*
 * Registers the saved data's type and ties its component class to InitObject, which receives the
 * saved records.
 */
#include "components/Classes.h"

#include "components/animation/AnimatorLambdaComponent.h"
#include "components/framework/SceneElement.h"

using namespace ObjComponentConfig;

void ComponentClasses::Animation() {
    engine::RegisterTypes<AnimatorLambdaSaveData>();
    SceneElement::Make(ComponentClass::AnimatorLambdaSave, &AnimatorLambdaComponent::InitObject);
}
