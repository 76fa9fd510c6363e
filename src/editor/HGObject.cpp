#include "editor/HGObject.h"

DESCRIBE(HGObject, Behaviour)
