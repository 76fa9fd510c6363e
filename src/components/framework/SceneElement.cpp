#include "components/framework/SceneElement.h"

DESCRIBE(SceneElement, Behaviour)
