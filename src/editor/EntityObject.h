// EntityObject: a placed object with materials of its own.
#pragma once

#include "editor/HGObject.h"

class EntityObject : public HGObject {
    DESCRIBED(EntityObject)
};
