/*
 * Registers the line-drawing component's type with the engine.
 */
#include "components/Classes.h"

#include "components/lines/DrawLineComponent.h"

void ComponentClasses::Lines() { engine::RegisterTypes<DrawLineComponent>(); }
