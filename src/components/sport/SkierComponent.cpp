#include "components/sport/SkierComponent.h"

DESCRIBE(SkierComponent, Behaviour)
