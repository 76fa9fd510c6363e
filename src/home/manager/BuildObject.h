// BuildObject: a placed object that can be edited: furniture, floors, lights.
#pragma once

#include "editor/EntityObject.h"

class BuildObject : public EntityObject {
    DESCRIBED(BuildObject)
};
